/*
 * Reads JSON text into a tree of Json values, gives checked access to it and writes it out again.
 * Json::Parse lets the library's parser call JsonReader, which hangs each value into the innermost
 * open container; errors leave as JsonError. The accessors throw when a value is of another kind,
 * while lookups by name take a missing member as null. JsonWriter walks the tree, or is called
 * step by step, and two flags, first and afterKey, decide where commas and line breaks go.
 */
#include "engine/values/Json.h"

#include <nlohmann/json.hpp>

namespace {

// One listener for all writers, empty until OnNotFinite sets it.
std::function<void(double)>& NotFiniteListener() {
    static std::function<void(double)> listener;
    return listener;
}

// Looked up by content.index(), so the order must be that of the variant's alternatives.
constexpr std::string_view kindNames[]{"null",   "a boolean", "an integer", "a number",
                                       "a text", "an array",  "an object"};

// The library puts its own codes and a place in front of what went wrong, and quotes the text, which may be a secret.
std::string WhatWentWrong(std::string message) {
    // The code has to go first, since the next step recognises the place by the start of the
    // message.
    if (auto code = message.find("] "); message.starts_with('[') && code != message.npos) message.erase(0, code + 2);
    if (auto place = message.find(": "); message.starts_with("parse error") && place != message.npos)
        message.erase(0, place + 2);
    if (auto quote = message.find("; last read: "); quote != message.npos) {
        // The last match is taken because the quoted text may contain these words itself. What was
        // expected is kept when it follows the quote; otherwise all from the quote on goes.
        auto const expected = message.rfind("; expected ");
        message.erase(quote, expected == message.npos || expected < quote ? message.npos : expected - quote);
    }
    return message;
}

JsonError ErrorAt(std::string_view text, std::size_t position, std::string_view message) {
    auto before = text.substr(0, position > 0 ? position - 1 : 0);
    auto line = static_cast<int>(1 + std::ranges::count(before, '\n'));
    auto column = static_cast<int>(before.size() - (before.rfind('\n') + 1) + 1);
    return JsonError("Line " + std::to_string(line) + ", column " + std::to_string(column) + ": " +
                         std::string(message),
                     line, column);
}

}

// Builds a Json from what the parser meets.
struct JsonReader {
    using Library = nlohmann::json;

    std::string_view text;
    Json root;
    // The containers not yet closed, outermost first. The pointers hold because values are added
    // to the innermost one alone, so no vector grows while one of its items is open.
    std::vector<Json*> open{};
    // Set by key() and moved out by Place() when the member's value arrives.
    std::string nextName{};

    // Returns the value where it now lies in the tree, so that Open can keep its address.
    Json& Place(Json value) {
        if (open.empty()) return root = std::move(value);
        auto& parent = open.back()->content;
        if (auto* items = std::get_if<std::vector<Json>>(&parent)) return items->emplace_back(std::move(value));
        return std::get<std::vector<Json::Member>>(parent).emplace_back(std::move(nextName), std::move(value)).value;
    }

    bool Open(Json container) {
        // Checked before the container is added, so exactly MaxDepth may be open at once. This
        // also bounds the recursion of JsonWriter::Value for parsed trees.
        if (open.size() == Json::MaxDepth) throw JsonError("The JSON is nested too deeply");
        open.push_back(&Place(std::move(container)));
        return true;
    }

    bool Close() {
        open.pop_back();
        return true;
    }

    // The last value given for a name counts, at the place of the first.
    static void MergeRepeated(std::vector<Json::Member>& members) {
        // Sorted views reveal a repeated name without copying any; usually there is none and the
        // members stay untouched.
        std::vector<std::string_view> names;
        for (auto const& member : members) names.push_back(member.name);
        std::ranges::sort(names);
        if (std::ranges::adjacent_find(names) == names.end()) return;

        std::vector<Json::Member> merged;
        std::unordered_map<std::string, std::size_t> places;
        for (auto& member : members) {
            // Maps a name to its index in merged: {"a":1,"b":2,"a":3} becomes {"a":3,"b":2}.
            auto [place, isNew] = places.try_emplace(member.name, merged.size());
            if (isNew)
                merged.push_back(std::move(member));
            else
                merged[place->second].value = std::move(member.value);
        }
        members = std::move(merged);
    }

    bool null() { return Place({}), true; }
    bool boolean(bool value) { return Place(value), true; }
    bool number_integer(Library::number_integer_t value) { return Place(value), true; }
    bool number_unsigned(Library::number_unsigned_t value) {
        // Numbers up to 2^63 - 1 stay integers; larger ones become doubles and may lose their last
        // digits.
        if (std::in_range<std::int64_t>(value)) return Place(value), true;
        return Place(static_cast<double>(value)), true;
    }
    bool number_float(Library::number_float_t value, std::string const&) { return Place(value), true; }
    bool string(std::string& value) { return Place(std::move(value)), true; }
    bool binary(Library::binary_t&) { return false; }
    bool key(std::string& name) { return nextName = std::move(name), true; }
    bool start_array(std::size_t) { return Open(Json::Array()); }
    bool end_array() { return Close(); }
    bool start_object(std::size_t) { return Open(Json::Object()); }
    bool end_object() {
        // Must come before Close, which takes the object off the stack.
        MergeRepeated(std::get<std::vector<Json::Member>>(open.back()->content));
        return Close();
    }
    // Throws instead of returning false, which is why Parse needn't look at the result of
    // sax_parse.
    bool parse_error(std::size_t position, std::string const&, std::exception const& error) {
        throw ErrorAt(text, position, WhatWentWrong(error.what()));
    }
};

