// Daily deals: every day a few purchases are drawn for the player.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// One candidate for a deal. It names its purchase by reference instead of holding a copy, so price
// and contents stay those of the catalogue.
struct HighlightedPurchase {
    std::string Reference;
    std::string PurchaseModelReference;
    int FeatureLikelihoodWeight = 0;
    int MinLevelFeatureCriteria = 0;

    // Callers must check for null before they use the result.
    std::shared_ptr<Purchase const> PurchaseModel() const; // none: the catalogue lacks it
};

// A place for one deal.
struct HighlightedPurchaseSlot {
    std::string Reference;
    int UnlockLevel = 0;
    // Off by default, so a slot counts only when its row turns it on.
    bool Enabled = false;
};

}

template <> struct Describe<Model::HighlightedPurchase> {
    static constexpr std::string_view name = "HighlightedPurchase";
    // The purchase has its key spelled out because "purchase_model" differs from the member's
    // name. A new member must be listed here as well, or the description does not include it.
    static constexpr FieldList fields{
        Member<&Model::HighlightedPurchase::Reference>,
        Field{"purchase_model", &Model::HighlightedPurchase::PurchaseModelReference, To<Model::Purchase>},
        Member<&Model::HighlightedPurchase::FeatureLikelihoodWeight>,
        Member<&Model::HighlightedPurchase::MinLevelFeatureCriteria>,
    };
};

template <> struct Describe<Model::HighlightedPurchaseSlot> {
    static constexpr std::string_view name = "HighlightedPurchaseSlot";
    static constexpr FieldList fields{
        Member<&Model::HighlightedPurchaseSlot::Reference>,
        Member<&Model::HighlightedPurchaseSlot::UnlockLevel>,
        Member<&Model::HighlightedPurchaseSlot::Enabled>,
    };
};

// A struct of its own rather than an alias, so other headers can forward-declare it.
struct HighlightedPurchaseStore : ReferenceStore<Model::HighlightedPurchase> {};
struct HighlightedPurchaseSlotStore : ReferenceStore<Model::HighlightedPurchaseSlot> {};
