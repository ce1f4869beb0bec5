/*
 * Adds the player's actions to the matching goal of his card. The Update functions translate an
 * action into a goal type and an amount, and RecordGoalAction does the work for them: it finds the
 * goal, stores the new progress and notices when the requirement is met. A newly met goal is then
 * entered in the card's progress, and the goal and the lines it completes are reported. Nothing is
 * paid here.
 */
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"

#include "core/numbers/Numbers.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "events/bingo/BingoReports.h"
#include "events/bingo/PlayerBingoGoalEventProgress.h"
#include "rewards/GrantedRewards.h"

namespace PlayerBingoGoalEventGoalProgressUpdater {
namespace {

using Model::PlayerBingoGoalEventGoalProgress;
using Model::PlayerBingoGoalEventProgress;
using enum Model::BingoGoals::BingoGoalTypes;
namespace GoalStore = PlayerBingoGoalEventGoalProgressStore;

// Both states belong to the same card, so the lines come in the same order and can be compared by
// index. A goal where a row and a column cross may complete both, and each gets its own report.
void CheckForNewBingosAndLog(PlayerBingoGoalEventProgress const& before, PlayerBingoGoalEventProgress const& after) {
    auto const linesBefore = before.PlayerBingos();
    auto const linesAfter = after.PlayerBingos();
    for (std::size_t i = 0; i < linesBefore.size(); ++i)
        if (linesBefore[i].Complete != linesAfter[i].Complete)
            QuizoraLogger::BingoGoalBingoComplete(after.AssociatedEvent->Reference, std::string(linesAfter[i].Kind),
                                                  before.CurrentCardNumber, before.RecordedBingoCount,
                                                  after.UnrecordedBingoCount());
}

void MarkPlayerGoalAsCompletedAndLog(PlayerBingoGoalEventGoalProgress const& goal) {
    auto const before = PlayerBingoGoalEventProgressStore::LastRecorded();
    if (!before) return;
    // The earlier state is kept unchanged beside the new one, because the line check needs both.
    auto after = *before;
    after.CompletedGoalReferences.push_back(goal.Reference);
    PlayerBingoGoalEventProgressStore::Write(after);
    QuizoraLogger::BingoGoalEventGoalComplete(
        after.AssociatedEvent->Reference, after.CurrentBingoCard().ConvertGoalToLocationInGrid(goal.Reference),
        after.CurrentCardNumber, goal.CompletionRequirement, goal.BingoGoalEventGoal()->GoalType);
    CheckForNewBingosAndLog(*before, after);
}

}

void RecordGoalAction(Model::BingoGoals::BingoGoalTypes type, int amount) {
    // An amount of 0 ends here without a write, as when no coins were won or a streak of 0 is
    // reset.
    if (ABTests::IsInactive(ABTests::BINGO_EVENT) || amount == 0) return;
    auto const goal = GoalStore::GetBingoEventGoalProgressByType(type);
    if (!goal) return;
    Com::Tarv::Sqlite::Transaction transaction;
    bool const wasReached = goal->CurrentGoalProgress >= goal->CompletionRequirement;
    // The sum is formed in 64 bits and then clamped: 2,147,483,000 plus 1,000 doesn't fit an int.
    goal->CurrentGoalProgress = Clamped<int>(std::int64_t{goal->CurrentGoalProgress} + amount);
    goal->Write();
    // Only the step across the requirement counts. With a requirement of 5, going from 4 to 5
    // completes the goal and going from 5 to 6 doesn't. IsGoalClaimable also rules out a claimed
    // streak goal that was reset and has climbed up again.
    if (!wasReached && goal->IsGoalClaimable()) MarkPlayerGoalAsCompletedAndLog(*goal);
    transaction.Commit();
}

void UpdateFinishGameGoal() { RecordGoalAction(FinishGame, 1); }
void UpdateWinCoinsGoal(int coinsWon) { RecordGoalAction(WinCoins, coinsWon); }
bool IsSilverOrBetter(std::string_view giftBoxReference) {
    return giftBoxReference == ItemStore::SILVER_BOX || giftBoxReference == ItemStore::GOLD_BOX ||
           giftBoxReference == ItemStore::DIAMOND_BOX;
}
void UpdateWinSilverBoxGoal(std::string_view giftBoxReference) {
    if (IsSilverOrBetter(giftBoxReference)) RecordGoalAction(WinSilverBox, 1);
}
void UpdateOpenGiftboxGoal(GiftBoxRewards const& openedBoxes) {
    int count = 0;
    // Sizes are summed over all kinds of box, so 2 of one kind and 1 of another are recorded as a
    // single action of 3.
    for (auto const& [box, contents] : openedBoxes) count += static_cast<int>(contents.size());
    RecordGoalAction(OpenGiftboxes, count);
}
void UpdateUseExpertGoal() { RecordGoalAction(UseExpert, 1); }
void UpdateUseLifelineGoal() { RecordGoalAction(UseLifelines, 1); }
void UpdateCorrectAnswersGoal() { RecordGoalAction(CorrectAnswers, 1); }
void UpdateHardCurrencyBetCountGoal() { RecordGoalAction(HardCurrencyBetCount, 1); }
void UpdateWatchAdGoal() { RecordGoalAction(WatchAd, 1); }
void UpdateTopPrizeWinGoal() { RecordGoalAction(TopPrizeWin, 1); }

void UpdateReachQuestionTierGoal(int tierReached) {
    auto const goal = GoalStore::GetBingoEventGoalProgressByType(ReachQuestionTier);
    // The tier is only a condition. Progress grows by 1 per call that meets it, however high the
    // tier was.
    if (goal && tierReached >= goal->GetReachQuestionTierRequirement()) RecordGoalAction(ReachQuestionTier, 1);
}

void UpdateTopPrizeWinStreakGoal(bool reset) {
    if (!reset) return RecordGoalAction(TopPrizeWinStreak, 1);
    auto const goal = GoalStore::GetBingoEventGoalProgressByType(TopPrizeWinStreak);
    // A reset is recorded as a negative amount, so progress of 3 gets -3 and ends at 0.
    if (goal && !goal->IsGoalClaimable()) RecordGoalAction(TopPrizeWinStreak, -goal->CurrentGoalProgress);
}

}
