// Brings the tables of an older or new database file up to date. Each step runs once for a file, in the order of its
// date.
#pragma once
#include "data/local/Connection.h"

#include <map>

namespace Com::Tarv::Sqlite {

class IMigration {
public:
    virtual ~IMigration() = default;
    // Changes the tables through the connection. Records may be written as usual, they follow once all steps are done;
    // reading them must wait until then.
    virtual void Migrate(Connection& connection, std::string const& language) const = 0;
    // A query that works on every file that has this step behind it; empty for none.
    virtual std::string Probe() const { return {}; }
};

// By a date of eight digits.
using Migrations = std::map<std::string, std::shared_ptr<IMigration const>>;

namespace MigrationManager {

void AddMigrations(Migrations migrations);
void Migrate(Connection& connection, std::string const& language);

// The list of the steps that a file has behind it.
void CreateMigrationsTableIfDoesntExist(Connection& connection);
void TagMigrationComplete(Connection& connection, std::string const& timestamp);

}

}

// The steps that this game knows.
namespace MigrationList {
Com::Tarv::Sqlite::Migrations MigrationsDict();
}
