/*
 * Opens the database file and passes all later work to one worker. Load picks the path; the file
 * is then opened, checked and migrated on the calling thread, and only the finished connection
 * goes to the worker. Writes merely join its queue, so their failures show up later through Flush,
 * TakeRolledBack and TakeCannotSave. Reads wait for the queue and throw to the caller.
 */
#include "data/local/Database.h"

#include "core/diagnostics/Log.h"
#include "core/files/FileSystem.h"
#include "core/time/DeviceClock.h"
#include "data/local/DatabaseFailures.h"
#include "data/local/Migrations.h"
#include "engine/assets/Packaged.h"
#include "engine/services/DataFolder.h"
#include "engine/services/SafeFile.h"

namespace fs = std::filesystem;

namespace Com::Tarv::Sqlite::Database {
namespace {

struct State {
    fs::path path;
    bool loaded = false;
    DatabaseWorker worker;
};

State& Here() {
    static State state;
    return state;
}

// SQLite would play the journal of one file into another that has taken its name.
void RenameWithJournal(fs::path const& file, fs::path const& newName) {
    // The journal moves along, so the file put aside can still be rolled back with it. It is
    // checked for first, because renaming a missing file throws.
    fs::rename(file, newName);
    fs::path const journal = file.string() + "-journal";
    if (fs::exists(journal)) fs::rename(journal, newName.string() + "-journal");
}

void RemoveWithJournal(fs::path const& file) {
    fs::remove(file);
    fs::remove(file.string() + "-journal");
}

// New players have the questions of their language at once when the package holds a file made ready.
void CreateFromSeed(fs::path const& file, std::string const& language) {
    // Without a seed for the language no file is written, and SQLite creates an empty one.
    if (auto const seed = Packaged::Read(GetDatabaseNameForLang(language))) SafeFile::Write(file, *seed);
}

std::unique_ptr<Connection> Open(fs::path const& file, std::string const& language, bool copyFromResources) {
    // Asked before the seed or SQLite creates the file, since afterwards every file would look
    // old.
    bool const isNew = !fs::exists(file);
    // SQLite would accept an empty file as a new database, and the loss would go unnoticed.
    if (!isNew && fs::file_size(file) == 0) throw SqliteError::Damage("the file is empty");
    if (isNew && copyFromResources) CreateFromSeed(file, language);
    auto connection = std::make_unique<Connection>(file);
    if (isNew) NativeHelpers::FileSystem::SetNoBackupFlag(file.native());
    // These settings belong to the connection, so they are made at each opening. TRUNCATE empties
    // the journal after a commit instead of deleting it.
    connection->Execute("PRAGMA journal_mode = TRUNCATE; PRAGMA temp_store = MEMORY;");
    // Comes before the migration, which must not write into damaged pages.
    connection->CheckForDamage();
    MigrationManager::Migrate(*connection, language);
    return connection;
}

// A player whose file is damaged starts anew, and gets the progress back from the server at the next sign-in.
std::unique_ptr<Connection> OpenOrReplace(fs::path const& file, std::string const& language, bool copyFromResources) {
    try {
        return Open(file, language, copyFromResources);
    } catch (SqliteError const& error) {
        // A full disk or a locked file must not cost the player the records, so only damage leads
        // to a new file.
        if (!error.IsDamage()) throw;
        fs::path const aside = file.string() + ".damaged-" + DeviceClock::UtcNow().ToString("yyyyMMdd-HHmmss");
        Com::Tarv::Utilities::Log::Exception("Database",
                                             std::string(error.what()) + "; kept as " + aside.filename().string());
        // Open has closed its connection by now, as the exception left it. If the second attempt
        // fails too, that error goes to the caller.
        RenameWithJournal(file, aside);
        return Open(file, language, copyFromResources);
    }
}

}

void Load(std::string const& languageKey, bool testMode) {
    auto& here = Here();
    if (here.loaded) return;
    if (testMode) {
        // Set before DBPath is asked, which chooses the usual file only while the path is empty.
        here.path = DataFolder::Place("database_test.sqlite");
        RemoveWithJournal(here.path);
    }
    CreateAndMigrateDatabaseAtPath(DBPath(), languageKey, true);
}

void CreateAndMigrateDatabaseAtPath(fs::path const& databasePath, std::string const& language, bool copyFromResources) {
    // Start replaces connection and thread without ending the former ones, so Close must come
    // before a second call. If opening throws, loaded stays false and Load can be tried again.
    Here().worker.Start(OpenOrReplace(databasePath, language, copyFromResources));
    Here().loaded = true;
}

void Close() {
    auto& here = Here();
    // Stop returns once the queue is empty and the thread has ended.
    here.worker.Stop();
    here.loaded = false;
    // Otherwise a Load after a test would open the test file again.
    here.path.clear();
}

fs::path const& DBPath() {
    auto& path = Here().path;
    if (path.empty()) path = DataFolder::Place("database.sqlite");
    return path;
}

std::string GetDatabaseNameForLang(std::string const& language) { return "database-" + language; }

void NonQuery(std::string query, std::vector<Value> parameters) {
    RunCommand({std::move(query), std::move(parameters)});
}

int CountQuery(std::string query, std::vector<Value> parameters) {
    auto rows = RunReadCommand({std::move(query), std::move(parameters)});
    return rows.Next() ? rows.Get<int>(0) : 0;
}

void RunCommand(Command command) { Here().worker.Write(std::move(command)); }
Cursor RunReadCommand(Command const& command) { return Here().worker.Read(command); }

// Each start needs exactly one commit or abort; an abort also releases the savepoint. Until the
// outermost one ends, its steps wait in the queue, unless a read or Close forces them through.
void StartTransaction() { Here().worker.StartSavepoint(); }
void CommitTransaction() { Here().worker.ReleaseSavepoint(); }
void AbortTransaction() { Here().worker.RollBackSavepoint(); }
bool Flush() {
    // A read returns its cursor only when the queue is empty, and this one closes at once. Before
    // loading there is nothing to wait for, and the read would throw.
    if (Here().loaded) RunReadCommand({"SELECT 1;"});
    return !Here().worker.RolledBack();
}

void CommitEachAlone() { Here().worker.CommitEachAlone(); }

bool TakeRolledBack() { return Here().worker.TakeRolledBack(); }
bool TakeCannotSave() { return Here().worker.TakeCannotSave(); }

}
