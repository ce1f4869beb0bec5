/*
 * Answers one yes-or-no question about the player per call and keeps nothing in between. Test has
 * Named turn the filter's text into a FilterType, then calls the function for that type. The
 * arguments say what is asked for, the criteria what is known of the player, and the functions
 * compare the two after parsing. Date and Level do the shared parsing and take the exception type
 * as a template parameter, so the same code can blame either the arguments or the player's data.
 */
#include "data/targeting/UserFilters.h"

#include "core/numbers/Numbers.h"
#include "core/numbers/VersionNumber.h"
#include "core/time/TimeTools.h"
#include "engine/values/Describe.h"

namespace Com::Tarv::UserFilters {
// The order counts, because Named also takes a filter by its number: "6" is OnPlatform. A new type
// belongs at the end, or the numbers after it shift.
enum class FilterType : int32_t {
    AppVersionGE,
    InAbTestGroup,
    InShard,
    NewUserAfterDate,
    NewUserAfterDynamicDate,
    UserPredates,
    OnPlatform,
    UserLevelGE
};
}

template <> struct Names<Com::Tarv::UserFilters::FilterType> {
    using enum Com::Tarv::UserFilters::FilterType;
    // Named and Exists look names up here. A type without an entry could be reached only by its
    // number.
    static constexpr std::pair<Com::Tarv::UserFilters::FilterType, std::string_view> entries[]{
        {AppVersionGE, "AppVersionGE"},
        {InAbTestGroup, "InAbTestGroup"},
        {InShard, "InShard"},
        {NewUserAfterDate, "NewUserAfterDate"},
        {NewUserAfterDynamicDate, "NewUserAfterDynamicDate"},
        {UserPredates, "UserPredates"},
        {OnPlatform, "OnPlatform"},
        {UserLevelGE, "UserLevelGE"},
    };
};

