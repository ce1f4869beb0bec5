// A player's device: a data folder with a database in it, gone afterwards. Restarting it closes the game and opens it
// again.
#pragma once
#include "data/local/Database.h"
#include "data/local/Migrations.h"
#include "engine/services/DataFolder.h"
#include "support/Support.h"

class Device {
public:
    Device() {
        DataFolder::Set(folder.Path());
        Com::Tarv::Sqlite::MigrationManager::AddMigrations(MigrationList::MigrationsDict());
        Com::Tarv::Sqlite::Database::Load();
    }
    ~Device() { Com::Tarv::Sqlite::Database::Close(); }

    void Restart() {
        Com::Tarv::Sqlite::Database::Close();
        Com::Tarv::Sqlite::Database::Load();
    }
    std::filesystem::path operator/(std::string_view name) const { return folder / name; }

private:
    TempFolder folder;
};
