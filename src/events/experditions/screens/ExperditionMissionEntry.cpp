/*
 * Draws one mission as a row of the list and animates it. The state of the mission decides which
 * parts are visible: costs and a button when ready, a countdown and a turning icon when under way,
 * a claim button and a glow when claimable. The row does not change state by itself; when its
 * countdown ends it asks the panel for an update. A claimed row slides out and then closes its
 * gap, and the caller's callback runs after both steps or as soon as one cannot start.
 */
#include "events/experditions/screens/ExperditionMissionEntry.h"

#include "core/time/TimeTools.h"
#include "engine/layout/LayoutElement.h"
#include "lobby/experts/screens/cards/ExpertItem.h"
#include "lobby/experts/screens/cards/SubjectDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<ExperditionMissionEntry> {
    using Self = ExperditionMissionEntry;
    static constexpr std::string_view name = "ExperditionMissionEntry";
    static constexpr FieldList fields{
        Member<&Self::mainBackgroundColorsByRarity>,
        Member<&Self::rewardBackgroundColorsByRarity>,
        Member<&Self::mainContent>,
        Member<&Self::infoButton>,
        Member<&Self::speedUpButton>,
        Member<&Self::tintableMainBackground>,
        Member<&Self::tintableRewardBackground>,
        Member<&Self::mainSectionBorderGlow>,
        Member<&Self::rewardDisplay>,
        Member<&Self::sendExpertsButton>,
        Member<&Self::claimButton>,
        Member<&Self::getTicketsButton>,
        Member<&Self::timeRemainingProgressSlider>,
        Member<&Self::subjectDisplay>,
        Member<&Self::subjectDisplayIcon>,
        Member<&Self::subjectDisplayIconStarburst>,
        Member<&Self::ticketCostContainer>,
        Member<&Self::ticketCollectionPointIcon>,
        Member<&Self::ticketCostText>,
        Member<&Self::timeCostContainer>,
        Member<&Self::timeCostText>,
        Member<&Self::assignedExpertsContainer>,
        Member<&Self::assignedExperts>,
        Member<&Self::experditionCompleteText>,
        Member<&Self::timeRemainingClock>,
    };
};
template struct Registered<ExperditionMissionEntry>;

namespace {
// The height at rest is shared by the reset and the closing animation, so that closing starts from
// the height the row really has.
constexpr float rowHeight = 142;
}

void ExperditionMissionEntry::Initialize(ExperditionMissionViewData const& mission, int index, Actions actions,
                                         bool userCanAffordMission) {
    using States = ExperditionMissionViewData::States;
    indexInList = index;
    missionReference = mission.PlayerMissionReference;
    // The other four actions go straight to buttons. This one is kept in the row, because the
    // clock calls it when time is up.
    requestViewUpdate = std::move(actions.RequestViewUpdate);
    claimButton->SetAction(std::move(actions.Claim));
    sendExpertsButton->SetAction(std::move(actions.SendExperts));
    getTicketsButton->SetAction(std::move(actions.GetTickets));
    infoButton->SetAction(std::move(actions.Info));
    CancelAllRunningAnimations();
    // Sliding out hides the content, and CancelAllRunningAnimations does not show it again.
    mainContent->SetActive(true);

    std::string_view const rarity = NameOf(mission.Rarity);
    tintableMainBackground->SetTint(mainBackgroundColorsByRarity->Get(rarity));
    tintableRewardBackground->SetTint(rewardBackgroundColorsByRarity->Get(rarity));
    rewardDisplay->Initialize(mission.Reward, {.HideAmountTextIfOneOrLess = true, .ReplaceByAlt = false});

    // At most one of these three flags is true, and nearly everything below is shown or hidden by
    // them.
    bool const ready = mission.State == States::Ready, running = mission.State == States::InProgress;
    bool const claimable = mission.State == States::Claimable;
    subjectDisplay->Initialize({.Subject = mission.Subject,
                                .NumberOfFilledStars = mission.NumStars,
                                .TotalNumberOfStars = 5,
                                .ShowSubject = true,
                                .ShowStars = ready});
    SetTicketCost(mission);
    ticketCostContainer->SetActive(ready);
    timeCostContainer->SetActive(ready);
    timeCostText->SetText(TextFormatter::AbbreviatedDuration(mission.TimeCost));
    claimButton->Owner().SetActive(claimable);
    // A ready mission shows exactly one of these two buttons, depending on whether the player has
    // the tickets for it.
    sendExpertsButton->Owner().SetActive(ready && userCanAffordMission);
    getTicketsButton->Owner().SetActive(ready && !userCanAffordMission);
    // The info button appears only with the offer to speed up, as the dialog behind it serves that
    // purpose.
    bool const canHurry = running && mission.Mission->CanSpeedUpMission();
    infoButton->Owner().SetActive(canHurry);
    speedUpButton->SetActive(canHurry);
    mainSectionBorderGlow->SetActive(claimable);
    subjectDisplayIconStarburst->SetActive(claimable);
    experditionCompleteText->SetActive(claimable);
    SetAssignedExperts(mission.AssignedExperts);
    timeRemainingClock->Owner().SetActive(running);
    timeRemainingProgressSlider->Owner().SetActive(running);
    if (!running) return;
    // A mission under way must have an end time, since value() throws on an empty optional. The
    // return above keeps the other states away from it.
    StartClock(mission.MissionEndTime.value(), mission.TimeCost);
    BeginSubjectIconIdleRotation();
}

