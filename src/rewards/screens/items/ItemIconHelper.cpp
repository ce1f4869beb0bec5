/*
 * Turns a description of an item into a prefab and makes an icon from it. The descriptor settles
 * item, variant, quantity and event; the helper then picks a table and a key, instantiates the
 * prefab and fills in what depends on the item, such as the expert or the box. Label badges get
 * their icons the same way, and tile stamps borrow their pattern from such a prefab.
 */
#include "rewards/screens/items/ItemIconHelper.h"

#include "data/settings/ABTests.h"
#include "engine/assets/Packaged.h"
#include "events/EventService.h"
#include "events/giftboxes/records/GiftBox.h"
#include "events/giftboxes/screens/Box.h"
#include "lobby/experts/records/EquippableItem.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/experts/screens/cards/ExpertMenuIconDisplay.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/graphics/TileStampImage.h"

namespace {
using ItemTypes = Model::Item::Types;

bool GemsComeSingly(std::string_view itemReference) {
    return itemReference == ItemStore::HARD_CURRENCY && ABTests::IsActive(ABTests::QUICK_HITS_UX);
}

// A currency has two pictures: a quantity of 1 takes the single one, 0 or 5 the multiple one,
// unless gems come singly. Boxes and experts share one prefab per kind, which SetIcon later fills
// for the item at hand.
std::string GetDefaultReference(ItemIconDescriptor const& icon, std::int64_t quantity) {
    if (ItemStore::IsCurrency(icon.ItemReference)) {
        bool const single = quantity == 1 || GemsComeSingly(icon.ItemReference);
        return icon.ItemReference + "." + (single ? ItemIconHelper::SINGLE : ItemIconHelper::MULTIPLE);
    }
    if (icon.ItemType() == ItemTypes::GiftBox) return "box";
    if (icon.ItemType() == ItemTypes::Expert) return "expert";
    return icon.ItemReference;
}

// Serves icons that stand for a whole kind of item. Other kinds give an empty key, for which
// GetPrefab returns null, and so no icon is made.
std::string GetReferenceForItemType(ItemTypes type) {
    switch (type) {
    case ItemTypes::Currency: return "soft_currency.multiple";
    case ItemTypes::PowerUp: return ItemStore::POWERUP_AUDIENCE;
    case ItemTypes::Expert: return "expert";
    case ItemTypes::GiftBox: return "box";
    default: return "";
    }
}

// What the game doesn't ship may have come with the pictures that events share.
Utilities::Prefab GetPrefab(PrefabDictionary const& table, std::string const& key) {
    // The shipped table goes first. A downloaded template is asked for only after its file is
    // found, and a null result means that there is no picture.
    if (key.empty()) return nullptr;
    if (auto prefab = table.Get(key)) return prefab;
    std::string const downloaded = "temp_assets/" + key;
    return Packaged::Has("templates/" + downloaded + ".xml") ? Template::Get(downloaded) : nullptr;
}

void InitializeEventPoints(SceneObject& icon, Model::CollectionEvent const& row) {
    auto const event = EventService::GetCollectionEvent(row.Reference);
    auto const sprite = event ? event->CollectionPointIcon() : nullptr;
    // Without a known event or a sprite of its own, the prefab keeps the picture it came with.
    if (Image* const image = icon.Get<Image>(); image && sprite) image->SetSprite(sprite);
}

void InitializeExpertRewardIcon(SceneObject& icon, std::string const& itemReference) {
    Ref const display(icon.Get<ExpertMenuIconDisplay>());
    if (auto const expert = ExpertStore::Get(itemReference))
        display->InitializeExpertMenuItemIcon({.ShowSliderStates = true}, expert);
    else
        display->InitializeExpertMenuDefaultIcon();
}

void InitializeBoxReward(SceneObject& icon, std::string const& giftBoxReference, std::string const& stageReference) {
    if (Box* const box = icon.Get<Box>()) box->Initialize(giftBoxReference, stageReference);
}
}

ItemIconDescriptor::ItemIconDescriptor(Model::ItemAmountWithData const& reward, bool replaceByAlt, std::string iconType)
    : ItemIconDescriptor((replaceByAlt ? reward.ReplaceWithAltIfCannotEarnMore() : reward).ItemAmount(),
                         std::move(iconType)) {
    // Runs after the delegated constructor, so it looks at the item after replacement, and it
    // overrides the variant that the caller asked for.
    if (replaceByAlt && GemsComeSingly(ItemReference)) IconType = ItemIconHelper::SINGLE;
}

ItemIconDescriptor::ItemIconDescriptor(Model::ItemAmount const& amount, std::string iconType)
    : ItemIconDescriptor(amount.ItemReference, std::move(iconType)) {
    Quantity = amount.Amount;
}

ItemIconDescriptor::ItemIconDescriptor(std::string itemReference, std::string iconType)
    : ItemReference(std::move(itemReference))
    , IconType(std::move(iconType)) {
    // Points are drawn with the picture of their event. If no event is found, CollectionEvent
    // stays unset and the item goes through the ordinary lookup by its own reference.
    if (ItemType() != ItemTypes::CollectionPoint) return;
    if (auto const event = EventService::GetMostRecentEventWithPointType(ItemReference))
        CollectionEvent = CollectionEventStore::Get(event->Reference());
}

