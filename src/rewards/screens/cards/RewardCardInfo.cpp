/*
 * Presents one won item: PlayCardAnimation stores the amounts, fills the card and its counter, and
 * then starts with the intro, with the reveal or at the end state. The intro leads to the reveal
 * through an animation event, and the reveal runs a queue that adds the bonus, counts up what the
 * player owns and then completes. The counts before and after the grant are worked out while the
 * card is filled, from holdings that already include the grant. The card object is used again for
 * later items, so counters, tweens and waits are cleared before each one.
 */
#include "rewards/screens/cards/RewardCardInfo.h"

#include "core/numbers/Numbers.h"
#include "core/scene/ImageElementExtensions.h"
#include "core/scheduling/GroupLock.h"
#include "engine/controls/Slider.h"
#include "events/EventService.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/records/EquippableItem.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/animators/AnimationEventCallBack.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<RewardCardInfo> {
    using Self = RewardCardInfo;
    static constexpr std::string_view name = "RewardCardInfo";
    static constexpr FieldList fields{
        Field{"rarityColors", &Self::rarityColorDictionary},
        Field{"cardTypeSprites", &Self::cardTypeSpriteDictionary},
        Member<&Self::lifelineIconInstantiator>,
        Member<&Self::cardAnimator>,
        Member<&Self::cardAnimatorCallBack>,
        Member<&Self::cardTypeImage>,
        Member<&Self::sliderFillImage>,
        Member<&Self::sliderUpgradeColor>,
        Member<&Self::lifelineCountLabel>,
        Member<&Self::expertCountLabel>,
        Member<&Self::currencyCountLabel>,
        Member<&Self::cardNameText>,
        Member<&Self::cardTypeText>,
        Member<&Self::cardCounterObject>,
        Member<&Self::lifelineObject>,
        Member<&Self::expertCardSlider>,
        Member<&Self::newExpertBadge>,
        Member<&Self::confetti>,
        Member<&Self::rewardCard>,
        Member<&Self::lights>,
    };
    // The two methods are exposed under these names, and nothing in this class calls them
    // directly. Renaming one means keeping its string in step with whatever refers to it.
    static constexpr FieldList operations{
        Operation{"BuildSuspense", &Self::BuildSuspense},
        Operation{"TurnFaceUp", &Self::TurnFaceUp},
    };
};
template struct Registered<RewardCardInfo>;

void RewardCardInfo::OnEnable() {
    // The link from intro to reveal: when the intro's event arrives, the reveal begins. Other
    // event values are ignored. OnDisable removes the listener, so enabling the card again doesn't
    // add a second one.
    clipListener = cardAnimatorCallBack->OnAnimationEvent.Add(*this, [this](int value) {
        if (value == CARD_ANIMATOR_CARD_INTRO_CALLBACK) TriggerCardRevealAnimation();
    });
}

void RewardCardInfo::OnDisable() { cardAnimatorCallBack->OnAnimationEvent.Remove(clipListener); }

// Added in 64 bits, then clamped to int.
int RewardCardInfo::TotalEarnedCount() const { return Clamped<int>(std::int64_t{baseItemCount} + bonusItemCount); }

void RewardCardInfo::PlayCardAnimation(Model::User const& user, std::string itemReference, int baseCount,
                                       int bonusCount, int leftToAnimate, AnimationType type, Callback onComplete,
                                       float speedMultiplier) {
    // These four fields must be set before InitializeCardInfo, which works out the counters from
    // them.
    itemRef = std::move(itemReference);
    baseItemCount = baseCount;
    bonusItemCount = bonusCount;
    leftToAnimateCount = leftToAnimate;
    // Ends the previous card's waits and tweens before the new callback is stored, so that old
    // steps can't complete the new card.
    ResetCardCounters();
    InitializeCardInfo(user);
    cardAnimationOnComplete = std::move(onComplete);
    // The multiplier stretches time, so the animator gets its inverse: 2 plays at half speed, 0.5
    // at double. Zero or less means normal speed and avoids dividing by zero.
    cardAnimator->SetSpeed(speedMultiplier > 0 ? 1 / speedMultiplier : 1);

    switch (type) {
    case AnimationType::Full: return TriggerCardIntroAnimation();
    case AnimationType::SkipIntro: return TriggerCardRevealAnimation();
    case AnimationType::SkipAll: return SkipCardRevealAnimation();
    }
}

