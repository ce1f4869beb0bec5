/*
 * Shows a running duel and keeps it current. Initialize draws the rivalry it is given and starts a
 * clock and the Follow routine, which watches the opponent's score and reports on the bus when the
 * rivalry stops running. The event panel answers that with the completion.
 */
#include "events/rivals/screens/RivalEventPanelActiveRivalry.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/TimeTools.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/screens/RivalAmounts.h"
#include "events/rivals/screens/RivalEventCorners.h"
#include "ui/ScreenKit.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<RivalEventPanelActiveRivalry> {
    using Self = RivalEventPanelActiveRivalry;
    static constexpr std::string_view name = "RivalEventPanelActiveRivalry";
    static constexpr FieldList fields{
        Member<&Self::corners>,       Member<&Self::rewardDisplay>,      Member<&Self::userScore>,
        Member<&Self::opponentScore>, Member<&Self::timeRemainingClock>,
    };
};
template struct Registered<RivalEventPanelActiveRivalry>;

void RivalEventPanelActiveRivalry::Initialize(std::shared_ptr<LiveDynamicEvent> const& event,
                                              ActiveRivalry const& rivalry) {
    corners->Show(rivalry);
    RivalAmounts::Show(*rewardDisplay, rivalry.GeneratedBounty.Reward);
    RivalAmounts::ShowScore(*userScore, rivalry.PlayerScore);
    RivalAmounts::ShowScore(*opponentScore, rivalry.Opponent.CurrentScore);
    // The time left turns negative after the end, so it is held at zero.
    timeRemainingClock->Initialize(
        [end = rivalry.EndTime()] { return std::max(TimeTools::TimeUntil(end), TimeSpan::zero()); });
    timeRemainingClock->StartTicking();
    StartRoutine(Follow(event, rivalry));
}

// Both parameters are taken by value because the routine outlives the call to Initialize, whose
// references may be gone by its next step.
Routine RivalEventPanelActiveRivalry::Follow(std::shared_ptr<LiveDynamicEvent> event, ActiveRivalry shown) {
    // The end is checked every second, the score less often: with an interval of 5, at seconds 5,
    // 10 and so on.
    for (int second = 1; RivalEventHelper::ActiveRivalryInProgress(*event); ++second) {
        co_await Seconds(1);
        if (second % POLL_SCORE_INTERVAL_SECONDS) continue;
        auto const now = RivalEventHelper::GetActiveRivalry(*event);
        // An unchanged score is skipped, so the animation plays for real changes; shown holds what
        // was last drawn.
        if (!now || now->Opponent.CurrentScore == shown.Opponent.CurrentScore) continue;
        shown = *now;
        opponentScore->UpdateAmount(shown.Opponent.CurrentScore, true, 0.5f);
        corners->ShowLead(shown);
    }
    // Also reached at once if the rivalry was already over when the routine began.
    EventManager::Trigger(EventKeys::RivalMatchupTimeUp);
}
