// From which age a player decides for himself in his country, and whether its data-protection rules are the European
// ones. Countries are named as in "DE".
#pragma once
#include <optional>
#include <string>

namespace Krev::CoppaGdprCompliance {

bool IsMinor(int age, std::optional<std::string> const& country);
bool IsGdprCountry(std::optional<std::string> const& country);

}