SceneObject* ItemIconHelper::SetIcon(ContainerDescriptor const& container, IconDescriptor const& icon,
                                     std::string const& stageReference) const {
    Utilities::Prefab const prefab = GetIconPrefab(icon);
    // Leaves before the slot is emptied, so without a prefab the container stays as it was.
    if (!prefab) return nullptr;

    SceneObject* made = nullptr;
    // A parent gets one more child with each call, while a slot holds one icon and drops the
    // former one first.
    if (container.ParentContainer) {
        made = &prefab->Instantiate(container.ParentContainer.Get());
    } else {
        container.PrefabInstantiator->DestroyObject();
        container.PrefabInstantiator->InstantiateObject(prefab);
        made = container.PrefabInstantiator->InstantiatedObject();
    }
    if (icon.CollectionEvent) InitializeEventPoints(*made, *icon.CollectionEvent);
    if (icon.ItemType() == ItemTypes::Expert) InitializeExpertRewardIcon(*made, icon.ItemReference);
    // An icon may stand for boxes in general and name none; it then shows the first box of the
    // store.
    if (icon.ItemType() == ItemTypes::GiftBox)
        InitializeBoxReward(*made, icon.ItemReference.empty() ? DefaultGiftBoxReference() : icon.ItemReference,
                            stageReference);
    return made;
}

Utilities::Prefab ItemIconHelper::GetIconPrefab(IconDescriptor const& icon) const {
    // The order decides: an event comes before everything, then an explicit variant, then a whole
    // kind, and last the item itself with its quantity. A missing quantity counts as 0, which
    // gives a currency its multiple picture.
    if (icon.CollectionEvent) return itemIconsDictionary->Get("eventicon");
    PrefabDictionary const& table = GetPrefabDictionary(icon);
    if (!icon.IconType.empty()) return GetPrefab(table, GetSpecificReference(icon));
    if (icon.SpecifiedItemType) return GetPrefab(table, GetReferenceForItemType(*icon.SpecifiedItemType));
    return GetPrefab(table, GetDefaultReference(icon, icon.Quantity.value_or(0)));
}

std::string ItemIconHelper::GetSpecificReference(IconDescriptor const& icon) const {
    std::string const key = icon.ItemReference + "." + icon.IconType;
    // A variant that the dictionary lacks falls back to the default key, again with quantity 0.
    return itemIconsDictionary->Get(key) ? key : GetDefaultReference(icon, 0);
}

PrefabDictionary const& ItemIconHelper::GetPrefabDictionary(IconDescriptor const& icon) const {
    using Slots = Model::EquippableItem::Slots;
    auto const cosmetic =
        icon.ItemType() == ItemTypes::Cosmetic ? EquippableItemStore::Get(icon.ItemReference) : nullptr;
    // Hats, frames and stamps have tables of their own. Whatever isn't a known cosmetic gets
    // Slots::None and thus the common table.
    switch (cosmetic ? cosmetic->Slot : Slots::None) {
    case Slots::Hat: return *avatarHats;
    case Slots::Frame: return *avatarFrames;
    case Slots::Stamp: return *stampPrefabs;
    default: return *itemIconsDictionary;
    }
}

ItemIconDescriptor ItemIconHelper::GetEventRewardIconDescriptor(Model::ItemAmountWithData const& reward,
                                                                bool replaceByAlt) {
    if (ItemStore::TypeOf(reward.ItemReference) != ItemTypes::Currency) return {reward, replaceByAlt};
    char const* const many = reward.ItemReference == ItemStore::HARD_CURRENCY ? BRIEFCASE : MULTIPLE;
    // From 2 up a currency shows many, otherwise one piece. The amount is taken before any
    // replacement, and the descriptor may still turn gems into the single picture.
    return {reward, replaceByAlt, reward.Amount() >= 2 ? many : SINGLE};
}

std::string ItemIconHelper::DefaultExpertReference() { return ExpertStore::All().at(0)->Reference; }
std::string ItemIconHelper::DefaultGiftBoxReference() { return GiftBoxStore::All().at(0)->Reference; }

void LabelBadge::UpdateIcon(ItemIconDescriptor const& item) {
    // The badge's fixed icon gives way to the slot, or both would show.
    if (labelIcon) labelIcon->Owner().SetActive(false);
    labelIconInstantiator->Owner().SetActive(true);
    ItemIconHelper::Instance().SetIcon(*labelIconInstantiator, item);
}

void TileStampImage::ApplyProperties(std::string const& stampReference) {
    // An empty reference clears the stamp, whereas one without a prefab leaves the present stamp
    // in place.
    if (stampReference.empty()) {
        stamp = nullptr;
        return UpdateMaterial();
    }
    // The pattern is that of the item's icon.
    auto const prefab = ItemIconHelper::Instance().GetIconPrefab(ItemIconDescriptor(stampReference));
    if (!prefab) return;
    SceneObject& icon = prefab->Instantiate(&Owner());
    // The icon is built just to read the pattern from it, which has to happen before it is
    // destroyed below.
    if (auto const* pattern = icon.GetBelow<TileStampImage>(true)) {
        stamp = pattern->stamp;
        UpdateMaterial();
    }
    Destroy(icon);
}
