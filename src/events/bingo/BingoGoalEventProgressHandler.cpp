/*
 * Decides when the player gets a bingo card and which one. The last recorded progress is compared
 * with the events that are active now; then a card that was put aside is taken up again, or a
 * fresh one is started. StartCard does the starting for both the first card and the following
 * ones, and replaces the progress record together with the goals.
 */
#include "events/bingo/BingoGoalEventProgressHandler.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "events/EventService.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"

namespace BingoGoalEventProgressHandler {

using Model::PlayerBingoGoalEventProgress;
namespace Store = PlayerBingoGoalEventProgressStore;
namespace GoalStore = PlayerBingoGoalEventGoalProgressStore;

// The lobby pays what was reached once the event has ended; until then the card must stay.
static bool IsOwedRewards(PlayerBingoGoalEventProgress const& progress) {
    // Without a live event nothing is owed, so the old card doesn't hold up a new one.
    auto const event = progress.DynamicEvent();
    return event && event->IsExpired() && !GoalStore::GetCurrentClaimableGoals().empty();
}

static bool ShouldWriteNewProgress() {
    auto const progress = Store::LastRecorded();
    return !progress || (!progress->EnrolledInActiveEvent() && !IsOwedRewards(*progress));
}

static void StartCard(BingoGoalEventStore::Row const& event, DateTime enrollmentTime, Model::BingoCards const& card) {
    // One transaction covers the progress and its goals, so the stored record can't name a card
    // whose goals were never written. The fields not named in the Write call take their defaults,
    // which clears the line count, the completed goals and the completed flag of the old card.
    Com::Tarv::Sqlite::Transaction transaction;
    Store::Write({.AssociatedEvent = event, .EnrollmentTime = enrollmentTime, .CurrentCardNumber = card.CardNumber});
    GoalStore::ResetGoalsForNewCard(card, *event);
    transaction.Commit();
}

void CreateNewProgressIfNeeded() {
    if (ABTests::IsInactive(ABTests::BINGO_EVENT)) return;
    auto const progress = Store::LastRecorded();
    bool const runsAgain =
        progress && progress->EnrolledInActiveEvent() && GoalStore::GetAllStoredPlayerBingoGoalEventGoals().empty();
    // Enrolled in a running event but without goals is the state that PayOnceEnded leaves behind.
    // The card is brought back instead of being started anew.
    if (runsAgain) return void(Store::GoOnWith(progress->AssociatedEvent->Reference));
    if (!ShouldWriteNewProgress()) return;
    for (auto const& row : BingoGoalEventStore::All()) {
        auto const event = EventService::GetDynamicEvent(row->DynamicEventReference);
        auto const* const card = row->GetEventFirstBingoCard();
        // GoOnWith must be asked last, because it has effects: it may put the current card aside
        // and load another.
        if (event && card && event->IsActive() && !Store::GoOnWith(row->Reference))
            StartCard(row, QzoSystemTime::Now(), *card);
    }
}

bool UpdateProgressToNewCard() {
    auto const progress = Store::LastRecorded();
    auto const* const next =
        progress ? progress->AssociatedEvent->GetNextBingoCard(progress->CurrentCardNumber) : nullptr;
    // The enrollment time is carried over, so the player stays enrolled in the same run of the
    // event.
    if (next) StartCard(progress->AssociatedEvent, progress->EnrollmentTime, *next);
    return next != nullptr;
}

std::optional<PlayerBingoGoalEventProgress> ProgressIn(IEvent const& event) {
    auto progress = Store::LastRecorded();
    if (progress && progress->AssociatedEvent->DynamicEventReference != event.Reference()) progress.reset();
    return progress;
}

}
