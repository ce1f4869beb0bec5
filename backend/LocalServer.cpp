#include "backend/LocalServer.h"

#include "backend/Loopback.h"

namespace fs = std::filesystem;

// Any web page in the player's browser can send requests here. They name the page's origin, or a host of its own that
// leads to this machine. The game never packs what it sends, and who knows how large that would unpack.
static bool MayComeFromTheGame(httplib::Request const& request) {
    std::string const host = request.get_header_value("Host");
    return (host.starts_with("127.0.0.1:") || host.starts_with("localhost:")) && !request.has_header("Origin") &&
           !request.has_header("Content-Encoding") && !request.has_header("Transfer-Encoding");
}

LocalServer::LocalServer(fs::path dataFolder, int port)
    : folder(std::move(dataFolder))
    , loopback(std::make_unique<Loopback>()) {
    fs::create_directories(folder);
    fs::permissions(folder, fs::perms::owner_all);
    AddServices();
    // It is asked before the body is read.
    Routes().set_pre_routing_handler([](httplib::Request const& request, httplib::Response& response) {
        using enum httplib::Server::HandlerResponse;
        if (MayComeFromTheGame(request)) return Unhandled;
        response.status = 403;
        return Handled;
    });
    loopback->Start(port);
}

LocalServer::~LocalServer() = default;

std::string LocalServer::Address() const { return loopback->Address(); }
httplib::Server& LocalServer::Routes() { return loopback->Routes(); }
