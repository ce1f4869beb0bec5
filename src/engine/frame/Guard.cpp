/*
 * Passes caught exceptions to the crash reporter, and runs one stored action when the outermost
 * callback on the main thread ends.
 */
#include "engine/frame/Guard.h"

#include "engine/services/CrashReporter.h"
#include "engine/services/MainThread.h"

static std::function<void()>& ActionBetween() {
    static std::function<void()> action;
    return action;
}

void AfterEachCallback(std::function<void()> action) { ActionBetween() = std::move(action); }

void CallbackScope::Left() {
    if (!MainThread::IsCurrent() || !ActionBetween()) return;
    // This runs inside a destructor, which no exception may leave.
    try {
        ActionBetween()();
    } catch (...) {
        ReportCaught("between two callbacks");
    }
}

void ReportCaught(std::string_view origin) {
    try {
        // Recovers the exception's type; outside a catch block this would end the program.
        throw;
    } catch (std::exception const& error) {
        CrashReporter::Report(origin, error);
    } catch (...) {
        CrashReporter::Report(origin, "Something that is no exception was thrown");
    }
}
