// Matches in a themed room: their questions, their bets, and the points that go to the room's event alone.
#include "MatchFixture.h"
#include "data/local/Database.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/progress/PlayerEventProgress.h"
#include "match/bets/ThemedStageBet.h"
#include "match/questions/QuestionStore.h"

using namespace testing;
using Game::ThemedStageBet;

namespace {

// Both events start together and treasure claims to affect all campaign stages, so a room match
// could pay into either. The summit lasts exactly 48 hours, which the closing test relies on.
constexpr char const* rows = R"({"collection_event": [
    {"reference": "treasure", "type": "BasicCollection", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-09T00:00:00Z",
     "affects_all_campaign_stages": true, "collection_point": "treasure_point", "question_tier_points": [10, 20, 40], "reward_segments": ["basic_short"]},
    {"reference": "summit", "type": "ThemedRoom", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z",
     "affected_stages": [{"specific_stage": "snowflake_summit"}], "collection_point": "snowflake_summit_point",
     "question_tier_points": [10, 20, 40], "reward_segments": ["themed_room"], "is_repeatable": true, "max_replay": 2}]})";

// Two questions a level.
Factory::Pack RoomPack(std::string const& reference) {
    // The question number runs from 0 to 29, and number / 2 + 1 turns it into levels 1 to 15: 0
    // and 1 give level 1, 28 and 29 give level 15. Tests find a question by the pack's reference
    // plus its number, such as snowflake_summit3.
    Factory::Pack pack{.Reference = reference, .Locale = "en", .ActiveVersion = 1, .Categories = {{}}};
    for (int number = 0; number < 30; ++number)
        pack.Categories[0].Questions.push_back({.Reference = reference + std::to_string(number),
                                                .Text = "Why?",
                                                .Subject = "Science",
                                                .Grade = std::to_string(number / 2 + 1),
                                                .Order = number / 2 + 1,
                                                .Answers = {{"Because", true}, {"Why not", false}}});
    return pack;
}

class ThemedRoomTest : public MatchFixture {
protected:
    ThemedRoomTest()
        : MatchFixture(rows) {
        ReachLevel(20);
        Open();
    }
    static void Open() {
        // The pack has to be stored before the check, because the check decides whether the event
        // is active from the questions it finds.
        QuestionStore::StorePack(RoomPack("snowflake_summit"));
        EventService::CheckContentReadinessForEvents();
    }
    static StageStore::Row Room() { return StageStore::Get("snowflake_summit"); }
    static std::shared_ptr<LiveCollectionEvent> Event() { return EventService::GetCollectionEvent("summit"); }
    static std::shared_ptr<ThemedStageBet> Bet(int index) {
        return std::make_shared<ThemedStageBet>(index, *StageUnlockHelper::GetUserLastUnlockedStage());
    }
    // The default stage is read afresh at each call. The result is null once the room has closed,
    // so a test that moves the clock must not dereference it.
    std::shared_ptr<Game::IMode> Enter(int bet = 0, StageStore::Row stage = Room()) {
        return Game::ModeFactory::Get(
            game.Player(), {.Stage = std::move(stage), .ThemedBet = Bet(bet), .OverrideAILosingQuestionIndex = 0}, 10);
    }
    static std::vector<Model::Question> RoomQuestions(Game::IMode const& mode) {
        std::vector<Model::Question> themed;
        for (auto const& rung : mode.TierInfos())
            if (rung.Question.IsThemed()) themed.push_back(rung.Question);
        return themed;
    }
    // Pays for the match, then gives the right answer until no question is left. A failed ASSERT
    // leaves only this helper, not the test that called it.
    void WinRoomMatch(int bet = 0) {
        Game::Match race(Enter(bet));
        race.Charge();
        while (race.NextQuestion()) {
            ASSERT_TRUE(race.Answer(race.Question().CorrectAnswerIndex()));
            race.CompleteQuestion();
        }
    }
};