// Hides every counter; filling the card then shows only the one that suits the item's type.
void RewardCardInfo::ResetCardCounters() {
    cardCounterObject->SetActive(false);
    lifelineObject->SetActive(false);
    expertCardSlider->Owner().SetActive(false);
    confetti->SetActive(false);
    rewardCard->ShowBonusBadge(false);
    StopAnimations();
}

void RewardCardInfo::StopAnimations() {
    curRunningCountTweens.Cancel();
    sliderTween.Cancel();
    Waiting::EndAllOf(*this);
}

// A card may be skipped and the next one begun within one frame: only the last request counts.
void RewardCardInfo::Fire(std::string_view trigger) {
    // Clears all three triggers, the wanted one included, before setting it. A trigger that hasn't
    // been used yet would otherwise fire later and pull the animator into the wrong state.
    for (std::string_view const other : {"CardIntro", "CardReveal", "CardRevealSkip"})
        cardAnimator->ResetTrigger(other);
    cardAnimator->SetTrigger(trigger);
}

void RewardCardInfo::InitializeCardInfo(Model::User const& user) {
    StopAnimations();
    rewardCard->InitializeCardInfo(itemRef);
    lifelineIconInstantiator->DestroyObject();
    auto const item = ItemStore::Get(itemRef);
    SetRewardCardInitializationInfo(item ? *item : Model::Item{}, user);
    // Only the base amount at first; the bonus is added later, by the reveal or by the skip.
    rewardCard->SetNewCardCountText(baseItemCount);
    SoundManager::PlaySound("Giftbox_CardRevealed");
}

void RewardCardInfo::SetRewardCardInitializationInfo(Model::Item const& item, Model::User const& user) {
    earnedItemType = item.Type;
    // Reset because the previous item's values are still here. Types without a branch below keep
    // both counts at 0, so no count-up plays for them.
    earnedItemCountBeforeGrant = earnedItemCountAfterGrant = 0;
    earnedExpertIsNew = false;
    // Epic and Legendary. The animator gets the flag now, and TurnFaceUp reads it later for
    // confetti and sound.
    precious = item.Rarity >= Model::Item::Rarities::Epic;
    cardAnimator->SetBool("Precious", precious);
    cardNameText->SetText(item.Reference.empty() ? "" : ItemNameHelper::GetItemName(item));
    cardTypeText->Owner().SetActive(false);
    Color const light = rarityColorDictionary->Get(NameOf(item.Rarity));
    // Takes the rarity's colour but keeps each light's own transparency.
    for (auto const& graphic : lights) graphic->SetTint(light.WithAlpha(graphic->Tint().a));

    using enum Model::Item::Types;
    switch (item.Type) {
    case Currency:
        // The quantity already holds the grant, so what is left to animate is taken off. With 130
        // owned, 30 left and a card of 10, the counter goes from 100 to 110, and the later cards
        // cover the rest.
        CountFrom(PlayerItemStore::GetQuantity(itemRef) - leftToAnimateCount);
        ShowCurrencyCounter(cardTypeSpriteDictionary->Get(itemRef));
        break;
    case CollectionPoint: ShowCollectionPoints(); break;
    case PowerUp:
        ShowTypeLine(item, ItemNameHelper::GetItemTypeName(PowerUp));
        ShowPowerUpCounter();
        break;
    case Expert:
        ShowTypeLine(item, ItemNameHelper::GetItemTypeName(Expert));
        // Without a record of the player's expert there is neither slider nor tutorial.
        if (auto const expert = PlayerExpertStore::Get(itemRef)) {
            ShowExpertProgress(*expert, user);
            TriggerExpertTutorials(*expert, user);
        }
        break;
    case Cosmetic:
        // A cosmetic goes from 0 to 1, since it is owned once.
        earnedItemCountAfterGrant = 1;
        if (auto const cosmetic = EquippableItemStore::Get(itemRef)) ShowTypeLine(item, cosmetic->SlotTranslation());
        break;
    default: break;
    }
}

