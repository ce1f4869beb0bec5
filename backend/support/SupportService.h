// Takes the cases that players send to the support, and writes each as one line into a file for whoever answers them.
#pragma once
#include "engine/values/Json.h"

#include <filesystem>
#include <mutex>

namespace httplib {
class Server;
}

class SupportService {
public:
    // Anybody can write without signing in, so the file has an end.
    explicit SupportService(std::filesystem::path caseFile, std::uintmax_t largestSize = 16 << 20)
        : file(std::move(caseFile))
        , largestFile(largestSize) {}
    void Serve(httplib::Server& server);

    // The oldest first.
    std::vector<Json> Cases() const;
    // False when the file could not be written. Lines that were cut off go, too.
    bool ForgetCases(std::string const& player);

private:
    // The status of the answer.
    int Accept(std::string const& body);
    std::vector<Json> Read() const;

    std::filesystem::path file;
    std::uintmax_t largestFile;
    mutable std::mutex mutex;
};
