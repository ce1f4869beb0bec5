/*
 * Picks the reward segment, and with it the reward tiers, that an event uses for the player, and
 * moves the player between segments once an event is over. A stored record for the event's type
 * decides by its tier number; without a record the best fit among the enabled segments counts.
 * After expiry, the points of all runs are held against the limits of the record's segment, and
 * the outcome lengthens, turns or resets the streak in the record. A streak that is long enough
 * leads to the nearest enabled tier number above or below.
 */
#include "events/collection/CollectionEventRewardSegmentHelper.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/texts/Format.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "player/PlayerStats.h"

namespace CollectionEventRewardSegmentHelper {

RewardSegment GetEventRewardSegmentForCurrentPlayerSegment(LiveCollectionEvent const& event) {
    // A record whose tier the event lacks gives none; the best fit is not tried as a second
    // choice.
    if (auto const record = PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(event.Type()))
        return GetEventRewardSegmentForEventWithTier(event, record->TierNumber);
    return GetInitialSegmentForCollectionEvent(event, *PlayerStats::GetUserInstance());
}

RewardSegment GetInitialSegmentForCollectionEvent(LiveCollectionEvent const& event, PlayerStats const& stats) {
    auto const enabled = ListExtensions::Filter(event.RewardSegments(), [](auto const& row) { return row->Enabled; });
    return Model::Segment::GetBestFittingSegment(enabled, &Model::CollectionEventRewardSegment::Segment, stats);
}

RewardSegment GetEventRewardSegmentForEventWithTier(LiveCollectionEvent const& event, int tierNumber) {
    // Finds a disabled segment as well, unlike the search for a first segment.
    return ListExtensions::Find(event.RewardSegments(), [&](auto const& row) { return row->TierNumber == tierNumber; });
}

std::vector<Model::CollectionRewardTier> GetSegmentedRewardsForEvent(LiveCollectionEvent const& event) {
    auto const segment = GetEventRewardSegmentForCurrentPlayerSegment(event);
    return segment ? segment->CollectionRewardTiers : std::vector<Model::CollectionRewardTier>();
}

bool IsSegmentationABTestActiveForEvent(LiveCollectionEvent const& event) {
    using enum LiveCollectionEvent::Types;
    return event.Type() == BasicCollection ||
           (event.Type() == Expert && ABTests::IsActive(ABTests::SEGMENT_EXPERT_EVENTS));
}

static bool ShouldUseFailCriteriaForEvent(LiveCollectionEvent const& event,
                                          Model::CollectionEventRewardSegment const& segment) {
    // A limit below 0 switches the criterion off, and whatever is no success then counts as a
    // failure.
    if (segment.NumCollectionPointsForFailure < 0) return false;
    return event.Type() == LiveCollectionEvent::Types::BasicCollection
               ? ABTests::IsActive(ABTests::SEG_COL_FAIL_CRITERIA)
               : IsSegmentationABTestActiveForEvent(event);
}

// The last bucket repeats.
static int LengthOfBucket(std::vector<Model::CollectionRewardTier> const& tiers, int loop) {
    // With buckets 0 and 1, loop 0 reads bucket 0, and loops 1, 2 and 3 read bucket 1.
    int const bucket = std::min(loop, ListExtensions::Max(tiers, &Model::CollectionRewardTier::Bucket, 0));
    int length = 0;
    for (auto const& tier : tiers)
        if (tier.Bucket == bucket) length = std::max(length, tier.BasePoints);
    return length;
}

int GetOverallProgressForEvent(LiveCollectionEvent const& event) {
    auto const tiers = GetSegmentedRewardsForEvent(event);
    auto const progress = event.Progress();
    // Starts from the points of the current run and adds the length of each earlier one: 40 now,
    // after runs of 100 and 150, make 290. The sum is kept in 64 bits and narrowed only at the
    // end.
    std::int64_t points = progress->Progress;
    bool const inBuckets = event.Type() == LiveCollectionEvent::Types::Expert;
    for (int loop = 0; !tiers.empty() && loop < progress->CurrentTierLoop; ++loop)
        points += inBuckets ? LengthOfBucket(tiers, loop) : tiers.back().GetScaledRequirements(loop);
    return Clamped<int>(points);
}

// At the top and at the bottom the streak goes on counting.
static void UpdateUserStreak(PlayerCollectionEventSegmentation& record, LiveCollectionEvent const& event,
                             bool success) {
    using EventResult = PlayerCollectionEventSegmentation::EventResult;
    // Counted before the comparison, so this result can complete the streak: where 3 successes are
    // needed, a streak of 2 becomes 3 and moves the player now. Failures count below 0, hence the
    // minus sign further down.
    record.UpdateSuccessFailStreak(success ? EventResult::Success : EventResult::Failure);
    int target = NO_TIER;
    if (record.CurrentSuccessFailStreak >=
        SettingsStore::GetInt(Model::Settings::COLLECTION_EVENT_SEGMENT_NUM_SUCCESSES_GO_UP_TIER))
        target = GetNextSegmentTierNumber(event, record.TierNumber);
    else if (record.CurrentSuccessFailStreak <=
             -SettingsStore::GetInt(Model::Settings::COLLECTION_EVENT_SEGMENT_NUM_FAILURES_GO_DOWN_TIER))
        target = GetPreviousSegmentTierNumber(event, record.TierNumber);
    if (target != NO_TIER) record.UpdateToNewTier(target);
}

void UpdatePlayerSegmentIfCollectionEventExpired(PlayerCollectionEventSegmentation& record) {
    auto const event = record.CurEvent();
    // Expiry has to be checked first: it is false where there is no event, so event is not null in
    // the checks after it.
    if (!record.CurEventIsExpired() || !event->HasProgress() || event->IsFTUEEvent() ||
        !IsSegmentationABTestActiveForEvent(*event))
        return;
    int const points = GetOverallProgressForEvent(*event);
    if (points < 1) return;
    auto const segment = GetEventRewardSegmentForEventWithTier(*event, record.TierNumber);
    if (!segment)
        return Com::Tarv::Utilities::Log::Exception(
            "Collection Event Segmentation",
            Format("Event reward segment with tier {0} for expired event {1} was not found. Not updating streak.",
                   {record.TierNumber, event->Reference()}));

    // With limits of 500 for success and 200 for failure, and the fail criteria in use, 501 points
    // are a success, 500 and 200 set the streak back to 0, and 199 are a failure.
    bool const success = segment->NumCollectionPointsForSuccess >= 0 && points > segment->NumCollectionPointsForSuccess;
    if (!success && ShouldUseFailCriteriaForEvent(*event, *segment) && points >= segment->NumCollectionPointsForFailure)
        record.UpdateToNewStreak(0);
    else
        UpdateUserStreak(record, *event, success);
}

static std::set<int> EnabledTierNumbers(LiveCollectionEvent const& event) {
    std::set<int> numbers;
    for (auto const& segment : event.RewardSegments())
        if (segment->Enabled) numbers.insert(segment->TierNumber);
    return numbers;
}

int GetNextSegmentTierNumber(LiveCollectionEvent const& event, int tierNumber) {
    auto const numbers = EnabledTierNumbers(event);
    // Strictly above, whether or not tierNumber is enabled itself: with 1, 3 and 5 enabled, 3 and
    // 4 both lead to 5, and 5 gives NO_TIER.
    auto const above = numbers.upper_bound(tierNumber);
    return above == numbers.end() ? NO_TIER : *above;
}

int GetPreviousSegmentTierNumber(LiveCollectionEvent const& event, int tierNumber) {
    auto const numbers = EnabledTierNumbers(event);
    // With 1, 3 and 5 enabled, 4 finds 5 here and steps back to 3, while 1 finds the beginning and
    // gives NO_TIER. An empty set ends the same way.
    auto const notBelow = numbers.lower_bound(tierNumber);
    return notBelow == numbers.begin() ? NO_TIER : *std::prev(notBelow);
}

int FindNextTierNumberIfSegmentNotEnabledOrMissing(LiveCollectionEvent const& event, int tierNumber) {
    // tierNumber itself is not tried, so where it is the only enabled tier this logs and answers
    // NO_TIER.
    for (int const other :
         {GetNextSegmentTierNumber(event, tierNumber), GetPreviousSegmentTierNumber(event, tierNumber)})
        if (other != NO_TIER) return other;
    Com::Tarv::Utilities::Log::Exception("CollectionEventSegmentHelper",
                                         "There are no enabled segments for this CollectionEvent");
    return NO_TIER;
}

}
