/*
 * Shows one room out of a list and lets the player start a match there or slide to a neighbour.
 * Show sets the current index, from which Room() and all the refreshing methods read, then reloads
 * the page, rewires the arrows and ends any slide. An arrow starts a slide that only moves
 * pictures; the index changes when the slide completes and calls Show again. At the ends of the
 * list the arrows hand over to callbacks given to Initialize, which has to run before Show because
 * it supplies the rooms.
 */
#include "lobby/rooms/screens/LockedStageView.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "events/EventPayloads.h"
#include "events/records/EventInfoData.h"
#include "lobby/rooms/LockedStageReports.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStageLockForecastController.h"
#include "lobby/rooms/screens/LockedStageRewardTrack.h"
#include "lobby/screens/home/PlayButtonPulse.h"
#include "lobby/stages/screens/StageBackdrop.h"
#include "lobby/stages/screens/StageInfoSection.h"
#include "lobby/stages/screens/StagePopups.h"
#include "lobby/stages/screens/StageRibbons.h"
#include "lobby/stages/screens/StageViewStage.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<View::LockedStageView> {
    using Self = View::LockedStageView;
    static constexpr std::string_view name = "LockedStageView";
    static constexpr FieldList fields{
        Member<&Self::backdrop>,
        Member<&Self::stagePicture>,
        Member<&Self::leavingPicture>,
        Member<&Self::stageNameText>,
        Member<&Self::stageInfo>,
        Member<&Self::ribbons>,
        Member<&Self::lockedStageRewardTrack>,
        Member<&Self::lockForecastController>,
        Member<&Self::popups>,
        Member<&Self::backButton>,
        Member<&Self::playButton>,
        Member<&Self::lockedStageInfoModal>,
        Member<&Self::scrollLeft>,
        Member<&Self::scrollRight>,
        Member<&Self::animator>,
        Member<&Self::tweenTime>,
        Member<&Self::positionTweenType>,
    };
};
template struct Registered<View::LockedStageView>;

