/*
 * Changes one event's record and writes it after each change. Progress is the full count, and
 * AppliedProgress catches up with it in ApplyProgress. Added points also go to the counter for the
 * rewarded ad, which can be reset without touching the event's own progress.
 */
#include "events/progress/PlayerEventProgress.h"

#include "core/numbers/Numbers.h"
#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"
#include "data/settings/ABTests.h"
#include "events/collection/records/CollectionEvent.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/tutorial/records/FTUE.h"

namespace Model {
namespace {

// The sum is made in 64 bits and then limited to the range of int: 2147483647 plus 1 stays
// 2147483647.
void AddWithoutWrapping(int& counter, int amount) { counter = Clamped<int>(std::int64_t{counter} + amount); }

}

DateTime PlayerEventProgress::EventPageLastViewedTime() const {
    if (EventPageLastViewedTimeString.empty()) return {};
    return ReadStoredDate("PlayerEventProgress", EventPageLastViewedTimeString);
}

DateTime PlayerEventProgress::EventEndTime() const {
    return EventEndTimeString.empty() ? DateTime() : ReadStoredDate("PlayerEventProgress", EventEndTimeString);
}

// Starts from a fresh record that keeps only the slot's Reference. The last call writes it, so the
// other fields have to be set before.
void PlayerEventProgress::SetNewEvent(std::string const& eventReference, DateTime end) {
    *this = PlayerEventProgress(Reference);
    EventReference = eventReference;
    EventEndTimeString = TimeTools::StringFromDate(end);
    SetEventPageLastViewedTime(DateTime());
}

void PlayerEventProgress::SetEventPageLastViewedTime(DateTime time) {
    EventPageLastViewedTimeString = TimeTools::StringFromDate(time);
    Write();
}

// Has no write of its own: AddPointsRewardedAdProgress writes the record, with both counters
// changed.
void PlayerEventProgress::AddProgress(int amount) {
    AddWithoutWrapping(Progress, amount);
    AddPointsRewardedAdProgress(amount);
}

void PlayerEventProgress::ApplyProgress() {
    // Compares for difference, not for growth, so spent points are applied too: with Progress 3
    // and AppliedProgress 5, the latter becomes 3.
    if (Progress == AppliedProgress) return;
    MarkEventTutorialsComplete();
    AppliedProgress = Progress;
    Write();
}

// Leaves nothing unapplied and, unlike ApplyProgress, marks no tutorials.
void PlayerEventProgress::OverWriteProgressAndApply(int value) {
    Progress = AppliedProgress = value;
    Write();
}

// AppliedProgress stays: if it was 40, UnAppliedProgress is -40 until the next ApplyProgress.
void PlayerEventProgress::OverwriteProgressToZero() {
    Progress = 0;
    Write();
}

void PlayerEventProgress::ResetRewardedAdOfferProgress() {
    RewardedAdOfferProgress = RewardedAdOfferGamesPlayed = 0;
    Write();
}

void PlayerEventProgress::AddGamesPlayedRewardedAdProgress(int games) {
    AddWithoutWrapping(RewardedAdOfferGamesPlayed, games);
    Write();
}

void PlayerEventProgress::AddPointsRewardedAdProgress(int amount) {
    AddWithoutWrapping(RewardedAdOfferProgress, amount);
    Write();
}

// The flag has to be a member of this record, since Write saves this record alone.
void PlayerEventProgress::Mark(bool& flag) {
    flag = true;
    Write();
}

// Who has brought points to an event's page needs no introduction to events any more.
void PlayerEventProgress::MarkEventTutorialsComplete() const {
    if (!ABTests::IsActive(ABTests::EVENT_ONBOARDING_LEVEL_GATE) || !CollectionEventStore::Contains(EventReference))
        return;
    for (auto const& step : FTUEStore::EventAssociated())
        if (step && step->MarkComplete) PlayerAchievementStore::MarkComplete(step->Reference);
}

}
