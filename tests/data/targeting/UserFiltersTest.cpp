/*
 * Puts questions about one fixed player to the filter function and checks both kinds of outcome: a
 * yes or no, and a refusal. The first test walks a table of filters and arguments against the
 * shared criteria. The second swaps in empty or broken criteria where a refusal depends on them,
 * and reads error texts through a helper that turns an exception into a string.
 */
#include "data/targeting/UserFilters.h"

namespace {
using namespace Com::Tarv::UserFilters;
// A call through a function pointer can't use default arguments, so every question spells out
// filter, args and criteria.
constexpr auto Holds = &Com::Tarv::UserFilters::Test;

// 12:00 at +05:00 is 07:00:00Z, half a second after the dynamic threshold. The key "silent" is
// present without a value, which is a different case from an absent key.
Criteria const player{{"app_version", "1.2"},
                      {"vip", "b"},
                      {"silent", std::nullopt},
                      {"platform", "android"},
                      {"level", "10"},
                      {"created_at", "2026-05-01T12:00:00+05:00"},
                      {"dynamic_date_threshold", "2026-05-01T06:59:59.5Z"}};

TEST(UserFiltersTest, AnswerForThePlayer) {
    // Limits are exact. A date equal to created_at fails both date filters, while a tenth of a
    // microsecond more satisfies UserPredates. Version 1.2 ranks below 1.2.0 but above 1.1.9.9. A
    // filter may also be given by number, as "6" is for OnPlatform.
    for (auto const& [filter, args, holds] : std::vector<std::tuple<std::string, std::string, bool>>{
             {"AppVersionGE", "1.2", true},
             {"AppVersionGE", "1.2.0", false},
             {"AppVersionGE", "1.1.9.9", true},
             {"InAbTestGroup", "vip, b", true},
             {"InAbTestGroup", "vip,B", false},
             {"InAbTestGroup", "silent,", false},
             {"InAbTestGroup", "unknown,b", false},
             {"NewUserAfterDate", "2026-05-01T07:00:00Z", false},
             {"NewUserAfterDate", "2026-05-01T06:59:59", true},
             {"UserPredates", "2026-05-01T07:00:00Z", false},
             {"UserPredates", "2026-05-01T07:00:00.0000001Z", true},
             {"NewUserAfterDynamicDate", "", true},
             {"OnPlatform", "android", true},
             {"OnPlatform", "Android", false},
             {"UserLevelGE", " +10 ", true},
             {"UserLevelGE", "18446744073709551615", false},
             {" OnPlatform ", "android", true},
             {"6", "android", true},
         })
        EXPECT_EQ(Holds(filter, args, player), holds) << filter << " " << args;
    EXPECT_TRUE(Holds("NewUserAfterDynamicDate", std::nullopt, player));
}

// A wrong outcome comes back as text too, so a failed comparison shows which exception came
// instead, or that none did.
template <class Error> std::string Said(std::optional<std::string> const& filter,
                                        std::optional<std::string> const& args, Criteria const& criteria = player) {
    try {
        Holds(filter, args, criteria);
        return "nothing";
    } catch (Error const& error) {
        return error.what();
    } catch (std::exception const& other) {
        return std::string("something else: ") + other.what();
    }
}

TEST(UserFiltersTest, AQuestionThatCantBeAnsweredIsNoNo) {
    EXPECT_EQ(Said<UserFiltersException>("userlevelge", "1"), "filter 'userlevelge' doesn't exist.");
    EXPECT_EQ(Said<UserFiltersException>(std::nullopt, "1"), "filter '' doesn't exist.");
    EXPECT_EQ(Said<NotImplemented>("9", "1"), "filter '9' is not implemented.");
    // Neither args nor criteria are given, so this refusal has to come before either is looked at.
    EXPECT_THROW(Holds("InShard", std::nullopt, {}), NotImplemented);

    // The criteria are empty as well, yet the complaint is about the args: UserLevelGE reads them
    // first.
    EXPECT_EQ(Said<InvalidArgsException>("UserLevelGE", "1.5", {}),
              "Args must be a single non-negative integer (was: 1.5).");
    EXPECT_EQ(Said<InvalidArgsException>("UserLevelGE", "-1"), "Args must be in range [0, 2^64] (was: -1).");
    EXPECT_EQ(Said<InvalidArgsException>("UserLevelGE", "99999999999999999999"),
              "Args must be in range [0, 2^64] (was: 99999999999999999999).");
    EXPECT_EQ(Said<FilterCriteriaNotFoundException>("UserLevelGE", "1", {}), "Filter criteria key 'level' not found.");
    EXPECT_EQ(Said<FilterCriteriaMalformedException>("UserLevelGE", "1", {{"level", "-2"}}),
              "Filter criterion 'level' must be in range [0, 2^64] (was: -2)");
    EXPECT_EQ(Said<FilterCriteriaNotFoundException>("OnPlatform", "android", {}), "platform not found");
    EXPECT_EQ(Said<FilterCriteriaMalformedException>("OnPlatform", "android", {{"platform", ""}}),
              "value at platform key was null");

    for (auto filter :
         {"AppVersionGE", "InAbTestGroup", "NewUserAfterDate", "UserPredates", "OnPlatform", "UserLevelGE"})
        EXPECT_THROW(Holds(filter, std::nullopt, player), InvalidArgsException) << filter;
    EXPECT_THROW(Holds("AppVersionGE", "1", player), InvalidArgsException);
    // "1" is refused as args when the player has a version, but here the missing criterion is
    // reported: AppVersionGE looks at the player first.
    EXPECT_THROW(Holds("AppVersionGE", "1", {}), FilterCriteriaNotFoundException);
    EXPECT_THROW(Holds("AppVersionGE", "1.0", {{"app_version", "1.2b"}}), FilterCriteriaMalformedException);
    EXPECT_THROW(Holds("InAbTestGroup", "vip", player), FilterCriteriaMalformedException);
    EXPECT_THROW(Holds("InAbTestGroup", "vip,b,c", player), FilterCriteriaMalformedException);
    EXPECT_THROW(Holds("UserPredates", "yesterday", player), InvalidArgsException);
    EXPECT_THROW(Holds("UserPredates", "2026-05-01T07:00:00Z", {{"created_at", std::nullopt}}),
                 FilterCriteriaMalformedException);
}

}
