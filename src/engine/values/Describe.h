// How a record tells its fields, once. MessagePack, JSON, SQL columns and templates are all read off this description:
//
//     template <> struct Describe<Model::LoadingTip> {
//         static constexpr std::string_view name = "LoadingTip";
//         static constexpr FieldList fields{
//             Member<&Model::LoadingTip::MinLevel>, // "min_level"
//             Member<&Model::LoadingTip::ContentReference, To<Model::Translation>>,
//             Field{"content_type", &Model::LoadingTip::Type},
//         };
//     };
//
// `Member` names a field after its member: `MinLevel` is "min_level" in data, and `closeButton` stays as it is.
// `using Base = Other;` in a description puts the fields of Other in front. Components say `friend struct Describe<X>;`
// and may list `operations`, which animation clips and listeners in templates call by name.
#pragma once
#include "engine/values/FieldList.h"
#include "engine/values/MemberName.h"

#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

template <class T> struct Describe;

template <class T>
concept Described = requires {
    Describe<T>::fields;
};

template <class Owner, class Member, class... Traits> struct Field {
    using MemberType = Member;

    std::string_view name;
    Member Owner::*member;
    FieldList<Traits...> traits;

    constexpr Field(std::string_view fieldName, Member Owner::*place, Traits... more)
        : name(fieldName)
        , member(place)
        , traits(more...) {}

    template <class Trait> static constexpr bool Has = (std::is_same_v<Trait, Traits> || ...);
};

// A field that is called as its member.
template <auto member, auto... traits> inline constexpr Field Member{MemberNames::Name<member>(), member, traits...};

// What a text names: the reference of a row of that model.
template <class Model> struct ReferenceTo { using Target = Model; };
template <class Model> inline constexpr ReferenceTo<Model> To{};

// A template may leave this reference of a component out.
struct OptionalField {};
inline constexpr OptionalField Optional{};

// A public operation of a component, without arguments or with one number.
template <class Owner, class Result, class... Arguments> struct Operation {
    std::string_view name;
    Result (Owner::*operation)(Arguments...);

    constexpr Operation(std::string_view operationName, Result (Owner::*place)(Arguments...))
        : name(operationName)
        , operation(place) {}
};

// Calls `visit` with every field of a record, inherited ones first.
template <class T, class Visit> constexpr void ForEachField(Visit&& visit) {
    if constexpr (requires { typename Describe<T>::Base; }) ForEachField<typename Describe<T>::Base>(visit);
    Describe<T>::fields.ForEach(visit);
}

// How many fields a record has, inherited ones included.
template <class T> constexpr std::size_t FieldCount() {
    std::size_t count = Describe<T>::fields.size;
    if constexpr (requires { typename Describe<T>::Base; }) count += FieldCount<typename Describe<T>::Base>();
    return count;
}

// The one table of names of an enumeration:
//
//     template <> struct Names<Ease> {
//         static constexpr std::pair<Ease, std::string_view> entries[]{{Ease::Linear, "Linear"}, ...};
//     };
template <class Enum> struct Names;

template <class Enum>
concept Named = requires {
    Names<Enum>::entries;
};

template <Named Enum> constexpr std::optional<Enum> FromName(std::string_view name) {
    for (auto const& [value, text] : Names<Enum>::entries)
        if (text == name) return value;
    return std::nullopt;
}

// Empty for a number that has no name.
template <Named Enum> constexpr std::string_view NameOf(Enum wanted) {
    for (auto const& [value, text] : Names<Enum>::entries)
        if (value == wanted) return text;
    return {};
}
