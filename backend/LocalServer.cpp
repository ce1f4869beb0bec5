#include "backend/LocalServer.h"

#include "backend/Loopback.h"

namespace fs = std::filesystem;

LocalServer::LocalServer(fs::path dataFolder, int port)
    : folder(std::move(dataFolder))
    , loopback(std::make_unique<Loopback>()) {
    fs::create_directories(folder);
    fs::permissions(folder, fs::perms::owner_all);
    AddServices();
    loopback->Start(port);
}

LocalServer::~LocalServer() = default;

std::string LocalServer::Address() const { return loopback->Address(); }
httplib::Server& LocalServer::Routes() { return loopback->Routes(); }