// At the third stage 100 coins double twice to 400. Bet 1 makes that 600 and bet 2 makes it 800,
// while points grow only by 1.118 and 1.25. Index 5 counts as the highest bet and -1 as the
// lowest, and the outside stage brings no doubling.
TEST_F(ThemedRoomTest, ABetRaisesPriceAndCoinsWhichDoubleWithEachStage) {
    Model::Stage const outside{.Reference = "snowflake_summit"};
    auto const third = StageStore::GetStageAtIndex(2);
    for (auto const& [index, highest, coins, points] :
         std::vector<std::tuple<int, Model::Stage, int, float>>{{0, *third, 400, 10},
                                                                {1, *third, 600, 11.18f},
                                                                {2, *third, 800, 12.5f},
                                                                {5, *third, 800, 12.5f},
                                                                {-1, outside, 100, 10}}) {
        ThemedStageBet const bet(index, highest);
        EXPECT_EQ(bet.ModifiedCoinTierValue(100), coins) << index;
        EXPECT_NEAR(bet.ModifiedPointsValue(10), points, 0.01) << index;
    }
    // Two billion, doubled eleven times and again by the bet, is far beyond an int, so the value
    // stops at the largest int instead of wrapping.
    EXPECT_EQ(ThemedStageBet(2, *StageStore::GetStageAtIndex(11)).ModifiedCoinTierValue(2'000'000'000), 2'147'483'647);
    // At level 20 the last unlocked stage doubles five times, so bet 2 costs 64 times the base
    // cost.
    EXPECT_EQ(Bet(2)->GetCost(*Room()).TotalCost.Amount("soft_currency"), 2 * (Room()->BaseCost.Amount << 5));
}

TEST_F(ThemedRoomTest, ARoomWaitsForItsQuestionsInThePlayersLanguage) {
    // The check runs before each reading, since a change of language or a new pack shows in
    // IsActive only after it.
    auto const ready = [] {
        EventService::CheckContentReadinessForEvents();
        return Event()->IsActive();
    };
    EXPECT_TRUE(ready());
    LocaleManager::InitializeForTesting("de", std::make_shared<Services::Language::PlayerLocaleInfo>());
    EXPECT_FALSE(ready());
    // The pack's Locale is still "en" here; the suffix on its reference is what makes it count as
    // the German one.
    QuestionStore::StorePack(RoomPack("snowflake_summit_de"));
    EXPECT_TRUE(ready());
}

TEST_F(ThemedRoomTest, SomeQuestionsAreTheRoomsOwnAndTheLadderStillClimbs) {
    // A copy, so that changing its question settings leaves the stage in the store as it was.
    auto room = std::make_shared<Model::Stage>(*Room());
    auto const own = [&](int least, int most, float odds) {
        room->ThemedQuestionInfo = {"snowflake_summit", least, most, odds};
        return RoomQuestions(*Enter(0, room)).size();
    };
    // Odds of 0 give the least number and odds of 1 the most. When the least exceeds the most, as
    // with 9 and 3, the most wins.
    EXPECT_EQ(own(2, 4, 0), 2);
    EXPECT_EQ(own(2, 4, 1), 4);
    EXPECT_EQ(own(9, 3, 0), 3);
    room->ThemedQuestionInfo.reset();
    EXPECT_TRUE(RoomQuestions(*Enter(0, room)).empty());

    std::vector<int> levels;
    auto const match = Enter();
    for (auto const& rung : match->TierInfos()) levels.push_back(rung.Question.Difficulty);
    EXPECT_EQ(levels.size(), 15);
    EXPECT_TRUE(std::ranges::is_sorted(levels));
}

TEST_F(ThemedRoomTest, AnEventBeginsWithAllItsQuestionsUnseenAndOnlyOnce) {
    auto const seen = [] {
        return Com::Tarv::Sqlite::Database::CountQuery(
            "SELECT COUNT(*) FROM questions WHERE seen > 0 AND pack_reference <> '';");
    };
    // Seen before the first entry, this question is cleared by it. Marked again, it must stay
    // seen, because a second entry that cleared it would let the room repeat its questions.
    auto question = *QuestionStore::GetQuestion("snowflake_summit3");
    QuestionStore::MarkSeen(question);
    Enter();
    EXPECT_EQ(seen(), 0);
    QuestionStore::MarkSeen(question);
    Enter();
    EXPECT_EQ(seen(), 1);
}

TEST_F(ThemedRoomTest, AQuestionOfTheRoomComesOnceAndThenTheBanksTakeItsPlace) {
    std::set<std::string> seen;
    for (int count = 0; count < 12; ++count) {
        auto const match = Enter();
        EXPECT_EQ(match->TierInfos().size(), 15);
        // Only the ends are certain: the first match has questions of the room and the twelfth has
        // none left. Where the 30 run out in between depends on the draw.
        if (count == 0 || count == 11) EXPECT_EQ(RoomQuestions(*match).empty(), count > 0);
        for (auto& question : RoomQuestions(*match)) {
            EXPECT_TRUE(seen.insert(question.Reference).second) << question.Reference;
            // These matches are entered but not played, so the test marks the questions itself;
            // otherwise they could be drawn again.
            QuestionStore::MarkSeen(question);
        }
    }
}

TEST_F(ThemedRoomTest, AMatchPaysPointsToTheRoomAloneAndMoreForAHigherBet) {
    auto const treasure = EventService::GetCollectionEvent("treasure");
    auto const coins = Owned("soft_currency");
    auto const xp = Owned("xp");
    auto const mode = Enter(2);
    EXPECT_FALSE(mode->EligibleToPlayAgain());
    EXPECT_EQ(mode->TierInfos().back().CumulativeSoftCurrencyAmount, 2 * (15 << 5));
    EXPECT_FALSE(mode->HardCurrencyBet() || mode->SoftCurrencyBet() || mode->UsePickACategory());

    WinRoomMatch(0);
    EXPECT_EQ(Event()->Progress()->Progress, 70);
    EXPECT_EQ(treasure->Progress()->Progress, 0);
    // Prize and price are both doubled five times, so the gain is their difference times 32.
    EXPECT_EQ(Owned("soft_currency") - coins, (15 - Room()->BaseCost.Amount) << 5);
    auto const firstXp = Owned("xp") - xp;
    WinRoomMatch(2);
    // The first win brings 10 + 20 + 40 = 70. At 1.25 times that the total would be 87.5, or 88 if
    // rounded once; 90 comes from rounding at each rung.
    EXPECT_EQ(Event()->Progress()->Progress, 70 + 90) << "each rung is rounded up";
    EXPECT_NEAR(static_cast<double>(Owned("xp") - xp - firstXp), 2.0 * static_cast<double>(firstXp), 2);
}

TEST_F(ThemedRoomTest, PrizesThatWereReachedArePaidOnceWhenTheRoomHasClosed) {
    Event()->GrantPoints(450 + 60);
    auto const gems = Owned("hard_currency");
    // The room is open for 48 hours, so this passes its end from whatever moment the test began.
    // Server time is then set to match.
    game.Pass(std::chrono::hours(48));
    QzoSystemTime::SetServerTime(game.now);
    EXPECT_FALSE(Enter()) << "the room has closed";
    EXPECT_EQ(EndedEventRewards::Claim(game.Player()).Events.size(), 1);
    EXPECT_EQ(Owned("hat_winter"), 1);
    EXPECT_EQ(Owned("hard_currency"), gems + 7) << "of the whole first round";
    // The restart shows that the payment was saved and not just remembered in memory.
    game.Restart();
    EXPECT_TRUE(EndedEventRewards::Claim(game.Player()).Events.empty());
}

}
