// What the login library makes of answers that look right and are not.
#include "core/chance/Random.h"
#include "engine/services/Crypto.h"
#include "services/login/Models.h"
#include "services/login/UserNameHelper.h"
#include "services/login/linking/DefaultProfileSelector.h"
#include "support/Support.h"
#include "tools/workshop/Complaints.h"

#include <gtest/gtest.h>

using namespace Com::Tarv::Pelm;

// Only the middle of the three parts carries claims, encoded as Base64url. DecodeJWT comes last
// because it reads the token set above it.
static TarvAuthLoginResponse AnswerWith(std::string const& claims, Json timestamp = {}) {
    TarvAuthLoginResponse answer;
    answer.AccessToken = "head." + Crypto::ToBase64Url(claims) + ".signature";
    answer.RefreshToken = "refresh";
    answer.Timestamp = std::move(timestamp);
    answer.DecodeJWT();
    return answer;
}

TEST(LoginAnswersTest, ATokenCountsOnlyWithBothItsTimes) {
    auto const good = AnswerWith(R"({"sub": "a?>ü~", "iat": 100, "exp": 200})");
    EXPECT_TRUE(good.IsValid());
    EXPECT_EQ(good.GetUserID(), "a?>ü~");
    // Announced before the broken tokens are decoded, since they are meant to cause this
    // complaint.
    Complaints::Expect("Could not decode JWT");
    // In turn: no end, a start of 0, an end that would overflow 64 bits in milliseconds, broken
    // JSON, and no claims.
    for (char const* claims : {R"({"iat": 100})", R"({"iat": 0, "exp": 200})", R"({"iat": 1, "exp": 9e18})", "[", ""})
        EXPECT_FALSE(AnswerWith(claims).IsValid()) << claims;
}

TEST(LoginAnswersTest, ATimestampThatIsNoTimeDoesNotSetTheClockTo1970) {
    std::string const claims = R"({"iat": 1800000000, "exp": 1800003600})";
    EXPECT_EQ(AnswerWith(claims, "1800000000123").GetServerTimeMilliSeconds(), 1800000000123);
    // Without a usable timestamp the token's "iat" serves instead, turned from seconds into
    // milliseconds. The last text would fit into 64 bits but is refused too.
    for (Json const& timestamp : {Json(), Json(""), Json("noon"), Json("-5"), Json("9000000000000000000")})
        EXPECT_EQ(AnswerWith(claims, timestamp).GetServerTimeMilliSeconds(), 1800000000000) << timestamp.Write();
}

TEST(LoginAnswersTest, AGuestsNumberHasFromOneToNineDigits) {
    Random random(1);
    // Requests are brought into the range: 0 becomes 1 and 12 becomes 9. Nine digits still fit
    // into an int.
    for (auto const& [asked, digits] : {std::pair{0, 1u}, {4, 4u}, {9, 9u}, {12, 9u}})
        EXPECT_EQ(UserNameHelper::RandomId(asked, random).size(), digits);
}

TEST(LoginAnswersTest, TheFirstFieldInWhichTwoProfilesDifferChoosesOne) {
    using Com::Tarv::Pelm::ComparisonField;
    using Profile = Com::Tarv::Userprofiles::Profile;
    // Fields are compared by ascending Priority, not in the order listed: paid, xp, then rank,
    // where the smaller value wins.
    Com::Tarv::Pelm::DefaultProfileSelector const selector({
        {.Key = "rank", .Priority = 2, .SelectionCriteria = ComparisonField::Select::SMALLER},
        {.Key = "paid", .Priority = 0, .Type = ComparisonField::ValueType::BOOLEAN, .IgnoreFieldIfAbsent = true},
        {.Key = "xp", .Priority = 1},
    });
    // Both orders are tried, so the place of an argument cannot decide. The result points to one
    // of the profiles passed in.
    auto const expectWinner = [&](Profile const& winner, Profile const& loser) {
        EXPECT_EQ(selector.SelectUserProfile(winner, loser), &winner);
        EXPECT_EQ(selector.SelectUserProfile(loser, winner), &winner);
    };
    expectWinner({{"paid", "True"}, {"xp", "1"}}, {{"paid", "false"}, {"xp", "9"}});
    // One profile lacks "paid", so that field is skipped. 10 beats 9 as a number, though not as
    // text.
    expectWinner({{"xp", "10"}}, {{"paid", "true"}, {"xp", "9"}});
    expectWinner({{"xp", "5"}, {"rank", "2"}}, {{"xp", "5"}, {"rank", "3"}});
    // "xp" has no such exemption: a present 0 beats a missing value before rank is looked at.
    expectWinner({{"xp", "0"}}, {{"rank", "1"}});
    Profile const same{{"xp", "5"}, {"rank", "2"}};
    EXPECT_FALSE(selector.SelectUserProfile(same, same));
}
