// Bingo: matches fill a square of goals; goals, then the card, then the next card pay.
#include "data/settings/ABTests.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/bingo/BingoGoalEventProgressHandler.h"
#include "events/bingo/BingoRewardFlow.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
using namespace PlayerBingoGoalEventGoalProgressUpdater;
using Types = Model::BingoGoals::BingoGoalTypes;
namespace Store = PlayerBingoGoalEventProgressStore;
namespace GoalStore = PlayerBingoGoalEventGoalProgressStore;

namespace {

// Card 7 stands before card 3 on purpose, so that the order of the numbers can be told from the
// order of the list. Card 3 is a square of three that needs two bingos, card 7 a square of two
// that needs one. Goals pay 1 gem and the cards 20 and 50, so a sum such as 21 or 52 shows what
// was paid. A day lies between the two events.
constexpr char const* twoCards = R"({
    "dynamic_event": [
        {"reference": "now", "type": "BingoGoalEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
        {"reference": "next", "type": "BingoGoalEvent", "start_time": "2027-03-04T00:00:00Z", "end_time": "2027-03-06T00:00:00Z"}],
    "bingo_goal_event": [
        {"reference": "bingo_now", "dynamic_event": "now", "bingo_cards": [
            {"card_number": 7, "meta_goal_requirement": 1, "row_length": 2, "card_grid": ["play", "coins", "ads", "streak"],
             "reward": {"item": "hard_currency", "base_amount": 50}},
            {"card_number": 3, "meta_goal_requirement": 2, "row_length": 3,
             "card_grid": ["play", "coins", "boxes", "experts", "answers", "streak", "tier", "bets", "ads"],
             "reward": {"item": "hard_currency", "base_amount": 20}}]},
        {"reference": "bingo_next", "dynamic_event": "next", "bingo_cards": [
            {"card_number": 1, "meta_goal_requirement": 1, "row_length": 1, "card_grid": ["play"],
             "reward": {"item": "hard_currency", "base_amount": 20}}]}],
    "bingo_goals": [
        {"reference": "play", "goal_type": "FinishGame", "completion_requirement": 2, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "coins", "goal_type": "WinCoins", "completion_requirement": 3, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "boxes", "goal_type": "WinSilverBox", "completion_requirement": 1, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "experts", "goal_type": "UseExpert", "completion_requirement": 1, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "answers", "goal_type": "CorrectAnswers", "completion_requirement": 5, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "streak", "goal_type": "TopPrizeWinStreak", "completion_requirement": 3, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "tier", "goal_type": "ReachQuestionTier", "required_object": "10", "completion_requirement": 1, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "bets", "goal_type": "HardCurrencyBetCount", "completion_requirement": 1, "reward": {"item": "hard_currency", "base_amount": 1}},
        {"reference": "ads", "goal_type": "WatchAd", "completion_requirement": 1, "reward": {"item": "hard_currency", "base_amount": 1}}]})";

struct BingoTest : testing::Test {
    BingoTest() {
        ABTests::SetActive(ABTests::BINGO_EVENT, true);
        EnterLobby();
    }

    // Goes through the steps of a visit in their order: what an ended event owes is claimed before
    // new progress is made, so one visit can pay the old event and begin the next. The returned
    // rewards tell a test what was owed.
    EndedEventRewards EnterLobby() {
        EventService::PerformSetupForEvents();
        EventService::CheckContentReadinessForEvents();
        auto const owed = EndedEventRewards::Claim(game.Player());
        BingoGoalEventProgressHandler::CreateNewProgressIfNeeded();
        return owed;
    }
    // Gems: one for a goal, and for the card what it says.
    std::int64_t Claim() {
        // Measured as a difference in gems, so the tests check what really reached the player and
        // not what the flow reports.
        auto const before = Gems();
        BingoRewardFlow::ClaimRewards(game.Player());
        return Gems() - before;
    }
    std::int64_t Gems() { return game.Player().ItemCount("hard_currency"); }
    static void Complete(std::initializer_list<char const*> goals) {
        for (auto const* const goal : goals) {
            auto const player = GoalStore::GetBingoEventGoalProgressByReference(goal);
            // The requirement is read from the player's own record, since that of the coins isn't
            // the number in the data. The pointer is used unchecked, so name only goals for which
            // the current card has progress.
            RecordGoalAction(player->BingoGoalEventGoal()->GoalType, player->CompletionRequirement);
        }
    }
    static int Progress(char const* goal) {
        return GoalStore::GetBingoEventGoalProgressByReference(goal)->CurrentGoalProgress;
    }
    static int Card() { return Store::LastRecorded()->CurrentCardNumber; }

