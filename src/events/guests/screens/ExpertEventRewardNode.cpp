/*
 * Shows one reward tier as an item with either its amount or a tick, and plays the moment of its
 * grant. Initialize has to come first, because the bucket, the points and the animated reward are
 * read from the tier it copies.
 */
#include "events/guests/screens/ExpertEventRewardNode.h"

#include "rewards/ItemNames.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<View::ExpertEvent::ExpertEventRewardNode> {
    using Self = View::ExpertEvent::ExpertEventRewardNode;
    static constexpr std::string_view name = "ExpertEventRewardNode";
    static constexpr FieldList fields{
        Member<&Self::itemDisplay>,
        Member<&Self::rewardContainer>,
        Member<&Self::rewardAmountObject>,
        Member<&Self::checkMark>,
    };
};
template struct Registered<View::ExpertEvent::ExpertEventRewardNode>;

namespace View::ExpertEvent {

void ExpertEventRewardNode::Initialize(Model::CollectionRewardTier const& tier, bool alreadyEarned) {
    rewardTier = tier;
    itemDisplay->Initialize(tier.Reward, TextOfReward(tier));
    SetEarned(alreadyEarned);
}

void ExpertEventRewardNode::SetEarned(bool isEarned) {
    checkMark->SetActive(isEarned);
    rewardAmountObject->SetActive(!isEarned);
}

void ExpertEventRewardNode::AnimateRewardAndSetGranted(GrantedRewards& allGrantedRewards, Callback onComplete) {
    // A tier without a reward is finished at once, with no tick or sound, so that the caller's
    // sequence goes on.
    if (!rewardTier.Reward) return onComplete();
    SetEarned(true);
    SoundManager::PlaySound("unlock");
    // The pop is left out for a hidden node, but the flight still starts from its container.
    if (Owner().ActiveInHierarchy()) TweenHelper::PopForAttention(Owner(), 1.2f, 0.3f);
    RewardAnimationSequencer::AnimateReward(rewardTier.Reward->ItemAmount(), allGrantedRewards, rewardContainer,
                                            std::move(onComplete));
}

ItemAmountDisplay::Properties TextOfReward(Model::CollectionRewardTier const& tier) {
    // Without a reward the type is None. The formatter holds a copy of the type, so it does not
    // depend on the tier.
    auto const type = tier.Reward ? ItemStore::TypeOf(tier.Reward->ItemReference) : Model::Item::Types::None;
    return {.TextFormatter = [type](std::int64_t amount) { return TextFormatter::ItemAmount(type, amount); }};
}

}
