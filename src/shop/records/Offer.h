// Something sold for a limited time. Offers of one group take turns: the best one that suits the player is shown.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "services/bundles/AssetBundleInfo.h"

#include <cstdint>

namespace Model {

struct OfferChoice {
    std::string PurchaseReference;
    std::string OldPurchaseReference; // its price is struck through
};

struct Offer {
    enum class Types : std::int32_t { None, Generic, League, VIP, EventEnd, Powerup, SpeedUp };

    std::string Reference;
    int Priority = 0; // within the group; the higher, the more it is preferred
    std::string GroupReference;
    std::string CriteriaGroup; // the criteria that must hold
    std::vector<OfferChoice> Choices;
    bool Active = false;
    std::optional<Model::AssetBundleInfo> AssetBundleInfo;
    Types Type = Types::None;
    std::string ShopPlacementString; // the view of the shop that shows it: Full, Streamlined, Mini or All
};

}

template <> struct Names<Model::Offer::Types> {
    using Types = Model::Offer::Types;
    static constexpr std::pair<Types, std::string_view> entries[]{
        {Types::None, "None"},         {Types::Generic, "Generic"}, {Types::League, "League"},   {Types::VIP, "VIP"},
        {Types::EventEnd, "EventEnd"}, {Types::Powerup, "Powerup"}, {Types::SpeedUp, "SpeedUp"},
    };
};

template <> struct Describe<Model::OfferChoice> {
    static constexpr std::string_view name = "OfferChoice";
    static constexpr FieldList fields{
        Field{"purchase", &Model::OfferChoice::PurchaseReference, To<Model::Purchase>},
        Field{"old_purchase", &Model::OfferChoice::OldPurchaseReference, To<Model::Purchase>},
    };
};

template <> struct Describe<Model::Offer> {
    static constexpr std::string_view name = "Offer";
    static constexpr FieldList fields{
        Field{"reference", &Model::Offer::Reference},
        Field{"priority", &Model::Offer::Priority},
        Field{"group", &Model::Offer::GroupReference, To<Model::OfferGroup>},
        Field{"criteria_group", &Model::Offer::CriteriaGroup},
        Field{"choices", &Model::Offer::Choices},
        Field{"active", &Model::Offer::Active},
        Field{"asset_bundle_info", &Model::Offer::AssetBundleInfo},
        Field{"type", &Model::Offer::Type},
        Field{"shop_placement_string", &Model::Offer::ShopPlacementString},
    };
};

struct OfferStore : ReferenceStore<Model::Offer> {};
