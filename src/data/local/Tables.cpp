/*
 * Builds the SQL texts for records with a table of their own and runs them. Names of tables,
 * columns and operators are joined into the text, while values travel beside it as numbered
 * parameters, so the order of the values must match the numbers in the text. The templates in the
 * header rest on these functions.
 */
#include "data/local/Tables.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "data/local/DatabaseFailures.h"

namespace Com::Tarv::Sqlite::Database {
namespace {

std::string Listed(Words const& words) { return ListExtensions::Join(words, ", "); }

std::string Parameter(std::size_t number) { return "@" + NumberText(number); }

std::string Insert(std::string const& table, Words const& names, std::string const& row) {
    return "INSERT OR REPLACE INTO " + table + " (" + Listed(names) + ") VALUES " + row + ";";
}

}

// Parameter numbers follow the position of the names, from @0. Operators are either left out,
// which means "=" throughout, or given for each name. At least one name is needed, as nothing
// after WHERE is no valid SQL.
std::string CreateAndCondition(Words const& names, Words const& operators) {
    std::string condition;
    for (std::size_t i = 0; i < names.size(); ++i)
        condition +=
            (i ? " AND " : "") + names[i] + " " + (operators.empty() ? "=" : operators[i]) + " " + Parameter(i);
    return condition;
}

// A size of 0 gives "()", which SQLite takes as an empty list after IN.
std::string CreateRange(std::size_t size) {
    Words parameters;
    for (std::size_t i = 0; i < size; ++i) parameters.push_back(Parameter(i));
    return "(" + Listed(parameters) + ")";
}

std::string InsertStatement(std::string const& table, Words const& names) {
    return Insert(table, names, CreateRange(names.size()));
}

void CreateRecordPreserveColumnValues(std::string const& table, Words const& names, Values values,
                                      std::string const& primaryKey, Words const& preserved) {
    auto const keyPlace = std::ranges::find(names, primaryKey) - names.begin();
    if (keyPlace == std::ssize(names) || values[static_cast<std::size_t>(keyPlace)].IsNull())
        throw DatabaseWriteException("CreateRecordPreserve: Failed to find specified primaryKey value.");
    // A copy, because the loop below moves the values out one by one, the key's own among them.
    Value const key = values[static_cast<std::size_t>(keyPlace)];

    Words expressions;
    Values bound;
    // Numbers come from the size of bound, not from i, since a preserved column takes two
    // parameters. For the names id, a, b with key id and b preserved, the expressions are @0, @1
    // and COALESCE((SELECT b ... WHERE id = @2), @3), and bound holds id, a, id, b. The new value
    // of b is used only when there is no row yet or its b is null.
    for (std::size_t i = 0; i < names.size(); ++i) {
        std::string const& column = names[i];
        if (!ListExtensions::Contains(preserved, column)) {
            expressions.push_back(Parameter(bound.size()));
        } else {
            expressions.push_back("COALESCE((SELECT " + column + " FROM " + table + " WHERE " + primaryKey + " = " +
                                  Parameter(bound.size()) + "), " + Parameter(bound.size() + 1) + ")");
            bound.push_back(key);
        }
        bound.push_back(std::move(values[i]));
    }
    RunCommand({Insert(table, names, "(" + Listed(expressions) + ")"), std::move(bound)});
}

void DeleteRecord(std::string const& table, Words const& names, Values identifiers) {
    RunCommand({"DELETE FROM " + table + " WHERE " + CreateAndCondition(names) + ";", std::move(identifiers)});
}

void TruncateTable(std::string const& table) { RunCommand({"DELETE FROM " + table + ";"}); }

Cursor ReadTable(std::string const& table) { return RunReadCommand({"SELECT * FROM " + table + ";"}); }

int RowCountWhereIdentifierEquals(std::string const& table, std::string const& column, Value identifier,
                                  std::string const& comparison) {
    auto rows =
        RunReadCommand({"SELECT COUNT(*) FROM " + table + " WHERE " + column + " " + comparison + " @identifier;",
                        {},
                        std::move(identifier)});
    return rows.Next() ? rows.Get<int>(0) : 0;
}

bool Exists(std::string const& table, std::string const& column, Value identifier) {
    return RowCountWhereIdentifierEquals(table, column, std::move(identifier)) != 0;
}

}