namespace Com::Tarv::UserFilters {
namespace {

std::string const& Given(Text const& args) {
    if (!args) throw InvalidArgsException("The filter needs arguments");
    return *args;
}

// Refuses empty arguments as well as missing ones, whereas Given lets an empty text pass.
std::string const& GivenAndNotEmpty(Text const& args) {
    if (Given(args).empty()) throw InvalidArgsException("The filter needs arguments");
    return *args;
}

// Throws only when the name is absent. A name that is there without a value comes back as an empty
// optional, which the caller has to deal with.
Text const& Criterion(Criteria const& criteria, std::string const& name, std::string const& message) {
    if (auto const* value = criteria.get_if(name)) return *value;
    throw FilterCriteriaNotFoundException(message);
}

Text const& Criterion(Criteria const& criteria, std::string const& name) {
    return Criterion(criteria, name, "Nothing is known of the player's \"" + name + "\"");
}

// A missing text and an unreadable one both end as the caller's Error, the latter with the
// parser's own message.
template <class Error> DateTime Date(Text const& text) {
    if (!text) throw Error("A date is missing");
    try {
        return Extensions::DateTimeExtensions::DateFromString(*text);
    } catch (Failure const& failure) {
        throw Error(failure.what());
    }
}

// Tells two mistakes apart: "abc" gets the `unreadable` message, while "-3" and a number too large
// for uint64_t get `outside`.
template <class Error>
uint64_t Level(std::string const& text, std::string const& unreadable, std::string const& outside) {
    try {
        // Below zero is out of range, not unreadable.
        if (auto const number = ReadNumber<int64_t>(text); number && *number < 0) throw Error(outside);
        return ParseNumber<uint64_t>(text);
    } catch (Overflow const&) {
        throw Error(outside);
    } catch (InvalidFormat const&) {
        throw Error(unreadable);
    }
}

bool AppVersionGE(Text const& args, Criteria const& criteria) {
    Given(args);
    auto const version = VersionNumber::Read(Criterion(criteria, "app_version").value_or(""));
    if (!version) throw FilterCriteriaMalformedException("The player's \"app_version\" is no version");
    auto const wanted = VersionNumber::Read(*args);
    if (!wanted) throw InvalidArgsException("Not a version: " + *args);
    // The same version is enough.
    return *version >= *wanted;
}

// Wants exactly one comma. "vip , b" splits into "vip" and "b", since blanks around both parts are
// trimmed, and holds when the criteria have "b" under "vip".
bool InAbTestGroup(Text const& args, Criteria const& criteria) {
    std::string_view const text = GivenAndNotEmpty(args);
    auto const comma = text.find(',');
    if (comma == text.npos || text.find(',', comma + 1) != text.npos)
        throw FilterCriteriaMalformedException("A test and a group were expected: " + *args);
    // Asks the criteria directly instead of through Criterion: a player who is in no group of this
    // test gets a plain no, not a failure.
    auto const* group = criteria.get_if(Trimmed(text.substr(0, comma)));
    return group && *group && **group == Trimmed(text.substr(comma + 1));
}

DateTime CreatedAt(Criteria const& criteria) {
    return Date<FilterCriteriaMalformedException>(Criterion(criteria, "created_at"));
}

// Strictly later. For a player created at exactly the given moment, both this filter and
// UserPredates say no.
bool NewUserAfterDate(Text const& args, Criteria const& criteria) {
    Given(args);
    auto const created = CreatedAt(criteria);
    return created > Date<InvalidArgsException>(args);
}

bool UserPredates(Text const& args, Criteria const& criteria) {
    Given(args);
    auto const created = CreatedAt(criteria);
    return created < Date<InvalidArgsException>(args);
}

bool NewUserAfterDynamicDate(Criteria const& criteria) {
    // The result isn't needed. The call makes a missing "created_at" come up before a missing
    // threshold.
    Criterion(criteria, "created_at");
    auto const& threshold = Criterion(criteria, "dynamic_date_threshold");
    return CreatedAt(criteria) > Date<FilterCriteriaMalformedException>(threshold);
}

// Compares the texts as they stand, so case and blanks matter.
bool OnPlatform(Text const& args, Criteria const& criteria) {
    auto const& wanted = GivenAndNotEmpty(args);
    auto const& platform = Criterion(criteria, "platform", "platform not found");
    if (!platform || platform->empty()) throw FilterCriteriaMalformedException("value at platform key was null");
    return wanted == *platform;
}

bool UserLevelGE(Text const& args, Criteria const& criteria) {
    auto const asked = " (was: " + Given(args) + ").";
    // The arguments are parsed before the player's level is looked up, so a bad argument is
    // reported first. A level equal to the wanted one passes.
    auto const wanted = Level<InvalidArgsException>(*args, "Args must be a single non-negative integer" + asked,
                                                    "Args must be in range [0, 2^64]" + asked);
    auto const& level = Criterion(criteria, "level", "Filter criteria key 'level' not found.");
    if (!level) throw MissingArgument("The player's level is missing");
    auto const known = " (was: " + *level + ")";
    return Level<FilterCriteriaMalformedException>(
               *level, "Filter criterion 'level' must be a single non-negative integer" + known + ".",
               "Filter criterion 'level' must be in range [0, 2^64]" + known) >= wanted;
}

// The name is tried first, then a number. A number without a type, such as "42", gets through here
// and fails in the default branch of Test, which names it in its message.
FilterType Named(Text const& filter) {
    auto const name = Trimmed(filter ? std::string_view(*filter) : "");
    if (auto type = FromName<FilterType>(name)) return *type;
    if (auto number = ReadNumber<int32_t>(name)) return static_cast<FilterType>(*number);
    throw UserFiltersException("filter '" + filter.value_or("") + "' doesn't exist.");
}

}

// Looks the name up as given, without the trimming and the reading of numbers that Named does. A
// yes doesn't promise an answer: InShard has a name, yet Test throws for it.
bool Exists(std::string_view filter) { return FromName<FilterType>(filter).has_value(); }

bool Test(Text const& filter, Text const& args, Criteria const& criteria) {
    auto const type = Named(filter);
    switch (type) {
    case FilterType::AppVersionGE: return AppVersionGE(args, criteria);
    case FilterType::InAbTestGroup: return InAbTestGroup(args, criteria);
    case FilterType::InShard: throw NotImplemented("Players are not divided into shards.");
    case FilterType::NewUserAfterDate: return NewUserAfterDate(args, criteria);
    case FilterType::NewUserAfterDynamicDate: return NewUserAfterDynamicDate(criteria);
    case FilterType::UserPredates: return UserPredates(args, criteria);
    case FilterType::OnPlatform: return OnPlatform(args, criteria);
    case FilterType::UserLevelGE: return UserLevelGE(args, criteria);
    default: throw NotImplemented("filter '" + NumberText(static_cast<int32_t>(type)) + "' is not implemented.");
    }
}

}