void ExperditionMissionEntry::SetTicketCost(ExperditionMissionViewData const& mission) {
    // Without an icon the image keeps the sprite it already has.
    if (mission.TicketIcon) ticketCollectionPointIcon->SetSprite(mission.TicketIcon);
    ticketCostText->SetText(TextFormatter::LeadingMult(TextFormatter::Cash(mission.TicketCost)));
}

void ExperditionMissionEntry::SetAssignedExperts(std::vector<ExpertStore::Row> const& experts) {
    assignedExpertsContainer->SetActive(!experts.empty());
    for (std::size_t i = 0; i < assignedExperts.size(); ++i) {
        // The object two levels above the expert item is switched, so the prefab has to keep that
        // nesting. With 2 experts and 3 items, the first two are shown and the third is hidden;
        // experts beyond the number of items are not drawn.
        assignedExperts[i]->Owner().Parent()->Parent()->SetActive(i < experts.size());
        if (i < experts.size()) assignedExperts[i]->Initialize(experts[i]->SpriteInfo);
    }
}

void ExperditionMissionEntry::StartClock(DateTime end, TimeSpan duration) {
    timeRemainingProgressSlider->Initialize(1);
    // One function returns the time left and also moves the bar, so the clock and the bar are
    // based on the same reading.
    auto const timeLeft = [this, end, duration] {
        TimeSpan const left = TimeTools::TimeUntil(end);
        // With 15 of 60 minutes left the share is 0.25 and the bar stands at 0.75. A duration of
        // zero is raised to 1 to avoid dividing by zero, and the clamp covers an end that has
        // passed or lies further away than the duration.
        auto const share =
            static_cast<float>(left.count()) / static_cast<float>(std::max(duration.count(), std::int64_t{1}));
        timeRemainingProgressSlider->SetProgress(std::clamp(1 - share, 0.0f, 1.0f));
        return left;
    };
    // Returns false while time is left. At the end it requests an update and returns true; the
    // rebuilt list then shows the mission in its new state.
    timeRemainingClock->Initialize(timeLeft, [this, end] {
        if (TimeTools::TimeUntil(end) > TimeSpan::zero()) return false;
        SafeInvoke(requestViewUpdate);
        return true;
    });
    timeRemainingClock->StartTicking();
}

// It seems to turn about its height: narrow at the half, and whole again.
void ExperditionMissionEntry::BeginSubjectIconIdleRotation() {
    // The width follows one full cosine: 1 at the start, 0 at a quarter, -1 and so mirrored at the
    // half, 0 at three quarters and 1 at the end. Start and end agree, so a repeat joins without a
    // jump.
    auto const turn = [this](float t) {
        subjectDisplayIcon->Transform().SetScale({std::cos(t * 2 * std::numbers::pi_v<float>), 1});
    };
    auto tween = Tweens::Value(*subjectDisplayIcon, 0, 1, 2.7f, turn);
    if (!tween) return;
    // Each row starts 0.22 later than the one above it: the first without delay, the fourth after
    // 0.66. The icons therefore turn one after another.
    tween->SetDelay(static_cast<float>(indexInList) * 0.22f).SetEase(Ease::InOutCubic).Repeat(-1);
    subjectIconIdleRotationTween = RunningTween(tween);
}

void ExperditionMissionEntry::CancelAllRunningAnimations() {
    // The field is emptied before Cancel runs, so nothing reached from there finds the old tween.
    // Either field may hold nothing, if that animation was never started.
    std::exchange(subjectIconIdleRotationTween, {}).Cancel();
    std::exchange(missionSlideOutTween, {}).Cancel();
    // A cancelled tween may have stopped halfway, so scale, offset and height are put back by
    // hand.
    subjectDisplayIcon->Transform().SetScale({1, 1});
    mainContent->Transform().SetAnchoredPosition({});
    Owner().Get<LayoutElement>()->SetPreferredHeight(rowHeight);
}

void ExperditionMissionEntry::AnimateSlidingOutOfList(Callback onComplete) {
    constexpr float away = 700, back = -20;
    auto slide = Tweens::Value(Owner(), 0, 1, 0.65f, [this](float t) {
        // The content first draws back a little and then leaves to the right: x is -10 at t =
        // 0.05, -20 at 0.1, 340 at 0.55 and 700 at 1. Both branches give -20 at 0.1, so the
        // movement has no break.
        float const x = t < 0.1f ? back * t / 0.1f : std::lerp(back, away, (t - 0.1f) / 0.9f);
        mainContent->Transform().SetAnchoredPosition({x, 0});
    });
    // The panel waits for this callback to unblock its updates, so it has to run even if no tween
    // could be made.
    if (!slide) return void(SafeInvoke(onComplete));
    slide->SetEase(Ease::InCubic).SetOnComplete([this, onComplete] {
        // The content is hidden before the height shrinks, so only an empty gap closes.
        mainContent->SetActive(false);
        auto close = Tweens::Value(Owner(), rowHeight, 0, 0.3f,
                                   [this](float height) { Owner().Get<LayoutElement>()->SetPreferredHeight(height); });
        if (!close) return void(SafeInvoke(onComplete));
        close->SetEase(Ease::InCubic).SetOnComplete(onComplete);
        // Takes the place of the finished slide, so cancelling reaches whichever of the two steps
        // is running.
        missionSlideOutTween = RunningTween(close);
    });
    missionSlideOutTween = RunningTween(slide);
}
