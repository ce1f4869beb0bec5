/*
 * Shows an item's icon together with its count and, where there is a name text, its name. Both
 * ways in store the properties first, let the item display build the icon and then fill the texts
 * from what that display holds, so the count is the one after any replacement. The shown count is
 * remembered, because a later animated update starts from it.
 */
#include "rewards/screens/items/ItemAmountDisplay.h"

#include "lobby/experts/records/EquippableItem.h"
#include "rewards/ItemNames.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ItemAmountDisplay> {
    static constexpr std::string_view name = "ItemAmountDisplay";
    static constexpr FieldList fields{Member<&ItemAmountDisplay::itemDisplay>, Member<&ItemAmountDisplay::amount>,
                                      Field{"itemName", &ItemAmountDisplay::name, Optional},
                                      Member<&ItemAmountDisplay::centresLoneIcon>};
};
template struct Registered<ItemAmountDisplay>;

void ItemAmountDisplay::Initialize(Model::ItemAmountWithData const& reward, Properties newProperties) {
    properties = std::move(newProperties);
    // IconProperties reads the stored properties, so they have to be set before this call.
    itemDisplay->Initialize(reward, IconProperties());
    ShowTexts(reward.ItemReference);
}

void ItemAmountDisplay::Initialize(Model::ItemAmount const& plainAmount, Properties newProperties) {
    properties = std::move(newProperties);
    itemDisplay->Initialize(plainAmount, IconProperties());
    ShowTexts(plainAmount.ItemReference);
}

View::ItemDisplay::Properties ItemAmountDisplay::IconProperties() const {
    return {properties.StageReference, properties.Type, properties.ReplaceByAlt};
}

// The name text is optional and stays as it was when the store doesn't know the item. The count is
// read back from the item display, which must be initialized by then.
void ItemAmountDisplay::ShowTexts(std::string const& namedItem) {
    if (auto const item = ItemStore::Get(namedItem); item && name) name->SetText(ItemNameHelper::GetItemName(*item));
    SetText(DisplayedAmount().Amount());
}

void ItemAmountDisplay::SetActive(bool on) {
    itemDisplay->ChangeVisibility(on);
    amount->Owner().SetActive(on);
}

std::string ItemAmountDisplay::Formatted(std::int64_t count) const {
    return properties.TextFormatter ? properties.TextFormatter(count) : TextFormatter::Cash(count);
}

void ItemAmountDisplay::SetText(std::int64_t count) {
    amountCount = count;
    auto const type = ItemStore::TypeOf(DisplayedAmount().ItemReference);
    // With HideAmountTextIfOneOrLess a count of 1 is hidden and 2 is shown. The listed types hide
    // theirs at any count; by default that is type None.
    bool const shown = (count > 1 || !properties.HideAmountTextIfOneOrLess) &&
                       std::ranges::count(properties.HideAmountTextForTypes, type) == 0;
    amount->Owner().SetActive(shown);
    if (shown) amount->SetText(Formatted(count));
    if (centresLoneIcon) PlaceIcon(!shown);
}

// Moves both anchors by the same step, so the icon keeps its size. The first call remembers the
// template's height, to which later calls can return. With anchors at 0.4 and 0.8 the height is
// 0.6: alone, the icon shifts by -0.1 to 0.3 and 0.7, and with a number it shifts back by 0.1.
void ItemAmountDisplay::PlaceIcon(bool alone) {
    auto& icon = itemDisplay->Transform();
    float const height = (icon.AnchorMin().y + icon.AnchorMax().y) / 2;
    if (!heightOfIcon) heightOfIcon = height;
    Vector2 const shift{0, (alone ? 0.5f : *heightOfIcon) - height};
    icon.SetAnchors(icon.AnchorMin() + shift, icon.AnchorMax() + shift);
}

RunningTween ItemAmountDisplay::UpdateAmount(std::int64_t newAmount, bool animate, float duration,
                                             Callback onComplete) {
    // Ends both paths. SetText stores the new count and applies the hiding rules again, before the
    // caller hears of it.
    auto const finish = [=, this] {
        SetText(newAmount);
        SafeInvoke(onComplete);
    };
    if (!animate) {
        finish();
        return {};
    }
    // The number has to be visible while it runs, even if the rules had hidden it. It starts at
    // the old count, which amountCount keeps until the end.
    amount->Owner().SetActive(true);
    amount->SetText(Formatted(amountCount));
    auto const format = [this](std::int64_t count) { return Formatted(count); };
    return TweenHelper::TweenCount(*amount, amountCount, newAmount, duration, format)->SetOnComplete(finish);
}

void ItemAmountDisplay::OverrideTextByItemType() {
    // Changes just the words: amountCount stays, and the next SetText puts a number back. Other
    // items keep their text.
    if (auto const cosmetic = EquippableItemStore::Get(DisplayedAmount().ItemReference))
        amount->SetText(TranslationStore::GetText("cosmeticitem_type." + Utf8::ToLower(NameOf(cosmetic->Slot))));
}

ItemAmountDisplay* JButton::ItemAmountLabel() const {
    return itemAmountLabel ? itemAmountLabel->Get<ItemAmountDisplay>() : nullptr;
}
