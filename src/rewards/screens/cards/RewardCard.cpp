/*
 * Fills one reward card from an item reference: frame colours, ribbon and art, then a count that
 * is set or animated separately. InitializeCardInfo has to run before the count is written, since
 * it records whether the item is a currency and CountText formats accordingly. A card can be
 * filled again and again; each time the old art and any running count are removed first. The flip
 * methods drive the animator by two opposing triggers.
 */
#include "rewards/screens/cards/RewardCard.h"

#include "events/EventService.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/experts/screens/cards/ExpertItem.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/cards/CollectionPointRewardCard.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<View::RewardCard> {
    using Self = View::RewardCard;
    static constexpr std::string_view name = "RewardCard";
    static constexpr FieldList fields{
        Field{"insideFrameColors", &Self::insideFrameColorDictionary},
        Field{"outsideFrameColors", &Self::outsideFrameColorDictionary},
        Member<&Self::cardInstantiator>,
        Member<&Self::expertInstantiator>,
        Member<&Self::insideFrameImage>,
        Member<&Self::outsideFrameImage>,
        Member<&Self::ribbonText>,
        Member<&Self::newCardCountText>,
        Member<&Self::bonusBadge>,
        Member<&Self::cardAnimator, Optional>,
    };
};
template struct Registered<View::RewardCard>;

namespace View {
std::string_view RewardCard::ColorKeyOf(Model::Item const& item) {
    using enum Model::Item::Types;
    // These types get the same colours whatever their rarity. Others go by rarity, so an epic
    // power-up looks up "Epic" and an unknown item "None"; both colour tables are asked for the
    // same key.
    switch (item.Type) {
    case Currency:
    case UserStat:
    case CollectionPoint:
    case Cosmetic:
    case EventPoint: return "Currency";
    default: return NameOf(item.Rarity);
    }
}

void RewardCard::InitializeCardInfo(std::string const& itemReference) {
    // A count still running for the previous item would go on writing into the text.
    CancelAllRunningTweens();
    // The old art may sit in either instantiator, depending on the previous item's type, so both
    // are emptied.
    cardInstantiator->DestroyObject();
    expertInstantiator->DestroyObject();

    auto const row = ItemStore::Get(itemReference);
    Model::Item const item = row ? *row : Model::Item{};
    insideFrameImage->SetTint(insideFrameColorDictionary->Get(ColorKeyOf(item)));
    outsideFrameImage->SetTint(outsideFrameColorDictionary->Get(ColorKeyOf(item)));
    // Set before the early return, so that an unknown item doesn't keep the previous item's
    // format.
    countsMoney = item.Type == Model::Item::Types::Currency;
    if (!row) return ribbonText->SetText("");

    ribbonText->SetText(item.Rarity == Model::Item::Rarities::None
                            ? ItemNameHelper::GetItemName(item)
                            : ItemNameHelper::GetLocalizedRarityString(item.Rarity));
    ShowArt(item);
}

// What has no art of its own for cards shows its icon.
void RewardCard::ShowArt(Model::Item const& item) {
    using enum Model::Item::Types;
    // Experts use an instantiator of their own, so they leave before the dictionary lookup.
    if (item.Type == Expert) return ShowExpert(item.Reference);
    if (item.Type == CollectionPoint) {
        auto const event = EventService::GetMostRecentEventWithPointType(item.Reference);
        cardInstantiator->InstantiateByDictionary<CollectionPointRewardCard>("collection_point")
            ->Initialize(event ? event->CollectionPointIcon() : nullptr);
        return;
    }
    // Every win streak voucher shares one piece of art, whatever its reference.
    std::string const key = item.Type == PremiumWinStreakVoucher ? "premium_win_streak_voucher" : item.Reference;
    if (!cardInstantiator->InstantiateByDictionary(key))
        ItemIconHelper::Instance().SetIcon(*cardInstantiator, ItemIconDescriptor(item.Reference));
}

void RewardCard::ShowExpert(std::string const& expertReference) {
    auto const expert = ExpertStore::Get(expertReference);
    // For an unknown expert the art stays empty.
    if (expert) expertInstantiator->Instantiate<View::ExpertItem>()->Initialize(expert->SpriteInfo);
}

std::string RewardCard::CountText(std::int64_t count) const {
    std::string const number = TextFormatter::Commas(count);
    return countsMoney ? number : TextFormatter::LeadingMult(number);
}

void RewardCard::SetNewCardCountText(std::int64_t count) { newCardCountText->SetText(CountText(count)); }

void RewardCard::AnimateCountText(int from, int to) {
    // Two tweens on one text would overwrite each other.
    CancelAllRunningTweens();
    countTween = TweenHelper::TweenCount(*newCardCountText, from, to, 0.45f,
                                         [this](std::int64_t count) { return CountText(count); });
}

void RewardCard::PlayCardFlipAnimation(Callback onComplete) {
    // Without an animator, or on an inactive object, no flip can play. The callback still comes at
    // once, so a caller waiting to turn the next card isn't held up.
    if (!cardAnimator || !Owner().ActiveInHierarchy()) {
        SafeInvoke(onComplete);
        return;
    }
    // An animator trigger stays set until a transition uses it, so a leftover skip could cut this
    // flip short.
    cardAnimator->ResetTrigger("SkipCardFlipTrigger");
    cardAnimator->SetTrigger("CardFlipTrigger");
    Waiting::After(*this, 0.1, [onComplete] { SafeInvoke(onComplete); });
}

void RewardCard::SkipCardFlipAnimation() {
    if (!cardAnimator) return;
    cardAnimator->ResetTrigger("CardFlipTrigger");
    cardAnimator->SetTrigger("SkipCardFlipTrigger");
}
}
