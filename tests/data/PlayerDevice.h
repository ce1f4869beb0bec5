// A player's device: a data folder with a database in it, gone afterwards. Restarting it closes the game and opens it
// again.
#pragma once
#include "data/local/Database.h"
#include "data/local/Migrations.h"
#include "engine/services/DataFolder.h"
#include "support/Support.h"

class PlayerDevice {
public:
    // Without a folder that is there already, it is a new one.
    explicit PlayerDevice(std::filesystem::path const& existing = {})
        : folder(existing.empty() ? ownFolder.Path() : existing) {
        DataFolder::Set(folder);
        Com::Tarv::Sqlite::MigrationManager::AddMigrations(MigrationList::MigrationsDict());
        Com::Tarv::Sqlite::Database::Load();
    }
    ~PlayerDevice() { Com::Tarv::Sqlite::Database::Close(); }

    void Restart() {
        Com::Tarv::Sqlite::Database::Close();
        Com::Tarv::Sqlite::Database::Load();
    }
    std::filesystem::path operator/(std::string_view name) const { return folder / name; }

private:
    TempFolder ownFolder;
    std::filesystem::path folder;
};
