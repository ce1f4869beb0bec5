/*
 * Drives the page on which the player turns through the stages and starts a match. Show builds the
 * carousel from the latest stage list if that has changed, then either focuses a stage or reveals
 * newly unlocked ones in turn. Each focus arrives at OnPreFocus, which sets currentStage and
 * refreshes the rest of the page from it. A reveal is a queue of steps, with revealing and
 * celebrating marking how far it is, and other code holds back while it runs. Tutorials and offers
 * get their turn only when the final stage is in focus.
 */
#include "lobby/stages/screens/StageView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "events/IEvent.h"
#include "lobby/rooms/screens/LockedStageButtonController.h"
#include "lobby/screens/home/PlayButtonPulse.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/StageUnlocking.h"
#include "lobby/stages/screens/StageBackdrop.h"
#include "lobby/stages/screens/StageInfoSection.h"
#include "lobby/stages/screens/StageLockedSection.h"
#include "lobby/stages/screens/StageMachine.h"
#include "lobby/stages/screens/StageMasteryView.h"
#include "lobby/stages/screens/StagePopups.h"
#include "lobby/stages/screens/StageViewInfoPrefab.h"
#include "lobby/stages/screens/StageViewStage.h"
#include "lobby/stages/screens/ThemedStageInfo.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/Parameters.h"
#include "player/User.h"
#include "shop/store/OfferTriggerData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/lists/GenericCarousel.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<StageView> {
    static constexpr std::string_view name = "StageView";
    static constexpr FieldList fields{
        Member<&StageView::backdrop>,
        Member<&StageView::stageCarousel>,
        Member<&StageView::stageInstantiator>,
        Member<&StageView::previousArrow>,
        Member<&StageView::nextArrow>,
        Member<&StageView::stageNameText>,
        Member<&StageView::themedStageInfo>,
        Member<&StageView::stageInfo>,
        Member<&StageView::uniqueStageInfoInstantiator>,
        Member<&StageView::lockedSection>,
        Member<&StageView::masteryView>,
        Member<&StageView::machine>,
        Member<&StageView::lockedStageButtonController>,
        Member<&StageView::popups>,
        Member<&StageView::backButton>,
        Member<&StageView::playButton>,
        Member<&StageView::animator>,
    };
};
template struct Registered<StageView>;

int StageView::LockedStageSlot(std::vector<StageStore::Row> const& stages, int userLevel) {
    // An event stage wins over the level. Without one, unlock levels 1, 5 and 10 at user level 7
    // give slot 2; at level 12 nothing is locked and the result is 3, one past the end.
    auto slot = std::ranges::find_if(stages, [](auto const& stage) { return stage->IsEventStage(); });
    if (slot == stages.end())
        slot = std::ranges::find_if(stages, [&](auto const& stage) { return stage->UnlockLevel > userLevel; });
    return static_cast<int>(slot - stages.begin());
}

void StageView::Initialize(std::vector<StageStore::Row> const& stages, int startIndex, Callback back) {
    startStageIdx = startIndex;
    // Only stored here. The carousel is built by the first Show, which has to come before anything
    // that needs currentStage.
    newActiveStages = stages;
    backButton->SetAction(std::move(back));
    playButton->SetAction([this] { PlayStage(); });
    stageInfo->Initialize(*popups);
    masteryView->Initialize(ABTests::IsActive(ABTests::STAGE_MASTERY), [this] { popups->UpdateOverlay(); });
    stageCarousel->ScrollEndEvent().Add(*this, [this] { SetUpLockedStageNavigation(); });
    Listen(EventKeys::FTUEStateChanged, [this] { OnFtueStateChanged(); });
}

void StageView::SetRooms(Rooms openRooms) {
    rooms = std::move(openRooms);
    if (rooms.Open.empty()) return;
    lockedStageButtonController->Initialize(rooms.Open.front(), [this] {
        // The room is looked up when tapped, so the callback needs the list to be non-empty, as
        // tested above. A reveal must not be interrupted by a change of page.
        if (!revealing) EventManager::Trigger(EventKeys::ShowLockedStage, rooms.Open.front()->Reference);
    });
}

void StageView::OnActiveEventsChanged(std::vector<StageStore::Row> stages) {
    newActiveStages = std::move(stages);
    if (IsShown) FollowEvents();
}

// Another page may have covered this one while they changed.
void StageView::OnShown() {
    if (newActiveStages) FollowEvents();
}

