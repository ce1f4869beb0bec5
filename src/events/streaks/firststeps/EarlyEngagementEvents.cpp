/*
 * Runs the player's first events from their end times to their rewards and reminder.
 * SetupDynamicEventsIfNeeded sets how long they last, CreateNewProgressIfNeeded moves the one
 * progress record on to the next event, and GrantTierRewards pays what was reached. They share
 * that record through the progress store, and a ladder is built afresh from it whenever tiers
 * matter. TakeReminder relies on ShouldShowReminder having said yes.
 */
#include "events/streaks/firststeps/EarlyEngagementEvents.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "events/EventService.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

namespace EarlyEngagementEvents {

namespace Store = Model::PlayerEarlyEngagementEventProgressStore;

void SetupDynamicEventsIfNeeded(DynamicEvents const& events) {
    for (auto const& row : EarlyEngagementEventStore::All())
        if (auto const event = ListExtensions::Find(
                events, [&](auto const& one) { return one->Reference() == row->DynamicEventReference; }))
            event->SetEndTime(event->StartTime() + std::chrono::hours(row->RunTimeInHours));
}

static constexpr char const* REMINDER_TIME_KEY = "early_engagement_reminder_time";

// The lobby pays what was reached once the event has ended; until then the record must stay.
static bool ShouldWriteNewProgress() {
    auto const progress = Store::LastRecorded();
    if (!progress) return true;
    // An unpaid reward holds the record only while its live event can still be found, since
    // GrantTierRewards needs that event to pay.
    return !progress->AssociatedEventIsRunning() &&
           !(progress->DynamicEvent() && EarlyEngagementEventLadder(*progress).HasClaimableReward());
}

void CreateNewProgressIfNeeded() {
    if (!ABTests::IsActive(ABTests::EARLY_ENGAGEMENT_EVENT) || !ShouldWriteNewProgress()) return;
    // Read before the loop, because Begin replaces the record. The event that was just finished is
    // thereby not begun a second time.
    auto const before = Store::LastRecorded();
    for (auto const& row : EarlyEngagementEventStore::All()) {
        auto const event = EventService::GetDynamicEvent(row->DynamicEventReference);
        bool const begun = before && before->AssociatedEvent->Reference == row->Reference;
        if (event && event->IsActive() && !begun) Store::Begin(row);
    }
}

std::optional<EarlyEngagementEventLadder> LadderOf(IEvent const& event) {
    auto const progress = Store::LastRecorded();
    if (!progress || progress->AssociatedEvent->DynamicEventReference != event.Reference()) return std::nullopt;
    return EarlyEngagementEventLadder(*progress);
}

GrantedTiers GrantTierRewards(IEvent const& event, Model::User& user) {
    GrantedTiers granted;
    auto const ladder = LadderOf(event);
    if (!ladder || !ladder->HasClaimableReward()) return granted;
    // A copy to work on: the ladder keeps the old claimed tier while the tiers above it are paid.
    auto progress = ladder->Player();
    int const reached = ladder->HighestRewardableTierForProgress().TierIndex;

    // Rewards and the new claimed tier go into one transaction. Rewards kept without that tier
    // would be paid again at the next call.
    Com::Tarv::Sqlite::Transaction transaction;
    // With tier 1 claimed and tier 3 reached, this pays tiers 2 and 3.
    for (auto const& tier : ladder->TiersToGrant(progress.LastClaimedRewardTier, reached)) {
        TransactionData reason("early_engagement_reward_receive", event.GetLoggingReference());
        reason.Data.SetTier(tier.TierIndex)
            .SetAmount(tier.ProgressNeeded)
            .SetEventClass("early_engagement_event")
            .SetMatchId(QuizoraLogger::MatchId())
            .SetSegment(progress.AssociatedEvent->Reference);
        auto const& prizes = granted[tier.TierIndex] = user.Grant(tier.Rewards, reason);
        Model::CosmeticItemSources::RememberSource(prizes.GrantedItems, progress.AssociatedEvent->Reference);
    }
    progress.LastClaimedRewardTier = reached;
    Store::Write(progress);
    transaction.Commit();
    return granted;
}

bool ShouldShowReminder() {
    if (ABTests::IsInactive(ABTests::EARLY_ENGAGEMENT_EVENT)) return false;
    auto const progress = Store::LastRecorded();
    if (!progress || progress->SeenReminderModal || !progress->AssociatedEventIsRunning()) return false;
    TimeSpan const sinceLast = QzoSystemTime::Now() - UserDataStore::GetDateTime(REMINDER_TIME_KEY, DateTime());
    // A last time that lies in the future, as after the clock was set back, does not hold the
    // reminder up. After 47 hours it still waits, after 48 it may show.
    if (sinceLast >= TimeSpan::zero() && sinceLast < 48h) return false;
    EarlyEngagementEventLadder const ladder(*progress);
    // Too few points for the last tier also means that CurrentTier() has one to return, which
    // TakeReminder needs.
    return !ladder.AreAllRewardsClaimed() && !ladder.PlayerHasEnoughPointsToFinishEvent();
}

// Call it only after ShouldShowReminder() returned true: the record, the next tier and the live
// event are used here without a check.
EarlyEngagementEventReminderModalData TakeReminder(Callback onComplete) {
    EarlyEngagementEventLadder const ladder(Store::LastRecorded().value());
    auto const& next = *ladder.CurrentTier();
    // Two marks for two limits: the flag lasts until the player's data is loaded again, the saved
    // time spaces reminders across loads.
    Store::MarkReminderModalAsSeen();
    UserDataStore::Set(REMINDER_TIME_KEY, TimeTools::StringFromDate(QzoSystemTime::Now()));
    return {.CurrentProgress = ladder.Player().CurrentProgress,
            .ProgressNeeded = next.ProgressNeeded,
            .Reward = next.MainReward(),
            .EndTime = ladder.Player().DynamicEvent()->EndTime(),
            .GoButtonAction = EventManager::Action(EventKeys::ShowStageView),
            .OnComplete = std::move(onComplete)};
}

}
