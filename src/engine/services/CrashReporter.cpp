/*
 * Sends each report to the file first, then to the log, then to the listeners. `File` catches what
 * goes wrong on that way, so reporting a problem doesn't throw a new one. Writing takes a lock and
 * works on the calling thread, while listeners are called on the main thread, if need be through
 * its queue.
 */
#include "engine/services/CrashReporter.h"

#include "engine/objects/ComponentType.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "engine/services/MainThread.h"

#include <ctime>
#include <fstream>
#include <mutex>

namespace fs = std::filesystem;

namespace {

// In bytes: 1,048,576. The size is tested before writing, so the last report may carry a file past
// it.
constexpr std::uintmax_t fullFile = 1 << 20;

std::string Now() {
    std::time_t const now = std::time(nullptr);
    std::tm parts{};
    char text[32];
    // `strftime` gives the number of letters written, 20 for a four-digit year, and that becomes
    // the string's length.
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", gmtime_r(&now, &parts))};
}

// Two files at most: a full one makes room, and the one before it goes.
void Append(std::string const& text) {
    static std::mutex lock;
    // Covers the renaming too, so that two threads can't both move the file away.
    std::scoped_lock const guard(lock);
    auto const file = DataFolder::Place("crash-reports.txt");
    std::error_code none;
    // A file that isn't there yet sets the error and skips the renaming.
    if (auto size = fs::file_size(file, none); !none && size > fullFile)
        fs::rename(file, DataFolder::Place("crash-reports-before.txt"));
    std::ofstream(file, std::ios::app) << text;
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, none);
}

void Tell(CrashReport const& report) {
    // What fails while a report is told has nobody left to hear it.
    static bool isTelling = false;
    // A listener that reports a problem itself comes back here and is turned away, which prevents
    // endless recursion; its report is in the file and the log already.
    if (std::exchange(isTelling, true)) return;
    CrashReporter::Reports().Raise(report);
    isTelling = false;
}

void File(CrashReport report) noexcept try {
    // Gives "store: std::runtime_error: no reply", or "store: no reply" without a kind.
    std::string text = report.Origin + ": " + (report.Kind.empty() ? "" : report.Kind + ": ") + report.Message;
    std::string trace = report.StackTrace;
    if (!trace.empty() && trace.back() != '\n') trace += '\n';
    Append(Now() + " " + text + "\n" + trace);
    Log::Write({Log::Level::Exception, std::move(text), std::move(trace)});

    if (MainThread::IsCurrent())
        Tell(report);
    else
        MainThread::Post([told = std::move(report)] { Tell(told); });
} catch (...) {
    std::fputs("A crash report could not be written\n", stderr);
}

[[noreturn]] void LeaveReport() {
    try {
        // Throwing again is how the type is found. When the process ends without an exception, no
        // report is made.
        if (std::current_exception()) throw;
    } catch (std::exception const& error) {
        CrashReporter::Report("end of the game", error);
    } catch (...) {
        CrashReporter::Report("end of the game", "Something that is no exception was thrown");
    }
    // A terminate handler must not return.
    std::abort();
}

}

void CrashReporter::Report(std::string_view origin, std::exception const& error) noexcept {
    // `typeid` sees through the reference to the type that was really thrown.
    File({std::string(origin), ComponentType::PlainName(typeid(error)), error.what(), {}});
}

void CrashReporter::Report(std::string_view origin, std::string_view message, std::string_view stackTrace) noexcept {
    File({std::string(origin), {}, std::string(message), std::string(stackTrace)});
}

Event<CrashReport const&>& CrashReporter::Reports() {
    static Event<CrashReport const&> reports;
    return reports;
}

void CrashReporter::WatchForTheEnd() { std::set_terminate(LeaveReport); }
