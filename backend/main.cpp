// The game's services as a program of their own, for several games that share them:
//
//     server [PORT [FOLDER [ROWS]]]
//
// FOLDER keeps the players' data. Its file groups.json, if there is one, puts players into the groups of tests:
// {"player": {"prices": "cheap"}}. ROWS is a folder like assets/refdata, which may be edited while the server runs: a
// game that asks for news gets the rows as they are then.
#include "backend/LocalServer.h"
#include "backend/refdata/LiveRefData.h"
#include "core/numbers/Numbers.h"
#include "engine/services/SafeFile.h"

#include <iostream>

namespace fs = std::filesystem;
using namespace std::chrono_literals;

static void PutIntoGroups(LiveRefData& referenceData, fs::path const& file) {
    Json const groups = Json::Parse(SafeFile::Read(file).value_or("{}"));
    for (auto const& [player, tests] : groups.Members())
        for (auto const& [test, group] : tests.Members()) referenceData.PutIntoGroup(player, test, group.AsText());
}

static fs::file_time_type LastEdit(fs::path const& rows) {
    auto last = fs::last_write_time(rows);
    for (auto const& entry : fs::recursive_directory_iterator(rows)) last = std::max(last, entry.last_write_time());
    return last;
}

static void FollowEdits(LiveRefData& referenceData, fs::path const& rows, fs::file_time_type& published) try {
    auto const edited = LastEdit(rows);
    if (std::exchange(published, edited) != edited) referenceData.Publish(Com::Tarv::RefData::ReadSourceRows(rows));
} catch (std::exception const& mistake) {
    std::cerr << "The rows stay as they were: " << mistake.what() << std::endl;
}

int main(int count, char** arguments) try {
    fs::path const folder = count > 2 ? arguments[2] : "build/server";
    LocalServer const server(folder, count > 1 ? ParseNumber<int>(arguments[1]) : 8770);
    PutIntoGroups(server.Get<LiveRefData>(), folder / "groups.json");
    std::cout << "Serving on " << server.Address() << std::endl;
    for (fs::file_time_type published;; std::this_thread::sleep_for(500ms))
        if (count > 3) FollowEdits(server.Get<LiveRefData>(), arguments[3], published);
} catch (std::exception const& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
