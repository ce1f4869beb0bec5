// Something sold for a limited time. Offers of one group take turns: the best one that suits the player is shown.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "services/bundles/IAssetBundleUser.h"
#include "shop/records/ShopPlacements.h"
#include "shop/store/SavingsDiscount.h"

#include <cstdint>

class Template;

namespace Model {

struct OfferChoice {
    std::string PurchaseReference;
    std::string OldPurchaseReference; // its price is struck through

    std::shared_ptr<Model::Purchase const> Purchase() const;
    std::shared_ptr<Model::Purchase const> OldPurchase() const;
    // Against the shop's own prices.
    SavingsDiscount Savings() const;
};

struct Offer : IAssetBundleUser {
    static constexpr char const* StarterPackRef = "starter_pack";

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

    bool IsStarterPack() const { return Reference == StarterPackRef; }
    std::shared_ptr<OfferGroup const> Group() const;
    std::vector<std::shared_ptr<OfferCriteria const>> GetCriteria() const;
    // In the player's language. A description may name what the offer answers, such as a lifeline.
    std::string Name() const;
    std::string Description() const;
    ShopPlacements ShopPlacement() const;
    bool IsShopPlacementValid(ShopPlacements placement) const;

    // None when no choice sells it.
    OfferChoice const* GetChoiceByPurchaseReference(std::string_view purchaseReference) const;
    bool HasPurchaseReference(std::string_view purchaseReference) const {
        return GetChoiceByPurchaseReference(purchaseReference) != nullptr;
    }
    std::string GetLoggingReference(std::string const& purchaseReference) const;

    // How long it runs when it starts at that moment.
    TimeSpan CalcDurationMinutesFromCurrent(DateTime now) const;
    // It runs for the player.
    bool PlayerOfferExists() const;

    // Its own art, where it brings any.
    Model::AssetBundleInfo const& BundleInfo() const override;
    bool UseAssetBundle() const { return AssetBundleExists() && !AssetBundleNeedsToDownloadOrLoad(); }
    bool NeedsTempAssets() const; // pictures of experts and cosmetics
    bool ShouldLoadContent() const;
    void PrepareContent(Callback onComplete = {}) const;
    void UnloadContent() const { UnloadAssetBundle(); }
    std::shared_ptr<Template const> PanelHeaderForegroundPrefab() const;
    std::shared_ptr<Template const> PanelHeaderBackgroundPrefab() const;
    std::shared_ptr<Template const> PanelFrameBackgroundPrefab() const;
    std::shared_ptr<Template const> BannerPanelFramePrefab() const;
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
        Member<&Model::Offer::Reference>,
        Member<&Model::Offer::Priority>,
        Field{"group", &Model::Offer::GroupReference, To<Model::OfferGroup>},
        Member<&Model::Offer::CriteriaGroup>,
        Member<&Model::Offer::Choices>,
        Member<&Model::Offer::Active>,
        Member<&Model::Offer::AssetBundleInfo>,
        Member<&Model::Offer::Type>,
        Member<&Model::Offer::ShopPlacementString>,
    };
};

struct OfferStore : ReferenceStore<Model::Offer> {};
