/*
 * Lists, under keys written like dates, the steps that build the tables of the local database. The
 * steps are SQL scripts wrapped in one class, except the one that creates `questions`: it has a
 * class of its own because it also passes the language on to the question store. They build on
 * each other, since a table has to exist before a later step can add a column or an index to it.
 */
#include "data/local/Migrations.h"
#include "match/questions/QuestionStore.h"

namespace {

// A change of the tables that is all SQL.
class Sql : public Com::Tarv::Sqlite::IMigration {
public:
    Sql(std::string statement, std::string query)
        : script(std::move(statement))
        , probe(std::move(query)) {}
    // Not every entry brings a query. Where there is one, it selects all columns that the table
    // has after that entry, so SQLite cannot prepare it while one of them is missing.
    std::string Probe() const override { return probe; }
    void Migrate(Com::Tarv::Sqlite::Connection& connection, std::string const&) const override {
        // One script may hold several statements, as the last entry does with its two indexes.
        connection.Execute(script);
    }

private:
    std::string script;
    std::string probe;
};

// The packaged questions follow once all columns are there.
class AddQuestionTable : public Com::Tarv::Sqlite::IMigration {
public:
    void Migrate(Com::Tarv::Sqlite::Connection& connection, std::string const& language) const override {
        connection.Execute("CREATE TABLE questions (reference TEXT PRIMARY KEY NOT NULL, "
                           "difficulty INTEGER NOT NULL DEFAULT 0, clue TEXT NOT NULL, answers TEXT NOT NULL, "
                           "subject TEXT NOT NULL, seen BOOLEAN NOT NULL DEFAULT 0);");
        QuestionStore::LoadInitialQuestions(language, false);
    }
};

}

Com::Tarv::Sqlite::Migrations MigrationList::MigrationsDict() {
    auto const sql = [](std::string statement, std::string probe = "") {
        return std::make_shared<Sql>(std::move(statement), std::move(probe));
    };
    // Read as text, the keys sort in the order the SQL needs; "20171200" is no real day, but falls
    // between its neighbours. SQLite accepts an added NOT NULL column only with a default, and
    // rows already there take that value: those in `player_data` before "20180105" get `dirty` =
    // 1. The tables and columns are created without IF NOT EXISTS, so a repeated step would fail.
    return {
        {"20171124", sql("CREATE TABLE player_data (model TEXT NOT NULL, reference TEXT NOT NULL, json TEXT NOT NULL, "
                         "PRIMARY KEY (model, reference));")},
        {"20171200", sql("CREATE TABLE question_packs (reference TEXT PRIMARY KEY NOT NULL, locale TEXT NOT NULL, "
                         "active_version INTEGER NOT NULL DEFAULT 0);",
                         "SELECT reference, locale, active_version FROM question_packs")},
        {"20171207", std::make_shared<AddQuestionTable>()},
        {"20180105", sql("ALTER TABLE player_data ADD COLUMN dirty INTEGER NOT NULL DEFAULT 1")},
        {"20180522", sql("ALTER TABLE questions ADD COLUMN starting_question INTEGER NOT NULL DEFAULT 0")},
        {"20180803", sql("ALTER TABLE questions ADD COLUMN pack_reference TEXT NOT NULL DEFAULT ''")},
        {"20180910", sql("ALTER TABLE questions ADD COLUMN locale TEXT NOT NULL DEFAULT ''")},
        {"20190506", sql("ALTER TABLE questions ADD COLUMN accurate_difficulty INTEGER NOT NULL DEFAULT 0")},
        {"20200225", sql("ALTER TABLE questions ADD COLUMN inactive BOOLEAN NOT NULL DEFAULT 0",
                         "SELECT reference, difficulty, clue, answers, subject, seen, starting_question, "
                         "pack_reference, locale, accurate_difficulty, inactive FROM questions")},
        {"20210224", sql("ALTER TABLE player_data ADD COLUMN deleted INTEGER NOT NULL DEFAULT 0",
                         "SELECT model, reference, json, dirty, deleted FROM player_data")},
        // A pick counts and skips rows without reading them, by either measure of difficulty.
        {"20261226", sql("CREATE INDEX questions_by_difficulty ON questions "
                         "(pack_reference, locale, difficulty, seen, inactive, subject);"
                         "CREATE INDEX questions_by_accurate_difficulty ON questions "
                         "(pack_reference, locale, accurate_difficulty, seen, inactive, subject);")},
    };
}
