// The one SQLite file in which the device keeps the player's records and the questions. Writes return at once and are
// carried out in order; a read waits until everything before it is written. Records that describe their columns are
// saved and found through Tables.h.
#pragma once
#include "data/local/DatabaseWorker.h"

namespace Com::Tarv::Sqlite::Database {

// Opens the file, made from the seed of that language when it is new, and brings its tables up to date. Only the first
// call does anything. Test mode starts with a new file of its own.
void Load(std::string const& languageKey = "en", bool testMode = false);
// The same for any file. Without the packaged seed a new one starts empty, as when a seed itself is being made.
void CreateAndMigrateDatabaseAtPath(std::filesystem::path const& databasePath, std::string const& language,
                                    bool copyFromResources);

// Writes what still waits and closes the file: at the end of the program, and between tests.
void Close();

std::filesystem::path const& DBPath();
std::string GetDatabaseNameForLang(std::string const& language);

// Parameters are @0, @1 and so on.
void NonQuery(std::string query, std::vector<Value> parameters = {});
int CountQuery(std::string query, std::vector<Value> parameters = {});

void RunCommand(Command command);
Cursor RunReadCommand(Command const& command);

// Savepoints nest. Within one call, the class Transaction ends them safely.
void StartTransaction();
void CommitTransaction();
void AbortTransaction();

// Waits until everything so far is in the file, but for a transaction that is still open. False when something of it
// was undone instead; the stores then read their records again before the next callback.
bool Flush();

// From now on no two transactions share a commit, as on a slow disk: whatever a kill can leave between them then
// occurs.
void CommitEachAlone();

// True once after a transaction was rolled back: the stores must then read their records again.
bool TakeRolledBack();
// True once after the disk refused a write: the player must be told.
bool TakeCannotSave();

}
