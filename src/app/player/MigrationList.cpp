/*
 * Supplies the SQL that builds player_data, each statement wrapped in an Sql object under its key.
 * The second and third alter the table that the first creates, so their order matters.
 */
#include "data/local/Migrations.h"

namespace {

// A change of the tables that is all SQL.
class Sql : public Com::Tarv::Sqlite::IMigration {
public:
    explicit Sql(std::string statement)
        : script(std::move(statement)) {}
    void Migrate(Com::Tarv::Sqlite::Connection& connection, std::string const&) const override {
        connection.Execute(script);
    }

private:
    std::string script;
};

}

Com::Tarv::Sqlite::Migrations MigrationList::MigrationsDict() {
    auto const sql = [](std::string statement) { return std::make_shared<Sql>(std::move(statement)); };
    // Rows that exist when a column is added take its default: dirty 1, deleted 0.
    return {
        {"20171124", sql("CREATE TABLE player_data (model TEXT NOT NULL, reference TEXT NOT NULL, json TEXT NOT NULL, "
                         "PRIMARY KEY (model, reference));")},
        {"20180105", sql("ALTER TABLE player_data ADD COLUMN dirty INTEGER NOT NULL DEFAULT 1")},
        {"20210224", sql("ALTER TABLE player_data ADD COLUMN deleted INTEGER NOT NULL DEFAULT 0")},
    };
}
