// Which sections a view of the shop shows, and in which order.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "shop/records/ShopPlacements.h"

#include <cstdint>

namespace Model {

struct StoreViewInfo {
    // None is 0 and also what a new row starts with, so a row whose data names no section stays at
    // None and is not mistaken for an Offer.
    enum class StoreSectionTypes : std::int32_t { None, Offer, HardCurrency, SoftCurrency, DailyDeal };

    std::string Reference;
    std::string ShopPlacementString; // the view: Full, Streamlined or Mini
    StoreSectionTypes StoreSectionType = StoreSectionTypes::None;
    int Order = 0;
    bool ShowAdFreeBanner = false;
    bool ShowHeader = false;

    // The view as an enum. The field above keeps the text as it was read, so the two cannot drift
    // apart.
    ShopPlacements ShopPlacement() const;
};

}

// Stands ahead of the Describe below, which takes in a member of this enum: a specialisation must
// be declared before the first use that would instantiate the general template.
template <> struct Names<Model::StoreViewInfo::StoreSectionTypes> {
    using StoreSectionTypes = Model::StoreViewInfo::StoreSectionTypes;
    static constexpr std::pair<StoreSectionTypes, std::string_view> entries[]{
        {StoreSectionTypes::None, "None"},
        {StoreSectionTypes::Offer, "Offer"},
        {StoreSectionTypes::HardCurrency, "HardCurrency"},
        {StoreSectionTypes::SoftCurrency, "SoftCurrency"},
        {StoreSectionTypes::DailyDeal, "DailyDeal"},
    };
};

template <> struct Describe<Model::StoreViewInfo> {
    static constexpr std::string_view name = "StoreViewInfo";
    // The section type is listed as an enum, the view as plain text that ShopPlacement() has to
    // turn into one.
    static constexpr FieldList fields{
        Member<&Model::StoreViewInfo::Reference>,        Member<&Model::StoreViewInfo::ShopPlacementString>,
        Member<&Model::StoreViewInfo::StoreSectionType>, Member<&Model::StoreViewInfo::Order>,
        Member<&Model::StoreViewInfo::ShowAdFreeBanner>, Member<&Model::StoreViewInfo::ShowHeader>,
    };
};

struct StoreViewInfoStore : ReferenceStore<Model::StoreViewInfo> {};
