/*
 * Plays points out of an event's wallet and along its rewards. OpenWallet applies the points and
 * stores the result in playing; the later steps read it, each started when the one before is done:
 * wallet, flying icons, the derived panel's AnimateProgress, then gift boxes. PostRewardFlow goes
 * back to OpenWallet while points remain and otherwise ends in AnimationsComplete. Input goes off
 * in OnShown and comes back in AnimationsComplete, on an error or in OnDisable.
 */
#include "events/collection/screens/EventWalletPanel.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/CollectionEventReports.h"
#include "events/collection/screens/CollectionEventCompletedModal.h"
#include "events/collection/screens/CollectionEventInfoModal.h"
#include "events/screens/page/EventView.h"
#include "lobby/FasterAnimationsSettingsHandler.h"
#include "player/User.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/animators/FlyingObject.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

void EventWalletPanel::Initialize(std::shared_ptr<IEvent> const& event, EventView& eventView, JButton& infoButton,
                                  bool openedForFirstTime, Callback introComplete) {
    evnt = event->AsCollectionEvent();
    if (!evnt) throw InvalidOperation(event->Reference() + " is no collection event.");
    view = eventView;
    onIntroComplete = std::move(introComplete);
    animationSpeedMultiplier = FasterAnimationsSettingsHandler().CollectionEventAnimationSpeed();
    walletIcon->SetSprite(evnt->CollectionPointIcon());
    // The derived panel's BuildPath reads evnt and view, so both must be set by now.
    BuildPath();
    SetupInfo(infoButton, openedForFirstTime);
}

void EventWalletPanel::SetupInfo(JButton& infoButton, bool openedForFirstTime) {
    infoButton.SetActive(true);
    infoButton.SetAction([event = evnt, dialog = InfoDialog()] { EventManager::Trigger(dialog, {event}); });
    if (!openedForFirstTime || !SettingsStore::GetBool(Model::Settings::TRIGGER_COLLECTION_EVENT_INFO_ON_FIRST_ENTER))
        return;
    // Raised before the dialog is triggered. The frame-end step of OnShown sees it and leaves the
    // wallet shut; closing the dialog opens it instead.
    infoAutoShowing = true;
    EventManager::Trigger(InfoDialog(), {evnt, WhileAlive(*this, [this] {
                                             infoAutoShowing = false;
                                             OpenWallet();
                                         })});
}

void EventWalletPanel::OnShown() {
    ToggleInput(false);
    Waiting::AtFrameEnd(*this, 1, [this] {
        if (!infoAutoShowing) OpenWallet();
    });
}

// The show may be cut off here, so the rewards held back from the top bar are let go and input
// returns without waiting for AnimationsComplete.
void EventWalletPanel::OnDisable() {
    keptBack.reset();
    ToggleInput(true);
}

void EventWalletPanel::ToggleInput(bool on) {
    TopBar::ToggleInput(on);
    if (view) view->ToggleInput(on);
}

Callback EventWalletPanel::Then(void (EventWalletPanel::*step)()) {
    return WhileAlive(*this, [this, step] { (this->*step)(); });
}

void EventWalletPanel::OpenWallet() {
    try {
        // The result is final before anything moves. If this throws, nothing is played and the
        // player gets input back.
        playing = evnt->ApplyPointsForCycle(*Quizora::User);
    } catch (std::exception const& error) {
        Com::Tarv::Utilities::Log::Exception("EventWalletPanel", error);
        return ToggleInput(true);
    }
    keptBack = TopBar::KeepBack(playing.GrantedRewards);
    // playing covers one run only; the merged result is what AnimationsComplete logs.
    if (currentApplyPointsResultData)
        currentApplyPointsResultData->UpdateWithNewerResult(playing);
    else
        currentApplyPointsResultData = playing;

    wallet->SetActive(playing.InitialUnappliedProgress > 0);
    // With nothing in the wallet the animations are skipped, but the closing steps still run.
    if (playing.InitialUnappliedProgress < 1) return AnimationsComplete();
    walletPointText->SetText(TextFormatter::Commas(playing.InitialUnappliedProgress));
    tweenAnimator->PlayAnimationByName("show_wallet", Then(&EventWalletPanel::TweenPointsFromWallet),
                                       animationSpeedMultiplier);
}

void EventWalletPanel::TweenPointsFromWallet() {
    constexpr int flyingIcons = 10;
    SoundManager::PlaySound("star");
    // PtsAdded may be less than the wallet held: 120 points with 100 added count down to 20.
    // PostRewardFlow checks whether points are left to play.
    TweenHelper::TweenCount(*walletPointText, playing.InitialUnappliedProgress,
                            playing.InitialUnappliedProgress - playing.PtsAdded, animationSpeedMultiplier,
                            TextFormatter::Commas);
    CountPoints();
    for (auto* const icon :
         iconInstantiator->InstantiateMany<FlyingObject>(flyingIcons, view->GetEventSpecificPrefab("flying_object"))) {
        icon->SetSprite(evnt->CollectionPointIcon());
        icon->PlayEffectOnTarget(Marker());
    }
    tweenAnimator->PlayAnimationByName("add_points", Then(&EventWalletPanel::PostAddPoints), animationSpeedMultiplier);
}

void EventWalletPanel::PostAddPoints() {
    iconInstantiator->DestroyAllObjects();
    tweenAnimator->PlayAnimationByName(
        "hide_wallet", [this] { wallet->SetActive(false); }, animationSpeedMultiplier);
    AnimateProgress();
}

void EventWalletPanel::ShowBoxesAndPostRewards() {
    RewardAnimationSequencer::ShowBoxesAndPostRewards(playing.GrantedRewards, Then(&EventWalletPanel::PostRewardFlow));
}

void EventWalletPanel::PostRewardFlow() {
    // An inactive panel opens no dialog and goes straight to the closing steps.
    if (!Owner().ActiveInHierarchy()) return AnimationsComplete();
    if (playing.ReachedLastTier) {
        // Progress already holds the new state: a show that began in cycle 0 has moved on if the
        // current loop is 1. Otherwise no new cycle is drawn and the show ends with the dialog.
        bool const movedOn = playing.StartCycle < evnt->Progress()->CurrentTierLoop;
        return EventManager::Trigger(
            EventKeys::ShowCollectionEventCompletedModal,
            {evnt, playing.StartCycle,
             Then(movedOn ? &EventWalletPanel::BeginNextCycle : &EventWalletPanel::AnimationsComplete)});
    }
    evnt->Progress()->UnAppliedProgress() > 0 ? OpenWallet() : AnimationsComplete();
}

void EventWalletPanel::BeginNextCycle() {
    // The path goes back to its start before the wallet opens again, since the next result is
    // played from there.
    ShowNextCycle(playing.StartCycle + 1);
    evnt->Progress()->UnAppliedProgress() > 0 ? OpenWallet() : AnimationsComplete();
}

void EventWalletPanel::AnimationsComplete() {
    keptBack.reset();
    if (currentApplyPointsResultData)
        QuizoraLogger::CollectionEventEnter(*evnt, *currentApplyPointsResultData, view->LocationOpenedFromForLogging());
    OnAnimationsComplete();
    ToggleInput(true);
    SafeInvoke(onIntroComplete);
}