void StageView::FollowEvents() {
    // This refreshes the focused stage and keeps the player's bets. The carousel keeps its old
    // stages until the next Show, as rebuilding it here would pull them from under the player.
    // Before the first focus there is nothing to refresh.
    if (currentStage && !revealing && !FTUEManager::IsActive()) UpdateStageInfo(true);
}

void StageView::BuildCarousel(std::vector<StageStore::Row> const& stages) {
    stageInstantiator->DestroyAllObjects();
    // The entries refer to the views just destroyed, so the list is emptied along with them.
    stageList.clear();
    for (auto const& stage : stages)
        stageList.emplace_back(stageInstantiator->InstantiateOneOfMany<StageViewStage>())->Initialize(stage);
    // Worked out from the same list, so that it can be compared with carousel indices.
    lockedStageIndex = LockedStageSlot(stages, Quizora::User->Level);
    stageCarousel->Initialize(stageInstantiator->InstantiatedObjects(), ABTests::IsInactive(ABTests::BET_SCALING),
                              [this](int index) { OnPreFocus(index); });
}

// -1 for a stage that the carousel lacks.
int StageView::IndexOf(std::string const& stageReference) const {
    auto const found =
        std::ranges::find(stageList, stageReference, [](auto const& entry) { return entry->StageModel()->Reference; });
    return found == stageList.end() ? -1 : static_cast<int>(found - stageList.begin());
}

void StageView::Show(std::string const& stageReference) {
    // Taking the list out makes sure that one change leads to one rebuild.
    if (auto const stages = std::exchange(newActiveStages, std::nullopt)) BuildCarousel(*stages);
    machine->Hide();
    // A reveal left over from the last visit would go on scrolling the carousel; it starts afresh
    // below if there is still news.
    CancelReveal();
    enableFreePlayForHardCurrencyBetFtue = false;
    stageCarousel->ResetNavigability();
    stageInfo->SetInteractable(true);
    EnableInputOnPlayButton();

    // A level may have come since the lobby began.
    bool const hasNews = CarouselStageViewHelper::ShouldPerformStageUnlockAnim(Quizora::User->Level);
    // This is an index into StageStore, not into the carousel, which can hold other stages. It is
    // therefore turned into a reference and looked up with IndexOf.
    int const start =
        hasNews ? StageUnlockHelper::GetMaxUnlockedStageIndexByLevel(Quizora::User->Level) : startStageIdx;
    int destination = IndexOf(stageReference);
    // A stage unknown to the carousel falls back to the start stage, and if that is missing too,
    // -1 becomes 0.
    if (destination < 0) destination = std::max(IndexOf(StageStore::GetStageAtIndex(start)->Reference), 0);
    // At position 0 there is no earlier stage to scroll from, so it is focused without a reveal.
    if (destination > 0 && hasNews) return RevealNextStage(destination);
    FocusAtOnce(destination);
    RunTutorialAndOfferTriggers();
}

// Who leaves in the middle of a reveal sees the rest of it at his next look.
void StageView::OnHidden() {
    machine->Hide();
    // During the celebration the queue waits for its resume callback, and cancelling it would
    // leave the reveal without its end.
    if (!celebrating) CancelReveal();
}

// Also from the celebration that covered it.
void StageView::OnClosed() { CancelReveal(); }

void StageView::CancelReveal() {
    reveal.Cancel();
    revealing = celebrating = false;
}

bool StageView::HandleBackButton() {
    // The machine lies over the page and takes the press first. Otherwise the press is used up
    // only if a popup was open.
    if (!machine->IsOpen()) return popups->DisableAllPopups();
    EventManager::Trigger(EventKeys::CloseVedodovurMachineView);
    return true;
}

// The focus.

void StageView::FocusAtOnce(int index) {
    stageCarousel->SelectCarouselItem(index, false);
    animator->PlayEnterAnimation();
}

void StageView::OnPreFocus(int index) {
    // Set before the calls below, because UpdateStageInfo works on currentStage rather than on an
    // argument.
    currentStage = stageList.at(index);
    UpdateStageInfo();
    for (auto const& entry : stageList) entry == currentStage ? entry->OnGainFocus() : entry->OnLoseFocus();
    machine->Initialize(currentStage->StageModel());
}

