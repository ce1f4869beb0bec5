#include "data/local/Tables.h"

#include "data/local/DatabaseFailures.h"

namespace Com::Tarv::Sqlite::Database {
namespace {

std::string Join(Words const& words) {
    std::string joined;
    for (auto const& word : words) joined += (joined.empty() ? "" : ", ") + word;
    return joined;
}

std::string Parameter(std::size_t number) { return "@" + std::to_string(number); }

}

std::string CreateAndCondition(Words const& names, Words const& operators) {
    std::string condition;
    for (std::size_t i = 0; i < names.size(); ++i)
        condition +=
            (i ? " AND " : "") + names[i] + " " + (operators.empty() ? "=" : operators[i]) + " " + Parameter(i);
    return condition;
}

std::string CreateRange(std::size_t size) {
    Words parameters;
    for (std::size_t i = 0; i < size; ++i) parameters.push_back(Parameter(i));
    return "(" + Join(parameters) + ")";
}

std::string InsertStatement(std::string_view table, Words const& names) {
    return "INSERT OR REPLACE INTO " + std::string(table) + " (" + Join(names) + ") VALUES " +
           CreateRange(names.size()) + ";";
}

void CreateRecordPreserveColumnValues(std::string_view table, Words const& names, Values values,
                                      std::string const& primaryKey, Words const& preserved) {
    auto const keyPlace = std::ranges::find(names, primaryKey) - names.begin();
    if (keyPlace == std::ssize(names) || values[static_cast<std::size_t>(keyPlace)].IsNull())
        throw DatabaseWriteException("CreateRecordPreserve: Failed to find specified primaryKey value.");
    Value const key = values[static_cast<std::size_t>(keyPlace)];

    Words expressions;
    Values bound;
    for (std::size_t i = 0; i < names.size(); ++i) {
        std::string const& column = names[i];
        if (std::ranges::find(preserved, column) == preserved.end()) {
            expressions.push_back(Parameter(bound.size()));
        } else {
            expressions.push_back("COALESCE((SELECT " + column + " FROM " + std::string(table) + " WHERE " +
                                  primaryKey + " = " + Parameter(bound.size()) + "), " + Parameter(bound.size() + 1) +
                                  ")");
            bound.push_back(key);
        }
        bound.push_back(std::move(values[i]));
    }
    RunCommand(
        {"INSERT OR REPLACE INTO " + std::string(table) + " (" + Join(names) + ") VALUES (" + Join(expressions) + ");",
         std::move(bound)});
}

}
