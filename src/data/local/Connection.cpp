/*
 * Turns SQLite's C interface into commands, rows and exceptions. Query fetches a prepared
 * statement by its SQL text, binds the values and hands it to a Rows, which steps through the
 * results and resets the statement when it closes. Execute with a command and Number go the same
 * way, while scripts bypass the prepared statements. A refusal by SQLite becomes an SqliteError,
 * whose code tells damage and disk trouble from the rest.
 */
#include "data/local/Connection.h"

#include "core/numbers/Numbers.h"
#include "data/local/DatabaseFailures.h"

#include <sqlite3.h>

namespace Com::Tarv::Sqlite {
namespace {

// How long a statement keeps trying while another connection holds the lock, before it fails as
// busy.
constexpr int waitForOthersMs = 5000;
constexpr std::size_t mostPreparedStatements = 100;

// SQLite keeps only the latest error of a connection, so this must be called before anything else
// uses it.
[[noreturn]] void Fail(sqlite3* connection, std::string_view doing) {
    throw SqliteError(std::string(sqlite3_errmsg(connection)) + ": " + std::string(doing),
                      sqlite3_extended_errcode(connection));
}

// The first character is dropped: "@0" takes Values[0], "@identifier" and a nameless "?" take
// Named. With two values, "@2" throws instead of binding NULL unnoticed.
Value const& ValueFor(char const* parameter, Command const& command) {
    std::string_view const name = parameter ? parameter : "@";
    auto const index = ReadNumber<std::size_t>(name.substr(1));
    if (!index) return command.Named;
    if (*index < command.Values.size()) return command.Values[*index];
    throw InvalidArgument("There is no value for the parameter " + std::string(name) + " of: " + command.Sql);
}

}

bool SqliteError::IsDamage() const { return (Code & 0xff) == SQLITE_CORRUPT || (Code & 0xff) == SQLITE_NOTADB; }

bool SqliteError::IsOfTheDisk() const {
    // The low byte holds the basic kind, the rest the detail: a failed read has code 266, and 266
    // & 0xff is 10, SQLITE_IOERR.
    int const kind = Code & 0xff;
    return kind == SQLITE_FULL || kind == SQLITE_IOERR || kind == SQLITE_READONLY || kind == SQLITE_CANTOPEN;
}

// For damage that no failed statement reported. The code makes IsDamage true, so that the file
// gets replaced.
SqliteError SqliteError::Damage(std::string const& what) {
    return {"The database is damaged: " + what, SQLITE_CORRUPT};
}

// An error throws, so it can't pass for the end of the rows. Don't call this again after false:
// SQLite would run the statement from the start.
bool Rows::Next() {
    int const result = sqlite3_step(statement.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE)
        Fail(sqlite3_db_handle(statement.get()), sqlite3_sql(statement.get()));
    return result == SQLITE_ROW;
}

void Rows::Close() {
    // A Rows that was moved from has no statement, so closing is reported once.
    if (!statement) return;
    sqlite3_reset(statement.get());
    sqlite3_clear_bindings(statement.get());
    statement.reset();
    // This comes last because the callback may let another thread use the connection at once.
    if (whenClosed) whenClosed();
}

int Rows::Column(std::string_view name) const {
    for (int i = 0; i < sqlite3_column_count(statement.get()); ++i)
        if (name == sqlite3_column_name(statement.get(), i)) return i;
    throw DatabaseReadException("There is no column " + std::string(name) + " in: " + sqlite3_sql(statement.get()));
}

// NULL reads as an empty text. The length comes from SQLite, so zero bytes inside the text
// survive.
std::string Rows::Text(int column) const {
    auto* text = reinterpret_cast<char const*>(sqlite3_column_text(statement.get(), column));
    return text ? std::string(text, static_cast<std::size_t>(sqlite3_column_bytes(statement.get(), column))) : "";
}

std::int64_t Rows::Integer(int column) const { return sqlite3_column_int64(statement.get(), column); }

double Rows::Real(int column) const { return sqlite3_column_double(statement.get(), column); }

Connection::Connection(std::filesystem::path const& file) {
    sqlite3* made = nullptr;
    int const mode = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    int const result = sqlite3_open_v2(file.c_str(), &made, mode, nullptr);
    // Even a failed opening can leave a handle that must be closed, so it is owned before the
    // result is checked. sqlite3_close_v2 waits for statements that a Rows still holds.
    connection.reset(made, sqlite3_close_v2);
    if (result != SQLITE_OK) Fail(made, "opening " + file.string());
    sqlite3_busy_timeout(made, waitForOthersMs);
    // It may hold credentials. Its journal gets the same rights; a database in memory has none.
    std::error_code noFile;
    std::filesystem::permissions(file, std::filesystem::perms::group_all | std::filesystem::perms::others_all,
                                 std::filesystem::perm_options::remove, noFile);
}

// Stops at the first statement that fails; those before it stay done unless a transaction encloses
// them.
void Connection::Execute(std::string const& script) {
    if (sqlite3_exec(connection.get(), script.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        Fail(connection.get(), script);
}

void Connection::Execute(Command const& command) {
    auto rows = Query(command);
    // Stepping is what runs the statement, so the loop needs no body.
    while (rows.Next()) {
    }
}

Rows Connection::Query(Command const& command, std::function<void()> whenClosed) {
    // Rows owns the statement before the values are bound, so if Bind throws, the destructor still
    // resets it for its next use.
    Rows rows(Prepared(command.Sql), std::move(whenClosed));
    Bind(rows.statement.get(), command);
    return rows;
}

std::int64_t Connection::Number(Command const& command) {
    auto rows = Query(command);
    // A NULL, such as max() over an empty table, gives 0 as well.
    return rows.Next() ? rows.Get<std::int64_t>(0) : 0;
}

bool Connection::InTransaction() const { return !sqlite3_get_autocommit(connection.get()); }

void Connection::CheckForDamage() {
    // The 1 stops the check at the first problem. A sound file answers with the single row "ok".
    auto check = Query({"PRAGMA quick_check(1);"});
    std::string const verdict = check.Next() ? check.Get<std::string>(0) : "no answer";
    if (verdict != "ok") throw SqliteError::Damage(verdict);
}

// Preparing a statement takes longer than running it, and the game says the same few again and again.
std::shared_ptr<sqlite3_stmt> const& Connection::Prepared(std::string const& sql) {
    // Two open Rows with the same SQL would share one statement and disturb each other.
    if (auto known = prepared.find(sql); known != prepared.end()) return known->second;
    sqlite3_stmt* made = nullptr;
    // Only the first statement of the text is compiled, so a command must not hold several.
    if (sqlite3_prepare_v3(connection.get(), sql.data(), static_cast<int>(sql.size()), SQLITE_PREPARE_PERSISTENT, &made,
                           nullptr) != SQLITE_OK)
        Fail(connection.get(), sql);
    // Clearing must come before the new entry, whose reference is returned. A statement still in
    // use survives, since its Rows shares it.
    if (prepared.size() >= mostPreparedStatements) prepared.clear();
    return prepared.emplace(sql, std::shared_ptr<sqlite3_stmt>(made, sqlite3_finalize)).first->second;
}

void Connection::Bind(sqlite3_stmt* statement, Command const& command) {
    // SQLite counts parameters from 1, whatever their names, and one that occurs twice under the
    // same name counts once.
    for (int i = 1; i <= sqlite3_bind_parameter_count(statement); ++i) {
        auto const& value = ValueFor(sqlite3_bind_parameter_name(statement, i), command).content;
        int result = SQLITE_OK;
        // SQLITE_TRANSIENT makes SQLite copy a text, because the command may be gone while its
        // rows are still being read.
        if (auto* integer = std::get_if<std::int64_t>(&value))
            result = sqlite3_bind_int64(statement, i, *integer);
        else if (auto* real = std::get_if<double>(&value))
            result = sqlite3_bind_double(statement, i, *real);
        else if (auto* text = std::get_if<std::string>(&value))
            result = sqlite3_bind_text64(statement, i, text->data(), text->size(), SQLITE_TRANSIENT, SQLITE_UTF8);
        else
            result = sqlite3_bind_null(statement, i);
        if (result != SQLITE_OK) Fail(connection.get(), command.Sql);
    }
}

}
