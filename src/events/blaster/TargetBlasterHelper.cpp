/*
 * Moves the player along the ladder of a target event after a match, and lets him buy back a place
 * he lost. Update judges the match by the current tier's target, then moves him up, resets him or
 * leaves him there, within one transaction. Its ResultsData tells what happened and is what
 * SaveStreakProgress later checks and amends.
 */
#include "events/blaster/TargetBlasterHelper.h"

#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"

namespace TargetBlasterHelper {
namespace {

using Com::Tarv::Sqlite::Transaction;

int TierCount(LiveDynamicEvent const& event) { return static_cast<int>(event.Row().TargetBlasterTiers.size()); }

void ResetTierProgress(ResultsData& results, LiveDynamicEvent const& event, bool resetRewards) {
    results.NewTierIndex = 0;
    // With resetRewards the applied part goes back to 0 as well, and the tiers pay again.
    // Otherwise only the place is lost, and tiers already paid give nothing on the way back up.
    resetRewards ? event.Progress()->OverWriteProgressAndApply(0) : event.Progress()->OverwriteProgressToZero();
}

void GrantTierReward(ResultsData& results, LiveDynamicEvent const& event, Model::User& user) {
    auto const& tier = event.Row().TargetBlasterTiers.at(results.OldTierIndex);
    TransactionData reason("event_tier_reward_claim", event.GetLoggingReference());
    // NewTierIndex must be set by now: passing the tier at index 0 reports tier 1. The loop is
    // also reported from 1, so the first climb gives 0 + 1.
    reason.Data.SetEventClass(event.GetLoggingClass())
        .SetPointsEarned(tier.Target)
        .SetRewardTier(results.NewTierIndex)
        .SetRank(1)
        .SetTime(event.Progress()->CurrentTierLoop + 1);
    results.GrantedRewards = user.Grant(tier.Reward, reason, true);
    // Brings the applied part up to the new place, so this tier isn't paid twice.
    event.Progress()->ApplyProgress();
}

void ApplyFinalTierCompleteLogic(ResultsData& results, LiveDynamicEvent const& event) {
    using enum FinalTierCompleteBehaviour;
    auto const progress = event.Progress();
    // Counted first: it is stored with what follows.
    ++progress->CurrentTierLoop;
    // A setting outside the three known values only stores the count. The behaviour then stays
    // None, and WonFinalTier is false.
    switch (FinalTierCompleteBehaviourSetting()) {
    case FINAL_TIER_BEHAVIOUR_END_EVENT:
        results.FinalTierCompleteBehaviour = EndEvent;
        // MoveUp has left the index one past the ladder; with 5 tiers this takes it from 5 back to
        // 4.
        results.NewTierIndex = results.OldTierIndex;
        return progress->SetFinished();
    case FINAL_TIER_BEHAVIOUR_MAINTAIN_TOP:
        results.FinalTierCompleteBehaviour = MaintainTopPosition;
        results.NewTierIndex = results.OldTierIndex;
        // With 5 tiers the place and the applied part both become 4, so the next win passes the
        // check 4 >= 4 in MoveUp and the top tier pays again.
        return progress->OverWriteProgressAndApply(results.OldTierIndex);
    case FINAL_TIER_BEHAVIOUR_RESET_PROGRESS:
        results.FinalTierCompleteBehaviour = ResetProgress;
        // Always resets the rewards too, whatever the setting for losses says, so the next climb
        // pays from the first tier.
        return ResetTierProgress(results, event, true);
    default: progress->Write();
    }
}

void MoveUp(ResultsData& results, LiveDynamicEvent const& event, Model::User& user) {
    auto const progress = event.Progress();
    progress->Progress = results.OldTierIndex; // a place above the ladder counts as the top
    progress->AddProgress(1);
    results.NewTierIndex = results.OldTierIndex + 1;
    // After a loss that kept the rewards, the place may be 0 and the first unpaid tier 3: wins at
    // 0, 1 and 2 then pay nothing, and the one at 3 does.
    if (results.OldTierIndex >= FirstUnclaimedRewardIndex(event)) GrantTierReward(results, event, user);
    // Has to follow the grant, which reads the loop count and NewTierIndex before they are changed
    // here.
    if (results.NewTierIndex >= results.TotalTiers) ApplyFinalTierCompleteLogic(results, event);
}

}

bool ResultsData::WonFinalTier() const {
    return Won && OldTierIndex >= TotalTiers - 1 &&
           FinalTierCompleteBehaviour != TargetBlasterHelper::FinalTierCompleteBehaviour::None;
}

int GetCurrentTierIndex(LiveDynamicEvent const& event, bool clamp) {
    int const index = event.Progress()->Progress;
    // With 5 tiers, a place of 5 becomes 4. The inner max keeps the upper bound at 0 for an empty
    // ladder, since std::clamp needs bounds in order.
    return clamp ? std::clamp(index, 0, std::max(TierCount(event) - 1, 0)) : index;
}

Model::TargetBlasterTier const& GetCurrentTier(LiveDynamicEvent const& event) {
    return event.Row().TargetBlasterTiers.at(GetCurrentTierIndex(event, true));
}

int FirstUnclaimedRewardIndex(LiveDynamicEvent const& event) {
    // The upper bound is one past the last tier: with 5 tiers all paid it gives 5, which no
    // clamped place reaches, so MoveUp pays nothing.
    return std::clamp(event.Progress()->AppliedProgress, 0, TierCount(event));
}

ResultsData Update(int numberOfQuestionsAnsweredCorrectly, LiveDynamicEvent const& event, Model::User& user) {
    ResultsData results{.OldTierIndex = GetCurrentTierIndex(event, true), .TotalTiers = TierCount(event)};
    // Judged before anything moves, as the tier is read from the progress. Reaching the target is
    // enough: with a target of 8, 8 right answers win and 7 lose.
    results.Won = numberOfQuestionsAnsweredCorrectly >= GetCurrentTier(event).Target;
    Transaction transaction;
    if (results.Won)
        MoveUp(results, event, user);
    else if (ResetTierOnLoss())
        ResetTierProgress(results, event, ResetRewardsOnLoss());
    else
        results.NewTierIndex = results.OldTierIndex;
    transaction.Commit();
    // Read only now, because passing the top tier raises the count.
    results.TimesCompletedFinalTier = event.Progress()->CurrentTierLoop;
    return results;
}

// Nobody should pay for a place in an event that is over.
bool CanSaveStreak(ResultsData const& results, LiveDynamicEvent const& event) {
    // A loss on the lowest tier takes nothing away, 0 < 0 being false, so there is nothing to buy
    // back. TierSaved stops a second purchase for the same match.
    return !results.Won && !results.TierSaved && results.NewTierIndex < results.OldTierIndex && ResetTierOnLoss() &&
           !event.IsExpired();
}

bool SaveStreakProgress(ResultsData& results, LiveDynamicEvent const& event, Model::User& user,
                        Model::Stage const& stage) {
    int const tier = results.OldTierIndex;
    if (!CanSaveStreak(results, event) || !UserCanAffordSaveCost(user, event, tier)) return false;
    TransactionData reason("streak_saver_spend", stage.Reference);
    // Reported from 1, while the index counts from 0.
    reason.Data.SetTier(tier + 1);

    Transaction transaction;
    user.Consume(SAVE_COST_ITEM, &reason, GetSaveCost(event, tier));
    event.Progress()->OverWriteProgressAndApply(tier);
    transaction.Commit();
    // The results change only after the commit, so they don't claim a saved tier before it is
    // stored.
    results.TierSaved = true;
    results.NewTierIndex = tier;
    return true;
}

std::int64_t GetSaveCost(LiveDynamicEvent const& event, int tierIndex) {
    return event.Row().TargetBlasterTiers.at(tierIndex).SaveCost;
}

bool UserCanAffordSaveCost(Model::User const& user, LiveDynamicEvent const& event, int tierIndex) {
    return user.CanAfford(SAVE_COST_ITEM, GetSaveCost(event, tierIndex));
}

// Asked anew by Update and by CanSaveStreak, rather than kept in the results.
bool ResetTierOnLoss() { return SettingsStore::GetBool(Model::Settings::TARGET_BLASTER_RESET_TIER_ON_LOSS); }
bool ResetRewardsOnLoss() { return SettingsStore::GetBool(Model::Settings::TARGET_BLASTER_RESET_REWARDS_ON_LOSS); }
int FinalTierCompleteBehaviourSetting() {
    return SettingsStore::GetInt(Model::Settings::TARGET_BLASTER_FINAL_TIER_COMPLETE_BEHAVIOUR);
}

}
