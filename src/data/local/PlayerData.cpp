/*
 * Turns records into rows of one table and back, and keeps track of what the server still has to
 * learn. Deleting a record only sets a flag, which lookups by model pass over, so that the
 * deletion can be reported before the row is removed. A text that can't be parsed gets a second
 * row as its mark. While that mark stands, the damaged key is kept out of the lists of changes and
 * deletions, until the repair replaces the row or frees its key.
 */
#include "data/local/PlayerData.h"

#include "core/Failures.h"
#include "core/diagnostics/Log.h"
#include "core/texts/StringExtensions.h"
#include "data/PlayerDataEvents.h"
#include "data/local/Tables.h"
#include "data/local/Transaction.h"

using Row = PlayerData::DatabaseRecord;
namespace Database = Com::Tarv::Sqlite::Database;
using Com::Tarv::Sqlite::Transaction;

template <> struct Describe<Row> {
    static constexpr std::string_view table = "player_data";
    static constexpr FieldList fields{
        Field{PlayerData::DIRTY, &Row::IsDirty}, Field{PlayerData::DELETED, &Row::IsDeleted},
        Field{PlayerData::REFERENCE, &Row::Reference}, Field{PlayerData::MODEL, &Row::Model}, Member<&Row::Json>};
};

namespace {

struct RowName {
    std::string model;
    std::string reference;
};

// References may hold colons of their own.
RowName Split(std::string const& key) {
    // Only the first colon divides: "player_item:gem:2" gives the model "player_item" and the
    // reference "gem:2". A model must therefore hold no colon.
    auto const separator = key.find(PlayerData::MODEL_REFERENCE_SEPARATOR);
    if (separator == key.npos) throw InvalidFormat("\"" + key + "\" names no row");
    return {key.substr(0, separator), key.substr(separator + 1)};
}

// Older versions wrote numbers that are none.
std::string Repaired(std::string text) {
    // A sign in front stays, so "-Infinity.0" becomes "-1.0".
    StringExtensions::ReplaceAll(text, "Infinity.0", "1.0");
    StringExtensions::ReplaceAll(text, "NaN.0", "1.0");
    return text;
}

// A row of this model names a damaged one and keeps the text that could not be read. It stays on this device.
constexpr char const* damagedModel = "damaged_row";

Json RecordIn(std::string const& text) {
    Json record = Json::Parse(text);
    if (!record.IsObject()) throw JsonError("A record was expected");
    return record;
}

Row FromServer(Json entry) {
    auto const [model, reference] = Split(entry[PlayerData::REFERENCE].AsText());
    entry.Remove(PlayerData::REFERENCE);
    // Both flags stay false: the row counts as known to the server and not deleted.
    return {.Reference = reference, .Model = model, .Json = entry.Write()};
}

}

void Row::Read(std::function<void(::Json const&)> const& convert) const {
    try {
        // The conversion can fail halfway and is then run again on the repaired text, so it must
        // set its result only at its very end.
        return convert(RecordIn(Json));
    } catch (JsonError const& rejected) {
        try {
            // The repair serves this read alone; the row keeps its old text until the record is
            // written again.
            convert(RecordIn(Repaired(Json)));
            PlayerDataEvents::FailedPlayerDataDeserialization(Reference, rejected.what(), true);
        } catch (JsonError const& error) {
            PlayerDataEvents::FailedPlayerDataDeserialization(Reference, error.what(), false);
            Com::Tarv::Utilities::Log::Exception("json", Key() + ": " + error.what());
            // The mark's reference is the whole key of the damaged row, which the repair splits
            // again to find that row.
            Database::Save(Row{.Reference = Key(), .Model = damagedModel, .Json = Json});
        }
    }
}

std::optional<Row> PlayerData::FindRow(std::string_view model, std::string const& reference) {
    auto rows = Database::ReadRecord<Row>({MODEL, REFERENCE}, {model, reference});
    if (!rows.Next()) return std::nullopt;
    auto row = Database::ReadRow<Row>(rows);
    return row.IsDeleted ? std::nullopt : std::optional(std::move(row));
}

std::vector<Row> PlayerData::FindRows(std::string_view model) {
    auto rows = Database::ReadRows<Row>(Database::ReadRecord<Row>(MODEL, model));
    std::erase_if(rows, &Row::IsDeleted);
    return rows;
}

void PlayerData::DeleteRow(std::string_view model, std::string const& reference) {
    Database::NonQuery("UPDATE player_data SET deleted = 1 WHERE model = @0 AND reference = @1;", {model, reference});
}

void PlayerData::DeleteModel(std::string_view model) { Database::UpdateAll<Row>(MODEL, {model}, DELETED, true); }

void PlayerData::DeleteAll() { Database::UpdateAll<Row>(DELETED, true); }

std::optional<Json> PlayerData::ReadAsDictionary(std::string const& model, std::string const& reference) {
    auto const row = FindRow(model, reference);
    return row ? std::optional(::Json::Parse(row->Json)) : std::nullopt;
}

void PlayerData::WriteEntry(std::string const& model, std::string const& reference, Json const& entry, bool setDirty) {
    // The second value clears the deleted flag, and this is how writing brings a deleted record
    // back.
    Database::Save(Row{setDirty, false, reference, model, entry.Write()});
}

