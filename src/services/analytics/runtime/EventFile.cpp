/*
 * Stores events as checksummed records and writes them on a background thread. Append and Replace
 * go through Post into a job queue, which Work empties in order; the mutex guards the queue and
 * the ending flag, and one condition variable serves both the worker and those who wait for it.
 * Read runs on the caller's thread and steps over damage. The atomic `spoilt` links the two sides:
 * reading or a failed write sets it, and a successful Replace clears it.
 */
#include "services/analytics/runtime/EventFile.h"

#include "core/Failures.h"
#include "engine/services/SafeFile.h"
#include "services/analytics/runtime/Logger.h"

#include <fstream>

namespace Com::Tarv::Ondex {
namespace {

// A record is this mark, which names the version of the format, the length, the checksum, and the event.
constexpr std::string_view recordMark = "\xF5OX1";
// Two words of 4 bytes follow the mark: the length at mark + 0 and the checksum at mark + 4.
constexpr std::size_t recordHead = recordMark.size() + 8;
constexpr std::size_t largestFile = 64 << 20;

// Unsigned arithmetic wraps at 32 bits by design. Changing a constant or the order of the two
// operations makes every record already on disk count as damaged.
std::uint32_t Checksum(std::string_view bytes) {
    std::uint32_t sum = 2166136261u;
    for (unsigned char const byte : bytes) sum = (sum ^ byte) * 16777619u;
    return sum;
}

// Lowest byte first on any machine: 0x0102 becomes 02 01 00 00. WordAt reads the same order.
void PutWord(std::string& bytes, std::uint32_t word) {
    for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(word >> shift);
}

std::uint32_t WordAt(std::string_view bytes, std::size_t place) {
    std::uint32_t word = 0;
    for (std::size_t i = 0; i < 4; ++i) word |= std::uint32_t{static_cast<unsigned char>(bytes[place + i])} << (8 * i);
    return word;
}

std::string AsRecords(std::vector<std::string> const& events) {
    std::string bytes;
    for (std::string const& event : events) {
        bytes += recordMark;
        PutWord(bytes, static_cast<std::uint32_t>(event.size()));
        PutWord(bytes, Checksum(event));
        bytes += event;
    }
    return bytes;
}

std::optional<std::string_view> FirstRecord(std::string_view bytes) {
    if (bytes.size() < recordHead || !bytes.starts_with(recordMark)) return std::nullopt;
    std::size_t const length = WordAt(bytes, recordMark.size());
    // Compared by subtraction, which cannot wrap because the size was checked above; a damaged,
    // huge length is turned away before substr uses it.
    if (length > bytes.size() - recordHead) return std::nullopt;
    std::string_view const event = bytes.substr(recordHead, length);
    if (Checksum(event) != WordAt(bytes, recordMark.size() + 4)) return std::nullopt;
    return event;
}
}

EventFile::EventFile(std::filesystem::path place)
    : path(std::move(place)) {}

// Work returns only once the queue is empty, so the join waits for all pending writes.
EventFile::~EventFile() {
    {
        std::lock_guard const lock(mutex);
        ending = true;
    }
    changed.notify_all();
    if (writer.joinable()) writer.join();
}

std::vector<std::string> EventFile::Read(std::size_t most) {
    std::string content;
    try {
        content = SafeFile::Read(path, largestFile).value_or("");
    } catch (std::exception const& error) {
        Logger::Error(std::string("Error creating log stream. ") + error.what());
        spoilt = true;
        return {};
    }

    std::vector<std::string> events;
    std::string_view rest = content;
    while (!rest.empty() && events.size() < most) {
        if (auto const event = FirstRecord(rest)) {
            events.emplace_back(*event);
            rest.remove_prefix(recordHead + event->size());
        } else {
            spoilt = true;
            // Looks for the next mark from position 1, so each round moves on by at least one
            // byte; with no further mark, the rest is skipped.
            rest.remove_prefix(std::min(rest.find(recordMark, 1), rest.size()));
        }
    }
    if (spoilt) Logger::Error("Error creating log stream. Some of the unsent events are damaged.");
    // Whole records beyond `most` are not damage, but the file now holds more than the caller
    // does. Marking it makes the next save rewrite it.
    if (!rest.empty()) spoilt = true;
    return events;
}

void EventFile::WaitUntilWritten() {
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return jobs.empty(); });
}

void EventFile::Post(Job job) {
    {
        std::lock_guard const lock(mutex);
        // A slow disk must not pile up copies: what is replaced need not be written first.
        if (job.replaces && jobs.size() > 1) jobs.resize(1);
        jobs.push_back(std::move(job));
    }
    if (!writer.joinable()) writer = std::thread([this] { Work(); });
    changed.notify_all();
}

void EventFile::Work() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return ending || !jobs.empty(); });
        if (jobs.empty()) return;
        // The emptied job stays at the front during the write, so WaitUntilWritten does not return
        // early, and the lock is released so that Post need not wait for the disk.
        Job const job = std::move(jobs.front());
        lock.unlock();
        Write(job);
        lock.lock();
        jobs.pop_front();
        changed.notify_all();
    }
}

void EventFile::Write(Job const& job) {
    try {
        if (job.replaces) {
            SafeFile::Write(path, AsRecords(job.events));
            spoilt = false;
        } else if (!(std::ofstream(path, std::ios::binary | std::ios::app) << AsRecords(job.events) << std::flush)) {
            throw Failure("The file could not be extended.");
        }
    } catch (std::exception const& error) {
        // Warns on the first failure only; a successful Replace arms the warning again.
        if (!spoilt.exchange(true)) ::Log::Warning(std::string("Ondex: Failed to save local logs:") + error.what());
    }
}
}
