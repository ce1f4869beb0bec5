// A server of our own on this machine, answering on a free port until it goes out of scope.
//
//     Loopback server;
//     server.Routes().Get("/hi", [](httplib::Request const&, httplib::Response& answer) { answer.set_content("Hello",
//     "text/plain"); }); server.Start(); server.Address("/hi");   // http://127.0.0.1:40123/hi
#pragma once
#include <string>
#include <string_view>
#include <thread>

#include <httplib.h>

class Loopback {
public:
    ~Loopback();

    httplib::Server& Routes() { return server; }
    // On a free port, unless one is asked for.
    void Start(int wantedPort = 0);
    void Stop();

    std::string Address(std::string_view path = "") const;

private:
    httplib::Server server;
    std::thread thread;
    int port = 0;
};
