// One command of the debug console. What is typed behind its name are the arguments of the function that it runs:
//
//     {"ServerTimeAdjust", "hours=1 minutes=0 seconds=0", "Travel through time",
//      [](int hours, int minutes, int seconds) { ... }},
//
// An argument with a value may be left out, with all that follow it. What the function returns is its report: a text as
// it stands, anything else as JSON.
#pragma once
#include "core/texts/StringExtensions.h"
#include "engine/values/JsonRecords.h"

#include <functional>
#include <span>
#include <string>
#include <tuple>
#include <vector>

struct ConsoleCommand {
    using Words = std::vector<std::string>;

    template <class Function>
    ConsoleCommand(std::string_view name, std::string_view arguments, std::string_view description, Function function)
        : Name(name)
        , Arguments(arguments)
        , Description(description)
        , run(Reader(+function)) {}

    // Words that don't fit raise MissingArgument or InvalidFormat, and nothing has happened.
    std::string Run(Words words) const;

    std::string_view Name;
    std::string_view Arguments;
    std::string_view Description;
    bool NeedsPlayer = false; // on the splash there is none yet

private:
    template <class Result, class... Types> static auto Reader(Result (*function)(Types...)) {
        return [function](Words const& words) {
            auto word = words.begin();
            std::tuple<std::remove_cvref_t<Types>...> const values{Read<std::remove_cvref_t<Types>>(*word++)...};
            if constexpr (std::is_void_v<Result>) {
                std::apply(function, values);
                return std::string();
            } else
                return Report(std::apply(function, values));
        };
    }

    template <class T> static T Read(std::string const& word) {
        if constexpr (std::is_same_v<T, std::string>)
            return word;
        else if constexpr (std::is_same_v<T, bool>)
            return ReadSwitch(word);
        else if constexpr (std::is_enum_v<T>)
            return ReadMember<T>(word);
        else
            return ParseNumber<T>(word);
    }
    static bool ReadSwitch(std::string const& word);
    // By name or number.
    template <class Enum> static Enum ReadMember(std::string const& word) {
        if (auto const member = FromName<Enum>(word)) return *member;
        auto const member = static_cast<Enum>(ParseNumber<int>(word));
        if (NameOf(member).empty()) throw InvalidFormat(word + " is the number of no name");
        return member;
    }

    template <class T> static std::string Report(T const& result) {
        if constexpr (std::is_convertible_v<T const&, std::string_view>)
            return std::string(std::string_view(result));
        else
            return ToJson(result).Write(JsonStyle::Indented);
    }

    std::function<std::string(Words const&)> run;
};
