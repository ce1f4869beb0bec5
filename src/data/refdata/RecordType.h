// What a Describe says, as a table that works without knowing the type: depots are read with it, single columns
// replaced for some players, and the readable rows of `assets/refdata` turned into depots. Only sources that declare
// stores include this header.
#pragma once
#include "engine/values/Describe.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <msgpack/object_fwd.hpp>
#include <optional>
#include <span>
#include <string>
#include <typeinfo>
#include <vector>

class DateTime;

namespace Com::Tarv::RefData {

struct RecordType;

// The form of a value in a row.
struct ValueType {
    enum class Kind { Text, Integer, Flag, Number, Date, Choice, Record, List };

    Kind kind;
    std::type_info const* exactType;
    RecordType const& (*record)() = nullptr;                      // of a Record
    ValueType const& (*element)() = nullptr;                      // of a List
    std::optional<int32_t> (*choice)(std::string_view) = nullptr; // the number behind the name of a Choice
};

// Hears of a text in a row that names a row of that model.
using OnReference = std::function<void(std::string_view model, std::string const& reference)>;

struct Column {
    std::string_view name;
    ValueType const* type;
    std::string_view refersTo; // the model whose rows this text names, "Picture", or nothing
    void (*read)(msgpack::object const& packed, void* record);
    void (*visitReferences)(void const* record, OnReference const& visit);
};

struct RecordType {
    std::string_view name;
    std::vector<Column> columns; // in the order of a packed record

    Column const* Find(std::string_view column) const;
    // Also those of the records inside it.
    void VisitReferences(void const* record, OnReference const& visit) const;
};

// Reading one value. Whatever has another form than the field fails with InvalidFormat.
void Read(msgpack::object const& packed, std::string& text); // nil is the empty text
void Read(msgpack::object const& packed, std::optional<std::string>& text);
void Read(msgpack::object const& packed, int32_t& number);
void Read(msgpack::object const& packed, bool& flag);
void Read(msgpack::object const& packed, float& number);
void Read(msgpack::object const& packed, DateTime& date);
void ReadRecord(msgpack::object const& packed, RecordType const& type, void* record);
std::span<msgpack::object const> ReadList(msgpack::object const& packed); // nil is the empty list
bool IsAbsent(msgpack::object const& packed);

template <class T> RecordType const& RecordTypeOf();

template <class Choice>
requires std::is_enum_v<Choice>
void Read(msgpack::object const& packed, Choice& choice) {
    int32_t number = 0;
    Read(packed, number);
    choice = static_cast<Choice>(number); // a number without a name stays that number
}

template <Described Record> void Read(msgpack::object const& packed, Record& record) {
    record = Record(); // what is read replaces what was there, also where it has fewer fields
    ReadRecord(packed, RecordTypeOf<Record>(), &record);
}

template <Described Record> void Read(msgpack::object const& packed, std::optional<Record>& record) {
    if (IsAbsent(packed)) return record.reset();
    Read(packed, record.emplace());
}

template <class Element> void Read(msgpack::object const& packed, std::vector<Element>& list) {
    auto items = ReadList(packed);
    list.clear();
    list.resize(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) Read(items[i], list[i]);
}

template <class T> struct FormOf;

template <class T> ValueType const& ValueTypeOf() {
    static constexpr ValueType type = FormOf<T>::Type();
    return type;
}

template <class T, ValueType::Kind kind> struct SimpleForm {
    static constexpr ValueType Type() { return {kind, &typeid(T)}; }
};
template <> struct FormOf<std::string> : SimpleForm<std::string, ValueType::Kind::Text> {};
template <> struct FormOf<std::optional<std::string>> : SimpleForm<std::optional<std::string>, ValueType::Kind::Text> {
};
template <> struct FormOf<int32_t> : SimpleForm<int32_t, ValueType::Kind::Integer> {};
template <> struct FormOf<bool> : SimpleForm<bool, ValueType::Kind::Flag> {};
template <> struct FormOf<float> : SimpleForm<float, ValueType::Kind::Number> {};
template <> struct FormOf<DateTime> : SimpleForm<DateTime, ValueType::Kind::Date> {};

template <class T>
requires std::is_enum_v<T>
struct FormOf<T> {
    static_assert(std::is_same_v<std::underlying_type_t<T>, int32_t>);
    static std::optional<int32_t> Number(std::string_view name) {
        auto value = FromName<T>(name);
        return value ? std::optional(static_cast<int32_t>(*value)) : std::nullopt;
    }
    static constexpr ValueType Type() { return {ValueType::Kind::Choice, &typeid(T), nullptr, nullptr, Number}; }
};

template <Described T> struct FormOf<T> {
    static constexpr ValueType Type() { return {ValueType::Kind::Record, &typeid(T), RecordTypeOf<T>}; }
};
template <Described T> struct FormOf<std::optional<T>> : FormOf<T> {};

template <class T> struct FormOf<std::vector<T>> {
    static constexpr ValueType Type() {
        return {ValueType::Kind::List, &typeid(std::vector<T>), nullptr, ValueTypeOf<T>};
    }
};

// "Expert" for Model::Expert, also while the type is only declared.
template <class T> constexpr std::string_view ShortName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("T = ") + 4);
    text = text.substr(0, text.find_first_of(";]"));
    return text.substr(text.rfind(':') + 1);
}

template <class Field> struct TargetOf { static constexpr std::string_view name{}; };
template <class Owner, class Member, class Target> struct TargetOf<Field<Owner, Member, ReferenceTo<Target>>> {
    static constexpr std::string_view name = ShortName<Target>();
};

template <class T> void VisitReferences(T const& value, std::string_view model, OnReference const& visit) {
    if constexpr (std::is_same_v<T, std::string>) {
        if (!model.empty() && !value.empty()) visit(model, value);
    } else if constexpr (Described<T>) {
        RecordTypeOf<T>().VisitReferences(&value, visit);
    } else if constexpr (requires { value.has_value(); }) {
        if (value) VisitReferences(*value, model, visit);
    } else if constexpr (requires { value.begin(); }) {
        for (auto const& element : value) VisitReferences(element, model, visit);
    }
}

template <class T, std::size_t index> Column ColumnOf() {
    static constexpr auto field = ItemAt<index>(Describe<T>::fields);
    using FieldType = std::remove_cvref_t<decltype(field)>;
    return {field.name, &ValueTypeOf<typename FieldType::MemberType>(), TargetOf<FieldType>::name,
            [](msgpack::object const& packed, void* record) { Read(packed, static_cast<T*>(record)->*field.member); },
            [](void const* record, OnReference const& visit) {
                VisitReferences(static_cast<T const*>(record)->*field.member, TargetOf<FieldType>::name, visit);
            }};
}

template <class T> RecordType const& RecordTypeOf() {
    static RecordType const type = []<std::size_t... index>(std::index_sequence<index...>) {
        return RecordType{Describe<T>::name, {ColumnOf<T, index>()...}};
    }
    (std::make_index_sequence<FieldCount<T>()>());
    return type;
}

}
