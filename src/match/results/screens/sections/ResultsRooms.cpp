/*
 * Plays the progress that a match brought on a limited room's reward track, and shows the rooms
 * that it unlocked. For the track, the unseen points are worked out first, then the track is built
 * at once, while its entrance, the flight of the points, the fills and the reward claims are
 * queued. The progress is marked as seen while queueing, both in the results and in the store.
 * Unlocked rooms get a page each, and the sequence waits for one to close before it opens the
 * next.
 */
#include "match/results/screens/sections/ResultsRooms.h"

#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStageRewardTrack.h"
#include "lobby/stages/screens/StageUnlock.h"
#include "match/results/screens/sections/ResultsEventPoints.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<ResultsRooms> {
    static constexpr std::string_view name = "ResultsRooms";
    static constexpr FieldList fields{
        Member<&ResultsRooms::lockedStageRewardsContainer>,
        Member<&ResultsRooms::giftBoxCellContainer>,
        Member<&ResultsRooms::stageUnlockView>,
    };
};
template struct Registered<ResultsRooms>;

static std::string RoomPointOf(Model::LockedStageController const& room) {
    return room.LockedStage->LockedStageRewards()->CollectionPointReference;
}

static void QueueRoomRewardClaim(ResultsSequence& sequence, GrantedRewards const& rewards) {
    // The modal gets `resume` as its completion callback, so the sequence stands still until the
    // claim is done. The rewards are captured by value because the step runs later.
    sequence.Queue.Enqueue([rewards](Callback resume) {
        EventManager::Trigger(EventKeys::ShowItemClaimModal, {.GrantedRewards = rewards, .OnComplete = resume});
    });
}

// The room may have moved on since the match ended, so only this mark is written.
static void StoreTrackAsSeen(Model::LockedStage const& room) {
    auto& store = Model::PlayerLockedStageStore::Instance();
    auto stored = store.GetPlayerLockedStage(room);
    stored.RewardTrack.ProgressObserved = stored.RewardTrack.ProgressMade;
    store.Write(stored);
}

std::optional<Model::ItemAmount> ResultsRooms::UnseenPoints(ResultsData const& results) {
    auto const& room = results.LockedStageProgress;
    // Progress made of 45 with 30 observed gives 15 points; equal values give none.
    if (!room || room->RewardTrack.ProgressObserved >= room->RewardTrack.ProgressMade) return std::nullopt;
    return Model::ItemAmount(RoomPointOf(*room),
                             Clamped<int>(room->RewardTrack.ProgressMade - room->RewardTrack.ProgressObserved));
}

void ResultsRooms::QueueLockedStageRewardAnim(ResultsSequence& sequence, ResultsData& results,
                                              ResultsEventPoints const& points) {
    auto const unseen = UnseenPoints(results);
    if (!unseen) return;
    // A reference, so that the mark set at the end of this method lands in the results themselves,
    // and UnseenPoints finds nothing there afterwards.
    Model::PlayerRewardTrack& track = results.LockedStageProgress->RewardTrack;
    auto granted = results.LockedStageGrantedRewards;
    // The milestones have to come in rising order, or the bar would run backwards between two
    // claims. A copy is sorted, which leaves the results as they are.
    std::ranges::stable_sort(granted, {}, [](auto const& passed) { return passed.first.Milestone; });

    int start = Clamped<int>(track.ProgressObserved);
    // The bar must not start beyond the first reward to be claimed: with 50 points observed and a
    // first milestone at 40 it starts at 40.
    if (!granted.empty()) start = std::min(start, Clamped<int>(granted.front().first.Milestone));
    // This creates the track object, which the lines below need for the target of the flight, so
    // it cannot wait for the queue.
    SetUpTrack(track, unseen->ItemReference, start);

    auto const showTrack = [this](bool shown) {
        giftBoxCellContainer->SetActive(!shown);
        lockedStageRewardsContainer->Owner().SetActive(shown);
    };
    View::ItemDisplay const& target = lockedStageRewardTrack->CollectionPointDisplay();
    Image const* const picture = target.Owner().GetBelow<Image>(true);
    // Without a picture below the target the flight gets a null icon.
    auto const icon = picture ? picture->OwnSprite() : nullptr;
    sequence.QueueAction([=] { showTrack(true); });
    sequence.QueueAnimation("locked_stage_rewards_enter", 1);
    sequence.QueueFlight(sequence.Queue, points.FlightTo(target.Owner(), unseen->Amount, icon));
    for (auto const& passed : granted) {
        // For each milestone passed the bar fills up to it, rests for a second, and then the
        // rewards are claimed. The last fill after the loop covers the points beyond the final
        // milestone.
        QueueTrackProgress(sequence, Clamped<int>(passed.first.Milestone));
        sequence.QueueDelay(1);
        QueueRoomRewardClaim(sequence, passed.second);
    }
    QueueTrackProgress(sequence, Clamped<int>(track.ProgressMade));
    sequence.QueueAnimation("locked_stage_rewards_exit", 1);
    sequence.QueueAction([=] { showTrack(false); });

    // The queued steps hold their own copies of the numbers, so the mark can move now. It must not
    // move before SetUpTrack, which still shows the rewards by the old observed value.
    track.ProgressObserved = track.ProgressMade;
    StoreTrackAsSeen(*results.LockedStageProgress->LockedStage);
}

void ResultsRooms::SetUpTrack(Model::PlayerRewardTrack const& track, std::string const& pointReference, int start) {
    lockedStageRewardTrack = lockedStageRewardsContainer->Instantiate<View::LockedStageRewardTrack>();
    lockedStageRewardTrack->SetCollectionPoint(pointReference);
    if (auto const* last = track.RewardTrack->MaxOneTimeRewardTrackMilestone())
        lockedStageRewardTrack->SetMaxProgress(Clamped<int>(last->Milestone));
    lockedStageRewardTrack->ShowOneTimeRewards(track.RewardTrack->OneTimeRewards, track.ProgressObserved);
    lockedStageRewardTrack->SetCurrentProgress(start);
}

void ResultsRooms::QueueTrackProgress(ResultsSequence& sequence, int progress) {
    // The first function animates and resumes the queue at the end; the second puts the bar on the
    // same value without animation.
    sequence.Queue.Enqueue([=, this](Callback resume) { lockedStageRewardTrack->AnimateProgress(progress, resume); },
                           [=, this] { lockedStageRewardTrack->SetCurrentProgress(progress); });
}

void ResultsRooms::QueueUnlockedLockedStages(ResultsSequence& sequence, Game::LockedStages const& rooms) {
    // The step copies the room's pointer, since the list may be gone by the time it runs.
    for (auto const& room : rooms)
        sequence.Queue.Enqueue([=, this](Callback resume) { ShowStageUnlock(room->LockedRoom(), resume); });
}

void ResultsRooms::ShowStageUnlock(std::shared_ptr<Model::Stage const> const& stage, Callback onClose) {
    Ref const page(stageUnlockView->Instantiate<View::StageUnlock>());
    // The page is opened and closed by hand here: the function passed in hides it, and the lines
    // below activate it and report it as shown. The page is captured by value because closing
    // happens long after this method has returned.
    page->Initialize({.Stage = stage, .OnClose = std::move(onClose)}, [page] {
        page->OnHidden();
        page->Owner().SetActive(false);
        page->IsShown = false;
        page->OnClosed();
    });
    page->Owner().SetActive(true);
    page->IsShown = true;
    page->OnShown();
}
