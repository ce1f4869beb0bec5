/*
 * Shows the event's rewards as tiers on a mountain and moves the player's marker up as points come
 * in. BuildPath sizes the mountain to the number of tiers, and ShowMountain then fills it for a
 * given progress and cycle, both on first showing and when a new cycle begins. AnimateProgress
 * drives the climb: it stops at each tier for its reward, scrolls along, and passes on to the base
 * class's boxes and remaining rewards at the end. The sparkles run only while the marker is
 * climbing.
 */
#include "events/themedrooms/screens/ThemedEventPanel.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/scene/LayoutExtensions.h"
#include "engine/controls/ScrollView.h"
#include "events/collection/screens/CollectionEventInfoModal.h"
#include "events/screens/page/EventView.h"
#include "events/themedrooms/screens/ThemedEventTier.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/progress/TieredSlider.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<ThemedEventPanel> {
    using Self = ThemedEventPanel;
    using Base = EventWalletPanel;
    static constexpr std::string_view name = "ThemedEventPanel";
    static constexpr FieldList fields{
        Member<&Self::collectionMountain>,
        Member<&Self::scrollRect>,
        Member<&Self::fill>,
        Member<&Self::sparkles>,
        Member<&Self::avatarInstantiator>,
        Member<&Self::tierLinesTransform>,
        Member<&Self::progressOverlay>,
        Member<&Self::slopes>,
        Member<&Self::tierSpacing>,
    };
};
template struct Registered<ThemedEventPanel>;

EventKey<CollectionEventInfoModalData> const& ThemedEventPanel::InfoDialog() const {
    return EventKeys::ShowThemedEventInfoModal;
}

SceneObject& ThemedEventPanel::Marker() const { return avatarInstantiator->Owner(); }

void ThemedEventPanel::BuildPath() {
    AdjustMountainSize();
    // The avatar's prefab depends on the event. If none could be instantiated, the page goes on
    // without a picture.
    if (auto* const avatar = avatarInstantiator->Instantiate<UserAvatarDisplay>(view->GetEventSpecificPrefab("avatar")))
        avatar->InitializeForLocalUser();
    sparkles->SetActive(false);
}

// Foot and summit keep their room above and below the rewards.
void ThemedEventPanel::AdjustMountainSize() {
    RectTransform& mountain = scrollRect->Content()->Transform();
    // Has to be read before either height changes. If the mountain is 1000 high and the fill 800,
    // 200 is kept; six tiers at 150 then give a mountain of 900 and a fill of 700. The difference
    // survives, so running this again gives the same result.
    float const footAndSummit = mountain.SizeDelta().y - fill->Transform().SizeDelta().y;
    float const height = tierSpacing * static_cast<float>(evnt->GetCollectionRewardTiers().size());
    mountain.SetHeight(height);
    fill->Transform().SetHeight(height - footAndSummit);
    for (auto const& slope : slopes) slope->Transform().SetHeight(height);
}

void ThemedEventPanel::OnShown() {
    // The mountain is built from the progress already applied, before the base class carries on,
    // so that any later climb starts from the old position.
    ShowMountain(evnt->Progress()->AppliedProgress, evnt->Progress()->CurrentTierLoop);
    EventWalletPanel::OnShown();
}

void ThemedEventPanel::ShowMountain(int progress, int cycle) {
    // The tier lines hang under a parent of their own, apart from their markers, so they are
    // cleared separately. Otherwise those of the previous cycle would remain.
    TransformExtensions::DestroyAllChildren(*tierLinesTransform);
    collectionMountain->Initialize<ThemedEventTier>(
        progress, static_cast<int>(evnt->GetCollectionRewardTiers().size()), cycle,
        [this](ThemedEventTier& marker, int index, int itsCycle, int points) {
            InitializeTier(marker, index, itsCycle, points);
        },
        [this](ThemedEventTier& marker) { marker.SetLineParent(*tierLinesTransform); });
    // The slider only displays progress; the player must not be able to drag it.
    collectionMountain->SetInteractable(false);
    CheckCompleted();
    // Scrolling waits for the end of the frame, to give the markers just created time to be laid
    // out.
    Waiting::AtFrameEnd(*this, 1, [this] { ScrollTo(collectionMountain->SliderValue()); });
}

