/*
 * Marks texts that could be read as a date or a truth value, then stores them among the facts of
 * an event. Set passes a text through Sanitized, which asks IsDate first and ReadBool second. What
 * GetString returns is therefore the marked text, not always the one that was set.
 */
#include "services/analytics/EventData.h"

#include "core/texts/StringExtensions.h"
#include "core/time/DateTime.h"

namespace {

// Turns a parser that raises Failure into a yes or no; an exception of another kind passes
// through.
template <class Read> bool Reads(Read const& read) {
    try {
        read();
        return true;
    } catch (Failure const&) {
        return false;
    }
}

// Nearly every text fails here, long before the slow readers are asked: "2026-", "12/" or "9:".
bool BeginsLikeADate(std::string_view text) {
    std::size_t const digits = text.find_first_not_of("0123456789");
    if (digits == 0 || digits == text.npos) return false;
    // "2026-" has four digits before the dash and passes, "100-5" has three and fails, and "9:30"
    // passes by its colon.
    return text[digits] == '-' ? digits == 4 : digits <= 2 && (text[digits] == '/' || text[digits] == ':');
}

bool IsDate(std::string const& text) {
    if (!BeginsLikeADate(text)) return false;
    static constexpr std::string_view forms[]{"M/d/yyyy", "M/d/yyyy H:mm", "M/d/yyyy H:mm:ss", "M/d/yyyy h:mm:ss tt",
                                              "H:mm",     "H:mm:ss",       "h:mm tt",          "h:mm:ss tt"};
    return Reads([&] { DateTime::ParseIso(text); }) ||
           std::ranges::any_of(forms, [&](auto form) { return Reads([&] { DateTime::Parse(text, form); }); });
}

std::string Sanitized(std::string const& text) {
    if (IsDate(text)) return "time_" + text;
    if (auto const truth = StringExtensions::ReadBool(text)) return *truth ? "_True" : "_False";
    return text;
}

}

EventData::Text EventData::GetString(std::string_view key) const {
    Json const& fact = facts.at(key);
    return fact.IsText() ? Text(fact.AsText()) : std::nullopt;
}

EventData::Text EventData::SafeGetString(std::string_view key) const {
    return Contains(key) ? GetString(key) : std::nullopt;
}

EventData& EventData::Remove(std::string_view key) {
    facts.erase(key);
    return *this;
}

EventData& EventData::Set(std::string_view key, Text value) {
    // An absent value is stored as null under its key, which is not the same as Remove.
    facts.insert_or_assign(std::string(key), value ? Json(Sanitized(*value)) : Json());
    return *this;
}