    // Members are built before the body of the constructor runs, so the data is loaded by the time
    // the experiment is switched on and the lobby entered.
    LoadedGame game{twoCards};
};

TEST_F(BingoTest, FullLinesAreBingos) {
    // The grid of card 3 reads row by row: play, coins, boxes; experts, answers, streak; tier,
    // bets, ads. So play, answers and ads run from corner to corner. In the fourth case answers is
    // the middle of both the second row and the second column, and five goals make two lines. A
    // reference that isn't on the card adds nothing.
    struct {
        std::vector<std::string> completed;
        std::vector<std::string> kinds;
    } const cases[]{
        {{}, {}},
        {{"play", "answers", "ads"}, {"diagonal"}},
        {{"boxes", "answers", "tier"}, {"diagonal"}},
        {{"experts", "answers", "streak", "coins", "bets"}, {"row", "column"}},
        {{"play", "coins", "a goal of another card"}, {}},
    };
    // A copy, so the cases can put in their own lists of goals without touching the stored
    // progress.
    auto progress = *Store::LastRecorded();
    for (auto const& [completed, kinds] : cases) {
        progress.CompletedGoalReferences = completed;
        std::vector<std::string> found;
        for (auto const& line : progress.PlayerBingos())
            if (line.Complete) found.emplace_back(line.Kind);
        EXPECT_EQ(found, kinds);
        // No bingo of this card has been recorded yet, so each complete line still counts as
        // unrecorded.
        EXPECT_EQ(progress.UnrecordedBingoCount(), std::ssize(kinds));
    }
    // The letter is the row and the number the column, both counted from one: streak is the sixth
    // goal, so second row, third column; bets is the eighth, so third row, second column.
    EXPECT_EQ(progress.CurrentBingoCard().ConvertGoalToLocationInGrid("streak"), "B3");
    EXPECT_EQ(progress.CurrentBingoCard().ConvertGoalToLocationInGrid("bets"), "C2");
}

TEST_F(BingoTest, WhatThePlayerDoesFillsTheCard) {
    EXPECT_EQ(Card(), 3) << "the lowest number comes first";
    int const coins = GoalStore::GetBingoEventGoalProgressByReference("coins")->CompletionRequirement;
    EXPECT_GT(coins, 3) << "three matches, in coins";
    // The first call stays one coin short, the second crosses the line and the third comes after
    // it. Counting goes on past the requirement, coins - 1 + 500 + 800, but the goal enters the
    // completed list a single time.
    UpdateWinCoinsGoal(coins - 1);
    UpdateWinCoinsGoal(500);
    UpdateWinCoinsGoal(800);
    EXPECT_EQ(Progress("coins"), coins + 1299);
    EXPECT_EQ(Store::LastRecorded()->CompletedGoalReferences, std::vector<std::string>{"coins"}) << "only once";

    // The tier goal names 10 as its required object, so reaching 9 leaves it at 0.
    UpdateReachQuestionTierGoal(9);
    EXPECT_EQ(Progress("tier"), 0);
    UpdateReachQuestionTierGoal(10);
    EXPECT_EQ(Progress("tier"), 1);
    // Bronze is below the silver box the goal asks for and doesn't count, while gold is above it
    // and does.
    UpdateWinSilverBoxGoal("bronze");
    EXPECT_EQ(Progress("boxes"), 0);
    UpdateWinSilverBoxGoal("gold");
    EXPECT_EQ(Progress("boxes"), 1);

    // Here false adds a win and true ends the streak. One win followed by an end goes back to 0.
    // Three wins reach the requirement, and then an end no longer takes them away until the reward
    // has been claimed; after that the streak can fall to 0 again.
    UpdateTopPrizeWinStreakGoal(false);
    UpdateTopPrizeWinStreakGoal(true);
    EXPECT_EQ(Progress("streak"), 0);
    for (int win = 0; win < 3; ++win) UpdateTopPrizeWinStreakGoal(false);
    UpdateTopPrizeWinStreakGoal(true);
    EXPECT_EQ(Progress("streak"), 3) << "its reward waits";
    Claim();
    UpdateTopPrizeWinStreakGoal(true);
    EXPECT_EQ(Progress("streak"), 0);

    // With the experiment off the updaters record nothing, though the card is still there.
    ABTests::SetActive(ABTests::BINGO_EVENT, false);
    UpdateFinishGameGoal();
    EXPECT_EQ(Progress("play"), 0);
}

