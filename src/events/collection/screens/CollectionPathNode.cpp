/*
 * Shows one tier of the path: how far its ribbon is covered, its reward and the points it asks
 * for. Initialize sets all of this for one cycle and keeps the reward, on which SetReached and
 * AnimateRewards depend, so it has to run before them. A tier may have no reward in a cycle; its
 * info section then stays hidden while the ribbon and the node's icon still show progress.
 */
#include "events/collection/screens/CollectionPathNode.h"

#include "lobby/experts/screens/cards/ExpertMenuIconDisplay.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<CollectionPathNode> {
    using Self = CollectionPathNode;
    using Base = CatMullRom;
    static constexpr std::string_view name = "CollectionPathNode";
    static constexpr FieldList fields{
        Member<&Self::normalBubbleSprite>,
        Member<&Self::specialBubbleSprite>,
        Member<&Self::eventIcon>,
        Member<&Self::nodeIcon>,
        Member<&Self::backgroundBubbleIcon>,
        Member<&Self::rewardAmount>,
        Member<&Self::pointAmount>,
        Member<&Self::content>,
        Member<&Self::rewardContainer>,
        Member<&Self::nodeInfoSection>,
        Member<&Self::specialParticles>,
    };
};
template struct Registered<CollectionPathNode>;

void CollectionPathNode::Initialize(LiveCollectionEvent const& event, Model::CollectionRewardTier const& tier,
                                    int cycle, float covered) {
    bucket = tier.Bucket;
    displayedReward = tier.GetReward(event.Row(), cycle);
    // Set before the return below, since a node without a reward still carries part of the way.
    SetFill(covered);
    if (!displayedReward) return;

    bool const special = tier.IsInterestingSpecialReward(event.Row(), cycle);
    backgroundBubbleIcon->SetSprite(special ? specialBubbleSprite : normalBubbleSprite);
    specialParticles->SetActive(special);
    eventIcon->SetSprite(event.CollectionPointIcon());
    pointAmount->SetText(TextFormatter::Cash(tier.GetScaledRequirements(cycle)));
    // A single item shows no number; an amount of 5 is written out.
    rewardAmount->SetText(displayedReward->Amount() > 1 ? TextFormatter::Cash(displayedReward->Amount()) : "");
    ExpertMenuIconDisplay::LetExpertTellAboutHimself(ItemIconHelper::Instance().SetIcon(
        *rewardContainer, ItemIconHelper::GetEventRewardIconDescriptor(*displayedReward)));
}

// The reward and its points are hidden once the node is reached, and also when the cycle has no
// reward here.
void CollectionPathNode::SetReached(bool reached) {
    nodeInfoSection->SetActive(displayedReward && !reached);
    nodeIcon->SetTint(reached ? FillColor() : Color{1, 1, 1, 1});
}

void CollectionPathNode::AnimateRewards(GrantedRewards& granted, float speedMultiplier, Callback onComplete) {
    nodeIcon->SetTint(FillColor());
    // The walk along the path goes on from onComplete, so it must be called here too.
    if (!displayedReward) return onComplete();
    SoundManager::PlaySound("unlock");
    TweenHelper::PopForAttention(*nodeInfoSection, 1.2f, 0.3f * speedMultiplier);
    RewardAnimationSequencer::AnimateReward(displayedReward->ItemAmount(), granted, rewardContainer->Owner(),
                                            std::move(onComplete), {}, speedMultiplier);
}
