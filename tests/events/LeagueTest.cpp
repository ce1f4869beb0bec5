/*
 * Checks how the leagues rank, pay, promote and demote. The first tests compute with tiers and
 * standings built by hand. LeagueSeasonTest lets the game talk to a league and a scoreboard
 * service behind a local server: points wait in a queue until ScorePosts::Deliver sends them, and
 * a refresh brings them back in the cached standings. When a season has passed, the next refresh
 * announces a result, which stays pending until its rewards are granted or a saved tier is paid. A
 * pending result holds back the next one, so tests must settle it first.
 */
#include "backend/leagues/LeagueService.h"
#include "backend/leagues/ScoreboardService.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/time/TimeTools.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/LeagueStandings.h"
#include "events/leagues/LeaguesSaverHelper.h"
#include "events/leagues/ScorePosts.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "tests/events/OnlinePlayer.h"

#include "support/Support.h"
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using LeaguesHelper::LeagueDisplayData;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

Model::LeagueTierReward Band(int from, int to, std::vector<Model::ItemAmountWithData> rewards) {
    return {from, to, std::move(rewards)};
}

// The rewards are written in the order they come in, so the comparisons check the order as well as
// the amounts.
std::string InWords(std::vector<Model::ItemAmountWithData> const& rewards) {
    std::string text;
    for (auto const& reward : rewards) text += reward.ItemReference + " " + std::to_string(reward.Amount()) + " ";
    return text;
}

// Only the leagues are open, and from the first level on.
constexpr char const* OPEN = R"({"feature": [{"reference": "leagues", "enabled": true}]})";

}

TEST(LeagueEntities, AGuestIsCalledOneInThePlayersLanguage) {
    LoadedGame const game;
    auto const nameOf = [](std::string const& name) {
        return LeaderboardHelper::EntityData::Parse(Json::Object().Set("name", name).Write()).Name;
    };
    // The path is relative, so the tests have to run from the directory that holds the assets. The
    // shipped texts are used, so that a translation the parser can't recognise is noticed.
    std::ifstream file("assets/refdata/translation/application.json");
    Json const texts = Json::Parse(std::string(std::istreambuf_iterator(file), {}));
    int languages = 0;
    for (Json const& text : texts.Items())
        if (text["reference"].AsText() == "guest_name")
            for (char const* language : {"en", "de", "es", "hi", "ru"}) {
                EXPECT_EQ(nameOf(Format(text[language].AsText(), {51234})), "Guest 51234");
                ++languages;
            }
    // Without this count, a missing text would let the loop check nothing and pass.
    EXPECT_EQ(languages, 5);
    // Names that merely look like a guest's, with the word or a number in them, must stay as the
    // player wrote them.
    for (char const* own : {"Guest of honour 7", "Gastón 3", "Mira"}) EXPECT_EQ(nameOf(own), own);
}

TEST(LeagueRewards, PayTheBestOfAllBandsAPlaceLiesIn) {
    LoadedGame const game;
    // The bounds of a band are percentages of the players. Place 15 of 50 is 30 percent and lies
    // in the band from 27 to 30, while place 15 of 100 lies in the one from 10 to 15. Place 10 of
    // 100 lies in two bands and gets the larger amount of coins, 250, and not the sum of 350.
    Model::LeagueTier const tier{
        .Rewards = {Band(1, 10, {{"hard_currency", 5}, {"bronze", 1}, {"soft_currency", 100}}),
                    Band(0, 1, {{"hard_currency", 20}, {"gold", 1}, {"diamond", 1}, {"soft_currency", 100}}),
                    Band(10, 15, {{"soft_currency", 250}}), Band(27, 30, {{"soft_currency", 7}})}};
    struct {
        int rank, players;
        char const* rewards;
    } const cases[]{
        {1, 100, "hard_currency 20 soft_currency 100 gold 1 "},
        {2, 100, "hard_currency 5 soft_currency 100 bronze 1 "},
        {10, 100, "hard_currency 5 soft_currency 250 bronze 1 "},
        {15, 100, "soft_currency 250 "},
        {16, 100, ""},
        {27, 100, "soft_currency 7 "},
        {15, 50, "soft_currency 7 "},
        {16, 50, ""},
        {2, 0, ""},
    };
    for (auto const& [rank, players, rewards] : cases)
        EXPECT_EQ(InWords(tier.GetRewards(rank, 1, players, false)), rewards) << rank << " of " << players;
    // A player without points gets nothing, even in first place. The second call leaves the score
    // out and pays by place alone.
    EXPECT_THAT(tier.GetRewards(1, 0, 100, false), IsEmpty());
    EXPECT_EQ(InWords(tier.GetRewardsWithoutConsideringPlayerScore(15, 100)), "soft_currency 250 ");
}

