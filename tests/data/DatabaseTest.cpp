/*
 * Runs the database against real files: saving and reading records, nested transactions, damaged
 * files and migrations. Writes may return before they are carried out, and a failing insert does
 * not throw where it is issued; a later read waits for them and shows the outcome. That is why
 * most checks count rows or read a text back after writing. Restarting the device closes and loads
 * the database, which proves that something reached the file.
 */
#include "data/local/DatabaseFailures.h"
#include "data/local/Tables.h"
#include "data/local/Transaction.h"
#include "tests/data/PlayerDevice.h"

#include "engine/services/CrashReporter.h"
#include "support/Support.h"
#include <fstream>

using namespace Com::Tarv::Sqlite;

namespace {

struct Note {
    std::string Key;
    std::string Text;
    int Stars = 0;
    bool Read = false;
    double Ignored = 0;
};

}

template <> struct Describe<Note> {
    static constexpr std::string_view table = "notes";
    // A field's name and its column may differ: "words" is stored in the column "text". Ignored
    // has no column, so a saved 9.5 comes back as 0.
    static constexpr FieldList fields{Field{"key", &Note::Key}, Field{"words", &Note::Text, Column{"text"}},
                                      Field{"stars", &Note::Stars}, Field{"read", &Note::Read},
                                      Field{"ignored", &Note::Ignored, NotStored}};
};

namespace {

class DatabaseTest : public testing::Test {
protected:
    // The device member is built before this body runs, so the database is already loaded. Each
    // test gets a new fixture and with it an empty table.
    DatabaseTest() {
        Database::NonQuery("CREATE TABLE notes (key TEXT PRIMARY KEY NOT NULL, text TEXT NOT NULL, stars INTEGER, "
                           "read BOOLEAN NOT NULL DEFAULT 0);");
    }
    static int Notes() { return Database::CountQuery("SELECT COUNT(*) FROM notes;"); }
    static std::string TextOf(std::string const& key) {
        auto const found = Database::WhereIn<Note>("key", {key});
        return found.empty() ? "none" : found.front().Text;
    }

