/*
 * Writes each line that passes the level to the error output at once, on the calling thread, and
 * then brings it to the listeners on the main thread.
 */
#include "engine/services/Log.h"

#include "engine/services/MainThread.h"

#include <atomic>
#include <iostream>

namespace {

std::atomic<Log::Level> lowestLevel{Log::Level::Info};

constexpr std::string_view levelNames[]{"Info", "Warning", "Error", "Exception"};

// The flag has no lock, so this must run on the main thread. What a listener logs is still written
// out.
void Tell(Log::Line const& line) {
    // A listener that logs does not hear its own line.
    static bool isTelling = false;
    if (std::exchange(isTelling, true)) return;
    Log::Lines().Raise(line);
    isTelling = false;
}

}

void Log::Info(std::string_view text) { Write({Level::Info, std::string(text), {}}); }
void Log::Warning(std::string_view text) { Write({Level::Warning, std::string(text), {}}); }
void Log::Error(std::string_view text) { Write({Level::Error, std::string(text), {}}); }

// An Error passes a lowest level of Warning, an Info does not.
void Log::Write(Line line) {
    if (line.Severity < lowestLevel) return;
    std::string output(levelNames[static_cast<std::size_t>(line.Severity)]);
    output.append(": ").append(line.Text).append("\n").append(line.StackTrace);
    std::cerr.write(output.data(), static_cast<std::streamsize>(output.size()));

    if (MainThread::IsCurrent())
        Tell(line);
    else
        MainThread::Post([told = std::move(line)] { Tell(told); });
}

// The cap keeps a higher value from shutting out exceptions.
void Log::SetLowestLevel(Level level) { lowestLevel = std::min(level, Level::Exception); }

Event<Log::Line const&>& Log::Lines() {
    static Event<Line const&> lines;
    return lines;
}
