/*
 * Turns the state of a streak into analytics events. Wins, losses and saves share one set of
 * fields from ProgressionOf and differ in event name and source. AddStreak sends nothing itself
 * but adds the streak to the data of another report.
 */
#include "events/streaks/GiftBoxStreakReports.h"

#include "events/LiveDynamicEvent.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

// Call this once the streak has moved: a step from tier 2 to tier 3 is then sent as 2 before the
// event and 3 as the tier.
static EventData ProgressionOf(GiftboxStreakMatch const& streak, std::string const& source) {
    return EventData()
        .SetMatchId(MatchId())
        .SetAmountBeforeEvent(streak.InitialTierIndexBeforeGame())
        .SetTier(streak.Ladder().Player().CurrentTierIndex)
        .SetEventReference(streak.Ladder().Event().Reference)
        .SetEventClass("giftbox_streak_event")
        .SetSource(source);
}

void GiftBoxStreakEventWinProgress(GiftboxStreakMatch const& streak) {
    Send("application", "giftbox_streak_progress", ProgressionOf(streak, "win"));
}

void GiftBoxStreakEventLose(GiftboxStreakMatch const& streak) {
    Send("application", "giftbox_streak_end", ProgressionOf(streak, "lose"));
}

// Goes out under the same event name as a win, so only the source tells the two apart.
void GiftBoxStreakEventSaved(GiftboxStreakMatch const& streak) {
    Send("application", "giftbox_streak_progress", ProgressionOf(streak, "saver"));
}

// Expects the index as recorded, before the ladder clamps it: index 7 on a segment of 5 tiers
// sends 7 next to a count of 5. Without a dynamic event the reference is sent empty.
void GiftboxStreakEventCurrentTierIndexOutOfBounds(Model::PlayerGiftboxStreakEventProgress const& progress,
                                                   Model::GiftBoxStreakEventSegment const& segment) {
    auto const event = GiftboxStreakEvents::DynamicEvent(*progress.AssociatedGiftBoxStreakEvent);
    Send("error", "giftbox_streak_event_current_tier_out_of_bounds",
         EventData()
             .SetEventReference(event ? event->GetLoggingReference() : "")
             .SetTier(progress.CurrentTierIndex)
             .SetActualNumberOfTiers(segment.TierCount)
             .SetCurrentWinStreakEvent(progress.CurrentTierIndex)
             .SetHighestWinStreakEvent(progress.HighestReachedTierIndex)
             .SetWinStreakEventReference(progress.AssociatedGiftBoxStreakEvent->Reference)
             .SetWinStreakEventSegment(segment.Reference)
             .SetWinStreakEventTierNumber(segment.TierNumber)
             .SetWinStreakEventTierCount(segment.TierCount));
}

// Uses the tiers from before the match, so the values stay the same whether it is called before or
// after the streak moves.
void AddStreak(EventData& data, GiftboxStreakMatch const& streak) {
    data.SetWinStreakEventReference(streak.Ladder().Event().Reference)
        .SetWinStreakEventSegment(streak.Ladder().SegmentReference())
        .SetCurrentWinStreakEvent(streak.InitialTierIndexBeforeGame())
        .SetHighestWinStreakEvent(streak.HighestTierIndexBeforeGame());
}

}
