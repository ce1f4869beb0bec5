// The events that the service has not accepted yet, on disk. Each is one record with its length and a checksum, so a
// write that breaks off costs only itself. A thread of its own does the writing.
#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Com::Tarv::Ondex {

class EventFile {
public:
    explicit EventFile(std::filesystem::path place);
    // Finishes what it was asked to write.
    ~EventFile();

    // Every record that is whole, up to so many.
    std::vector<std::string> Read(std::size_t most);
    void Append(std::vector<std::string> events) { Post({std::move(events), false}); }
    // Written beside the file and renamed.
    void Replace(std::vector<std::string> events) { Post({std::move(events), true}); }
    void WaitUntilWritten();
    // It was found damaged, or a write failed: only `Replace` makes it whole again.
    bool IsSpoilt() const { return spoilt; }

private:
    struct Job {
        std::vector<std::string> events;
        bool replaces;
    };

    void Post(Job job);
    void Work();
    void Write(Job const& job);

    std::filesystem::path path;
    std::atomic<bool> spoilt = false;
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Job> jobs; // the first stays until it is written
    bool ending = false;
    std::thread writer;
};
}
