/*
 * Fills the home panel's banner for one open room from its controller. Show sets the picture, the
 * name, the progress towards the next goal and one of two marks, then hands over to ShowExpiry.
 * That starts a countdown if the forecast has a closing time, and otherwise hides the clock.
 */
#include "lobby/rooms/screens/LockedStageBanner.h"

#include "core/time/QzoSystemTime.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "lobby/stages/records/Stage.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::LockedStageBanner> {
    using Self = View::LockedStageBanner;
    static constexpr std::string_view name = "LockedStageBanner";
    static constexpr FieldList fields{
        Member<&Self::button>,   Member<&Self::emblems>,         Member<&Self::emblem>,
        Member<&Self::title>,    Member<&Self::roomInProgress>,  Member<&Self::roomHasReward>,
        Member<&Self::progress>, Member<&Self::timeUntilExpiry>,
    };
};
template struct Registered<View::LockedStageBanner>;

namespace View {

// The number at which the bar is full. Past the last milestone there is no next one, so the
// highest one-time milestone serves: progress 250 on a track that ends at 200 gives 200. A track
// with neither gives 0.
static int NextGoalOn(Model::PlayerRewardTrack const& track) {
    if (auto const next = track.RewardTrack->NextMilestoneFrom(track.ProgressMade)) return next->Milestone;
    auto const* const last = track.RewardTrack->MaxOneTimeRewardTrackMilestone();
    return last ? last->Milestone : 0;
}

void LockedStageBanner::Show(Model::LockedStageController const& room, Callback onRelock, Callback goToRoom) {
    button->SetAction(std::move(goToRoom));
    emblem->SetSprite(emblems->Get(room.LockedStage->LockedRoomReference));
    title->SetText(room.LockedStage->LockedRoom()->Name());
    progress->SetMaxProgress(static_cast<float>(NextGoalOn(room.RewardTrack)));
    progress->SetProgress(static_cast<float>(room.RewardTrack.ProgressMade));
    roomHasReward->SetActive(room.RewardTrack.HasUnclaimedReward());
    // Reads back the flag set just above, so that exactly one of the two marks is switched on.
    roomInProgress->SetActive(!roomHasReward->ActiveSelf());
    ShowExpiry(room, std::move(onRelock));
}

void LockedStageBanner::ShowExpiry(Model::LockedStageController const& room, Callback onRelock) {
    auto const lockTime = LockedStageSchedule::ForecastOf(room).LockTime;
    // The banner may be shown again for another room, so an earlier countdown stops before the
    // clock is hidden or set anew.
    timeUntilExpiry->StopTicking();
    timeUntilExpiry->Owner().SetActive(lockTime.has_value());
    if (!lockTime) return;
    // The clock gets the remaining time from this function, which also calls the relock callback
    // when nothing is left.
    timeUntilExpiry->Initialize([end = *lockTime, onRelock = std::move(onRelock)] {
        TimeSpan const left = end - QzoSystemTime::Now();
        if (left <= TimeSpan()) SafeInvoke(onRelock);
        return left;
    });
    // Sets the text at once, without waiting for a tick; a closing time that has passed shows as
    // zero, not as a negative span.
    timeUntilExpiry->SetText(std::max<TimeSpan>(*lockTime - QzoSystemTime::Now(), {}));
    timeUntilExpiry->StartTicking();
}

}