// Both ends of the count-up are set here, so the start must already leave out the items not yet
// shown.
void RewardCardInfo::CountFrom(std::int64_t before) {
    earnedItemCountBeforeGrant = before;
    earnedItemCountAfterGrant = before + TotalEarnedCount();
}

void RewardCardInfo::ShowTypeLine(Model::Item const& item, std::string const& kind) {
    cardTypeText->Owner().SetActive(true);
    cardTypeText->SetTint(rarityColorDictionary->Get(NameOf(item.Rarity)));
    cardTypeText->SetText(TranslationStore::Format("cardinfo.cardTypeText",
                                                   {ItemNameHelper::GetLocalizedRarityString(item.Rarity), kind}));
}

void RewardCardInfo::ShowCurrencyCounter(std::shared_ptr<Sprite const> icon) {
    cardCounterObject->SetActive(true);
    ImageExtensions::SetSpriteHideIfNull(*cardTypeImage, std::move(icon));
    ShowOwnedCount(earnedItemCountBeforeGrant);
}

void RewardCardInfo::ShowCollectionPoints() {
    auto const event = EventService::GetMostRecentEventWithPointType(itemRef);
    // A base amount above 1 asks the event for the plural name.
    cardNameText->SetText(event ? event->GetCollectionPointNameInGiftbox(baseItemCount > 1) : "");
    // The event works out the amount before the grant, and it is never taken below 0. Without an
    // event the name is empty, the count starts at 0 and the icon is hidden.
    CountFrom(event ? std::max<std::int64_t>(0, event->ResultsWalletAmount(leftToAnimateCount)) : 0);
    ShowCurrencyCounter(event ? event->CollectionPointIcon() : nullptr);
}

void RewardCardInfo::ShowPowerUpCounter() {
    CountFrom(PlayerItemStore::GetQuantity(itemRef) - leftToAnimateCount);
    lifelineObject->SetActive(true);
    ItemIconHelper::Instance().SetIcon(*lifelineIconInstantiator, ItemIconDescriptor(itemRef));
    ShowOwnedCount(earnedItemCountBeforeGrant);
}

// The first card of an expert has become the expert, and is not among those that the player holds.
void RewardCardInfo::ShowExpertProgress(Model::PlayerExpert const& expert, Model::User const& user) {
    std::int64_t const owned = PlayerItemStore::GetQuantity(itemRef);
    // These fields come before InitExpertCount below, which reads them for both the text and the
    // slider.
    earnedExpertIsMaxLevel = expert.IsMaxLevel();
    earnedExpertMaxQuantity = earnedExpertIsMaxLevel ? 0 : expert.UpgradeCost().Amount(itemRef);
    // Example: three cards of a new expert leave 2 in the player's hands, which is 3 - 1, so it is
    // new. The count goes from 0 to 3, less the one that became the expert: 2. With 7 owned and 3
    // to show it is no new expert, and the count goes from 4 to 7.
    earnedExpertIsNew = owned == leftToAnimateCount - 1;
    CountFrom(std::max<std::int64_t>(0, owned - leftToAnimateCount));
    if (earnedExpertIsNew) --earnedItemCountAfterGrant;

    expertCardSlider->Owner().SetActive(true);
    newExpertBadge->SetActive(earnedExpertIsNew);
    // At the top level there is no upgrade cost, so the slider runs to 1 and ExpertSliderValue
    // returns 1: a full bar.
    expertCardSlider->SetMax(earnedExpertIsMaxLevel ? 1 : static_cast<float>(earnedExpertMaxQuantity));
    InitExpertCount(earnedItemCountBeforeGrant);
    // The upgrade colour marks an expert that is at the top level or can be upgraded now.
    sliderFillImage->SetTint(earnedExpertIsMaxLevel || expert.CanUpgrade(user) ? sliderUpgradeColor : Color{});
}

