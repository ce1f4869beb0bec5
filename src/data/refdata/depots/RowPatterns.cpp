/*
 * Turns the JSON of a file into rows in two steps. OpenRows lays each row over the pattern it is
 * like and leaves placeholders open; FinishedRows fills them, once for a plain row, or once for
 * each fitting row of another model, from which RowFor first brings the values. Merged and Filled
 * do the work on nested values and return new ones. A file that is a list passes through
 * unchanged.
 */
#include "data/refdata/depots/RowPatterns.h"
#include "core/Failures.h"

namespace Com::Tarv::RefData {
namespace {

// True for "{who}", but not for "{}", which names nothing, nor for "{a}{b}", where the first
// closing brace isn't the last character.
bool IsPlaceholder(std::string_view text) {
    return text.size() > 2 && text.front() == '{' && text.find('}') == text.size() - 1;
}

Json WithPattern(Json const& row, Json const& patterns) {
    Json const* const like = row.Find("like");
    if (!like) return row;
    Json const* const pattern = patterns.Find(like->AsText());
    if (!pattern) throw InvalidFormat("There is no pattern \"" + like->AsText() + "\" above");
    // The result keeps the "like" of the row itself, not that of its pattern: a row like "common",
    // which is like "person", still says "common". RowFor needs that to choose from "of".
    return Merged(*pattern, row);
}

Json Finished(Json const& open) {
    Json row = Json::Object();
    for (auto const& [name, value] : open.Members())
        if (!IsPlaceholder(name) && name != "like")
            row.Set(name, Filled(value, [&](std::string_view placeholder) {
                        Json const* const found = open.Find("{" + std::string(placeholder) + "}");
                        if (!found) throw InvalidFormat("Nothing fills {" + std::string(placeholder) + "}");
                        // The value goes in as it stands and isn't filled again: if "{a}" holds
                        // the text "{b}", the row gets "{b}".
                        return *found;
                    }));
    return row;
}

// None when the row is not like one of the patterns that count.
std::optional<Json> RowFor(Json const& each, int number, Json row) {
    row.Remove("for_each");
    if (Json const* const of = row.Find("of")) {
        Json const* const like = each.Find("like");
        Json const* const more = like ? of->Find(like->AsText()) : nullptr;
        if (!more) return std::nullopt;
        // A copy, because `more` points into the row and "of" is removed from it next.
        Json const members = *more;
        row.Remove("of");
        row = Merged(std::move(row), members);
    }
    for (auto const& [name, value] : each.Members())
        if (IsPlaceholder(name)) row.Set(name, value);
    return row.Set("{number}", number);
}

}

Json Merged(Json base, Json const& more) {
    // Only objects are merged in depth; a list is replaced as a whole. {"a": {"x": 1, "y": 2}}
    // with {"a": {"y": 3}} gives {"a": {"x": 1, "y": 3}}.
    if (!base.IsObject() || !more.IsObject()) return more;
    for (auto const& [name, value] : more.Members()) base.Set(name, Merged(base[name], value));
    return base;
}

Json Filled(Json const& value, std::function<Json(std::string_view)> const& valueOf) {
    if (value.IsObject()) {
        Json filled = Json::Object();
        for (auto const& [name, member] : value.Members()) filled.Set(name, Filled(member, valueOf));
        return filled;
    }
    if (value.IsArray()) {
        Json filled = Json::Array();
        for (Json const& item : value.Items()) filled.Add(Filled(item, valueOf));
        return filled;
    }
    if (!value.IsText()) return value;
    std::string text = value.AsText();
    if (IsPlaceholder(text)) return valueOf(std::string_view(text).substr(1, text.size() - 2));
    for (std::size_t open = 0; (open = text.find('{', open)) != std::string::npos;) {
        std::size_t const close = text.find('}', open);
        if (close == std::string::npos) throw InvalidFormat("A brace is not closed: " + text);
        std::string const filled = valueOf(std::string_view(text).substr(open + 1, close - open - 1)).AsText();
        text.replace(open, close + 1 - open, filled);
        // Goes on behind the inserted text, so braces within it are left alone. In "expert_{who}"
        // the brace opens at 7 and closes at 11; "inkvar" replaces those 5 characters, and the
        // search goes on at 13.
        open += filled.size();
    }
    return text;
}

std::vector<Json> OpenRows(Json const& file) {
    if (file.IsArray()) return {file.Items().begin(), file.Items().end()};
    Json patterns = Json::Object();
    if (Json const* const written = file.Find("patterns"))
        for (auto const& [name, pattern] : written->Members()) patterns.Set(name, WithPattern(pattern, patterns));
    std::vector<Json> rows;
    for (Json const& row : file["rows"].Items()) rows.push_back(WithPattern(row, patterns));
    return rows;
}

std::vector<Json> FinishedRows(Json const& file,
                               std::function<std::vector<Json>(std::string const& model)> const& openRowsOf) {
    std::vector<Json> const open = OpenRows(file);
    if (file.IsArray()) return open; // braces mean nothing here
    std::vector<Json> rows;
    for (Json const& row : open) {
        Json const* const other = row.Find("for_each");
        if (!other) {
            rows.push_back(Finished(row));
            continue;
        }
        int number = 0;
        // The number also counts rows that are then passed over: if the second of three doesn't
        // fit "of", the others get 1 and 3.
        for (Json const& each : openRowsOf(other->AsText()))
            if (auto const found = RowFor(each, ++number, row)) rows.push_back(Finished(*found));
    }
    return rows;
}

}