void StageView::UpdateStageInfo(bool keepBets) {
    auto const& stage = currentStage->StageModel();
    bool const locked = currentStage->IsLocked();
    auto const event = stage->RelatedStageEvent();
    event ? backdrop->Show(event->GetAsset<Sprite>("GameBG")) : backdrop->Show(stage->Reference);
    stageNameText->SetText(stage->Name());
    // UpdateForStage returns true when the themed info takes the place of the plain name, and then
    // the name is hidden.
    stageNameText->Owner().SetActive(!themedStageInfo->UpdateForStage(*stage, Quizora::User->Level));
    playButton->SetActive(!locked);
    popups->DisableAllPopups();
    masteryView->UpdateStageMasteryStars(!locked, *stage);

    // Both are cleared on each update, since the stage shown before may have left them filled.
    lockedSection->Owner().SetActive(false);
    uniqueStageInfoInstantiator->DestroyObject();
    if (locked) {
        lockedSection->Show(*stage);
        return stageInfo->Hide();
    }
    // Refresh serves changes of events under a stage already in view; Show starts the stage's info
    // anew.
    keepBets ? stageInfo->Refresh(stage) : stageInfo->Show(stage);
    // Must follow the line above, which may bring the prizes back.
    if (ShowUniqueStageInfo()) stageInfo->HidePrizes();
}

// False without a related event or without a panel for it; the normal prizes then stay.
bool StageView::ShowUniqueStageInfo() {
    auto const event = currentStage->StageModel()->RelatedStageEvent();
    if (!event) return false;
    auto* const panel = uniqueStageInfoInstantiator->InstantiateByDictionary<StageViewInfoPrefab>(
        event->StageViewInfoPrefabReference());
    if (panel) panel->Initialize(currentStage->StageModel());
    return panel != nullptr;
}

void StageView::SetUpLockedStageNavigation() {
    // A reveal controls the carousel by itself, so its arrows are left alone.
    if (rooms.Open.empty() || revealing) return;
    auto const leadToRooms = [this](JButton& arrow, ScrollToRooms const& scroll) {
        arrow.SetActive(true);
        arrow.SetAction(scroll, currentStage->StageModel()->Reference);
    };
    int const index = stageCarousel->CurrentCarouselIndex();
    // With a slot of 3, the next arrow on stage 2 and the previous arrow on stage 3 lead to the
    // rooms between them. If the slot is one past the end, only the first case can occur, on the
    // last stage.
    if (index + 1 == lockedStageIndex) leadToRooms(*nextArrow, rooms.ScrollRight);
    if (index == lockedStageIndex) leadToRooms(*previousArrow, rooms.ScrollLeft);
}

// Playing.

void StageView::PlayStage() {
    auto const& stage = currentStage->StageModel();
    // The event can end while its stage is in view, so this is asked at the tap.
    if (stage->EventIsOver())
        return EventManager::Trigger(EventKeys::ShowConfirmationModal, ConfirmationModalData::Saying("event_ended"));

    auto const parameters = stageInfo->PlayParameters(enableFreePlayForHardCurrencyBetFtue);
    // The free game is used up only when the match has really started; after a failed start the
    // next tap is free again.
    if (parameters->FreeGame)
        parameters->OnGameStartedSuccessfully =
            WhileAlive(*this, [this] { enableFreePlayForHardCurrencyBetFtue = false; });
    EventManager::Trigger(EventKeys::PlayStage, parameters);
}

void StageView::EnableInputOnPlayButton() { playButton->SetInteractable(true); }
void StageView::BlockInputOnPlayButton() { playButton->SetInteractable(false); }

// New stages.