// What the lines between the players say: "2:20+" is a line before the third row, for 20 gems and with the promotion.
static std::string Dividers(std::vector<int> const& gems, float promote, float demote) {
    LeagueDisplayData standings{.PercentPromote = promote, .PercentDemote = demote};
    for (int const amount : gems) {
        LeaguesHelper::LeagueDisplayDataEntry entry{.Score = 5};
        // A negative amount stands for a place without a prize, which differs from a prize of 0.
        if (amount >= 0) entry.PossibleRewards = {{"hard_currency", amount}};
        standings.Entries.push_back(entry);
    }
    std::string text;
    // The key is the number of rows above the line, so a line at 10 under ten players comes after
    // the last one. A place may have more than one line, and each is written with its place.
    for (auto const& [place, rows] : LeaguesHelper::GetLeagueDividersByInsertionIndex(standings))
        for (auto const& row : rows) {
            text += std::to_string(place) + ":";
            if (row.Divider->Reward) text += std::to_string(row.Divider->Reward->Amount());
            if (row.Divider->NumPromote) text += "+" + std::to_string(*row.Divider->NumPromote);
            if (row.Divider->NumDemote) text += "-" + std::to_string(*row.Divider->NumDemote);
            text += " ";
        }
    return text;
}

TEST(LeagueStandings, DrawLinesBetweenTheirZones) {
    LoadedGame const game;
    // A prize line comes where the prize changes and names what the places above it get. With gems
    // of 20, 10, 10 and 5 there is none after the second row, so the promotion stands there alone
    // as "2:+2". Where both fall together they share a line, as in "2:9+2", but the demotion has a
    // line of its own.
    struct {
        std::vector<int> gems;
        float promote, demote;
        char const* lines;
    } const cases[]{
        {{10, 9, 8, 7, 6, 5, 4, 3, 2, 1}, 20, 20, "1:10 2:9+2 3:8 4:7 5:6 6:5 7:4 8:3 8:-2 10:1 "},
        {{5, 5}, 50, 0, "2:5+1 "},
        {{5}, 10, 0, "1:5+1 "},
        {{20, 10, 10, 5, -1, -1, -1, -1, -1, -1}, 20, 20, "1:20 2:+2 3:10 4:5 8:-2 "},
        {{}, 20, 20, ""},
    };
    for (auto const& [gems, promote, demote, lines] : cases) EXPECT_EQ(Dividers(gems, promote, demote), lines);

    auto const share = [](std::size_t players, float percent) {
        return LeagueDisplayData{.Entries{players}, .PercentPromote = percent}.NumPromote();
    };
    // The share is rounded up: 15 percent of 7 players is 1.05 and promotes 2, and 1 percent of a
    // single player promotes him. Only 0 percent promotes nobody.
    EXPECT_EQ(share(20, 15), 3);
    EXPECT_EQ(share(7, 15), 2);
    EXPECT_EQ(share(1, 1), 1);
    EXPECT_EQ(share(1, 0), 0);
}

TEST(LeagueSaver, PaysTheFirstPlaceThatIsBetterThanTheZone) {
    LoadedGame const game;
    // With 10 places and 20 percent demoted, places 9 and 10 are in the zone and place 8 is the
    // first outside. It lies at 80 percent and pays 2 coins. Without the second band, places 8 to
    // 5 pay nothing, and the search goes on up to place 4, at 40 percent, which pays 9.
    Model::LeagueTier tier{.Rewards = {Band(0, 40, {{"soft_currency", 9}}), Band(41, 80, {{"soft_currency", 2}})},
                           .MaxBucketSize = 10};
    auto const stay = [&] {
        return InWords(LeaguesSaverHelper::GetNextBestRewardsThatAreNotInDemotionRangeForTier(tier, 20));
    };
    EXPECT_EQ(stay(), "soft_currency 2 ");
    tier.Rewards = {Band(0, 40, {{"soft_currency", 9}})};
    EXPECT_EQ(stay(), "soft_currency 9 ");
    EXPECT_TRUE(LeaguesSaverHelper::RankInDemotionRangeBasedOnPercentageOfUsersToDemote(9, 10, 20));
    EXPECT_FALSE(LeaguesSaverHelper::RankInDemotionRangeBasedOnPercentageOfUsersToDemote(8, 10, 20));
    // Here the last argument is a number of players and not a percentage.
    EXPECT_TRUE(LeaguesSaverHelper::RankInDemotionRangeBasedOnNumberOfUsersDemoted(9, 10, 2));
}

