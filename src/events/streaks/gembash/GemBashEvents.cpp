/*
 * Enrols the player in a running rush, counts the gems he spends and pays the tiers he reaches.
 * One progress is recorded at a time, and the store hands out copies of it, so a change counts
 * only after Store::Write. Spending updates the enrolment by itself when needed; claiming works on
 * whatever is recorded for the given event.
 */
#include "events/streaks/gembash/GemBashEvents.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"
#include "player/User.h"

namespace GemBashEvents {

namespace Store = Model::PlayerGemBashEventProgressStore;
using Progress = Model::PlayerGemBashEventProgress;

static void InitializeProgress() {
    // The first row whose event is active is taken, and the search ends there.
    for (auto const& row : GemBashEventStore::All()) {
        auto const event = EventService::GetDynamicEvent(row->DynamicEventReference);
        if (event && event->IsActive()) return Store::Begin(row);
    }
}

void UpdateEventTracking() {
    // Without the server's time nothing is begun or deleted, as both depend on what has started or
    // ended.
    if (!QzoSystemTime::HasServerTime()) return;
    if (auto const progress = Store::LastRecordedProgress()) {
        auto const event = progress->DynamicEvent();
        bool const ended = event && event->IsExpired();
        // An ended rush is kept as long as a reached prize is unclaimed, even if that holds up the
        // next one.
        if (progress->EnrolledInActiveEvent() || (ended && progress->HasClaimableReward())) return;
        // A record whose event can't be found, or has started anew, is not deleted here but still
        // goes on to InitializeProgress.
        if (ended) Store::DeleteProgress();
    }
    InitializeProgress();
}

void CountSpend(std::int64_t gems) {
    auto const enrolled = [] {
        auto const progress = Store::LastRecordedProgress();
        return progress && progress->EnrolledInActiveEvent();
    };
    // These gems may be the first to hear of a rush that has just begun.
    if (!enrolled()) UpdateEventTracking();
    // Still no rush after the update: these gems count for none.
    if (!enrolled()) return;
    auto progress = Store::LastRecordedProgress();
    // Added up in 64 bits and then limited to the range of int, so a huge sum stops at the limit
    // instead of wrapping round.
    progress->GemSpendCount = Clamped<int>(progress->GemSpendCount + gems);
    Store::Write(*progress);
    EventManager::Trigger(EventKeys::GemBashEventProgressApplied);
}

std::optional<Progress> ProgressIn(IEvent const& event) {
    auto progress = Store::LastRecordedProgress();
    // The recorded progress may belong to another rush, whose gems must not count here.
    if (progress && progress->AssociatedGemBashEvent->DynamicEventReference != event.Reference()) return std::nullopt;
    return progress;
}

GrantedRewards GrantTierRewards(IEvent const& event, int tier, Model::User& user) {
    auto progress = ProgressIn(event);
    // The tier must be a valid index, as IsClaimable looks it up unchecked.
    if (!progress || !progress->IsClaimable(tier)) return {};
    auto const& row = progress->AssociatedGemBashEvent->RewardTiers[tier];
    TransactionData reason("gembash_reward_claim", event.GetLoggingReference());
    // Ranks are reported from 1: tier 0 has rank 1.
    reason.Data.SetRank(tier + 1).SetAmount(row.GemRequirement);

    // The grant and the claimed mark belong together: prizes saved without the mark could be
    // claimed again.
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = user.Grant(row.Rewards, reason);
    progress->RewardTierClaimed[tier] = true;
    Store::Write(*progress);
    transaction.Commit();
    return granted;
}

GrantedRewards GrantAllReached(IEvent const& event, Model::User& user) {
    GrantedRewards granted;
    // Goes through unreached tiers too; for those GrantTierRewards returns an empty grant. It
    // reads the progress anew for each tier, so the marks set before are kept.
    if (auto const progress = ProgressIn(event))
        for (int const tier : progress->UnclaimedTiers()) granted.Append(GrantTierRewards(event, tier, user));
    return granted;
}

}