JsonError::JsonError(std::string const& what, int atLine, int atColumn)
    : std::runtime_error(what)
    , reason(what)
    , line(atLine)
    , column(atColumn) {}

// Takes the bare reason of the cause, not its what(), so that the path isn't repeated with every
// level.
JsonError::JsonError(std::string const& place, JsonError const& cause)
    : std::runtime_error(place + ": " + cause.reason)
    , path(place)
    , reason(cause.reason)
    , line(cause.line)
    , column(cause.column) {}

// Called from the inside out, each level putting its place in front: "name" within "[2]" is
// "[2].name", and that within "items" is "items[2].name".
JsonError JsonError::Within(std::string const& place) const {
    bool const isMember = !path.empty() && path[0] != '[';
    return JsonError(place + (isMember ? "." : "") + path, *this);
}

Json Json::Parse(std::string_view text) {
    // The library would take it for the end of the text.
    if (text.find('\0') != text.npos) throw JsonError("A NUL byte is no JSON");
    JsonReader reader{text, {}};
    JsonReader::Library::sax_parse(text.begin(), text.end(), &reader);
    return std::move(reader.root);
}

std::string Json::Write(JsonStyle style) const { return JsonWriter(style).Value(*this).Text(); }

Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(bool value)
    : content(value) {}
Json::Json(std::int64_t value)
    : content(value) {}
Json::Json(double value)
    : content(value) {}
Json::Json(std::string value)
    : content(std::move(value)) {}
Json::Json(std::string_view value)
    : content(std::string(value)) {}
// A pointer converts to bool more readily than to a string class, so without this overload a
// literal would become true.
Json::Json(char const* value)
    : content(std::string(value)) {}