namespace {

class LeagueSeasonTest : public OnlinePlayer {
protected:
    LeagueSeasonTest()
        : OnlinePlayer(OPEN) {
        // Both services have to add their routes before the player goes online, or his first
        // requests would find nothing to answer them.
        leagues.Serve(server.Routes());
        boards.Serve(server.Routes());
        GoOnline();
        SettingsStore::SetValue("ab_test.league_saver_impulse", "1");
        game.Player().Level = 5;
        // Keeps the latest result until a test clears it. Whoever wants to see whether another one
        // comes has to set it to null first.
        listener->Listen(EventKeys::LeagueSeasonRollover,
                         [this](LeaguesHelper::SeasonResult const& result) { announced = result; });
        listener->Listen(EventKeys::LeaguesUpdated, [this] { updated = true; });
    }

    // Until all requests have their answers.
    void Refresh() {
        // Cleared before the request, because a mark left by an earlier update would end the wait
        // at once.
        updated = false;
        LeaguesHelper::UpdateLeagues();
        EXPECT_TRUE(WaitUntil([this] { return updated; }));
    }
    // Tries to deliver without waiting for the answer. The points may still be in the queue
    // afterwards, which the test without a server relies on.
    static void Win(std::int64_t points) {
        LeaguesHelper::SendScoreAndRetryOnFail(points);
        ScorePosts::Deliver();
    }
    // Delivers again at each look until the queue is empty, so a failed first attempt is repeated.
    static bool DeliverAll() {
        return WaitUntil([] { return ScorePosts::Deliver(), Model::PlayerScorePosts::Instance()->Waiting.empty(); });
    }
    std::int64_t Gems() { return game.Player().ItemCount("hard_currency"); }

    // The services keep their data in memory, so each test begins with an empty league and empty
    // boards.
    LeagueService leagues{":memory:", login, [](auto&) { return 5; }};
    ScoreboardService boards{":memory:", login};
    HiddenListener listener{"LeagueListener"};
    LeaguesHelper::SeasonResult announced;
    bool updated = false;
};

}

TEST_F(LeagueSeasonTest, EndsWithOneResultAndOnePrize) {
    Refresh();
    ASSERT_TRUE(LeaguesHelper::UserRegistered());
    EXPECT_EQ(LeaguesHelper::CachedLeagueData()->Entries.size(), 50U);
    EXPECT_FALSE(announced);

    Win(1'000'000);
    Refresh();
    auto const& standings = *LeaguesHelper::CachedLeagueData();
    EXPECT_TRUE(standings.Entries.front().IsSelf);
    EXPECT_EQ(standings.NumPromote(), 10);
    EXPECT_EQ(standings.NextTier->Reference, "apprentice");
    EXPECT_FALSE(standings.PrevTier);
    EXPECT_TRUE(standings.RankChangeData.RankIncreased());
    // The change of rank is measured from one refresh to the next. A second refresh without new
    // points must therefore show 0, or the same climb would be celebrated again.
    Refresh();
    EXPECT_EQ(LeaguesHelper::CachedLeagueData()->RankChangeData.RankChange(), 0);

    // He comes back weeks later, and the game is stopped before he sees the result.
    Pass(21 * 24h);
    Refresh();
    ASSERT_TRUE(announced);
    EXPECT_TRUE(announced->WasPromoted());
    EXPECT_EQ(LeaguesHelper::MostRecentTier()->Reference, "apprentice");
    game.Restart();
    // The level was set by hand, so it has to be set again on the player that the restart has
    // loaded.
    game.Player().Level = 5;
    auto const result = LeaguesHelper::PendingSeasonResult();
    ASSERT_TRUE(result);
    EXPECT_EQ(result->PrevEndingRank, 1);
    EXPECT_EQ(result->NumPromote(), 10);

    // The next season ends as well: the first result is not lost.
    Pass(7 * 24h);
    announced = nullptr;
    // The first result is still pending, so the end of the second season is not announced yet. It
    // comes with a refresh after the rewards were granted.
    Refresh();
    EXPECT_FALSE(announced);
    std::int64_t const before = Gems();
    LeaguesHelper::GrantRewards(*result);
    ASSERT_TRUE(result->GrantedRewards);
    int const prize = result->GrantedRewards->AllItemsGranted().Amount("hard_currency");
    // A box among the rewards may hold more gems, so the total can exceed the gems of the first
    // reward. The balance must grow by exactly that total.
    EXPECT_GE(prize, result->GetRewards().front().Amount());
    EXPECT_EQ(Gems(), before + prize);
    EXPECT_FALSE(LeaguesHelper::PendingSeasonResult());
    // The same result object is granted again, as two taps or two screens might do, and must pay
    // nothing more.
    LeaguesHelper::GrantRewards(*result);
    EXPECT_EQ(Gems(), before + prize);

    Refresh();
    ASSERT_TRUE(announced);
    EXPECT_TRUE(announced->DidNotParticipate());
}