void RewardCardInfo::TriggerExpertTutorials(Model::PlayerExpert const& expert, Model::User const& user) const {
    using Trigger = Model::FTUE::Trigger;
    std::int64_t const owned = PlayerItemStore::GetQuantity(itemRef);
    // Looks at the state after the grant: a single expert at the lowest level with no spare cards
    // is the player's first. Any spare card counts as a duplicate instead, so at most one of these
    // two triggers goes out.
    if (PlayerExpertStore::All().size() == 1 && expert.IsMinLevel() && owned == 0)
        FTUEManager::Trigger(Trigger::FirstExpertEarned, user);
    else if (owned > 0)
        FTUEManager::Trigger(Trigger::FirstDuplicateExpert, user);
    if (itemRef == "expert_mirel_tavisk") FTUEManager::Trigger(Trigger::MirelGranted, user);
    // Checked separately from the triggers above, so one card may set off several.
    if (expert.HasCardsToUpgrade(user)) FTUEManager::Trigger(Trigger::FirstExpertUpgradePossible, user);
}

void RewardCardInfo::InitExpertCount(std::int64_t count) {
    ShowOwnedCount(count);
    expertCardSlider->SetValue(ExpertSliderValue(count));
}

float RewardCardInfo::ExpertSliderValue(std::int64_t count) const {
    // Held at the number of cards needed: 12 cards towards 10 put the slider at 10, while the text
    // is given the full 12.
    return earnedExpertIsMaxLevel ? 1 : static_cast<float>(std::min<std::int64_t>(count, earnedExpertMaxQuantity));
}

LabelBadge* RewardCardInfo::Counter() const {
    using enum Model::Item::Types;
    // Has to agree with ShowOwnedCount on which label belongs to which type, since the count-up
    // scales this label while the other method writes the text. Null means that the type has no
    // counter.
    switch (earnedItemType) {
    case Currency:
    case CollectionPoint:
    case Cosmetic: return currencyCountLabel.Get();
    case PowerUp: return lifelineCountLabel.Get();
    case Expert: return expertCountLabel.Get();
    default: return nullptr;
    }
}

void RewardCardInfo::ShowOwnedCount(std::int64_t count) {
    auto const expertText = [&] {
        // The top level comes first, then a new expert; only otherwise is progress shown as a
        // fraction.
        if (earnedExpertIsMaxLevel) return TranslationStore::GetText("expert.max");
        if (earnedExpertIsNew) return TranslationStore::GetText("reward_info_card.new_expert");
        return TextFormatter::Fraction(Clamped<int>(count), earnedExpertMaxQuantity);
    };
    if (earnedItemType == Model::Item::Types::Expert)
        expertCountLabel->UpdateText(expertText());
    else if (earnedItemType == Model::Item::Types::PowerUp)
        lifelineCountLabel->UpdateText(std::to_string(count));
    else
        currencyCountLabel->UpdateText(TextFormatter::Commas(count));
}

// Only starts the intro. The reveal follows from the animation event that OnEnable listens for,
// not from a timer here.
void RewardCardInfo::TriggerCardIntroAnimation() { Fire("CardIntro"); }

void RewardCardInfo::BuildSuspense() { SoundManager::PlaySound("card-suspense"); }

void RewardCardInfo::TurnFaceUp() {
    // A new expert celebrates even when its rarity is low.
    bool const celebrates = precious || earnedExpertIsNew;
    confetti->SetActive(celebrates);
    SoundManager::PlaySound(celebrates ? "goal" : "card-turn");
}