Json::Json(Json const& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(Json const& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;

Json Json::Array() {
    Json array;
    array.content.emplace<std::vector<Json>>();
    return array;
}

Json Json::Object() { return Object({}); }

// The names aren't compared here. The caller must pass different ones, as Find stops at the first
// match.
Json Json::Object(std::vector<Member> differentNames) {
    Json object;
    object.content = std::move(differentNames);
    return object;
}

JsonError Json::Unexpected(std::string_view wanted) const {
    return JsonError(std::string(wanted) + " was expected, not " + std::string(kindNames[content.index()]));
}

bool Json::AsBool() const {
    if (auto* value = std::get_if<bool>(&content)) return *value;
    throw Unexpected("A boolean");
}

std::int64_t Json::AsInteger() const {
    if (auto* value = std::get_if<std::int64_t>(&content)) return *value;
    constexpr double limit = 0x1p63;
    // Whole doubles pass, so 3.0 gives 3 while 3.5 throws. The limit is exclusive because 2^63 no
    // longer fits; NaN fails the comparison with itself and infinity the limit.
    if (auto* value = std::get_if<double>(&content); value && std::trunc(*value) == *value && std::abs(*value) < limit)
        return static_cast<std::int64_t>(*value);
    throw Unexpected("An integer");
}

double Json::AsDouble() const {
    if (auto* value = std::get_if<double>(&content)) return *value;
    if (auto* value = std::get_if<std::int64_t>(&content)) return static_cast<double>(*value);
    throw Unexpected("A number");
}

std::string const& Json::AsText() const& {
    if (auto* value = std::get_if<std::string>(&content)) return *value;
    throw Unexpected("A text");
}

// The span views this value's own vector and ends with it, or when Add makes it grow.
std::span<Json const> Json::Items() const& {
    if (auto* items = std::get_if<std::vector<Json>>(&content)) return *items;
    throw Unexpected("An array");
}

std::span<Json::Member const> Json::Members() const& {
    if (auto* members = std::get_if<std::vector<Member>>(&content)) return *members;
    throw Unexpected("An object");
}

// Gives nullptr both for a missing name and for a value that is no object.
Json const* Json::Find(std::string_view name) const {
    auto* members = std::get_if<std::vector<Member>>(&content);
    if (!members) return nullptr;
    auto found = std::ranges::find(*members, name, &Member::name);
    return found == members->end() ? nullptr : &found->value;
}

Json const& Json::operator[](std::string_view name) const& {
    // Shared by all failed lookups, so chains such as json["a"]["b"] end in null instead of
    // throwing. Find tells a missing member from one that is null.
    static Json const none;
    auto* value = Find(name);
    return value ? *value : none;
}

Json const& Json::operator[](std::size_t index) const& {
    auto items = Items();
    if (index >= items.size()) throw JsonError("The array has no item " + std::to_string(index));
    return items[index];
}

std::size_t Json::Size() const { return IsObject() ? Members().size() : Items().size(); }

Json& Json::Set(std::string_view name, Json value) {
    if (IsNull()) *this = Object();
    if (auto* present = Find(name)) {
        // Find is const, but this method isn't, so the member may be changed; it keeps its place
        // in the order.
        const_cast<Json&>(*present) = std::move(value);
        return *this;
    }
    if (!IsObject()) throw Unexpected("An object");
    std::get<std::vector<Member>>(content).emplace_back(std::string(name), std::move(value));
    return *this;
}

Json& Json::Add(Json value) {
    if (IsNull()) *this = Array();
    if (!IsArray()) throw Unexpected("An array");
    std::get<std::vector<Json>>(content).push_back(std::move(value));
    return *this;
}

bool Json::Remove(std::string_view name) {
    auto* members = std::get_if<std::vector<Member>>(&content);
    return members && std::erase_if(*members, [&](Member const& member) { return member.name == name; }) > 0;
}

// The order of members counts, and the integer 1 differs from the double 1.0 because they are
// different alternatives.
bool Json::operator==(Json const& other) const { return content == other.content; }

void JsonWriter::OnNotFinite(std::function<void(double)> listener) { NotFiniteListener() = std::move(listener); }

JsonWriter& JsonWriter::BeginObject() { return Begin('{'), *this; }
JsonWriter& JsonWriter::EndObject() { return End('}'), *this; }
JsonWriter& JsonWriter::BeginArray() { return Begin('['), *this; }
JsonWriter& JsonWriter::EndArray() { return End(']'), *this; }

void JsonWriter::Begin(char bracket) {
    constexpr std::size_t usualSize = 2048;
    if (text.empty()) text.reserve(usualSize);
    // Runs before depth grows, since the comma and the indentation belong to the surrounding
    // container.
    BeforeValue();
    text += bracket;
    ++depth;
    first = true;
}

void JsonWriter::End(char bracket) {
    // Lowered first so that the bracket lines up with the line that opened it. An empty container
    // gets no line break and stays "[]".
    --depth;
    if (!first) NewLine();
    text += bracket;
    // The closed container is itself an item of the outer one, so the next sibling needs a comma.
    first = false;
}

JsonWriter& JsonWriter::Key(std::string_view name) {
    BeforeValue();
    WriteText(name);
    text += ':';
    if (style == JsonStyle::Indented) text += ' ';
    // The comma was written before the name; this keeps BeforeValue from putting another between
    // name and value.
    afterKey = true;
    return *this;
}

JsonWriter& JsonWriter::Value(Json const& value) {
    switch (value.Type()) {
    case Json::Kind::Array:
        BeginArray();
        for (auto const& item : value.Items()) Value(item);
        return EndArray();
    case Json::Kind::Object:
        BeginObject();
        for (auto const& member : value.Members()) Key(member.name).Value(member.value);
        return EndObject();
    // Containers get this from Begin, so just the plain values need it here.
    default: BeforeValue();
    }
    switch (value.Type()) {
    case Json::Kind::Bool: text += value.AsBool() ? "true" : "false"; break;
    case Json::Kind::Integer: text += std::to_string(value.AsInteger()); break;
    case Json::Kind::Double: WriteDouble(value.AsDouble()); break;
    case Json::Kind::Text: WriteText(value.AsText()); break;
    default: text += "null";
    }
    return *this;
}

void JsonWriter::BeforeValue() {
    if (std::exchange(afterKey, false)) return;
    if (!first) text += ',';
    first = false;
    // At depth 0 there is no break, or the text would begin with an empty line.
    if (depth > 0) NewLine();
}

void JsonWriter::NewLine() {
    if (style == JsonStyle::Indented) text.append("\n").append(2 * depth, ' ');
}

void JsonWriter::WriteDouble(double value) {
    if (!std::isfinite(value)) {
        if (auto const& listener = NotFiniteListener()) listener(value);
        // JSON has no NaN or infinity, so after the listener has heard of it 1.0 stands in its
        // place.
        value = 1;
    }
    char digits[32];
    std::string_view number(digits, std::to_chars(std::begin(digits), std::end(digits), value).ptr);
    text += number;
    // Keeps a double a double when read back: 3 is written as "3.0", while "1e+22" already shows
    // its kind.
    if (number.find_first_of(".e") == number.npos) text += ".0";
}

void JsonWriter::WriteText(std::string_view value) {
    // Bytes beyond ASCII fail this test whether char is signed or not.
    auto isPlain = [](char letter) { return letter >= ' ' && letter <= '~' && letter != '"' && letter != '\\'; };
    if (std::ranges::all_of(value, isPlain)) {
        text += '"';
        text += value;
        text += '"';
        return;
    }
    using Library = JsonReader::Library;
    // Escapes what needs it, in Ascii style everything beyond ASCII too; invalid UTF-8 is replaced
    // instead of throwing.
    text += Library(value).dump(-1, ' ', style == JsonStyle::Ascii, Library::error_handler_t::replace);
}
