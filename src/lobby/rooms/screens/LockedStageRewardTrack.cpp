/*
 * Draws a room's remaining one-time rewards as a row of nodes and keeps a slider, a text and the
 * scroll position in step with the player's progress. ShowOneTimeRewards sorts and stores the
 * milestones and builds the nodes, and SetCurrentProgress needs both to work out how full the bar
 * is. It leaves a scroll request behind, which LateUpdate carries out once.
 */
#include "lobby/rooms/screens/LockedStageRewardTrack.h"

#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "lobby/rooms/screens/LockedStageRewardNode.h"
#include "rewards/records/Item.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<View::LockedStageRewardTrack> {
    using Self = View::LockedStageRewardTrack;
    static constexpr std::string_view name = "LockedStageRewardTrack";
    static constexpr FieldList fields{
        Member<&Self::scrollRect>,         Member<&Self::slider>,
        Member<&Self::progressCount>,      Member<&Self::collectionPoint>,
        Member<&Self::rewardInstantiator>, Member<&Self::specialRewardTemplate>,
    };
};
template struct Registered<View::LockedStageRewardTrack>;

namespace View {

float LockedStageRewardTrack::ProgressAsSliderPercentage(Milestones const& milestones, int shown, int progress) {
    // Each drawn node has an equal share of the bar. With milestones 10, 20, 50 and 100, all four
    // shown, and progress 30, `upper` is 50 and `from` is 20, so two nodes lie behind and the
    // result is (2 + 10/30) / 4, about 0.58.
    auto const upper = std::ranges::upper_bound(milestones, progress, {}, &Model::RewardTrackMilestone::Milestone);
    if (shown <= 0 || upper == milestones.end()) return 1;
    int const from = upper == milestones.begin() ? 0 : std::prev(upper)->Milestone;
    auto const nodesBehind = static_cast<float>(shown - (milestones.end() - upper));
    float const step = static_cast<float>(progress - from) / static_cast<float>(std::max(upper->Milestone - from, 1));
    return std::clamp((nodesBehind + step) / static_cast<float>(shown), 0.f, 1.f);
}

void LockedStageRewardTrack::SetCollectionPoint(std::string const& itemReference) {
    collectionPoint->Initialize(Model::ItemAmount{itemReference, 1});
}

void LockedStageRewardTrack::ShowOneTimeRewards(Milestones milestones, std::int64_t truncatedProgress) {
    rewardMilestones = std::move(milestones);
    // The binary search in ProgressAsSliderPercentage relies on this ascending order.
    std::ranges::stable_sort(rewardMilestones, {}, &Model::RewardTrackMilestone::Milestone);
    rewardInstantiator->DestroyAllObjects();
    for (auto const& milestone : rewardMilestones) {
        if (!milestone.HasReward() || milestone.Milestone <= truncatedProgress) continue;
        bool const special = ItemStore::TypeOf(milestone.Reward.front().ItemReference) == Model::Item::Types::Expert;
        rewardInstantiator->InstantiateOneOfMany<LockedStageRewardNode>(special ? specialRewardTemplate : nullptr)
            ->Show(milestone, &milestone != &rewardMilestones.back());
    }
}

void LockedStageRewardTrack::SetMaxProgress(int maximum) {
    maxProgress = maximum;
    UpdateText();
}

void LockedStageRewardTrack::SetCurrentProgress(int progress) {
    currentProgress = progress;
    // The node count is read here, so the nodes have to be built first.
    scrollTo = ProgressAsSliderPercentage(rewardMilestones, rewardInstantiator->GetObjectCount(), progress);
    slider->SetMax(100);
    slider->SetValue(*scrollTo * 100);
    UpdateText();
}

void LockedStageRewardTrack::AnimateProgress(int target, Callback onComplete) {
    Tweens::Value(Owner(), static_cast<float>(currentProgress), static_cast<float>(target), 1,
                  [this](float value) { SetCurrentProgress(static_cast<int>(value)); })
        ->SetEase(Ease::OutQuart)
        .SetOnComplete([this, target, onComplete = std::move(onComplete)] {
            // The cast above drops fractions, so the exact target is set before the caller hears
            // of it.
            SetCurrentProgress(target);
            SafeInvoke(onComplete);
        });
}

void LockedStageRewardTrack::LateUpdate() {
    // Taking the request out makes it count once; otherwise the strip would be pulled back in
    // every frame.
    auto const fraction = std::exchange(scrollTo, std::nullopt);
    if (!fraction) return;
    float const window = scrollRect->Window().Size().x;
    float const furthest = std::max(scrollRect->Content()->Transform().Size().x - window, 0.f);
    // With a window of 400, content of 1000 and a slider of 900, a fraction of 0.5 gives 200 - 450
    // = -250. A fraction of 0 would give 200 and is held at 0, and 1 would give -700 and is held
    // at -600, so no empty space shows at either end.
    scrollRect->SetContentOffset(
        {std::clamp(window / 2 - slider->Transform().Size().x * *fraction, -furthest, 0.f), 0});
}

void LockedStageRewardTrack::UpdateText() {
    progressCount->SetText(TextFormatter::CommaFraction(currentProgress, maxProgress));
}

}
