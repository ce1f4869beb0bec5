// JSON as the game keeps and sends it: members stay in the order they were added, and an integer is never a double.
//
//     Json answer = Json::Parse(body);
//     std::string const& name = answer["user"]["name"].AsText();
//     Json request = Json::Object().Set("coins", 25).Set("ratio", 0.5);
//     request.Write();                                                      // {"coins":25,"ratio":0.5}
//
// Whole records go through JsonRecords.h.
#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

enum class JsonStyle { Compact, Indented, Ascii };

// A text that is not JSON (with the place where it goes wrong), or a value that is not what the reader asked for.
class JsonError : public std::runtime_error {
public:
    explicit JsonError(std::string const& what, int atLine = 0, int atColumn = 0);

    int Line() const { return line; }
    int Column() const { return column; }

    // The same error, told by whoever reads the member or item `place` around it.
    JsonError Within(std::string const& place) const;

private:
    JsonError(std::string const& place, JsonError const& cause);

    std::string path;
    std::string reason;
    int line;
    int column;
};

class Json {
public:
    enum class Kind { Null, Bool, Integer, Double, Text, Array, Object };
    struct Member;

    // Deeper nesting than this is refused, wherever the text comes from.
    static constexpr std::size_t MaxDepth = 200;

    static Json Parse(std::string_view text);
    std::string Write(JsonStyle style = JsonStyle::Compact) const;

    // None of these is inline: the variant inside would be compiled again for every source.
    Json();
    Json(std::nullptr_t);
    Json(bool value);
    Json(std::int64_t value);
    Json(double value);
    template <std::integral Number> Json(Number value)
        : Json(Checked(value)) {}
    template <std::floating_point Number> Json(Number value)
        : Json(static_cast<double>(value)) {}
    Json(std::string value);
    Json(std::string_view value);
    Json(char const* value);
    Json(Json const& other);
    Json(Json&& other) noexcept;
    Json& operator=(Json const& other);
    Json& operator=(Json&& other) noexcept;
    ~Json();
    static Json Array();
    static Json Object();
    static Json Object(std::vector<Member> differentNames);

    Kind Type() const { return static_cast<Kind>(content.index()); }
    bool IsNull() const { return Type() == Kind::Null; }
    bool IsText() const { return Type() == Kind::Text; }
    bool IsArray() const { return Type() == Kind::Array; }
    bool IsObject() const { return Type() == Kind::Object; }

    // These throw a JsonError when the value is of another kind; an integer is read as a double, and 3.0 as an integer.
    bool AsBool() const;
    std::int64_t AsInteger() const;
    double AsDouble() const;
    std::string const& AsText() const&;
    std::span<Json const> Items() const&;
    std::span<Member const> Members() const&;

    // The value of a member, null when there is none.
    Json const& operator[](std::string_view name) const&;
    Json const& operator[](std::size_t index) const&;
    Json const* Find(std::string_view name) const;
    std::size_t Size() const;

    // A value that nobody keeps, as in `Json::Parse(text)["name"]`, hands out copies; a loop over one does not compile.
    std::string AsText() && { return std::as_const(*this).AsText(); }
    Json operator[](std::string_view name) && { return std::as_const(*this)[name]; }
    Json operator[](std::size_t index) && { return std::as_const(*this)[index]; }
    std::span<Json const> Items() && = delete;
    std::span<Member const> Members() && = delete;

    // A replaced member keeps its place. Both make an object or an array of a null value.
    Json& Set(std::string_view name, Json value);
    Json& Add(Json value);
    bool Remove(std::string_view name);

    bool operator==(Json const& other) const;

private:
    friend struct JsonReader;

    template <std::integral Number> static std::int64_t Checked(Number value) {
        if (!std::in_range<std::int64_t>(value)) throw JsonError("The number is too large for JSON");
        return static_cast<std::int64_t>(value);
    }
    JsonError Unexpected(std::string_view wanted) const;

    std::variant<std::monostate, bool, std::int64_t, double, std::string, std::vector<Json>, std::vector<Member>>
        content;
};

struct Json::Member {
    std::string name;
    Json value;

    bool operator==(Member const& other) const = default;
};

// Writes JSON piece by piece, for what no Json value can hold: objects that say the same key twice, or very long lists.
class JsonWriter {
public:
    explicit JsonWriter(JsonStyle writingStyle = JsonStyle::Compact)
        : style(writingStyle) {}

    JsonWriter& BeginObject();
    JsonWriter& Key(std::string_view name);
    JsonWriter& EndObject();
    JsonWriter& BeginArray();
    JsonWriter& EndArray();
    JsonWriter& Value(Json const& value);

    std::string const& Text() const { return text; }

    // JSON has no word for "not a number" and infinity: 1.0 is written instead, and whoever is set here is told.
    static void OnNotFinite(std::function<void(double)> listener);

private:
    void Begin(char bracket);
    void End(char bracket);
    void BeforeValue();
    void NewLine();
    void WriteDouble(double value);
    void WriteText(std::string_view value);

    JsonStyle style;
    std::string text;
    std::size_t depth = 0;
    bool first = true;
    bool afterKey = false;
};
