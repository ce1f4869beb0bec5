// The languages the game speaks, in the order of the language picker.
#pragma once
#include <algorithm>
#include <array>
#include <string_view>

namespace Services::Language {

struct SupportedLanguages {
    static constexpr std::string_view DEFAULT_LANG = "en";
    static constexpr std::array<std::string_view, 5> AllKeys{"en", "de", "es", "ru", "hi"};

    static constexpr bool Contains(std::string_view langKey) {
        return std::find(AllKeys.begin(), AllKeys.end(), langKey) != AllKeys.end();
    }
};

}
