/*
 * Goes through the comparison fields in order of priority and takes the profile that wins the
 * first field that decides. CompareValues turns the two texts into values of the field's type and
 * orders them; equal or unreadable values decide nothing and leave the choice to the next field.
 * The callback gets the user id of the winner, or none.
 */
#include "services/login/linking/DefaultProfileSelector.h"

#include "core/Failures.h"
#include "core/diagnostics/Log.h"
#include "core/time/DateTime.h"

#include <strings.h>

namespace Com::Tarv::Pelm {
namespace {

bool ParseBoolean(std::string const& text) {
    if (strcasecmp(text.c_str(), "true") == 0) return true;
    if (strcasecmp(text.c_str(), "false") == 0) return false;
    // Any other text, even "1", is refused and not taken for false.
    throw InvalidFormat("Neither true nor false");
}

std::partial_ordering CompareValues(std::string const& first, std::string const& second,
                                    ComparisonField::ValueType type) try {
    using Type = ComparisonField::ValueType;
    switch (type) {
    // False comes before true, so LARGER picks the profile with true.
    case Type::BOOLEAN: return ParseBoolean(first) <=> ParseBoolean(second);
    case Type::INTEGER:
    // Compared as numbers, 10 is above 9; as texts it would be below.
    case Type::TIMESTAMP: return ParseNumber<std::int64_t>(first) <=> ParseNumber<std::int64_t>(second);
    case Type::DOUBLE: return ParseNumber<double>(first) <=> ParseNumber<double>(second);
    case Type::DATE: return DateTime::ParseIso(first) <=> DateTime::ParseIso(second);
    }
    return std::partial_ordering::unordered;
} catch (Failure const&) {
    Utilities::Log::Exception("ConflictResolver", "Linking Conflict Resolver: Could not cast one of the field values");
    return std::partial_ordering::unordered;
}

}

DefaultProfileSelector::DefaultProfileSelector(std::vector<ComparisonField> fields)
    : userProfileKeys(std::move(fields)) {
    // Stable, so that fields of equal priority keep the order in which they were given.
    std::ranges::stable_sort(userProfileKeys, {}, &ComparisonField::Priority);
}

std::vector<std::string> DefaultProfileSelector::FieldsToFetch() const {
    std::vector<std::string> keys;
    for (ComparisonField const& field : userProfileKeys) keys.push_back(field.Key);
    return keys;
}

void DefaultProfileSelector::SelectUserProfile(Profile const& first, Profile const& second, OnChosen callback) {
    Profile const* const chosen = SelectUserProfile(first, second);
    // A chosen profile without a user id counts as no choice.
    std::string const* const userId = chosen ? chosen->get_if(USER_ID_KEY) : nullptr;
    SafeInvoke(callback, userId ? std::optional(*userId) : std::nullopt);
}

IProfileSelector::Profile const* DefaultProfileSelector::SelectUserProfile(Profile const& first,
                                                                           Profile const& second) const {
    for (ComparisonField const& field : userProfileKeys) {
        std::string const* const one = first.get_if(field.Key);
        std::string const* const other = second.get_if(field.Key);
        if ((!one || !other) && field.IgnoreFieldIfAbsent) continue;
        if (!one) return &second;
        if (!other) return &first;
        auto const order = CompareValues(*one, *other, field.Type);
        bool const largerWins = field.SelectionCriteria == ComparisonField::Select::LARGER;
        // With "12" against "7" as INTEGER the order is greater, so LARGER takes the first and
        // SMALLER the second. An unordered result is neither above nor below 0 and passes both
        // tests by.
        if (order > 0) return largerWins ? &first : &second;
        if (order < 0) return largerWins ? &second : &first;
    }
    return nullptr;
}

}
