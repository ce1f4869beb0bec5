// Problems that developers must hear of while the game goes on: written to "crash-reports.txt" in the data folder, to
// the log, and to whoever listens (analytics). Never throws; works from every thread.
#pragma once
#include "engine/frame/Event.h"

#include <exception>
#include <string>
#include <string_view>

struct CrashReport {
    // The callback, store or feature that failed, the type of what was thrown, and what it said.
    std::string Origin;
    std::string Kind;
    std::string Message;
    std::string StackTrace;
};

namespace CrashReporter {
void Report(std::string_view origin, std::exception const& error) noexcept;
void Report(std::string_view origin, std::string_view message, std::string_view stackTrace = {}) noexcept;

// On the main thread; a report from another thread follows in the next frame.
Event<CrashReport const&>& Reports();

// From now on also the exception that ends the process leaves a report.
void WatchForTheEnd();
}