TEST_F(LeagueSeasonTest, AResultWhoseTierIsUnknownWaitsForIt) {
    Refresh();
    Win(1'000'000);
    Refresh();
    Pass(7 * 24h);
    // Changes the tiers of the loaded league itself, as if the player's tier were missing from the
    // settings, and is used again to put the name back.
    auto const rename = [](std::string const& from, std::string const& to) {
        for (auto& tier : const_cast<Model::League&>(*LeaguesHelper::GetActiveLeague()).Tiers)
            if (tier.Reference == from) tier.Reference = to;
    };
    std::string const first = LeaguesHelper::GetDefaultLeagueTier()->Reference;
    rename(first, "unknown");
    bool failed = false;
    // The check has to report failure and store no result. A result without its tier would have no
    // rewards to pay, and the season's prize would be lost.
    LeaguesHelper::CheckSeasonRollover({}, {}, [&] { failed = true; });
    EXPECT_TRUE(WaitUntil([&] { return failed; }));
    EXPECT_FALSE(LeaguesHelper::SeasonRolloverData());

    rename("unknown", first);
    Refresh();
    ASSERT_TRUE(announced);
    EXPECT_FALSE(announced->GetRewards().empty());
}

TEST_F(LeagueSeasonTest, AFailedEnrolmentIsAnswered) {
    SettingsStore::SetValue("ab_test.ftue_leagues", "1");
    server.Stop();
    bool failed = false;
    // A caller waits for one of the two callbacks, so a server that is gone must lead to the
    // second one and not to silence.
    LeaguesHelper::RegisterUserIfApplicable({}, [&] { failed = true; });
    EXPECT_TRUE(WaitUntil([&] { return failed; }));
}

TEST_F(LeagueSeasonTest, PointsOutliveAKillAndCountOnce) {
    Refresh();
    WebController::Initialize("http://127.0.0.1:1"); // where nobody answers
    Win(70);
    game.Restart();
    game.Player().Level = 5;
    WebController::Initialize(server.Address());
    auto const backup = *Model::PlayerScorePosts::Instance();
    ASSERT_EQ(backup.Waiting.size(), 1u);
    EXPECT_TRUE(DeliverAll());

    // Puts the delivered post back into the queue, as if the game had been killed after the server
    // took it and before the queue was saved. It goes out twice, and the score must be 70 and not
    // 140.
    backup.Write();
    Model::PlayerScorePosts::Load(true);
    EXPECT_TRUE(DeliverAll());
    Refresh();
    EXPECT_EQ(LeaguesHelper::CachedLeagueData()->RankChangeData.NewScore, 70);
}

TEST_F(LeagueSeasonTest, ADevicesClockThrowsNoPointsOfAnEventAway) {
    ScorePosts::Add({.Points = 5, .End = game.now + 24h});
    // Without the server's time only the device's clock remains, and it may be wrong. Five days
    // later the event seems to be over by four, yet the points must stay in the queue.
    QzoSystemTime::RemoveServerTime();
    game.Pass(24h * 5);
    ScorePosts::Deliver();
    EXPECT_EQ(Model::PlayerScorePosts::Instance()->Waiting.size(), 1u);
}

