// Any described record to and from JSON, as deep as it goes: texts, numbers, enumerations, optionals, lists, maps by
// name, shared pointers and records within records.
//
//     Json row = ToJson(player);
//     auto player = FromJson<Model::PlayerItem>(Json::Parse(text));
//
// A member that is missing leaves its field as it was, one that the record does not know is skipped. A value that does
// not fit throws a JsonError with the field's path: "rewards[2].amount: An integer was expected, not a text".
//
// A type that is written in a way of its own (a date, an amount) says so once:
//
//     template <> struct JsonValue<DateTime> {
//         static Json Write(DateTime const& date);
//         static DateTime Read(Json const& json);
//     };
#pragma once
#include "engine/values/Describe.h"
#include "engine/values/Json.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <memory>
#include <string>

template <class T> struct JsonValue;

template <class T> Json ToJson(T const& value);

// Fills what is there already.
template <class T> void ReadJson(Json const& json, T& value);

template <class T> T FromJson(Json const& json) {
    T value{};
    ReadJson(json, value);
    return value;
}

namespace JsonDetail {

template <class T>
concept Special = requires(T const& value) {
    JsonValue<T>::Write(value);
};
template <class T>
concept Textual = std::is_convertible_v<T const&, std::string_view>;
template <class T>
concept Nullable = requires(T& value) {
    value.reset(), *value, static_cast<bool>(value);
};
template <class T>
concept Map = requires {
    typename T::key_type;
    typename T::mapped_type;
};
template <class T>
concept List = requires(T& list) {
    typename T::value_type;
    list.begin();
    list.clear();
};

template <class Key> std::string NameOfKey(Key const& key) {
    if constexpr (Textual<Key>)
        return std::string(key);
    else if constexpr (std::is_enum_v<Key>)
        return std::to_string(static_cast<std::int64_t>(key));
    else
        return std::to_string(key);
}

template <class Key> Key KeyOfName(std::string const& name) {
    if constexpr (Textual<Key>)
        return Key(name);
    else {
        if constexpr (Named<Key>)
            if (auto value = FromName<Key>(name)) return *value;
        std::int64_t number = 0;
        auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
        if (error != std::errc{} || end != name.data() + name.size())
            throw JsonError("A number was expected as the name");
        return static_cast<Key>(number);
    }
}

template <class Number> Number ReadNumber(Json const& json) {
    if constexpr (std::is_integral_v<Number>) {
        auto number = json.AsInteger();
        if (!std::in_range<Number>(number))
            throw JsonError("The number " + std::to_string(number) + " is out of range");
        return static_cast<Number>(number);
    } else {
        double number = json.AsDouble();
        if (std::abs(number) > std::numeric_limits<Number>::max()) throw JsonError("The number is out of range");
        return static_cast<Number>(number);
    }
}

template <class Enum> Enum ReadEnum(Json const& json) {
    if constexpr (Named<Enum>)
        if (json.IsText()) {
            if (auto value = FromName<Enum>(json.AsText())) return *value;
            throw JsonError("\"" + json.AsText() + "\" is none of the names");
        }
    return static_cast<Enum>(ReadNumber<std::underlying_type_t<Enum>>(json));
}

template <class Read> void Inside(std::string const& place, Read read) {
    try {
        read();
    } catch (JsonError const& error) {
        throw error.Within(place);
    }
}

template <class Entries> void ReadMap(Json const& json, Entries& map) {
    map.clear();
    for (auto const& [name, entry] : json.Members())
        Inside(name, [&] {
            map.insert_or_assign(KeyOfName<typename Entries::key_type>(name),
                                 FromJson<typename Entries::mapped_type>(entry));
        });
}

template <class Items> void ReadList(Json const& json, Items& list) {
    list.clear();
    std::size_t index = 0;
    for (auto const& item : json.Items())
        Inside("[" + std::to_string(index++) + "]",
               [&] { list.insert(list.end(), FromJson<typename Items::value_type>(item)); });
}

template <class Record> void ReadRecord(Json const& json, Record& record) {
    json.Members(); // Anything but an object is an error.
    ForEachField<Record>([&](auto const& field) {
        if (auto* member = json.Find(field.name))
            Inside(std::string(field.name), [&] { ReadJson(*member, record.*field.member); });
    });
}

}

template <class T> Json ToJson(T const& value) {
    using namespace JsonDetail;
    if constexpr (Special<T>)
        return JsonValue<T>::Write(value);
    else if constexpr (std::is_same_v<T, Json> || std::is_arithmetic_v<T> || Textual<T>)
        return Json(value);
    else if constexpr (std::is_enum_v<T>)
        return static_cast<std::underlying_type_t<T>>(value);
    else if constexpr (Described<T>) {
        std::vector<Json::Member> members;
        members.reserve(FieldCount<T>());
        ForEachField<T>(
            [&](auto const& field) { members.emplace_back(std::string(field.name), ToJson(value.*field.member)); });
        return Json::Object(std::move(members));
    } else if constexpr (Nullable<T>)
        return value ? ToJson(*value) : Json();
    else if constexpr (Map<T>) {
        std::vector<Json::Member> members;
        for (auto const& [key, entry] : value) members.emplace_back(NameOfKey(key), ToJson(entry));
        return Json::Object(std::move(members));
    } else {
        static_assert(List<T>, "Describe this type, or give it a JsonValue");
        auto array = Json::Array();
        for (typename T::value_type const& item : value) array.Add(ToJson(item));
        return array;
    }
}

template <class T> void ReadJson(Json const& json, T& value) {
    using namespace JsonDetail;
    if constexpr (Special<T>)
        value = JsonValue<T>::Read(json);
    else if constexpr (std::is_same_v<T, Json>)
        value = json;
    else if constexpr (Nullable<T>) {
        using Content = std::remove_cvref_t<decltype(*value)>;
        if (json.IsNull())
            value.reset();
        else if constexpr (std::is_constructible_v<T, std::shared_ptr<Content>>)
            value = std::make_shared<Content>(FromJson<Content>(json));
        else
            value = FromJson<Content>(json);
    } else if (json.IsNull()) {
        // Nothing was given: texts and lists become empty, the rest stays as it is.
        if constexpr (requires { value.clear(); }) value.clear();
    } else if constexpr (std::is_same_v<T, bool>)
        value = json.AsBool();
    else if constexpr (std::is_arithmetic_v<T>)
        value = ReadNumber<T>(json);
    else if constexpr (std::is_enum_v<T>)
        value = ReadEnum<T>(json);
    else if constexpr (Textual<T>)
        value = json.AsText();
    else if constexpr (Described<T>)
        ReadRecord(json, value);
    else if constexpr (Map<T>)
        ReadMap(json, value);
    else {
        static_assert(List<T>, "Describe this type, or give it a JsonValue");
        ReadList(json, value);
    }
}
