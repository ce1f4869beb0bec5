// Tables that a person wrote: files of records in assets/tables/, and the palette every colour is named in.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/assets/TemplateFields.h"

namespace Tables {
// What the table is made of, as its first element says: "colours", "sprites", "textstyles".
std::string Kind(std::string_view table);

// Calls `each` for every element of the file, in its order. A missing file is a TemplateError.
void ReadRecords(std::string_view table, std::function<void(TemplateSource const&)> const& each);

template <class Row> std::vector<Row> Read(std::string_view table) {
    std::vector<Row> rows;
    ReadRecords(table, [&](TemplateSource const& from) { from.ReadRecord(&rows.emplace_back(), FieldsOf<Row>()); });
    return rows;
}

// One record that is a whole file, from its text; mistakes name the file.
void ParseRecord(std::string const& file, std::string text, void* record, std::span<FieldAccess const> fields);

template <class Record> Record Parse(std::string const& file, std::string text) {
    Record record;
    ParseRecord(file, std::move(text), &record, FieldsOf<Record>());
    return record;
}

// A colour by its key in the table "colours".
std::optional<Color> FindColor(std::string_view key);
// One of the table "gradients", or none.
Gradient const* FindGradient(std::string_view key);
}
