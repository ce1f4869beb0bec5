// Makes the shipped depots from the rows in assets/refdata: refdata ROWS PACKAGED CALENDAR
// It also checks the rows that the local server will make from the calendar of events.
#include "app/refdata/Stores.h"
#include "backend/calendar/EventCalendar.h"
#include "data/refdata/StoreRegistry.h"
#include "data/refdata/depots/DepotCompiler.h"
#include "data/refdata/depots/DepotFileManager.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "engine/assets/Sprites.h"
#include "engine/services/SafeFile.h"
#include "shop/offers/PlayerOfferStore.h"

#include <iostream>

using namespace Com::Tarv::RefData;

// What has no art stays hidden in the game, and nobody would know why.
static std::vector<std::string> MissingBundles(SourceRows const& rows, std::filesystem::path const& bundles) {
    // Keyed by bundle, so a folder that many rows need is reported once, with the first row that
    // named it.
    std::map<std::string, std::string> missing;
    for (auto const& [model, list] : rows)
        for (SourceRow const& row : list) {
            Json const& art = row.Values["asset_bundle_info"]["asset_bundle_name"];
            // A row without a bundle name needs no folder.
            if (!art.IsNull() && !std::filesystem::is_directory(bundles / art.AsText()))
                missing.emplace(art.AsText(), row.File.string() + ": " + row.Values["reference"].AsText() +
                                                  ": There is no folder " + art.AsText() + " in assets/bundles");
        }
    std::vector<std::string> errors;
    for (auto const& [bundle, error] : missing) errors.push_back(error);
    return errors;
}

// The player's record of an offer follows him to another device only when the server takes it.
static std::vector<std::string> TooLongOffers(SourceRows const& rows) {
    std::vector<std::string> errors;
    // Throws when the rows have no "offer" at all; "offer_group" is likewise required as soon as
    // there is one offer.
    for (SourceRow const& offer : rows.at("offer"))
        for (SourceRow const& group : rows.at("offer_group")) {
            if (!(group.Values["reference"] == offer.Values["group"])) continue;
            // Stands for a group that names no triggers; a group's own list replaces it.
            std::vector triggers{Model::OfferGroup::Trigger::ChainLto};
            if (Json const& own = group.Values["triggers"]; !own.IsNull())
                triggers = FromJson<std::vector<Model::OfferGroup::Trigger>>(own);
            for (auto const trigger : triggers) {
                // Built only to be measured. The date is fixed, so the result doesn't depend on
                // the day of the build.
                Model::PlayerOffer const record(offer.Values["reference"].AsText(), trigger, DateTime::Utc(2030, 1, 1));
                // The limit holds for the whole serialized record, not for the reference alone.
                // The trigger is part of what is built, so each one is tried, and an offer may be
                // reported for several.
                if (PlayerOfferStore::Serialize(record).size() > RemotePlayerDataManager::LONGEST_TEXT)
                    errors.push_back(offer.File.string() + ": " + record.OfferReference +
                                     ": The reference is too long for the player's record of this offer");
            }
        }
    return errors;
}

// The compiler and the rows come as copies: the rows of events are added here for checking only
// and never reach the depots that main writes.
static std::vector<std::string> CheckCalendar(EventCalendar const& calendar, DepotCompiler compiler, SourceRows rows,
                                              std::filesystem::path const& bundles) {
    for (auto const& [model, more] : calendar.RowsOfOneCycle())
        rows[model].insert(rows[model].end(), more.begin(), more.end());
    // Only the errors matter here; the depots made from the joined rows are dropped.
    compiler.Compile(rows);
    if (!compiler.Errors().empty()) return compiler.Errors();
    // Conflicts are looked for only once everything compiles and no art is missing.
    auto const missing = MissingBundles(rows, bundles);
    return missing.empty() ? calendar.Conflicts(rows) : missing;
}

static bool IsForEverybody(std::filesystem::path const& file) {
    using std::filesystem::perms;
    return (status(file).permissions() & perms::others_read) != perms::none;
}

// Only what changed: to write a file safely takes longer than to make it.
static void Update(std::filesystem::path const& file, std::string const& content) {
    // Equal content is written again if others may not read the file, so that its permissions are
    // put right.
    if (SafeFile::Read(file) != content || !IsForEverybody(file))
        SafeFile::Write(file, content, SafeFile::Readers::Everybody);
}

// Everything is compiled and checked in memory before the first file is touched, so after an error
// in the rows the former depots stay as they were.
int main(int count, char** arguments) try {
    // The program's own name counts as the first of the four.
    if (count != 4) throw std::invalid_argument("refdata ROWS PACKAGED CALENDAR");
    std::filesystem::path const folder = std::filesystem::path(arguments[2]) / "Refdata";

    StoreRegistry registry;
    RegisterStores(registry);
    auto const pictures = Sprites::Names();
    // The compiler is given the names of the sprites along with the stores, so both must be ready
    // before it is made.
    DepotCompiler compiler(registry.Stores(), {pictures.begin(), pictures.end()});
    auto const rows = ReadSourceRows(arguments[1]);
    auto const depots = compiler.Compile(rows);
    auto errors = compiler.Errors();
    // Each further check runs only while there are no errors, so it can build on rows that have
    // compiled.
    if (errors.empty()) errors = TooLongOffers(rows);
    // The folder of bundles is looked for beside this file.
    std::filesystem::path const calendar = arguments[3];
    if (errors.empty())
        errors = CheckCalendar(EventCalendar(calendar), compiler, rows, calendar.parent_path() / "bundles");
    for (auto const& error : errors) std::cerr << error << '\n';
    if (!errors.empty()) return 1;

    std::filesystem::create_directories(folder);
    // All depots joined in the order of the loop. The revision is a hash of this text, so it
    // follows the content of the depots and not the time of the build; with unchanged rows Update
    // leaves that file alone too.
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