void RewardCardInfo::TriggerCardRevealAnimation() {
    // Ends the waits and tweens of an earlier run, so two sequences don't work on the same card.
    StopAnimations();
    Fire("CardReveal");
    ActionQueue queue(*this);
    queue.EnqueueDelay(*this, 0.9f);
    // The second function is the condition: without a bonus the step is left out. Each step gets a
    // resume callback and has to invoke it on every path, or the card never completes.
    queue.Enqueue([this](Callback resume) { PlayBonusAmountAnimation(resume); }, [this] { return bonusItemCount > 0; });
    queue.Enqueue([this](Callback resume) { PlayOwnedQuantityCountUpAnimation(resume, true); });
    // Comes last, since completing lets the caller go on to the next card.
    queue.EnqueueImmediateConsuming([this] { Complete(); });
    queue.Start();
}

void RewardCardInfo::SkipCardRevealAnimation() {
    StopAnimations();
    Fire("CardRevealSkip");
    if (bonusItemCount > 0) SkipBonusAmountAnimation();
    // Without animation each path calls back at once, so the card is complete before this method
    // returns. The caller may begin the next card within the same frame.
    PlayOwnedQuantityCountUpAnimation([this] { Complete(); }, false);
}

void RewardCardInfo::PlayBonusAmountAnimation(Callback onComplete) {
    ActionQueue queue(*this);
    queue.EnqueueDelay(*this, 0.15f);
    queue.EnqueueImmediateConsuming([this] { rewardCard->ShowBonusBadge(true); });
    queue.EnqueueDelay(*this, 0.3f);
    queue.EnqueueImmediateConsuming([this, onComplete] {
        // The callback follows directly after the tween is started, not when it ends, so the owned
        // count rises together with the number on the card.
        rewardCard->AnimateCountText(baseItemCount, TotalEarnedCount());
        SafeInvoke(onComplete);
    });
    queue.Start();
}

void RewardCardInfo::SkipBonusAmountAnimation() {
    rewardCard->ShowBonusBadge(true);
    // Cancel before setting the total, or a running tween would overwrite it.
    rewardCard->CancelAllRunningTweens();
    rewardCard->SetNewCardCountText(TotalEarnedCount());
}

void RewardCardInfo::PlayOwnedQuantityCountUpAnimation(Callback onComplete, bool animate) {
    LabelBadge const* const counter = Counter();
    std::int64_t const after = earnedItemCountAfterGrant;
    bool const expert = earnedItemType == Model::Item::Types::Expert;
    // A growing tween that was cancelled midway may leave the label enlarged.
    if (counter) counter->LabelObject()->Transform().SetScale({1, 1});
    // There may be nothing to count: a single card of a new expert becomes the expert itself, so
    // the count goes from 0 to 0.
    if (!counter || earnedItemCountBeforeGrant == after) {
        SafeInvoke(onComplete);
        return;
    }
    if (!animate) {
        // For an expert the slider has to move along with the text.
        expert ? InitExpertCount(after) : ShowOwnedCount(after);
        SafeInvoke(onComplete);
        return;
    }

    // The text tween takes one key and an expert's slider another, so that onComplete waits for
    // both.
    GroupLock lock([onComplete] { SafeInvoke(onComplete); });
    // Power-up labels grow by 20 percent, the others by 7.
    float const growth = earnedItemType == Model::Item::Types::PowerUp ? 1.2f : 1.07f;
    // Kept in a field so that StopAnimations can cancel it, as it does with the slider's tween.
    curRunningCountTweens = TweenHelper::GrowAndTweenText(
        *counter->LabelObject(), [this](std::int64_t count) { ShowOwnedCount(count); }, earnedItemCountBeforeGrant,
        after, {growth, growth}, 0.5f, lock.GetNewKey());
    if (expert)
        sliderTween =
            TweenHelper::TweenSlider(*expertCardSlider, expertCardSlider->Value(), ExpertSliderValue(after), 0.35f)
                ->SetEase(Ease::InOutCirc)
                .SetOnComplete(lock.GetNewKey());
}