    PlayerDevice device;
};

TEST_F(DatabaseTest, RecordsComeBackAsTheyWereSaved) {
    // The quote and semicolon have to come back unchanged, as plain data and not as part of a
    // statement.
    Database::Save(Note{"a", "O'Brien; DROP TABLE notes", 3, true, 9.5});
    Database::Save(Note{"b", "", -1});
    device.Restart();
    auto const notes = Database::All<Note>();
    ASSERT_EQ(notes.size(), 2u);
    EXPECT_EQ(notes[0].Text, "O'Brien; DROP TABLE notes");
    EXPECT_EQ(notes[0].Stars, 3);
    EXPECT_TRUE(notes[0].Read);
    EXPECT_EQ(notes[0].Ignored, 0);
    EXPECT_EQ(notes[1].Stars, -1);
    EXPECT_EQ(Database::CountWhere<Note>("stars", 0, ">"), 1);
    EXPECT_TRUE(Database::Exists<Note>("key", "b"));
    EXPECT_FALSE(Database::Exists<Note>("key", "c"));
}

TEST_F(DatabaseTest, ARowKeepsItsPreservedColumnsWhenSavedAgain) {
    Database::Save(Note{"a", "old", 1, true});
    // The row exists, so text and stars are replaced while read stays true, although false is
    // passed. The row "b" below is new and takes its own value.
    Database::Save(Note{"a", "new", 2, false}, "key", {"read"});
    Database::Save(Note{"b", "first", 2, true}, "key", {"read"});
    auto const notes = Database::Query<Note>("SELECT * FROM notes ORDER BY key;");
    EXPECT_EQ(notes[0].Text, "new");
    EXPECT_EQ(notes[0].Stars, 2);
    EXPECT_TRUE(notes[0].Read);
    EXPECT_TRUE(notes[1].Read);
    // "name" is no column of a note; this is refused at the call itself.
    EXPECT_THROW(Database::Save(Note{"a"}, "name", {"read"}), DatabaseWriteException);
}

TEST_F(DatabaseTest, AnyNumberOfKeysCanBeAskedForAtOnce) {
    Values keys;
    Transaction transaction;
    for (int i = 0; i < 2000; ++i) {
        Database::Save(Note{std::to_string(i), "x"});
        keys.emplace_back(std::to_string(i));
    }
    transaction.Commit();
    EXPECT_EQ(Database::WhereIn<Note>("key", keys).size(), 2000u);
    // An empty list of keys finds nothing, rather than every row.
    EXPECT_TRUE(Database::WhereIn<Note>("key", {}).empty());
}

TEST_F(DatabaseTest, ReadsWaitForWritesAndWritesForOpenReaders) {
    for (int i = 0; i < 500; ++i) Database::Save(Note{std::to_string(i), "x"});
    auto reader = Database::ReadTable<Note>();
    // The delete returns at once but waits for the open reader, which still delivers all 500 rows.
    // Only after Close does it take effect, and the next count is 0.
    Database::NonQuery("DELETE FROM notes;");
    try {
        Notes();
        FAIL() << "A second reader was let in";
    } catch (DatabaseReadException const& error) {
        EXPECT_STREQ(error.what(), "Reader was not closed for query: 'SELECT * FROM notes;'. You must close the reader "
                                   "before you can issue any more queries");
    }
    int rows = 0;
    while (reader.Next()) ++rows;
    EXPECT_EQ(rows, 500);
    reader.Close();
    EXPECT_EQ(Notes(), 0);
}

TEST_F(DatabaseTest, AFailedReadLeavesTheDatabaseUsable) {
    EXPECT_THROW(Database::CountQuery("SELECT COUNT(*) FROM nowhere;"), SqliteError);
    // Parameters are numbered from @0, so a single value leaves @1 without one.
    EXPECT_THROW(Database::CountQuery("SELECT @1;", {1}), InvalidArgument);
    // Would throw if a failed read had left its reader open.
    EXPECT_EQ(Notes(), 0);
}

TEST_F(DatabaseTest, TransactionsNestAndTheOutermostDecides) {
    Database::Save(Note{"kept", "before"});
    {
        Transaction purchase;
        Database::Save(Note{"kept", "changed"});
        {
            Transaction page;
            Database::Save(Note{"inner", "x"});
            page.Commit();
        }
        // Reads inside an open transaction see its own writes: the changed row and the inner one.
        EXPECT_EQ(Notes(), 2);
    }
    // The inner commit did not help: the outer transaction ended without one, and both writes are
    // undone.
    EXPECT_EQ(TextOf("kept"), "before");
    EXPECT_EQ(Notes(), 1);
    EXPECT_TRUE(Database::TakeRolledBack());
    // Asking takes the mark away, so one rollback is reported once.
    EXPECT_FALSE(Database::TakeRolledBack());

    Transaction outer;
    Database::Save(Note{"outer", "x"});
    {
        Transaction inner;
        Database::Save(Note{"inner", "x"});
    }
    // Here the inner transaction was given up and the outer one kept, so "outer" stays and "inner"
    // does not. Aborting after the commit changes nothing.
    outer.Commit();
    outer.Abort();
    device.Restart();
    EXPECT_EQ(TextOf("outer"), "x");
    EXPECT_EQ(TextOf("inner"), "none");
}

// A purchase of which only the price arrived would be worse than none.
TEST_F(DatabaseTest, ATransactionWithAFailedWriteIsUndoneAsAWhole) {
    // The text column is NOT NULL, so SQLite refuses this insert, but the call itself does not
    // throw.
    auto const fail = [] { Database::NonQuery("INSERT INTO notes (key) VALUES ('no text');"); };
    {
        Transaction transaction;
        Database::Save(Note{"half", "x"});
        fail();
        Database::Save(Note{"other half", "x"});
        transaction.Commit();
    }
    EXPECT_EQ(Notes(), 0);
    EXPECT_TRUE(Database::TakeRolledBack());

    // Also when it stays open across frames, and the fault is in an inner one.
    Database::StartTransaction();
    Database::Save(Note{"half", "x"});
    EXPECT_EQ(Notes(), 1);
    {
        Transaction inner;
        fail();
        inner.Commit();
    }
    // The inner commit does not clear the fault but hands it to the outer transaction. The first
    // row is still visible until CommitTransaction, which then undoes everything.
    EXPECT_EQ(Notes(), 1);
    Database::CommitTransaction();
    EXPECT_EQ(Notes(), 0);

    // What the game itself gave up does no harm to the rest, and neither does a fault outside of transactions.
    Database::StartTransaction();
    {
        // Without a commit the inner transaction is rolled back and its fault goes with it, so the
        // outer one can still be kept.
        Transaction inner;
        fail();
    }
    Database::Save(Note{"whole", "x"});
    Database::CommitTransaction();
    fail();
    Database::Save(Note{"next", "x"});
    EXPECT_EQ(Notes(), 2);
}

TEST_F(DatabaseTest, ADamagedFileIsKeptAsideAndTheGameStartsAnew) {
    Complaints::Expect("kept as database.sqlite.damaged");
    for (int i = 0; i < 2000; ++i) Database::Save(Note{std::to_string(i), std::string(100, 'x')});
    Database::Close();
    {
        std::fstream file(device / "database.sqlite", std::ios::in | std::ios::out | std::ios::binary);
        // Overwrites bytes 12,288 to 20,479. The notes take at least 200,000 bytes, so this lies
        // well inside the file, and the header at its start stays whole.
        file.seekp(4096 * 3);
        file << std::string(8192, '?');
    }
    Database::Load();
    EXPECT_EQ(Database::CountQuery("SELECT COUNT(*) FROM player_data;"), 0);
    Database::Close();
    std::ofstream(device / "database.sqlite")
        << "This is no database at all, but long enough to look like a header of one.";
    Database::Load();
    EXPECT_EQ(Database::CountQuery("SELECT COUNT(*) FROM player_data;"), 0);
    auto const aside = std::ranges::count_if(std::filesystem::directory_iterator(device / "."), [](auto const& entry) {
        return entry.path().filename().string().starts_with("database.sqlite.damaged-");
    });
    EXPECT_GE(aside, 1);
}

TEST_F(DatabaseTest, SoIsOneWithAChangedNameOrWithoutAByte) {
    Complaints::Expect("kept as database.sqlite.damaged");
    int reports = 0;
    auto const listener = CrashReporter::Reports().Add([&](auto const&) { ++reports; });
    // The first two leave a readable SQLite file whose contents no longer fit: an unexpected
    // migration name and a renamed column.
    for (char const* damage : {"UPDATE migrations SET timestamp = '20180106' WHERE timestamp = '20180105';",
                               "ALTER TABLE player_data RENAME COLUMN dirty TO dirtx;", ""}) {
        SCOPED_TRACE(damage);
        Database::NonQuery(*damage ? damage : "DELETE FROM player_data;");
        Database::Close();
        // Has to come after Close, so that nothing is written to the emptied file afterwards.
        if (!*damage) std::filesystem::resize_file(device / "database.sqlite", 0);
        reports = 0;
        Database::Load();
        EXPECT_EQ(reports, 1);
        // Naming the column makes this fail if the table with "dirtx" were still in use.
        EXPECT_EQ(Database::CountQuery("SELECT COUNT(dirty) FROM player_data;"), 0);
    }
    // The listener refers to a local counter and must not outlive it.
    CrashReporter::Reports().Remove(listener);
}

struct Counting : IMigration {
    explicit Counting(std::vector<std::string>& names, std::string name)
        : log(names)
        , key(std::move(name)) {}
    void Migrate(Connection& connection, std::string const& language) const override {
        log.push_back(key);
        connection.Execute("CREATE TABLE made_" + key + " (x);");
        // Throws after the table was made, so the test can see whether a failed step is undone.
        if (key == "3" && language == "broken") throw std::runtime_error("No table today");
    }
    std::vector<std::string>& log;
    std::string key;
};

TEST(MigrationsTest, EachRunsOnceForAFileInTheOrderOfTheirDates) {
    TempFolder folder;
    std::vector<std::string> log;
    Migrations steps;
    for (auto const* key : {"4", "1", "3", "2"}) steps[key] = std::make_shared<Counting>(log, key);
    MigrationManager::AddMigrations(steps);
    using Keys = std::vector<std::string>;

    Connection fresh(folder / "fresh");
    EXPECT_ANY_THROW(MigrationManager::Migrate(fresh, "broken"));
    EXPECT_EQ(std::exchange(log, {}), (Keys{"1", "2", "3"}));
    // The failed step left no table behind. It therefore runs again in the next call, followed by
    // "4", while "1" and "2" do not.
    EXPECT_EQ(fresh.Number({"SELECT COUNT(*) FROM sqlite_master WHERE name = 'made_3';"}), 0);
    MigrationManager::Migrate(fresh, "en");
    EXPECT_EQ(std::exchange(log, {}), (Keys{"3", "4"}));
    MigrationManager::Migrate(fresh, "en");
    EXPECT_EQ(log, Keys{});

    Connection seeded(folder / "seeded");
    // A file with this version counts the first three steps as done: only "4" runs, yet all four
    // are listed in the migrations table.
    seeded.Execute("PRAGMA user_version = 3;");
    MigrationManager::Migrate(seeded, "en");
    EXPECT_EQ(log, Keys{"4"});
    EXPECT_EQ(seeded.Number({"SELECT COUNT(*) FROM migrations;"}), 4);
}

}
