// The name of a field, made from the member as the compiler spells it: one that begins with a capital is written as in
// data, `MinLevel` as "min_level"; any other stays as it is.
#pragma once
#include <cstddef>
#include <string_view>

namespace MemberNames {

template <auto member> consteval std::string_view Spelled() {
    // "… Spelled() [member = &Model::LoadingTip::MinLevel]"
    std::string_view const text(__PRETTY_FUNCTION__, sizeof __PRETTY_FUNCTION__ - 2);
    return text.substr(text.rfind(':') + 1);
}

constexpr bool IsCapital(char letter) { return letter >= 'A' && letter <= 'Z'; }

// The name in data, where every further capital begins a word: `IsLTO` is "is_l_t_o".
template <std::size_t length> struct InData {
    char letters[2 * length]{};
    std::size_t size = 0;

    consteval explicit InData(std::string_view member) {
        for (std::size_t i = 0; i < length; ++i) {
            if (i > 0 && IsCapital(member[i])) letters[size++] = '_';
            letters[size++] = IsCapital(member[i]) ? char(member[i] - 'A' + 'a') : member[i];
        }
    }
};

template <auto member> inline constexpr InData<Spelled<member>().size()> inData{Spelled<member>()};

template <auto member> consteval std::string_view Name() {
    constexpr std::string_view spelled = Spelled<member>();
    if constexpr (IsCapital(spelled[0]))
        return {inData<member>.letters, inData<member>.size};
    else
        return spelled;
}

}
