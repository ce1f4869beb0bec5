// Makes the shipped depots from the rows in assets/refdata: refdata ROWS PACKAGED CALENDAR
// It also checks the rows that the local server will make from the calendar of events.
#include "app/refdata/Stores.h"
#include "backend/calendar/EventCalendar.h"
#include "data/refdata/StoreRegistry.h"
#include "data/refdata/depots/DepotCompiler.h"
#include "data/refdata/depots/DepotFileManager.h"
#include "engine/assets/Sprites.h"
#include "engine/services/SafeFile.h"

#include <iostream>

using namespace Com::Tarv::RefData;

static std::vector<std::string> CheckCalendar(EventCalendar const& calendar, DepotCompiler compiler, SourceRows rows) {
    for (auto const& [model, more] : calendar.RowsOfOneCycle())
        rows[model].insert(rows[model].end(), more.begin(), more.end());
    compiler.Compile(rows);
    return compiler.Errors().empty() ? calendar.Conflicts(rows) : compiler.Errors();
}

// Only what changed: to write a file safely takes longer than to make it.
static void Update(std::filesystem::path const& file, std::string const& content) {
    if (SafeFile::Read(file) != content) SafeFile::Write(file, content);
}

int main(int count, char** arguments) try {
    if (count != 4) throw std::invalid_argument("refdata ROWS PACKAGED CALENDAR");
    std::filesystem::path const folder = std::filesystem::path(arguments[2]) / "Refdata";

    StoreRegistry registry;
    RegisterStores(registry);
    auto const pictures = Sprites::Names();
    DepotCompiler compiler(registry.Stores(), {pictures.begin(), pictures.end()});
    auto const rows = ReadSourceRows(arguments[1]);
    auto const depots = compiler.Compile(rows);
    auto errors = compiler.Errors();
    if (errors.empty()) errors = CheckCalendar(EventCalendar(arguments[3]), compiler, rows);
    for (auto const& error : errors) std::cerr << error << '\n';
    if (!errors.empty()) return 1;

    std::filesystem::create_directories(folder);
    std::string everything;
    for (auto const& [reference, content] : depots) {
        Update(DepotFileManager::GetResourcesDepotFilePath(folder, reference), content);
        everything += content;
    }
    // With other rows the game replaces the depots that it has in its cache.
    Update(folder / "revision", std::to_string(std::hash<std::string>{}(everything)));
} catch (std::exception const& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
