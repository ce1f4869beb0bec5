// Opens the game in a window, with its services beside it.
#include <csignal>
#include <iostream>
#include <set>

#include "backend/GameRun.h"
#include "data/local/Database.h"
#include "data/local/DatabaseFailures.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Window.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"

// Reads the command line, prepares signals, logging and crash reports, and then plays until the
// game is closed. The data folder is set before anything else starts. Failures end in the handlers
// below, which explain them on the error stream and choose the exit code.
static constexpr char const* usage = "usage: game [--data FOLDER]\n"
                                     "Opens Quizora. Your progress is kept in FOLDER, or else in your home folder.\n";

// A full disk, or a place where the player may not write.
static bool KeepsFromSaving(std::exception const& error) {
    if (auto const* const refusal = dynamic_cast<Com::Tarv::Sqlite::SqliteError const*>(&error))
        return refusal->IsOfTheDisk();
    auto const* const failure = dynamic_cast<std::system_error const*>(&error);
    // The codes stand for missing permission, a read-only file system, a full disk and a used-up
    // quota.
    return failure && std::set{EACCES, EPERM, EROFS, ENOSPC, EDQUOT}.contains(failure->code().value());
}

int main(int count, char** arguments) try {
    std::string_view const first = count > 1 ? arguments[1] : "";
    if (count == 2 && (first == "--help" || first == "-h")) {
        std::cout << usage;
        return 0;
    }
    if (count == 3 && first == "--data")
        DataFolder::Set(arguments[2]);
    else if (count != 1) {
        // Also reached by "--data" without a folder, since count is 2 then.
        std::cerr << usage;
        return 2;
    }
    // A terminal that closes takes nothing away, and with `nohup` not even the game.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    // Writing to a closed connection then fails with an error instead of ending the process.
    std::signal(SIGPIPE, SIG_IGN);
    Log::SetLowestLevel(Log::Level::Error);
    CrashReporter::WatchForTheEnd();
    Template::ForgiveMissingAssets();
    PlayUntilClosed();
} catch (AlreadyRunning const&) {
    // Without a return, main ends with 0, so a second start doesn't count as a failure.
    std::cerr << "Quizora is open already.\n";
} catch (NoDisplay const&) {
    std::cerr << "Quizora can't open a window: no display answers.\n";
    return 1;
} catch (std::exception const& error) {
    // The advice comes in addition to the error's own text, which is printed in either case.
    if (KeepsFromSaving(error))
        std::cerr << "Quizora can't save. Free some space on the disk, or allow writing to its folder.\n";
    std::cerr << "Quizora can't go on: " << error.what() << "\n";
    return 1;
}