void PlayerData::WriteEntries(std::vector<Json> entries) {
    std::vector<Row> rows;
    // All entries are converted before the first change, so one that names no row raises its error
    // while the table is still untouched.
    for (auto& entry : entries) rows.push_back(FromServer(std::move(entry)));
    Transaction transaction;
    // Rows that the server lacks keep this flag, and those it has are saved over it. The marks of
    // damaged rows are flagged too, so nothing is held back afterwards.
    DeleteAll();
    for (auto const& row : rows) Database::Save(row);
    transaction.Commit();
}

PlayerData::RowKeys PlayerData::DamagedKeys() {
    RowKeys keys;
    for (auto const& mark : FindRows(damagedModel)) keys.insert(mark.Reference);
    return keys;
}

bool PlayerData::HasDamagedRows() { return !DamagedKeys().empty(); }

void PlayerData::RepairDamagedRows(std::vector<Json> const& serverCopy) {
    auto const marks = FindRows(damagedModel);
    Transaction transaction;
    for (auto const& mark : marks) {
        auto const [model, reference] = Split(mark.Reference);
        // A copy that differs from the damaged text replaces the row, even one written since.
        // Otherwise the row is removed only if it still holds the damaged text, so a record that
        // the game wrote in its place stays and can go up.
        auto const copy = std::ranges::find_if(
            serverCopy, [&](Json const& entry) { return entry[REFERENCE] == Json(mark.Reference); });
        // The server's is no help where the damage came from there.
        if (copy != serverCopy.end() && FromServer(*copy).Json != mark.Json)
            Database::Save(FromServer(*copy));
        else
            Database::Delete<Row>({MODEL, REFERENCE, "json"}, {model, reference, mark.Json});
    }
    Database::NonQuery("DELETE FROM player_data WHERE model = @0;", {damagedModel});
    transaction.Commit();
}

std::vector<Row> PlayerData::ReadAllDirty() {
    auto const damaged = DamagedKeys();
    auto rows = Database::ReadRows<Row>(Database::ReadRecord<Row>(DIRTY, true));
    // Deleted rows go to the server by way of ReadDeleted. The marks need a test of their own,
    // because SetAllDirtyFlags sets the flag on them as well.
    std::erase_if(rows, [&](Row const& row) {
        return row.IsDeleted || row.Model == damagedModel || damaged.contains(row.Key());
    });
    return rows;
}

// Counts by the flag alone, deleted and damaged rows included, so it can exceed the number of rows
// that ReadAllDirty returns.
int PlayerData::GetDirtyCount() { return Database::CountWhere<Row>(DIRTY, true); }

bool PlayerData::CanBeRead() {
    // Taking the length of each text makes SQLite go through the whole table. The result is
    // dropped; what matters is whether the query fails.
    return Guard("reading the player's records",
                 [] { Database::CountQuery("SELECT SUM(LENGTH(json)) > 0 FROM player_data;"); });
}

void PlayerData::SetAllDirtyFlags(bool dirty) { Database::UpdateAll<Row>(DIRTY, dirty); }

void PlayerData::SetClean(std::vector<Row> const& uploaded) {
    Transaction transaction;
    // The text is compared as well: if a quantity of 5 was uploaded and the game has written 8
    // meanwhile, no row matches and the 8 stays dirty.
    for (auto const& row : uploaded)
        Database::NonQuery("UPDATE player_data SET dirty = 0 WHERE model = @0 AND reference = @1 AND json = @2;",
                           {row.Model, row.Reference, row.Json});
    transaction.Commit();
}

int PlayerData::GetDeletedCount() { return Database::CountWhere<Row>(DELETED, true); }

PlayerData::RowKeys PlayerData::ReadDeleted(int numberOfEntriesToRead) {
    // Fetched before the rows are opened, since another read must wait until those are closed.
    // Damaged keys are skipped without counting towards the limit.
    auto const damaged = DamagedKeys();
    RowKeys keys;
    auto rows = Database::ReadRecord<Row>(DELETED, true);
    while (rows.Next()) {
        if (auto const key = Database::ReadRow<Row>(rows).Key(); !damaged.contains(key)) keys.insert(key);
        if (std::cmp_greater_equal(keys.size(), numberOfEntriesToRead)) break;
    }
    return keys;
}

void PlayerData::DeleteLocal(RowKeys const& entriesToDelete) {
    for (auto const& key : entriesToDelete) {
        auto const [model, reference] = Split(key);
        Database::Delete<Row>({MODEL, REFERENCE, DELETED}, {model, reference, true});
    }
}

void PlayerData::MarkRevivedAsDirty(RowKeys const& keys) {
    for (auto const& key : keys) {
        auto const [model, reference] = Split(key);
        Database::NonQuery("UPDATE player_data SET dirty = 1 WHERE model = @0 AND reference = @1 AND deleted = 0;",
                           {model, reference});
    }
}

// Unlike DeleteAll this leaves no flagged rows, so the server learns of no deletion; the marks of
// damaged rows go too.
void PlayerData::DeleteAllLocal() { Database::DeleteAll<Row>(); }
