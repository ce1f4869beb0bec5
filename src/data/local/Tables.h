// Records with a table of their own, such as questions: saved, found and counted without a line of SQL. The description
// of a record names the table, and its fields are the columns, in that order:
//
//     template <> struct Describe<Factory::Pack> {
//         static constexpr std::string_view table = "question_packs";
//         static constexpr FieldList fields{
//             Member<&Factory::Pack::Reference>,
//             Member<&Factory::Pack::Url, NotStored>,
//         };
//     };
//
// Names of columns and operators are words of our own code, never of a player or a server; only values come from
// outside.
#pragma once
#include "core/numbers/Numbers.h"
#include "data/local/Database.h"
#include "engine/values/JsonRecords.h"

// The field's column has another name than the field.
struct Column {
    std::string_view name;
};

// The field has no column.
struct NotStoredField {};
inline constexpr NotStoredField NotStored{};

namespace Com::Tarv::Sqlite {

template <class T>
concept HasTable = requires {
    Describe<T>::table;
};

// A text in several pieces: column names, or the operators between them and the values.
using Words = std::vector<std::string>;
using Values = std::vector<Value>;

namespace Database {

// model = @0 AND reference = @1
std::string CreateAndCondition(Words const& names, Words const& operators = {});
// (@0, @1, @2)
std::string CreateRange(std::size_t size);

// By the name of the table. For records that describe theirs, the operations below say the same shorter.
std::string InsertStatement(std::string const& table, Words const& names);
// The preserved columns keep what a row with the same key holds already.
void CreateRecordPreserveColumnValues(std::string const& table, Words const& names, Values values,
                                      std::string const& primaryKey, Words const& preserved);
void DeleteRecord(std::string const& table, Words const& names, Values identifiers);
void TruncateTable(std::string const& table);
Cursor ReadTable(std::string const& table);
int RowCountWhereIdentifierEquals(std::string const& table, std::string const& column, Value identifier,
                                  std::string const& comparison = "=");
bool Exists(std::string const& table, std::string const& column, Value identifier);

// What one record looks like as a row.
template <HasTable T, class Visit> void ForEachColumn(Visit&& visit) {
    ForEachField<T>([&](auto const& field) {
        using Described = std::remove_cvref_t<decltype(field)>;
        if constexpr (Described::template Has<Column>)
            visit(ItemOf<Column>(field.traits).name, field.member);
        else if constexpr (!Described::template Has<NotStoredField>)
            visit(field.name, field.member);
    });
}

template <HasTable T> Words const& ColumnNames() {
    static Words const names = [] {
        Words list;
        ForEachColumn<T>([&](std::string_view name, auto) { list.emplace_back(name); });
        return list;
    }();
    return names;
}

// Lists and records inside a record are stored as their JSON.
template <class T> Value ColumnValue(T const& field) {
    if constexpr (std::is_constructible_v<Value, T const&>)
        return field;
    else
        return ToJson(field).Write();
}

template <class T> T GetValueFromReaderForType(Rows const& rows, int place) {
    if constexpr (std::is_constructible_v<Value, T const&>)
        return rows.Get<T>(place);
    else
        return FromJson<T>(Json::Parse(rows.Get<std::string>(place)));
}

template <HasTable T> T ReadRow(Rows const& rows, std::vector<int> const& places) {
    T record;
    auto place = places.begin();
    ForEachColumn<T>([&](std::string_view, auto member) {
        record.*member = GetValueFromReaderForType<std::remove_cvref_t<decltype(record.*member)>>(rows, *place++);
    });
    return record;
}

template <HasTable T> std::vector<int> ColumnPlaces(Rows const& rows) {
    std::vector<int> places;
    for (auto const& name : ColumnNames<T>()) places.push_back(rows.Column(name));
    return places;
}

template <HasTable T> T ReadRow(Rows const& rows) { return ReadRow<T>(rows, ColumnPlaces<T>(rows)); }

template <HasTable T> std::vector<T> ReadRows(Cursor rows) {
    std::vector<T> records;
    auto const places = ColumnPlaces<T>(rows);
    while (rows.Next()) records.push_back(ReadRow<T>(rows, places));
    return records;
}

template <HasTable T> std::string GetTableName() { return std::string(Describe<T>::table); }

template <HasTable T> Cursor ReadTable() { return ReadTable(GetTableName<T>()); }

template <HasTable T> std::vector<T> All() { return ReadRows<T>(ReadTable<T>()); }

template <HasTable T>
Cursor ReadRecord(std::string const& column, Value identifier, std::string const& comparison = "=", int limit = -1) {
    return RunReadCommand({"SELECT * FROM " + GetTableName<T>() + " WHERE " + column + " " + comparison +
                               " @identifier " + (limit >= 1 ? " LIMIT " + NumberText(limit) : "") + ";",
                           {},
                           std::move(identifier)});
}

template <HasTable T> Cursor ReadRecord(Words const& columns, Values identifiers) {
    return RunReadCommand(
        {"SELECT * FROM " + GetTableName<T>() + " WHERE " + CreateAndCondition(columns) + ";", std::move(identifiers)});
}

template <HasTable T> Cursor ReadRecordSet(std::string const& column, Values identifiers) {
    auto range = CreateRange(identifiers.size());
    return RunReadCommand(
        {"SELECT * FROM " + GetTableName<T>() + " WHERE " + column + " IN " + range + ";", std::move(identifiers)});
}

// As many identifiers as there are: SQLite takes at most 999 at once.
template <HasTable T> std::vector<T> WhereIn(std::string const& column, Values const& identifiers) {
    constexpr std::size_t mostAtOnce = 998;
    std::vector<T> found;
    for (std::size_t start = 0; start < identifiers.size(); start += mostAtOnce) {
        auto const first = identifiers.begin() + static_cast<std::ptrdiff_t>(start);
        auto const count = static_cast<std::ptrdiff_t>(std::min(mostAtOnce, identifiers.size() - start));
        for (auto& record : ReadRows<T>(ReadRecordSet<T>(column, {first, first + count})))
            found.push_back(std::move(record));
    }
    return found;
}

template <HasTable T> std::vector<T> Query(std::string query, Values parameters = {}) {
    return ReadRows<T>(RunReadCommand({std::move(query), std::move(parameters)}));
}

template <HasTable T> int CountWhere(std::string const& column, Value identifier, std::string const& comparison = "=") {
    return RowCountWhereIdentifierEquals(GetTableName<T>(), column, std::move(identifier), comparison);
}

template <HasTable T> bool Exists(std::string const& column, Value identifier) {
    return Exists(GetTableName<T>(), column, std::move(identifier));
}

template <HasTable T> Values ColumnValues(T const& record) {
    Values values;
    values.reserve(ColumnNames<T>().size());
    ForEachColumn<T>([&](std::string_view, auto member) { values.push_back(ColumnValue(record.*member)); });
    return values;
}

// A row with the same key is replaced as a whole.
template <HasTable T> void Save(T const& record) {
    static std::string const insert = InsertStatement(GetTableName<T>(), ColumnNames<T>());
    RunCommand({insert, ColumnValues(record)});
}

template <HasTable T> void Save(T const& record, std::string const& primaryKey, Words const& preserved) {
    CreateRecordPreserveColumnValues(GetTableName<T>(), ColumnNames<T>(), ColumnValues(record), primaryKey, preserved);
}

template <HasTable T> void UpdateAll(std::string const& column, Value value) {
    RunCommand({"UPDATE " + GetTableName<T>() + " SET " + column + " = @value;", {}, std::move(value)});
}

template <HasTable T>
void UpdateAll(std::string const& identifierColumn, Values identifiers, std::string const& column, Value value) {
    auto range = CreateRange(identifiers.size());
    RunCommand({"UPDATE " + GetTableName<T>() + " SET " + column + " = @value WHERE " + identifierColumn + " IN " +
                    range + ";",
                std::move(identifiers), std::move(value)});
}

template <HasTable T> void Delete(Words const& columns, Values identifiers) {
    DeleteRecord(GetTableName<T>(), columns, std::move(identifiers));
}

template <HasTable T> void DeleteAll() { TruncateTable(GetTableName<T>()); }

}

}
