// A version of the game: two to four numbers with points between. A number that is missing counts below zero, so 1.2
// comes before 1.2.0.
#pragma once
#include <array>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

class VersionNumber {
public:
    static std::optional<VersionNumber> Read(std::string_view text);
    static VersionNumber Parse(std::string_view text); // InvalidFormat when it is none

    std::string ToString() const;
    auto operator<=>(VersionNumber const&) const = default;

private:
    static constexpr int missing = -1;
    std::array<int, 4> parts{missing, missing, missing, missing};
};
