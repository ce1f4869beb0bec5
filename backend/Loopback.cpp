#include "backend/Loopback.h"

#include <stdexcept>

static constexpr std::size_t largestBody = 16 << 20;
static constexpr std::size_t mostClients = 64;

Loopback::~Loopback() { Stop(); }

void Loopback::Stop() {
    server.stop();
    if (thread.joinable()) thread.join();
}

void Loopback::Start(int wantedPort) {
    server.set_keep_alive_max_count(1); // an idle connection would hold up the end of the server
    server.set_tcp_nodelay(true);
    // By default two servers could share a port, and each would get some of the requests.
    server.set_socket_options([](socket_t socket) {
        int const yes = 1; // right after another one has ended
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    server.set_payload_max_length(largestBody);
    server.set_read_timeout(std::chrono::seconds(2));
    // Its threads sleep most of the time. With few of them, as many slow clients would keep everybody else waiting.
    server.new_task_queue = [] { return new httplib::ThreadPool(mostClients); };
    port = wantedPort == 0                                ? server.bind_to_any_port("127.0.0.1")
           : server.bind_to_port("127.0.0.1", wantedPort) ? wantedPort
                                                          : -1;
    if (port < 0)
        throw std::runtime_error(wantedPort == 0 ? "No free port on this machine"
                                                 : "Port " + std::to_string(wantedPort) + " is in use already");
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
}

std::string Loopback::Address(std::string_view path) const {
    return "http://127.0.0.1:" + std::to_string(port) + std::string(path);
}
