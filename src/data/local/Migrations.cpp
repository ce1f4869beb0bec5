/*
 * Compares the steps listed in the file with those the game knows and runs the missing ones in
 * date order, since the map sorts its keys. The known steps must be handed over before the first
 * run. Names are checked before a step touches the tables, so a changed list stops everything with
 * an error.
 */
#include "data/local/Migrations.h"

#include "data/local/DatabaseFailures.h"

#include <set>

namespace Com::Tarv::Sqlite::MigrationManager {
namespace {

Migrations known;

std::set<std::string> CompletedIn(Connection& connection) {
    std::set<std::string> completed;
    auto rows = connection.Query({"SELECT * FROM migrations;"});
    while (rows.Next()) completed.insert(rows.Get<std::string>(0));
    return completed;
}

// Pages that agree with each other can still hold a changed name. A newer game leaves unknown steps too, but then none
// of ours is missing.
void CheckNames(Connection& connection, std::set<std::string> const& completed) {
    auto const isKnown = [](std::string const& timestamp) { return known.contains(timestamp); };
    auto const ours = static_cast<std::size_t>(std::ranges::count_if(completed, isKnown));
    // With three steps known, a list of three with one name changed gives 2 < 3 twice and counts
    // as damage; a newer game's list of four gives 3 < 4 but not 3 < 3, and passes.
    if (ours < completed.size() && ours < known.size()) throw SqliteError::Damage("its list of migrations was changed");
    for (auto const& [timestamp, migration] : known) {
        if (!completed.contains(timestamp) || migration->Probe().empty()) continue;
        try {
            connection.Query({migration->Probe()});
        } catch (SqliteError const& error) {
            // A failing disk says nothing about the tables, so its error goes on unchanged.
            throw error.IsOfTheDisk() ? error : SqliteError::Damage(error.what());
        }
    }
}

// The step and the note that it is done are one change.
void RunOnce(Connection& connection, std::string const& timestamp, std::function<void()> const& step) {
    connection.Execute("BEGIN;");
    try {
        step();
        TagMigrationComplete(connection, timestamp);
        connection.Execute("COMMIT;");
    } catch (...) {
        // SQLite ends the transaction itself after some errors, such as a full disk; a ROLLBACK
        // would then fail and hide the first error.
        if (connection.InTransaction()) connection.Execute("ROLLBACK;");
        throw;
    }
}

}

void AddMigrations(Migrations migrations) { known = std::move(migrations); }

void CreateMigrationsTableIfDoesntExist(Connection& connection) {
    connection.Execute("CREATE TABLE IF NOT EXISTS migrations (timestamp TEXT PRIMARY KEY NOT NULL);");
}

void TagMigrationComplete(Connection& connection, std::string const& timestamp) {
    connection.Execute({"INSERT OR IGNORE INTO migrations (timestamp) VALUES (@0);", {timestamp}});
}

void Migrate(Connection& connection, std::string const& language) {
    // A seed file counts its first steps here instead of listing them.
    auto const alreadyInSeed = connection.Number({"PRAGMA user_version;"});
    CreateMigrationsTableIfDoesntExist(connection);
    auto const completed = CompletedIn(connection);
    CheckNames(connection, completed);
    std::int64_t position = 0;
    for (auto const& [timestamp, migration] : known) {
        ++position;
        if (completed.contains(timestamp)) continue;
        RunOnce(connection, timestamp, [&] {
            // Steps that the seed contains are only noted as done: with a count of 3 and five
            // known steps, the last two change the tables.
            if (position > alreadyInSeed) migration->Migrate(connection, language);
        });
    }
}

}
