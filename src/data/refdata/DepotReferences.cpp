#include "data/refdata/DepotReferences.h"

#include <algorithm>
#include <array>

namespace Com::Tarv::RefData {
namespace {

constexpr std::string_view dataVersion = "55.0.0";
constexpr std::array<std::string_view, 6> languages{"de", "en_IN", "en", "es", "hi", "ru"};

std::string Name(std::string_view language, std::string_view model) {
    return std::string(language) + "-" + DepotReferences::Plain(model);
}
}

std::string DepotReferences::Plain(std::string_view model) { return SnakeName(model) + "-" + std::string(dataVersion); }

std::vector<std::string> DepotReferences::Localized(std::string_view model) {
    std::vector<std::string> names;
    for (auto language : languages) names.push_back(Name(language, model));
    return names;
}

std::string DepotReferences::Localized(std::string_view model, std::string_view locale, std::string_view language) {
    // English as it is spoken in India belongs to a locale and is no language of its own.
    if (locale == "en_IN") return Name(locale, model);
    bool const known = language != "en_IN" && std::ranges::find(languages, language) != languages.end();
    return Name(known ? language : "en", model);
}

std::string DepotReferences::SnakeName(std::string_view model) {
    std::string name;
    for (char letter : model) {
        bool const capital = letter >= 'A' && letter <= 'Z';
        if (capital && !name.empty()) name += '_';
        name += capital ? static_cast<char>(letter - 'A' + 'a') : letter;
    }
    return name;
}

}
