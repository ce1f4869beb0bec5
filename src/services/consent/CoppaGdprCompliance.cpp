#include "services/consent/CoppaGdprCompliance.h"

#include <algorithm>
#include <iterator>
#include <string_view>

namespace Krev::CoppaGdprCompliance {

static constexpr std::pair<std::string_view, int> minorAgeEUCountries[]{
    {"BE", 13}, {"BG", 14}, {"HR", 16}, {"CY", 14}, {"DK", 13}, {"DE", 16}, {"FI", 13}, {"FR", 15},
    {"GR", 15}, {"GB", 13}, {"HU", 16}, {"IE", 16}, {"IT", 14}, {"LV", 13}, {"LT", 14}, {"LU", 16},
    {"MT", 13}, {"NL", 16}, {"AT", 14}, {"PL", 13}, {"PT", 13}, {"RO", 16}, {"SI", 15}, {"SK", 16},
    {"ES", 14}, {"CZ", 15}, {"SE", 13}, {"EE", 13}, {"IS", 13}, {"LI", 16}, {"NO", 13}, {"CH", 13},
};

static auto Find(std::optional<std::string> const& country) {
    return std::ranges::find(minorAgeEUCountries, country.value_or(""), &std::pair<std::string_view, int>::first);
}

bool IsMinor(int age, std::optional<std::string> const& country) {
    constexpr int elsewhere = 16;
    auto const known = Find(country);
    return age < (known == std::end(minorAgeEUCountries) ? elsewhere : known->second);
}

bool IsGdprCountry(std::optional<std::string> const& country) { return Find(country) != std::end(minorAgeEUCountries); }

}