// A special reward that was won here stays on show.
void ThemedEventPanel::InitializeTier(ThemedEventTier& marker, int index, int cycle, int progress) {
    // An index outside the tiers throws here instead of reading past the end.
    auto const tier = evnt->GetCollectionRewardTiers().at(index);
    // Requirements depend on the cycle, so the same tier can ask for a different number of points
    // in a later round.
    int const points = tier.GetScaledRequirements(cycle);
    bool const reached = progress >= points;
    auto const special = tier.GetRepeatRewardOverride(cycle);
    // Reaching the tier is not enough: the item must also be recorded as coming from this very
    // event. Otherwise the tier shows its regular reward for the cycle.
    bool const wonHere =
        reached && special && Model::CosmeticItemSources::IsItemFromSource(special->ItemReference, evnt->Reference());
    // Excludes wonHere, as one needs the tier reached and the other not. Only a special reward
    // still ahead gets the special line.
    bool const promised = !reached && tier.IsInterestingSpecialReward(evnt->Row(), cycle);
    auto const& stages = evnt->AffectedStages();
    marker.Initialize({.Progress = points,
                       .Reward = wonHere ? special : tier.GetReward(evnt->Row(), cycle),
                       .StageReference = stages.empty() ? "" : stages.front().SpecificStageReference,
                       .Icon = evnt->CollectionPointIcon(),
                       .EventReference = evnt->Reference(),
                       .Cycle = cycle,
                       .SpecialLineTemplate = promised ? view->GetEventSpecificPrefab("special_line") : nullptr});
}

// Beyond the last reward, the sun reaches the summit.
void ThemedEventPanel::CheckCompleted() {
    int const total = collectionMountain->TotalProgress();
    RectTransform& sunlit = progressOverlay->Transform();
    // With no tiers both values could be 0, and the first check keeps that from counting as
    // completed.
    bool const completed = total > 0 && collectionMountain->Progress() >= total;
    // Raises the upper edge by one tier spacing when complete and puts it back to 0 otherwise, so
    // a new cycle starts with the summit in shade again.
    sunlit.SetOffsets(sunlit.OffsetMin(), {sunlit.OffsetMax().x, completed ? tierSpacing : 0});
}

void ThemedEventPanel::ScrollTo(float sliderValue) { scrollRect->SetVerticalPosition(sliderValue); }

void ThemedEventPanel::ToggleInput(bool on) {
    // Scrolling is locked together with the rest of the input, so the player cannot pull against
    // the automatic scroll.
    scrollRect->SetVertical(on);
    EventWalletPanel::ToggleInput(on);
}

void ThemedEventPanel::AnimateProgress() {
    SoundManager::PlaySound("mountain-climb");
    sparkles->SetActive(true);
    collectionMountain->AnimateProgress<ThemedEventTier>(
        playing.FinalPts, animationSpeedMultiplier,
        [this] {
            // The summit is lit before the boxes and remaining rewards appear, once the final
            // points are reached.
            CheckCompleted();
            ShowBoxesAndPostRewards();
        },
        [this](ThemedEventTier& tier, Callback const& resume) { OnTierReached(tier, resume); },
        [this](float value) { ScrollTo(value); });
}

// The climb is paused while this runs, and goes on only when resume is called. Each way out must
// therefore lead to it, including that of a tier without a reward.
void ThemedEventPanel::OnTierReached(ThemedEventTier& tier, Callback const& resume) {
    tier.SetCompletedState(false);
    sparkles->SetActive(false);
    if (!tier.Reward()) return resume();
    SoundManager::PlaySound("unlock");
    RewardAnimationSequencer::AnimateReward(
        tier.Reward()->ItemAmount(), playing.GrantedRewards, Ref(tier.RewardTransform()),
        WhileAlive(*this,
                   [this, resume] {
                       sparkles->SetActive(true);
                       resume();
                   }),
        [this, resume] { Waiting::After(*this, 0.5f, resume); }, animationSpeedMultiplier);
}

// A new round begins at the foot with no points; rebuilding also applies the rewards and
// requirements of that cycle.
void ThemedEventPanel::ShowNextCycle(int cycle) { ShowMountain(0, cycle); }