namespace View {

void LockedStageView::Initialize(std::vector<LockedStageStore::Row> rooms, Callback back, ScrollOut toStageBefore,
                                 ScrollOut toStageAfter) {
    lockedStages = std::move(rooms);
    scrollToStageBeforeLockedStage = std::move(toStageBefore);
    scrollToStageAfterLockedStage = std::move(toStageAfter);
    // The button actions call Room() when they are pressed, so the log names the room on screen at
    // that moment, not the one at setup.
    backButton->SetAction([this, back = std::move(back)] {
        QuizoraLogger::LockedStageRoomButtonClicked(Room(), "back");
        back();
    });
    playButton->SetAction([this] {
        QuizoraLogger::LockedStageRoomButtonClicked(Room(), "play");
        PlayStage();
    });
    lockedStageInfoModal->SetAction([this] { ShowLockedStageInfoModal(); });
    stageInfo->Initialize(*popups);
    stageInfo->BetChanged.Add(*this, [this] { QuizoraLogger::LockedStageRoomButtonClicked(Room(), "bet"); });
    Listen(EventKeys::LockedStageUnlockStatusUpdated, [this] { UpdateLockForecast(); });
    Listen(EventKeys::DisplayActiveEventsChanged, [this] {
        if (IsShown) stageInfo->UpdateCost();
    });
}

void LockedStageView::Show(int index, std::optional<std::string> const& source) {
    // The index comes first because everything below reads the room through it. The arrows call
    // this without a source, so moving between rooms isn't logged as an entry.
    currentLockedStageIndex = index;
    if (source) QuizoraLogger::LockedStageRoomEnter(Room(), *source);
    ReloadRoom();
    UpdateScrollButtons();
    ResetScroll();
    // A page that isn't on screen yet gets this animation from OnShown instead.
    if (IsShown) animator->PlayEnterAnimation();
}

void LockedStageView::OnShown() {
    QuizoraLogger::LockedStageAppear(Room());
    PlayButtonPulse::Schedule(*playButton);
    animator->PlayEnterAnimation();
}

// A slide that ran on would open the stages behind the player's back.
void LockedStageView::OnHidden() { ResetScroll(); }

bool LockedStageView::HandleBackButton() { return popups->DisableAllPopups(); }

// The room.

void LockedStageView::ReloadRoom() {
    auto const stage = Room().LockedRoom();
    backdrop->Show(stage->Reference);
    stagePicture->Initialize(stage);
    stagePicture->OnGainFocus();
    stageNameText->SetText(stage->Name());
    // A popup left open would still belong to the room shown before.
    popups->DisableAllPopups();
    UpdateLockForecast();
    UpdateLockedStageRewards();
    stageInfo->Show(stage);
}

void LockedStageView::UpdateLockedStageRewards() {
    auto const progress = Model::PlayerLockedStageStore::Instance().GetPlayerLockedStage(Room()).RewardTrack;
    auto const* const last = progress.RewardTrack->MaxOneTimeRewardTrackMilestone();
    auto& track = *lockedStageRewardTrack;
    track.SetCollectionPoint(Room().LockedStageRewards()->CollectionPointReference);
    // A track without one-time milestones has no last one, and its maximum is then 0.
    track.SetMaxProgress(last ? last->Milestone : 0);
    // Nodes are chosen by the progress observed, but the bar stands at the progress made. With
    // milestones 10, 20 and 50, observed 10 and made 30, the nodes 20 and 50 are drawn and the bar
    // is (1 + 10/30) / 2 full, about 0.67, already past the first node. The nodes must exist
    // before the next call, which counts them.
    track.ShowOneTimeRewards(progress.RewardTrack->OneTimeRewards, progress.ProgressObserved);
    track.SetCurrentProgress(static_cast<int>(progress.ProgressMade));

    // The ribbon borrows its picture from the collection point, so this has to follow
    // SetCollectionPoint. Without an icon or an image the ribbon gets no sprite.
    auto* const icon = track.CollectionPointDisplay().InstantiatedIcon();
    auto const* const image = icon ? icon->GetBelow<Image>(true) : nullptr;
    ribbons->SetRoomRibbon({TranslationStore::GetText("collection_event_stage_ribbon.most_points"),
                            image ? image->OwnSprite() : nullptr, StageViewEventRibbon::RibbonAppearance::Emphasized});
}

void LockedStageView::UpdateLockForecast() {
    lockForecastController->UpdateLockForecast(Model::PlayerLockedStageStore::Instance().GetPlayerLockedStage(Room()));
}

void LockedStageView::ShowLockedStageInfoModal() const {
    QuizoraLogger::LockedStageRoomInfoModalClick();
    QuizoraLogger::LockedStageRoomButtonClicked(Room(), "info");
    EventManager::Trigger(EventKeys::ShowEventInfoModal, {EventInfoDataStore::Get("locked_stage"), {}});
}

void LockedStageView::PlayStage() {
    // The page can stay open past the room's end, so this is asked at the moment of the press.
    if (LockedStageSchedule::IsStillOpen(Room()))
        return EventManager::Trigger(EventKeys::PlayStage, stageInfo->PlayParameters());
    EventManager::Trigger(EventKeys::ShowConfirmationModal, ConfirmationModalData::Saying("event_ended"));
}

// Scrolling.

void LockedStageView::UpdateScrollButtons() {
    // The actions below capture these values by copy and so stay tied to the room shown now. Each
    // Show sets them afresh.
    int const index = currentLockedStageIndex;
    bool const first = index == 0;
    bool const last = index + 1 == std::ssize(lockedStages);
    std::string const from = Room().LockedRoomReference;
    // An arrow is visible if there is a neighbour or a way out on its side. This also keeps an
    // empty callback from being called, which would throw. With three rooms, index 0 leads left
    // through the callback and index 2 leads right through the other; a single room is both first
    // and last.
    scrollLeft->SetActive(!first || scrollToStageBeforeLockedStage);
    scrollLeft->SetAction(
        [=, this] { first ? scrollToStageBeforeLockedStage(from) : ScrollLeftShow(index - 1, from); });
    scrollRight->SetActive(!last || scrollToStageAfterLockedStage);
    scrollRight->SetAction(
        [=, this] { last ? scrollToStageAfterLockedStage(from) : ScrollRightShow(index + 1, from); });
}

void LockedStageView::ScrollLeft(std::string const& from, std::string const& to, Callback onComplete) {
    Slide(from, to, -1, std::move(onComplete));
}

void LockedStageView::ScrollRight(std::string const& from, std::string const& to, Callback onComplete) {
    Slide(from, to, 1, std::move(onComplete));
}

void LockedStageView::ScrollLeftShow(int index, std::string const& from) {
    // Room() still returns the room being left until the slide has finished and Show moves the
    // index.
    ScrollLeft(from, lockedStages.at(index)->LockedRoomReference, [this, index] { Show(index); });
}

void LockedStageView::ScrollRightShow(int index, std::string const& from) {
    ScrollRight(from, lockedStages.at(index)->LockedRoomReference, [this, index] { Show(index); });
}

void LockedStageView::Slide(std::string const& from, std::string const& to, float side, Callback onComplete) {
    // A slide still running would move the same two pictures, so it is cancelled first.
    ResetScroll();
    // No second slide can be started from the arrows during this one. UpdateScrollButtons, called
    // by Show, brings them back.
    scrollLeft->SetActive(false);
    scrollRight->SetActive(false);
    leavingPicture->Owner().SetActive(true);
    leavingPicture->Initialize(StageStore::Get(from));
    stagePicture->Initialize(StageStore::Get(to));
    backdrop->Show(to);

    // With a picture 1000 wide and side 1, the distance is 1060. The new picture travels from 1060
    // to 0 and the old one from 0 to -1060, always one distance apart; side -1 mirrors this.
    float const distance = side * (stagePicture->Transform().Size().x + 60);
    auto const place = [this, distance](float wayToGo) {
        stagePicture->Transform().SetAnchoredPosition({wayToGo * distance, 0});
        leavingPicture->Transform().SetAnchoredPosition({(wayToGo - 1) * distance, 0});
    };
    // Both pictures are put in their starting places now, so the new one isn't seen in the middle
    // before the tween's first step.
    place(1);
    // The tween belongs to the stage picture's owner, and ResetScroll finds and cancels it by that
    // same owner.
    Tweens::Value(stagePicture->Owner(), 1, 0, tweenTime, place)
        ->SetEase(positionTweenType)
        .SetOnComplete(std::move(onComplete));
}

void LockedStageView::ResetScroll() {
    Tweens::CancelAllOf(stagePicture->Owner());
    stagePicture->Transform().SetAnchoredPosition({});
    leavingPicture->Owner().SetActive(false);
}

}
