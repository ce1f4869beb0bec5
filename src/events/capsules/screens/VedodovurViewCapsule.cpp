/*
 * Shows one capsule with its item, its amount and one of four backgrounds, and takes it to another
 * item or to the claimed look. Initialize has to come first, because it stores the highlight and
 * the item that later calls build on. During a bet change UpdateItem counts from the stored item
 * towards the new one and stores the new one only at the end. A claim goes through the animator: a
 * trigger starts the clip, the clip calls back, and then the full claimed look is set.
 */
#include "events/capsules/screens/VedodovurViewCapsule.h"

#include "core/numbers/MathTools.h"
#include "data/settings/ABTests.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/experts/screens/tab/ExpertModal.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/colours/TintGroup.h"
#include "ui/format/TextFormatter.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<VedodovurViewCapsuleAnimator> {
    using Self = VedodovurViewCapsuleAnimator;
    static constexpr std::string_view name = "VedodovurViewCapsuleAnimator";
    static constexpr FieldList fields{Member<&Self::animator>};
    // The clip's end reaches the code through this name, so renaming it here cuts off the callback
    // that a claim waits for.
    static constexpr FieldList operations{Operation{"OnBecomeClaimedComplete", &Self::OnBecomeClaimedComplete}};
};
template struct Registered<VedodovurViewCapsuleAnimator>;

template <> struct Describe<VedodovurViewCapsule> {
    using Self = VedodovurViewCapsule;
    static constexpr std::string_view name = "VedodovurViewCapsule";
    static constexpr FieldList fields{
        Member<&Self::tooltipContainer>,
        Member<&Self::button>,
        Member<&Self::checkmark>,
        Member<&Self::animator>,
        Member<&Self::disabledBackground>,
        Member<&Self::disabledRareBackground>,
        Member<&Self::defaultBackground>,
        Member<&Self::rareBackground>,
        Member<&Self::itemIconContainerNoQuantity>,
        Member<&Self::itemIconContainerWithQuantity>,
        Member<&Self::itemIconInstantiator>,
        Member<&Self::itemDisplayTintGroup>,
        Member<&Self::itemQuantityText>,
    };
};
template struct Registered<VedodovurViewCapsule>;

void VedodovurViewCapsuleAnimator::BecomeClaimed(Callback onComplete) {
    // Stored before the trigger, so it is in place whenever the clip ends. A second call replaces
    // the first one's callback.
    onBecomeClaimedComplete = std::move(onComplete);
    animator->SetTrigger("BecomeClaimedTrigger");
}

void VedodovurViewCapsule::Initialize(VedodovurCapsuleViewData const& viewData) {
    CapsuleReference = viewData.CapsuleReference;
    // Has to be set before SetClaimedStateAndBackground, which picks the background by it.
    rare = viewData.Highlighted;
    SetUpItemDisplay(viewData.Item, true, true);
    SetUpTap(viewData.Item);
    SetClaimedStateAndBackground(viewData.Claimed);
}

// An expert's card opens; anything else says its name.
void VedodovurViewCapsule::SetUpTap(Model::ItemAmountWithData const& item) {
    auto const row = ItemStore::Get(item.ItemReference);
    // With the test off, an expert gets the tooltip like any other item.
    if (row->Type == Model::Item::Types::Expert && ABTests::IsActive(ABTests::TAP_EXPERT_VIEW_INFO))
        return button->SetAction(EventManager::Action(EventKeys::ShowExpertModal, ExpertStore::Get(row->Reference)));
    button->SetAction([this, name = ItemNameHelper::GetItemName(*row)] {
        auto& tooltip = *tooltipContainer->Instantiate<Tooltip>();
        tooltip.SetText(name);
        // Read at the tap and not at setup, as the capsule may have been scrolled since.
        tooltip.SetWorldXPositionToFollow(Transform().Position().x);
        tooltip.Show();
    });
}

void VedodovurViewCapsule::SetUpItemDisplay(Model::ItemAmountWithData const& item, bool reinitializeItemIcon,
                                            bool finalizeCurrentlyDisplayedReward) {
    if (reinitializeItemIcon) ItemIconHelper::Instance().SetIcon(*itemIconInstantiator, item);
    // An amount of 1 goes without a number, and the icon takes the place meant for that.
    bool const counted = item.Amount() >= 2;
    itemQuantityText->Owner().SetActive(counted);
    if (counted) itemQuantityText->SetText(TextFormatter::Cash(item.Amount()));

    // Chosen anew on each call, since a count can cross the limit: from 1 to 3 the number appears
    // on the way, at 2.
    auto const& place = (counted ? itemIconContainerWithQuantity : itemIconContainerNoQuantity)->Transform();
    auto& icon = itemIconInstantiator->Transform();
    icon.SetAnchors(place.AnchorMin(), place.AnchorMax());
    icon.SetOffsets(place.OffsetMin(), place.OffsetMax());
    if (finalizeCurrentlyDisplayedReward) currentlyDisplayedReward = item;
}

void VedodovurViewCapsule::UpdateItem(Model::ItemAmountWithData const& upToDateItem, float t) {
    // A t beyond 1 becomes 1 and so takes the final branch below.
    t = std::clamp(t, 0.0f, 1.0f);
    // The tolerance lets a last step of 0.9995 count as the end; otherwise the new item might
    // never be stored.
    if (MathTools::ApproximatelyWithinRange(t, 1.0f, 0.001f)) {
        // Compared before SetUpItemDisplay overwrites the stored item. With the same item, the
        // icon and the tap action stay as they are.
        bool const another = upToDateItem.ItemReference != currentlyDisplayedReward.ItemReference;
        if (another) SetUpTap(upToDateItem);
        return SetUpItemDisplay(upToDateItem, another, true);
    }
    auto const before = static_cast<float>(currentlyDisplayedReward.Amount());
    auto const after = static_cast<float>(upToDateItem.Amount());
    // The stored amount must not move during the count. From 100 to 500 this shows 200 at 0.25 and
    // 300 at 0.5; had the 200 been stored, 0.5 would give 350. The old icon stays until the end.
    SetUpItemDisplay(upToDateItem.WithNewAmount(RoundToInt(std::lerp(before, after, t))), false, false);
}

void VedodovurViewCapsule::SetClaimedStateAndBackground(bool claimed) {
    checkmark->SetActive(claimed);
    claimed ? itemDisplayTintGroup->Tint() : itemDisplayTintGroup->UnTint();
    SetBackground(claimed);
}

// Exactly one of the four is active for each pair of rare and claimed.
void VedodovurViewCapsule::SetBackground(bool claimed) {
    disabledRareBackground->SetActive(rare && claimed);
    rareBackground->SetActive(rare && !claimed);
    disabledBackground->SetActive(!rare && claimed);
    defaultBackground->SetActive(!rare && !claimed);
}

void VedodovurViewCapsule::AnimateBecomingClaimed(Callback onComplete) {
    // The checkmark is there from the clip's start, while the tint and the background wait for its
    // end.
    checkmark->SetActive(true);
    animator->BecomeClaimed([this, onComplete = std::move(onComplete)] {
        SetClaimedStateAndBackground(true);
        SafeInvoke(onComplete);
    });
}
