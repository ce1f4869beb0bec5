/*
 * Reads a version's numbers one by one from text and writes them back joined by points; Parse only
 * turns Read's empty answer into an exception.
 */
#include "core/numbers/VersionNumber.h"

#include "core/Failures.h"
#include "core/numbers/Numbers.h"

#include <charconv>

std::optional<VersionNumber> VersionNumber::Read(std::string_view text) {
    VersionNumber version;
    char const* next = text.data();
    char const* const end = next + text.size();
    for (std::size_t count = 0; count < version.parts.size(); ++count) {
        auto const [stop, error] = std::from_chars(next, end, version.parts[count]);
        // The error is tested first because after a final point, as in "1.2.", `next` is `end` and
        // mustn't be read. The sign has its own test since "-0" parses as 0.
        if (error != std::errc{} || version.parts[count] < 0 || *next == '-') return std::nullopt;
        if (stop == end) return count == 0 ? std::nullopt : std::optional(version);
        if (*stop != '.') return std::nullopt;
        next = stop + 1;
    }
    return std::nullopt;
}

VersionNumber VersionNumber::Parse(std::string_view text) {
    if (auto version = Read(text)) return *version;
    throw InvalidFormat("Not a version number: \"" + std::string(text) + "\"");
}

std::string VersionNumber::ToString() const {
    std::string text;
    for (int part : parts)
        if (part != missing) text += (text.empty() ? "" : ".") + NumberText(part);
    return text;
}
