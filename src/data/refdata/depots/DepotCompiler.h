// Turns the rows that a game designer writes into depots, with the same descriptions the game reads them with.
//
// assets/refdata/gift_box.json holds the rows of GiftBox, by the names of its fields:
//
//     [{"reference": "wooden", "name": "box.wooden", "open_time": 15, "rewards": [{"item": "coins", "amount": 200}]}]
//
// What is left out is zero, empty or false. More rows may stand in files of a folder with the same name: each feature
// keeps its texts in its own file of assets/refdata/translation/, one row a text, with a member for every language.
// A text that names something else for each language is an object: {"en": "en_90001", "de": "de_90001", ...}.
// Dates are written as "2026-12-24T18:00:00Z". Other values for some players stand in the row as "alt_values":
//
//     {"trigger": "InAbTestGroup", "args": "short_wait,b", "attribute": "open_time", "value": 10}
#pragma once
#include "engine/values/Json.h"

#include <filesystem>
#include <map>
#include <set>

namespace Com::Tarv::RefData {

class IStore;
struct RecordType;

struct SourceRow {
    std::filesystem::path File;
    Json Values;
};

// The rows by model: "gift_box".
using SourceRows = std::map<std::string, std::vector<SourceRow>, std::less<>>;

// Those of every model, or of the one that is named.
SourceRows ReadSourceRows(std::filesystem::path const& folder, std::string_view onlyModel = {});

// The references of all rows, by model, and what pictures there are: what rows may name.
using KnownNames = std::map<std::string, std::set<std::string, std::less<>>, std::less<>>;

class DepotCompiler {
public:
    // Any picture passes while none is known.
    explicit DepotCompiler(std::vector<IStore*> stores, std::set<std::string, std::less<>> pictures = {});

    // Every depot by reference. Wrong rows are left out: look at the errors before using any of them.
    std::map<std::string, std::string> Compile(SourceRows const& rows);
    // The depots of one model. What its rows name is not looked up, since the other rows are not at hand.
    std::map<std::string, std::string> CompileAlone(std::string_view model, std::vector<SourceRow> const& rows);
    std::vector<std::string> const& Errors() const { return errors; } // with file, row and field

private:
    void CollectNames(SourceRows const& rows);
    std::string CompileDepot(RecordType const& model, std::string const& depot, std::vector<SourceRow> const& rows);
    void AddError(SourceRow const& row, std::string const& error);

    std::vector<IStore*> stores;
    KnownNames known;
    std::vector<std::string> errors;
};

}