TEST_F(BingoTest, AnUpgradedBoxIsWonOnce) {
    game.Player().UnsafeGrant("hard_currency", nullptr, 1000, true);
    // The count runs on through both rounds. Winning bronze doesn't count but its upgrade does,
    // which makes 1. Winning silver counts at once and its upgrade must not count again, which
    // makes 2 and not 3.
    for (auto const& [box, wins] : {std::pair{"bronze", 1}, {"silver", 2}}) {
        UpdateWinSilverBoxGoal(box);
        ASSERT_TRUE(GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell(box, "stage_01", box, nullptr));
        auto const cell =
            ListExtensions::Find(GiftBoxCellStore::All(), [](auto const& one) { return !one->IsEmpty(); });
        GiftboxUpgradeModalData const offer{
            .AwardedGiftbox = box, .AffectedGiftboxCell = cell, .StageRef = "stage_01", .MatchId = box};
        ASSERT_TRUE(GiftBoxGrants::Upgrade(game.Player(), offer));
        EXPECT_EQ(Progress("boxes"), wins) << box;
    }
}

TEST_F(BingoTest, GoalsAndCardsPayOnceAlsoAfterARestart) {
    // Two goals of the top row make no line yet, so only their 2 gems are paid, and a second claim
    // finds nothing left.
    Complete({"play", "coins"});
    EXPECT_EQ(Claim(), 2);
    EXPECT_EQ(Claim(), 0);
    // The boxes finish the top row, but nothing is claimed before the restart: both the completed
    // goals and their unpaid rewards have to come back from storage.
    Complete({"boxes", "experts"});
    game.Restart();
    EnterLobby();
    EXPECT_EQ(Store::LastRecorded()->CompletedGoalReferences,
              (std::vector<std::string>{"play", "coins", "boxes", "experts"}));
    EXPECT_EQ(Claim(), 2);
    EXPECT_EQ(Store::LastRecorded()->RecordedBingoCount, 1);
    // Play, experts and tier fill the first column. That is the second bingo of the two the card
    // needs, so it pays 1 for the goal and 20 for the card, and card 7 follows with its progress
    // at 0.
    Complete({"tier"});
    EXPECT_EQ(Claim(), 21) << "the second bingo finishes the card";
    EXPECT_EQ(Card(), 7);
    EXPECT_EQ(Progress("play"), 0);

    // On card 7 these two are the whole top row, and one bingo is enough: 2 for the goals and 50
    // for the card.
    Complete({"play", "coins"});
    EXPECT_EQ(Claim(), 52);
    EXPECT_TRUE(Store::LastRecorded()->EventCompleted);
    game.Restart();
    EnterLobby();
    // With play this also fills the first column, a further bingo on a card that has paid already,
    // so only the goal's own gem may come.
    Complete({"ads"});
    EXPECT_EQ(Claim(), 1) << "the last card has paid, its goals still do";
    EXPECT_TRUE(Store::LastRecorded()->EventCompleted);
}

TEST_F(BingoTest, WhatWasReachedIsPaidOnceTheEventHasEnded) {
    // The top row and the first column are complete, but nobody claims: 5 gems for the goals and
    // 20 for the card stay owed beyond the end of the event.
    Complete({"play", "coins", "boxes", "experts", "tier"});
    auto const gems = Gems();
    game.Pass(72h);
    // Called alone, without the claim that comes before it in EnterLobby, it has to leave the
    // unpaid progress in place.
    BingoGoalEventProgressHandler::CreateNewProgressIfNeeded();
    EXPECT_EQ(Card(), 3) << "the next event waits until this one is paid";
    EXPECT_EQ(EnterLobby().Events.size(), 1);
    EXPECT_EQ(Gems(), gems + 25);
    EXPECT_EQ(Store::LastRecorded()->AssociatedEvent->Reference, "bingo_next");
    game.Pass(48h);
    EXPECT_TRUE(EnterLobby().Events.empty());
    // Two finished games would complete the play goal if its event were still running; after the
    // end they count for nothing, and so nothing is owed.
    UpdateFinishGameGoal();
    UpdateFinishGameGoal();
    EXPECT_TRUE(EnterLobby().Events.empty()) << "it ended before";
}

}
