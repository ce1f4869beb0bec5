/*
 * Shows one of two contents: a progress bar with a running clock, or a claim section. Initialize
 * picks by comparing progress with its maximum and remembers the choice in timerInUse, so that
 * enabling the page again restarts the clock just for the first content. The overload for an event
 * merely builds the data and passes it on.
 */
#include "events/screens/ticker/ProgressBarLobbyEventBannerView.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/TimeTools.h"
#include "events/EventPayloads.h"
#include "events/IEvent.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template struct Registered<ProgressBarLobbyEventBannerView>;

void ProgressBarLobbyEventBannerView::Initialize(Data const& data) {
    // The clock may still run from earlier data. ShowProgress starts it again, while the claim
    // content needs none.
    eventTitleAndTimerClock->StopTicking();
    // 30 of 100 shows the progress; 100 of 100 shows the claim, and so does 0 of 0.
    timerInUse = data.CurrentProgress < data.MaxProgress;
    eventInProgressContent->SetActive(timerInUse);
    eventClaimableContent->SetActive(!timerInUse);
    // Each call goes back to the small icon, so whoever wants the large one must ask for it after
    // Initialize.
    SetUsingLargeIcon(false);
    timerInUse ? ShowProgress(data) : ShowClaim(data);
}

void ProgressBarLobbyEventBannerView::Initialize(std::shared_ptr<IEvent> const& evnt, int progress, int maxProgress,
                                                 float fillRatio) {
    // The captured pointer keeps the event alive for as long as a button holds the action.
    Callback const open = [evnt] { EventManager::Trigger(EventKeys::ShowEventView, {.Evnt = evnt}); };
    Initialize({.EventName = evnt->Name(),
                .EventEndTime = evnt->EndTime(),
                .EventBannerPrefab = evnt->BannerPrefab(),
                .EventIcon = evnt->Icon(),
                .CurrentProgress = progress,
                .MaxProgress = maxProgress,
                .ProgressBarFillRatio = fillRatio,
                .InProgressButtonAction = open,
                .ClaimButtonAction = open});
}

void ProgressBarLobbyEventBannerView::SetUsingLargeIcon(bool large) {
    inProgressEventIconLarge->Owner().SetActive(large);
    inProgressEventIcon->Owner().SetActive(!large);
}

void ProgressBarLobbyEventBannerView::OnEnable() {
    // OnDisable stops the clock, and this picks it up again. Before the first Initialize the flag
    // is false, so the clock isn't touched.
    if (timerInUse) eventTitleAndTimerClock->StartTicking();
}

void ProgressBarLobbyEventBannerView::ShowProgress(Data const& data) {
    // Done even when the new event has no banner, so that of the last event doesn't stay.
    eventBannerInstantiator->DestroyObject();
    if (data.EventBannerPrefab) eventBannerInstantiator->Instantiate(data.EventBannerPrefab);
    inProgressEventIcon->SetSprite(data.EventIcon);
    // Both sizes get the sprite, so SetUsingLargeIcon can switch at any time without the data.
    inProgressEventIconLarge->SetSprite(data.EventIcon);

    auto const withName = [name = TextFormatter::Bold(data.EventName)](TimeSpan left) {
        return name + "  " + TextFormatter::LongDuration(left);
    };
    // The end time is copied into the function, which works out the time left anew at each call;
    // the data need not outlive Initialize.
    eventTitleAndTimerClock->Initialize([end = data.EventEndTime] { return TimeTools::TimeUntil(end); }, {}, false,
                                        withName);
    eventTitleAndTimerClock->SetText(TimeTools::TimeUntil(data.EventEndTime));
    eventTitleAndTimerClock->StartTicking();

    progressBar->Initialize(1);
    progressBar->SetParticlesActive(false);
    progressBar->SetProgress(data.ProgressBarFillRatio);
    // The text comes from the two counts and the bar from the ratio given with them; neither is
    // derived from the other here, so the caller must keep them in agreement.
    progressBar->SetText(TextFormatter::CashFraction(data.CurrentProgress, data.MaxProgress));
    inProgressSectionButton->SetAction(data.InProgressButtonAction);
}

void ProgressBarLobbyEventBannerView::ShowClaim(Data const& data) {
    claimableEventIcon->SetSprite(data.EventIcon);
    claimableSectionTitleText->SetText(
        TranslationStore::Format("lobby_event_ticker.claimable_rewards_title", {data.EventName}));
    claimButton->SetAction(data.ClaimButtonAction);
}
