/*
 * Draws one point of the path, either as a stone or as a milestone with a prize, and plays its
 * change to completed. Initialize puts the parts into their resting state for an index, so the
 * same node can serve one point after another. PlayNodeCompletedAnimation picks its transition by
 * whether the milestone object is active, which Initialize decides, and returns the seconds that
 * the caller should wait.
 */
#include "events/dice/screens/DiceRewardPathNode.h"

#include "engine/graphics/CanvasGroup.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/animators/GlowBurstEffectAnimator.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<DiceRewardPathNode> {
    using Self = DiceRewardPathNode;
    static constexpr std::string_view name = "DiceRewardPathNode";
    static constexpr FieldList fields{
        Member<&Self::leftPathway>,   Member<&Self::rightPathway>,    Member<&Self::steppingStone>,
        Member<&Self::stoneFill>,     Member<&Self::milestone>,       Member<&Self::milestoneFill>,
        Member<&Self::rewardDisplay>, Member<&Self::rewardCheckmark>, Member<&Self::darkOverlay>,
        Member<&Self::glowBurst>,
    };
};
template struct Registered<DiceRewardPathNode>;

// Full, as it was before its animation and is after it.
static void Show(CanvasGroup& part, bool on) {
    part.Owner().SetActive(on);
    // Alpha and scale are reset even for a part that is switched off, so a half-played tween
    // leaves no trace in the next use.
    part.SetAlpha(1);
    part.Transform().SetScale({1, 1});
}

void DiceRewardPathNode::Initialize(Model::DiceEvent const& event, int newIndex, Model::DiceEventRewards const* reward,
                                    bool completed) {
    // A reused node may still be filling its stone; that tween would go on writing alpha and scale
    // over the reset below.
    Tweens::CancelAllOf(stoneFill->Owner());
    index = newIndex;
    leftPathway->SetActive(index > 0);
    // With a last threshold of 30, node 29 still has a pathway to its right and node 30 has none.
    rightPathway->SetActive(index < event.MaxTierReward()->PointsThreshold || index == 0);
    steppingStone->SetActive(!reward);
    milestone->SetActive(reward != nullptr);
    milestoneFill->SetActive(completed);
    for (CanvasGroup* const part : {stoneFill.Get(), rewardCheckmark.Get(), darkOverlay.Get()}) Show(*part, completed);
    if (reward) ShowPrize(*rewardDisplay, event, *reward);
}

void DiceRewardPathNode::ShowPrize(ItemAmountDisplay& display, Model::DiceEvent const& event,
                                   Model::DiceEventRewards const& tier) {
    bool const wonHere = Model::CosmeticItemSources::IsItemFromSource(tier.Rewards.ItemReference, event.Reference);
    display.Initialize(tier.Rewards, {.HideAmountTextIfOneOrLess = true, .ReplaceByAlt = !wonHere});
}

float DiceRewardPathNode::PlayNodeCompletedAnimation() {
    SoundManager::PlaySound(milestone->ActiveSelf() ? "unlock" : "dice-step");
    return milestone->ActiveSelf() ? PlayMilestoneTransition() : PlaySteppingStoneTransition();
}

// The player walks on while it still settles.
float DiceRewardPathNode::PlaySteppingStoneTransition() {
    Show(*stoneFill, true);
    Tweens::Value(stoneFill->Owner(), 0, 1, 0.6f, [this](float t) {
        // Rises from 1 to 2 at t = 0.5 and falls back to 1; t = 0.25 gives 1.5. OutExpo hurries t
        // along, so the peak comes early in the 0.6 s.
        float const swelling = 1 + std::min(t, 1 - t) * 2;
        stoneFill->SetAlpha(t);
        stoneFill->Transform().SetScale({swelling, swelling});
    })->SetEase(Ease::OutExpo);
    return 0.28f;
}

float DiceRewardPathNode::PlayMilestoneTransition() {
    constexpr float flash = 0.3f, tick = 0.25f, dusk = 0.3f;
    milestoneFill->SetActive(true);
    TweenHelper::PopForAttention(*milestoneFill, 1.3f, flash);
    glowBurst->PlayBurstAnimation({});
    // Both waits count from this moment, not from each other: the checkmark comes at 0.3 s, the
    // overlay at 0.55 s, and the returned total is 0.85 s.
    Waiting::After(*this, flash, [this] {
        Show(*rewardCheckmark, true);
        TweenHelper::PopAndFadeInImage(*rewardCheckmark, 1.3f, tick).SetEase(Ease::OutSine);
    });
    Waiting::After(*this, flash + tick, [this] {
        Show(*darkOverlay, true);
        TweenHelper::Alpha(*darkOverlay, 1, 0, dusk);
    });
    return flash + tick + dusk;
}
