/*
 * Keeps two registrations, for the current event and for the previous one whose reward may be
 * waiting. Registering fills the current fields, shifting moves them to the previous ones, and
 * going on with the previous event moves them back. Ranks and the interaction flag exist for the
 * current event alone and do not survive a move. Changes are made in memory first and end in
 * Write, which the frequent recorders skip when nothing has changed.
 */
#include "events/guests/PlayerExpertEventLeaderboardSupportDataStore.h"

#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"

namespace {

// A field without text gives the default date and is not handed to the parser.
DateTime ReadDate(std::string const& text) {
    return text.empty() ? DateTime() : ReadStoredDate("PlayerExpertEventLeaderboardSupportDataStore", text);
}

// A date of another kind keeps its clock.
std::string WrittenDate(DateTime date) { return TimeTools::StringFromDate(date.WithKind(DateTimeKind::Utc)); }

}

using Store = PlayerExpertEventLeaderboardSupportDataStore;

// Built by value, with the dates parsed anew, so the result stays intact when the fields are reset
// afterwards.
Store::Registration Store::CurrentLeaderboard() const {
    return {currentLeaderboardReference,
            currentLeaderboardEventReference,
            ReadDate(currentLeaderboardRewardClaimValidTimeStartString),
            ReadDate(currentLeaderboardRewardClaimValidTimeEndString),
            currentLeaderboardUserHUSIndexAtRegistrationTime,
            currentLeaderboardUserLevelAtRegistrationTime};
}

Store::Registration Store::PreviousLeaderboard() const {
    return {previousLeaderboardReference,
            previousLeaderboardEventReference,
            ReadDate(previousLeaderboardRewardClaimValidTimeStartString),
            ReadDate(previousLeaderboardRewardClaimValidTimeEndString),
            previousLeaderboardUserHUSIndexAtRegistrationTime,
            previousLeaderboardUserLevelAtRegistrationTime};
}

void Store::RecordUserHasInteractedWithCurrentLeaderboardEvent() {
    if (currentLeaderboardUserHasInteractedWithEvent) return;
    currentLeaderboardUserHasInteractedWithEvent = true;
    Write();
}

void Store::RecordUserRegisteredForLeaderboard(Registration const& registration) {
    // Clears the ranks known and seen in an earlier event. It also clears the interaction flag,
    // which is why that is set again below.
    ResetCurrentLeaderboardFields();
    currentLeaderboardReference = registration.LeaderboardReference;
    currentLeaderboardEventReference = registration.EventReference;
    currentLeaderboardRewardClaimValidTimeStartString = WrittenDate(registration.RewardClaimValidTimeStart);
    currentLeaderboardRewardClaimValidTimeEndString = WrittenDate(registration.RewardClaimValidTimeEnd);
    currentLeaderboardUserHUSIndexAtRegistrationTime = registration.UserHUSIndex;
    currentLeaderboardUserLevelAtRegistrationTime = registration.UserLevel;
    currentLeaderboardUserHasInteractedWithEvent = true;
    Write();
}

void Store::RecordNewKnownRank(int rank) {
    if (currentLeaderboardLastKnownRank == rank) return;
    currentLeaderboardLastKnownRank = rank;
    Write();
}

void Store::RecordUserSawLastKnownRank() {
    // With no known rank, NO_RANK is stored as seen, so the two stay equal.
    int const seen = CurrentLeaderboardLastKnownRank().value_or(NO_RANK);
    if (currentLeaderboardLastRankSeenByUser == seen) return;
    currentLeaderboardLastRankSeenByUser = seen;
    Write();
}

void Store::ShiftCurrentlyTrackedEventToPrevious() {
    // The event moving in has not been paid yet. There is room for one previous event, so this
    // replaces whatever stood there, and the copying must be done before the current fields are
    // reset.
    previousLeaderboardRewardClaimed = false;
    previousLeaderboardReference = currentLeaderboardReference;
    previousLeaderboardEventReference = currentLeaderboardEventReference;
    previousLeaderboardRewardClaimValidTimeStartString = currentLeaderboardRewardClaimValidTimeStartString;
    previousLeaderboardRewardClaimValidTimeEndString = currentLeaderboardRewardClaimValidTimeEndString;
    previousLeaderboardUserHUSIndexAtRegistrationTime = currentLeaderboardUserHUSIndexAtRegistrationTime;
    previousLeaderboardUserLevelAtRegistrationTime = currentLeaderboardUserLevelAtRegistrationTime;
    ResetCurrentLeaderboardFields();
    Write();
}

// If the reward was claimed, the previous registration stays where it is and the current fields
// are merely emptied, so the event cannot be ranked and paid again.
void Store::GoOnWithPreviousEvent() {
    ResetCurrentLeaderboardFields();
    if (!previousLeaderboardRewardClaimed) {
        // Reads the previous fields, so it must run before they are reset. A registration with
        // stage index 12 returns with 12, but its ranks start from NO_RANK.
        RecordUserRegisteredForLeaderboard(PreviousLeaderboard());
        ResetPreviousLeaderboardFields();
    }
    Write();
}

// The mailbox check finds nothing due once this is set, until a shift clears it for the next
// event.
void Store::RecordPreviousLeaderboardRewardClaimed() {
    previousLeaderboardRewardClaimed = true;
    Write();
}

void Store::DebugReset() {
    ResetPreviousLeaderboardFields();
    ResetCurrentLeaderboardFields();
    Write();
}

// Leaves the writing to the caller, so that a move between the two sets is stored when it is
// complete. Dates get the default date as text, not an empty string.
void Store::ResetCurrentLeaderboardFields() {
    currentLeaderboardReference.clear();
    currentLeaderboardEventReference.clear();
    currentLeaderboardLastKnownRank = currentLeaderboardLastRankSeenByUser = NO_RANK;
    currentLeaderboardRewardClaimValidTimeStartString = WrittenDate({});
    currentLeaderboardRewardClaimValidTimeEndString = WrittenDate({});
    currentLeaderboardUserHasInteractedWithEvent = false;
    currentLeaderboardUserHUSIndexAtRegistrationTime = 0;
    currentLeaderboardUserLevelAtRegistrationTime = 0;
}

void Store::ResetPreviousLeaderboardFields() {
    previousLeaderboardReference.clear();
    previousLeaderboardEventReference.clear();
    // Cleared along with the references: a claim belongs to the registration that is being
    // removed.
    previousLeaderboardRewardClaimed = false;
    previousLeaderboardRewardClaimValidTimeStartString = WrittenDate({});
    previousLeaderboardRewardClaimValidTimeEndString = WrittenDate({});
    previousLeaderboardUserHUSIndexAtRegistrationTime = 0;
    previousLeaderboardUserLevelAtRegistrationTime = 0;
}
