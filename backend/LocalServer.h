// All the game's services on this machine, answering on loopback until it goes out of scope. They run on threads of
// this process, so they end with it, and keep their data in one folder. A service joins by a row in Services.cpp.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Loopback;
namespace httplib {
class Server;
struct Request;
}

class LocalServer {
public:
    explicit LocalServer(std::filesystem::path dataFolder, int port = 0);
    ~LocalServer();

    std::string Address() const;
    // For tests and tools: `server.Get<InventoryService>().Issue(...)`.
    template <class Service> Service& Get() const {
        for (auto const& [type, service] : services)
            if (*type == typeid(Service)) return *static_cast<Service*>(service.get());
        throw std::logic_error("There is no such service");
    }

private:
    void AddServices();

    // Makes the service, which has an operation `Serve(httplib::Server&)`.
    template <class Service, class... Arguments> Service& Add(Arguments&&... arguments) {
        auto const service = std::make_shared<Service>(std::forward<Arguments>(arguments)...);
        service->Serve(Routes());
        services.emplace_back(&typeid(Service), service);
        return *service;
    }
    httplib::Server& Routes();

    std::filesystem::path folder;
    std::vector<std::pair<std::type_info const*, std::shared_ptr<void>>> services;
    std::unique_ptr<Loopback> loopback; // stops before the services go
};

// Who is signed in with a request; nobody for a token that the login service does not know.
using PlayerOfRequest = std::function<std::optional<std::string>(httplib::Request const&)>;
