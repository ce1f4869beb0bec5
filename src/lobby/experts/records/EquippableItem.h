// A hat, frame or stamp for the player's portrait.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct EquippableItem {
    enum class Slots : std::int32_t { None, Hat, Frame, Stamp };

    std::string Reference;
    Slots Slot = Slots::None;
    int MinAILevel = 0; // of an opponent who may wear it
    int GemValue = 0;
    float RandomWeight = 0;   // among what opponents wear
    int PurchaseCost = 0;     // 0: not for sale
    std::string PurchaseType; // the currency
    DateTime MinDisplayDate;  // until then only its owner sees it
    int LevelGate = 0;        // from this level on it can be bought

    // "hat", "frame" or "stamp".
    static std::string SlotReference(Slots slot);
    std::string SlotReference() const { return SlotReference(Slot); }
    std::string SlotTranslation() const;
    std::shared_ptr<Model::Item const> Item() const;
    bool IsPurchasable() const;
    bool IsOwned() const;
};

}

template <> struct Names<Model::EquippableItem::Slots> {
    using Slots = Model::EquippableItem::Slots;
    static constexpr std::pair<Slots, std::string_view> entries[]{
        {Slots::None, "None"},
        {Slots::Hat, "Hat"},
        {Slots::Frame, "Frame"},
        {Slots::Stamp, "Stamp"},
    };
};

template <> struct Describe<Model::EquippableItem> {
    static constexpr std::string_view name = "EquippableItem";
    static constexpr FieldList fields{
        Member<&Model::EquippableItem::Reference, To<Model::Item>>,
        Member<&Model::EquippableItem::Slot>,
        Member<&Model::EquippableItem::MinAILevel>,
        Member<&Model::EquippableItem::GemValue>,
        Member<&Model::EquippableItem::RandomWeight>,
        Member<&Model::EquippableItem::PurchaseCost>,
        Member<&Model::EquippableItem::PurchaseType, To<Model::Item>>,
        Member<&Model::EquippableItem::MinDisplayDate>,
        Member<&Model::EquippableItem::LevelGate>,
    };
};

struct EquippableItemStore : ReferenceStore<Model::EquippableItem> {
    // As the wardrobe lists them: what is owned, then what is for sale, each by its level.
    static std::vector<Row> AllForSlot(Model::EquippableItem::Slots slot);
    static Model::EquippableItem::Slots GetSlotForEquippableItem(std::string_view reference);
};