void StageView::RevealNextStage(int destination) {
    // The distance is the number of stages still to reveal. With the highest unlocked index at 6
    // and a distance of 2, known is 4: this round goes from 4 to 5, the next from 5 to 6, and then
    // it ends.
    int const distance = CarouselStageViewHelper::CalculateDistanceToHus(Quizora::User->Level);
    int const known = StageUnlockHelper::GetMaxUnlockedStageIndexByLevel(Quizora::User->Level) - distance;
    auto const stage = StageStore::GetStageAtIndex(known + 1);
    int const source = IndexOf(StageStore::GetStageAtIndex(known)->Reference);
    int const target = IndexOf(stage->Reference);

    revealing = true;
    celebrating = false;
    // Play and swipes stay blocked through all rounds; EndReveal gives them back.
    BlockInputOnPlayButton();
    stageCarousel->OverrideNavigability(false);
    stageCarousel->SelectCarouselItem(source, false);

    reveal.Cancel();
    reveal = ActionQueue(*this);
    reveal.Enqueue([this](Callback resume) { animator->PlayEnterAnimation(resume); });
    reveal.EnqueueDelay(*this, 0.4f);
    reveal.Enqueue([this, target](Callback resume) { stageCarousel->SelectCarouselItem(target, true, resume); });
    reveal.EnqueueDelay(*this, 0.7f);
    reveal.Enqueue([this, stage](Callback resume) {
        // Set before the event, because the celebration may hide this page at once, and OnHidden
        // would then cancel the queue.
        celebrating = true;
        EventManager::Trigger(EventKeys::ShowStageUnlock, {stage, resume});
    });
    // This step may replace the queue it is running from, so it works on copies of the values.
    reveal.EnqueueImmediateConsuming([=, this] {
        celebrating = false;
        // Saved after each celebration, for two reasons: the next round counts its distance from
        // here, and a reveal broken off later does not repeat this stage.
        CarouselStageViewHelper::UpdateLastUnlockedStageToStage(stage->Reference);
        distance > 1 ? RevealNextStage(destination) : EndReveal(target, destination);
    });
    reveal.Start();
}

void StageView::EndReveal(int revealed, int destination) {
    revealing = false;
    CarouselStageViewHelper::UpdateLastUnlockedStageToHUS(Quizora::User->Level);
    stageCarousel->ResetNavigability();
    // Runs once the carousel has arrived, since the tutorial and offer checks look at the stage
    // then in focus.
    auto const letPlay = [this] {
        EnableInputOnPlayButton();
        RunTutorialAndOfferTriggers();
    };
    FocusAtOnce(revealed);
    // The target of the visit can differ from the last stage revealed; the carousel then scrolls
    // on to it.
    revealed == destination ? letPlay() : stageCarousel->SelectCarouselItem(destination, true, letPlay);
}

// The tutorial.

void StageView::RunTutorialAndOfferTriggers() {
    using enum Model::FTUE::Trigger;
    PlayButtonPulse::Schedule(*playButton);
    // At most one thing starts per visit, in this order: the carousel tutorial, the gem bet
    // tutorial, an offer.
    if (FTUEManager::Trigger(StageCarouselViewed, *Quizora::User)) {
        if (FTUEManager::IsActive("ftue_stage_carousel")) stageCarousel->OverrideNavigability(false);
        return;
    }
    auto const bets = HardCurrencyBetLogic::Factory::ConstructForCampaignMode();
    // The trigger stands last, so it is not fired for a stage that is locked or not eligible.
    if (!currentStage->IsLocked() && bets.UserIsEligibleForFTUE(*currentStage->StageModel()) &&
        FTUEManager::Trigger(HcBetReadyOnStageCarousel, *Quizora::User)) {
        UpdateStageInfo();
        // The player is to follow the tutorial and nothing else. OnFtueStateChanged lifts the
        // block again.
        BlockInputOnPlayButton();
        stageInfo->SetInteractable(false);
        return;
    }
    EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterStageCarousel});
}

void StageView::OnFtueStateChanged() {
    // The demonstration has its own blocking of input, which a change of state halfway through
    // must not undo.
    if (!IsShown || betDemonstration.Running()) return;
    if (FTUEManager::IsActive(HardCurrencyBetLogic::FTUE_SECOND_STEP_REFERENCE)) {
        betDemonstration = StartRoutine(OnHardCurrencyBetFtueSecondStep());
    } else if (!FTUEManager::IsActive() && !revealing) {
        EnableInputOnPlayButton();
        stageInfo->SetInteractable(true);
    }
}

// Plays the bet up to its maximum before the player's eyes and then offers that match for free.
// Just the play button is enabled at the end; the bet controls stay locked until the tutorial is
// over, so the bet shown is the one played.
Routine StageView::OnHardCurrencyBetFtueSecondStep() {
    BlockInputOnPlayButton();
    stageInfo->SetInteractable(false);
    stageInfo->UpdateCost();
    co_await Seconds(1.4f);
    co_await stageInfo->AnimateHardCurrencyBetIncreasingToMax();
    // Set before the button is enabled, so that the very first tap already counts as free.
    enableFreePlayForHardCurrencyBetFtue = true;
    EnableInputOnPlayButton();
}
