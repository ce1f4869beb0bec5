// One open SQLite file: statements with parameters in, rows out. Only one thread may use it at a time.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Com::Tarv::Sqlite {

// What a parameter is bound to: a number, a text, or nothing at all.
class Value {
public:
    Value() = default;
    template <std::integral Number> Value(Number number)
        : content(static_cast<std::int64_t>(number)) {}
    template <std::floating_point Number> Value(Number number)
        : content(static_cast<double>(number)) {}
    Value(std::string text)
        : content(std::move(text)) {}
    Value(std::string_view text)
        : content(std::string(text)) {}
    Value(char const* text)
        : content(std::string(text)) {}
    template <class T> Value(std::optional<T> const& value)
        : Value(value ? Value(*value) : Value()) {}

    bool IsNull() const { return content.index() == 0; }

private:
    friend class Connection;
    std::variant<std::monostate, std::int64_t, double, std::string> content;
};

// An SQL text with its parameters: @0, @1 and so on take the values in order; one with a word for a name, such as
// @identifier, takes the named value.
struct Command {
    std::string Sql;
    std::vector<Value> Values;
    Value Named;
};

// Walks through the rows of a query: `while (rows.Next()) rows.Get<int>(0);`
class Rows {
public:
    Rows(Rows&&) = default;
    Rows& operator=(Rows&&) = delete;
    ~Rows() { Close(); }

    bool Next();
    void Close();

    int Column(std::string_view name) const;
    template <class T> T Get(int column) const {
        if constexpr (std::is_same_v<T, std::string>)
            return Text(column);
        else if constexpr (std::is_same_v<T, bool>)
            return Integer(column) != 0;
        else if constexpr (std::is_floating_point_v<T>)
            return static_cast<T>(Real(column));
        else if constexpr (std::is_integral_v<T>)
            return static_cast<T>(Integer(column));
        else
            return T{};
    }

private:
    friend class Connection;
    Rows(std::shared_ptr<sqlite3_stmt> query, std::function<void()> closed)
        : statement(std::move(query))
        , whenClosed(std::move(closed)) {}

    std::string Text(int column) const;
    std::int64_t Integer(int column) const;
    double Real(int column) const;

    std::shared_ptr<sqlite3_stmt> statement;
    std::function<void()> whenClosed;
};

class Connection {
public:
    explicit Connection(std::filesystem::path const& file);

    // Any number of statements without parameters and results.
    void Execute(std::string const& script);
    void Execute(Command const& command);
    Rows Query(Command const& command, std::function<void()> whenClosed = {});

    // The first column of the first row, 0 when there is none.
    std::int64_t Number(Command const& command);

    // SQLite ends a transaction by itself when the disk is full or fails.
    bool InTransaction() const;

    // Reads the whole file and throws an SqliteError when its pages contradict each other.
    void CheckForDamage();

private:
    std::shared_ptr<sqlite3_stmt> const& Prepared(std::string const& sql);
    void Bind(sqlite3_stmt* statement, Command const& command);

    std::shared_ptr<sqlite3> connection;
    std::unordered_map<std::string, std::shared_ptr<sqlite3_stmt>> prepared;
};

}