TEST_F(LeagueSeasonTest, SavesATierForOnePrice) {
    // The first refresh enrols the player before he scores, the second fetches his standing, and
    // the last one, a week later, finds the season over.
    auto const playSeason = [&](std::int64_t points) {
        Refresh();
        Win(points);
        Refresh();
        Pass(7 * 24h);
        Refresh();
    };
    playSeason(1'000'000);
    // Settles the first result. While it was pending, the result of the second season would not be
    // announced.
    LeaguesHelper::GrantRewards(*announced);
    playSeason(1);
    ASSERT_TRUE(announced->WasDemoted());
    EXPECT_TRUE(LeaguesSaverHelper::EligibleToShowLeagueSaver(announced));

    bool restored = false;
    // Restores the tier with the server but takes no gems. Paying is a separate step, so a
    // purchase that was interrupted between the two can be completed later.
    LeaguesHelper::RestorePreviousHigherTier([&] { restored = true; }, {});
    for (int frame = 0; !restored && frame < 3000; ++frame) Frame();
    ASSERT_TRUE(restored);
    EXPECT_EQ(LeaguesHelper::MostRecentTier()->Reference, "apprentice");
    EXPECT_TRUE(LeaguesHelper::CachedLeagueData()->LeagueSaverUtilized);

    auto& player = game.Player();
    int const price = announced->PrevTier()->GetLeagueSaverCost().Amount;
    TransactionData data("test");
    player.Consume("hard_currency", &data, Gems());
    // Without gems the payment is refused and the result stays pending, so it can be tried again.
    EXPECT_FALSE(LeaguesSaverHelper::PayForSavedTier(player, *announced, {}));
    EXPECT_TRUE(LeaguesHelper::PendingSeasonResult());
    player.UnsafeGrant("hard_currency", &data, price, false);
    auto const saved = LeaguesSaverHelper::PayForSavedTier(player, *announced, {});
    ASSERT_TRUE(saved);
    // The saved player counts as neither promoted nor demoted, and his rewards come with the
    // payment. The purse held exactly the price, so what is in it now came from those rewards.
    EXPECT_EQ(saved->TierIndexDelta, 0);
    EXPECT_TRUE(saved->GrantedRewards);
    EXPECT_FALSE(LeaguesHelper::PendingSeasonResult());
    EXPECT_EQ(Gems(), saved->GrantedRewards->AllItemsGranted().Amount("hard_currency"));
}

TEST_F(LeagueSeasonTest, ForgetsThePlayerWhoIsGone) {
    Refresh();
    Win(50);
    // Signing in without the old credential makes another player. The standings of the one before
    // must not be shown to him.
    credential.clear();
    SignIn();
    for (int frame = 0; frame < 50; ++frame) Frame();
    EXPECT_FALSE(LeaguesHelper::CachedLeagueData());
}

TEST_F(LeagueSeasonTest, ABoardPaysOnce) {
    SettingsStore::SetValue("leaderboard_max_entry_count", "50");
    LeaderboardHelper::SendProgressSelf("win_coins", 100, false);
    EXPECT_TRUE(DeliverAll());
    // Yields 0 while the board or the player's own entry is missing, so the loop below keeps
    // waiting and asks again every 100 frames.
    auto const own = [] {
        auto* const scores = LeaderboardHelper::LeaderboardScores();
        return scores && scores->at("week").SelfEntity ? scores->at("week").SelfEntity->Score : 0;
    };
    for (int frame = 0; own() == 0 && frame < 3000; ++frame) {
        if (frame % 100 == 0) LeaderboardHelper::UpdateLeaderboardScores();
        Frame();
    }
    EXPECT_EQ(own(), 100);

    // Leagues are on: whatever the board would pay, they pay.
    LeaderboardService::GetResultsResponse const results{
        .Leaderboards = {{{"week-3", "TIME", "shard_1", 0}, {.EntityId = "me", .Rank = 1}},
                         {{"unknown", "TIME", "shard_1", 0}, {.EntityId = "me", .Rank = 1}}}};
    int const mails = MailboxMessageStore::Count();
    LeaderboardHelper::ProcessLeaderboardResults(results);
    EXPECT_EQ(MailboxMessageStore::Count(), mails);

    // Only what had ended when the question left counts as paid, however late the answer comes.
    auto const lastCheck = [] { return UserDataStore::GetLong(LeaderboardHelper::LAST_RESULTS_CHECK, 0); };
    // The time is taken before the question leaves, and a minute passes before the answer is
    // handled. If the time of the answer were stored, a board that ended within that minute would
    // count as paid and never be asked for again.
    auto const asked = DateTimeExtensions::SecondsSinceEpoch(game.now);
    LeaderboardHelper::CheckForRewards();
    game.Pass(1min);
    for (int frame = 0; lastCheck() < asked && frame < 3000; ++frame) Frame();
    EXPECT_EQ(lastCheck(), asked);
}
