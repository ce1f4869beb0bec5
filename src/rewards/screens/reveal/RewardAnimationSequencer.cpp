/*
 * Turns one reward of a grant into a request that a scene can answer. AnimateReward picks the way
 * by item type; simple items and cards both end in ShowPartOf, which sends just their part of the
 * grant to the obtain-rewards view. Boxes are left to a callback, and dice go to DiceConsumer. The
 * views and post-reward animations are asked for through AskScene, which keeps a waiting queue
 * moving when no listener is there.
 */
#include "rewards/screens/reveal/RewardAnimationSequencer.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "events/dice/DiceConsumer.h"
#include "events/giftboxes/BoxPayloads.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"

namespace RewardAnimationSequencer {
namespace {
// With a listener, `otherwise` is not called here: finishing is then up to whoever receives
// `data`, which carries the same callback.
template <class Payload> void AskScene(EventKey<Payload> key, Payload const& data, Callback const& otherwise) {
    if (EventManager::Dispatcher().HasListener(key))
        EventManager::Trigger(key, data);
    else
        SafeInvoke(otherwise);
}

// It counts on from where the full grant is, so that nothing is counted up twice.
void ShowPartOf(GrantedRewards& fullGrant, GrantedRewards part, Ref<SceneObject> source, float speedMultiplier,
                Callback onComplete) {
    part.InheritAnimatedRewardsTracker(fullGrant);
    // This is one part of a grant, so the view is told to leave out the post-reward animations.
    // PlayPostAnimations asks for those with the whole grant.
    ShowObtainRewardsView({.GrantedRewards = std::move(part),
                           .OnClose = std::move(onComplete),
                           .CurrencyLayoutRect = std::move(source),
                           .SuppressPostRewardAnims = true,
                           .AnimationSpeedMultiplier = speedMultiplier});
}
}

void ShowObtainRewardsView(View::ObtainRewardsViewData const& data) {
    AskScene(EventKeys::ShowObtainRewardsView, data, data.OnClose);
}

void ShowBoxOpenView(BoxOpenViewData const& data) { AskScene(EventKeys::ShowBoxOpenView, data, data.OnClose); }

void AnimateReward(std::optional<Model::ItemAmount> const& reward, GrantedRewards& fullGrant, Ref<SceneObject> source,
                   Callback onComplete, Callback onGiftBox, float speedMultiplier) {
    using enum Model::Item::Types;
    // No reward counts as None and lands in the default case, which completes at once. A type
    // without a case does the same, so the step still ends.
    switch (reward ? ItemStore::TypeOf(reward->ItemReference) : None) {
    case Currency:
    case PowerUp:
    case Expert:
    case Cosmetic: AnimateSimpleItem(*reward, fullGrant, source, speedMultiplier, onComplete); break;
    // Without `onGiftBox` the box is passed over here. RewardItemAnimationSequencer relies on that
    // and opens all boxes in one later step.
    case GiftBox: SafeInvoke(onGiftBox ? onGiftBox : onComplete); break;
    case RandomCard: AnimateRandomCardReward(*reward, fullGrant, source, onComplete); break;
    case Dice: ConsumeDiceAndShowRollModal(onComplete); break;
    default: SafeInvoke(onComplete);
    }
}

void AnimateSimpleItem(Model::ItemAmount const& reward, GrantedRewards& fullGrant, Ref<SceneObject> source,
                       float speedMultiplier, Callback onComplete) {
    ShowPartOf(fullGrant, GrantedRewards(reward), source, speedMultiplier, std::move(onComplete));
}

void AnimateRandomCardReward(Model::ItemAmount const& reward, GrantedRewards& fullGrant, Ref<SceneObject> source,
                             Callback onComplete) {
    // The full grant counts its cards before any is taken out.
    fullGrant.PrepareForAnimations();
    GrantedRewards part(reward);
    // Popping makes rewards with the same reference share the cards out: amounts of 2 and 3 take
    // two cards first, then three of those left.
    part.RandomCardRewards.AddRewards(
        reward.ItemReference, fullGrant.RandomCardRewards.PopMultipleAtReference(reward.ItemReference, reward.Amount));
    ShowPartOf(fullGrant, std::move(part), source, 1, std::move(onComplete));
}

void ConsumeDiceAndShowRollModal(Callback onComplete) {
    DiceConsumer::ConsumeDiceAndShowRollModal(*Quizora::User, std::move(onComplete));
}

void PlayPostAnimations(GrantedRewards const& fullGrant, Callback onComplete, std::function<void(bool)> doBefore) {
    // `onComplete` is copied into the payload and not moved, because the fallback needs it as
    // well.
    AskScene(EventKeys::ShowPostRewardAnimations, {fullGrant, onComplete, std::move(doBefore)}, onComplete);
}

void AnimatePostGiftBox() {
    EventManager::Trigger(EventKeys::BoxOpenViewComplete);
    FTUEManager::Trigger(Model::FTUE::Trigger::GiftBoxModalDismiss, *Quizora::User,
                         PlayerStats::GetUserInstance()->GameCount);
}

void ShowBoxesAndPostRewards(GrantedRewards const& fullGrant, Callback onComplete) {
    // Just one branch runs and takes `onComplete`. The box view gets the whole grant, not only its
    // boxes, since the rest is still to be shown after them.
    if (fullGrant.GiftBoxRewards.empty())
        PlayPostAnimations(fullGrant, std::move(onComplete));
    else
        ShowBoxOpenView({.GrantedRewards = fullGrant, .OnClose = std::move(onComplete)});
}
}
