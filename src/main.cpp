// Opens the game in a window, with its services beside it.
//
//     game [--data FOLDER]
#include <iostream>

#include "backend/GameRun.h"
#include "data/local/Database.h"
#include "data/local/DatabaseFailures.h"
#include "engine/assets/Template.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/DataFolder.h"

int main(int count, char** arguments) try {
    if (count == 3 && std::string_view(arguments[1]) == "--data")
        DataFolder::Set(arguments[2]);
    else if (count != 1)
        throw std::invalid_argument("it is started as: game [--data FOLDER]");
    CrashReporter::WatchForTheEnd();
    Template::ForgiveMissingAssets();
    GameRun run({});
    Engine::Run();
    run.Quit();
} catch (std::exception const& error) {
    auto const* const refusal = dynamic_cast<Com::Tarv::Sqlite::SqliteError const*>(&error);
    if (refusal && refusal->IsOfTheDisk())
        std::cerr << "Quizora can't save. Free some space on the disk, or allow writing to its folder.\n";
    std::cerr << "Quizora can't go on: " << error.what() << "\n";
    return 1;
}
