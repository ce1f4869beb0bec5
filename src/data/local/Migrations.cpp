#include "data/local/Migrations.h"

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

// The step and the note that it is done are one change.
void RunOnce(Connection& connection, std::string const& timestamp, std::function<void()> const& step) {
    connection.Execute("BEGIN;");
    try {
        step();
        TagMigrationComplete(connection, timestamp);
        connection.Execute("COMMIT;");
    } catch (...) {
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
    std::int64_t position = 0;
    for (auto const& [timestamp, migration] : known) {
        ++position;
        if (completed.contains(timestamp)) continue;
        RunOnce(connection, timestamp, [&] {
            if (position > alreadyInSeed) migration->Migrate(connection, language);
        });
    }
}

}
