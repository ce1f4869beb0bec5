/*
 * Pays out a finished match. GameEnd asks the supplier once for the rewards of both sides, copies
 * them into the results and then grants the player's part in a fixed order: grind and battle pass
 * progress, base items, the box, bonus items. Progress goes first because it is worked out from
 * the user as he stands, and the XP among the base items may raise his level. GrantBaseRewards
 * leaves its transaction data in a member that GrantGiftBox copies for its receipt, so it has to
 * run before the box is handed over. The opponent's rewards are only noted in the results.
 */
#include "match/payout/DefaultRewardGranter.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "data/PlayerDataEvents.h"
#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassReports.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/progress/PlayerEventProgress.h"
#include "events/rivals/RivalEventHelper.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/bets/BetFacts.h"
#include "match/hooks/EventLoggingHelper.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

namespace Game {

void DefaultRewardGranter::GameEnd(Logic const& logic, ResultsData& results) {
    int const finalSafeIndex = logic.GetFinalSafeIndex();
    auto const output = rewardSupplier->GetGameEndRewards(logic);
    results.PlayerRewards = output.PlayerRewards;
    results.OpponentRewards = output.OpponentRewards;

    GrantGiftBoxGrindProgressBeforeLevelUp(results, finalSafeIndex);
    GrantBattlePassProgressBeforeLevelUp(results);
    GrantBaseRewards(results.PlayerRewards, finalSafeIndex, output.PvPMatchProgressionXpMultiplierForLogging);
    GrantGiftBox(results.PlayerRewards, finalSafeIndex, results.GiftboxAffectedByVipMilestonePerk);
    GrantBonusRewards(results.PlayerRewards);
}

// Does nothing without a box. The possible progress is worked out first and then handed to the
// call that adds it, and the results keep both figures, what was possible and what was made. The
// local bet keeps the object alive for both calls, which take a plain pointer that is null when
// there was no bet.
void DefaultRewardGranter::GrantGiftBoxGrindProgressBeforeLevelUp(ResultsData& results, int finalSafeIndex) const {
    if (!results.PlayerRewards.ContainsGiftBox()) return;
    auto const& user = *Quizora::User;
    auto const stage = mode.Stage();
    auto const bet = mode.SoftCurrencyBet();
    results.GiftboxGrindProgressPossible = Model::GiftBoxGrind::ProgressEarnedIfBoxEarned(
        user, results.PlayerRewards.GiftBoxReference, *stage, mode.GiftboxRewardTiers(), bet.get());
    results.GiftboxGrindProgressMade = Model::GiftBoxGrind::AddNewProgressIfPossible(
        user.Level, *stage, bet.get(), results.GiftboxGrindProgressPossible, finalSafeIndex, true);
}

void DefaultRewardGranter::GrantBattlePassProgressBeforeLevelUp(ResultsData& results) const {
    if (!results.PlayerRewards.ContainsGiftBox() || ABTests::IsInactive(ABTests::BATTLE_PASS)) return;
    auto const& user = *Quizora::User;
    constexpr auto source = Model::PlayerBattlePass::PointSource::StageGiftBox;
    // The results have room for one pass only, so if several are running, the figures of the last
    // one stay. Each pass is a copy, and its new points last only because Write puts it back into
    // the store.
    for (auto pass : Model::PlayerBattlePassStore::All()) {
        auto const event = pass.DynamicEvent();
        if (!event || event->IsExpired()) continue;
        auto const possible = pass.PointsEarnableFromStageGiftBox(results.PlayerRewards.GiftBoxReference,
                                                                  mode.GiftboxRewardTiers(), user);
        // What was possible is cut down to what the limit still lets in, and only this smaller
        // figure is logged and added.
        auto const made = pass.PointsEarnableAfterLimit(possible, source, user);
        QuizoraLogger::BattlePassAddPoints(pass, made, mode.Stage()->Reference, true);
        pass.AddPointsWithinPeriod(QzoSystemTime::Now(), made, source, user);
        Model::PlayerBattlePassStore::Write(pass);
        results.BattlePassEvent = pass.BattlePassEvent->Reference;
        results.BattlePassProgressPossible = Clamped<int>(possible);
        results.BattlePassProgressMade = Clamped<int>(made);
        // Asked after the points were added, so the points of this match count towards the limit.
        results.BattlePassLimitReached = pass.IsLimitReached(user);
    }
}

void DefaultRewardGranter::GrantBaseRewards(Rewards const& rewards, int finalSafeIndex,
                                            std::optional<float> xpMultiplier) {
    // The assignment yields the member itself, so everything filled in through this reference also
    // stays in lastMatchEndTransactionData for the receipt of the box.
    auto& grant = lastMatchEndTransactionData = TransactionData("match_end_reward", mode.Stage()->Reference);
    // The index counts from 0 and the logged question number from 1: a safe index of 4 is logged
    // as question 5, and an index of -1 as 0.
    grant.Data.SetQuestionNumber(finalSafeIndex + 1)
        .SetMatchId(std::nullopt)
        .SetName(RivalEventHelper::NameOfMatch(mode));
    if (auto const event = EventLoggingHelper::ChooseSingleEventToLogFor(mode.ApplicableEvents())) {
        EventLoggingHelper::NameEvent(grant.Data, event);
        grant.Data.SetTime(event->Progress()->CurrentTierLoop + 1);
    }
    BetFacts::Add(grant.Data, mode.SoftCurrencyBet().get(), mode.HardCurrencyBet().get());
    grant.Data.SetRoundReference(mode.LoggingRoundReference());
    // Logged as a whole percentage, so a multiplier of 1.25 becomes 125. Without a multiplier the
    // entry is left out.
    if (xpMultiplier) grant.AuxillaryData[TransactionData::AUX_DATA_XP_MULT] = RoundToInt(*xpMultiplier * 100);
    Quizora::User->Grant(Model::ItemsToGrant(rewards.Amounts.BaseItemAmounts), grant);
}

// Each bonus is granted by itself and not in one batch, because each has its own source, which
// goes into its transaction.
void DefaultRewardGranter::GrantBonusRewards(Rewards const& rewards) const {
    for (auto const& bonus : rewards.Amounts.BonusItemAmounts) {
        TransactionData grant("match_end_reward_bonus", bonus.Source);
        grant.Data.SetMatchId(std::nullopt).SetStage(mode.Stage()->Reference);
        grant.Data.SetRoundReference(mode.LoggingRoundReference());
        EventLoggingHelper::NameEvent(grant.Data,
                                      EventLoggingHelper::ChooseSingleEventToLogFor(mode.ApplicableEvents()));
        BetFacts::Add(grant.Data, mode.SoftCurrencyBet().get(), nullptr);
        Quizora::User->UnsafeGrant(bonus.Item, &grant, bonus.Amount, true);
    }
}

bool DefaultRewardGranter::GrantGiftBox(Rewards const& rewards, int,
                                        std::string const& giftboxAffectedByVipMilestonePerk) {
    // A box that is already in a slot is not placed again, so a later call returns at once.
    if (boxPlaced) return false;
    auto const& box = rewards.GiftBoxReference;
    // Set first: the slot tells its listeners while it takes the box, and one of them may try again.
    boxPlaced = true;
    // The answer overwrites the flag: if no slot took the box it is false again, and the call can
    // be repeated later.
    boxPlaced = GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell(
        box, mode.Stage()->Reference, QuizoraLogger::MatchId(), mode.SoftCurrencyBet().get());
    if (!boxPlaced) return false;

    // Achievements, goals and the log come after the check above, so a box that found no slot is
    // not counted, and one that is placed on a later try is counted once.
    PlayerAchievementStore::RecordAction(Model::Achievement::Action::EarnGiftbox, 1);
    Utilities::PlayerGoalHelper::RecordWinGiftBox(box);
    PlayerBingoGoalEventGoalProgressUpdater::UpdateWinSilverBoxGoal(box);
    // A copy, so that the location set for this box does not stick to the member.
    auto receipt = lastMatchEndTransactionData;
    if (box == giftboxAffectedByVipMilestonePerk) receipt.Data.SetLocation("vip_milestone");
    // The count is read when the box is already in its slot, so one is taken off to log how many
    // there were before: 3 now means 2 before.
    QuizoraLogger::Transaction(box, 1, GiftBoxCellStore::GetCount(box) - 1, receipt);
    return true;
}

}
