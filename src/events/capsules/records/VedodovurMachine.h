// The capsule machine: pay for a pull, take a capsule out, empty it for the top prize. What it costs and holds comes in
// variants for different players.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/Item.h"
#include "rewards/records/ItemAmountWithData.h"
#include "services/bundles/IAssetBundleUser.h"

#include <cstdint>

class PlayerStats;

namespace Model {

struct GiftBoxItem;
struct VedodovurCost;

// How the machine's screen lists its capsules.
struct VedodovurMachineVisuals {
    enum class RewardsVisualStyle : std::int32_t { None, All, Featured, Rarity };
    enum class SeeAllSortType : std::int32_t { None, AllItemsByType, ItemTypes, ItemRaritiesByType };

    RewardsVisualStyle RewardsListVisualStyle = RewardsVisualStyle::None;
    Item::Rarities HighlightedRewardsMinRarity = Item::Rarities::None; // and everything rarer
    int NumRewardsToShowForRarityVisualStyle = 0;                      // in the style Rarity
    bool DisplayEarnedItemsAtEndOfList = false;
    bool SeeAllViewEnabled = false;
    bool SeeAllViewShowOdds = false;
    SeeAllSortType SeeAllViewSortType = SeeAllSortType::None; // groups the list of all that is left
};

struct VedodovurMachineRewards {
    std::string Reference;
    float RewardSoftCurrencyScalingMod = 0;                  // divides the growth of soft currency in capsules
    std::string ItemPoolReference;                           // the Id of the gift box items that are its capsules
    std::optional<ItemAmountWithData> MachineCompleteReward; // for the last capsule
    Model::Segment Segment;

    // The capsules: as many as a player's record can hold.
    std::vector<GiftBoxItem> GetAllGiftBoxItemsInPool() const;
};

struct VedodovurMachine : IAssetBundleUser {
    std::string Reference;
    Model::AssetBundleInfo AssetBundleInfo;
    std::vector<std::string> CostsReference; // a variant each
    VedodovurMachineVisuals VisualStyle;
    std::vector<std::string> RewardsReference; // a variant each

    using Cost = std::shared_ptr<VedodovurCost const>;
    using RewardsRow = std::shared_ptr<VedodovurMachineRewards const>;
    std::vector<Cost> Costs() const;
    std::vector<RewardsRow> Rewards() const;
    // The variants for this player, and their places in the lists above: none and -1 when no segment fits.
    Cost GetBestFittingCostSegment(PlayerStats const& playerGameStats) const;
    int GetBestFittingCostSegmentId(PlayerStats const& playerGameStats) const;
    RewardsRow GetBestFittingRewardSegment(PlayerStats const& playerGameStats) const;
    int GetBestFittingRewardSegmentId(PlayerStats const& playerGameStats) const;

    bool IsStageVedodovurMachine() const;

    // The art of an event's machine comes in a bundle; that of a stage's ships with the game.
    Model::AssetBundleInfo const& BundleInfo() const override { return AssetBundleInfo; }
    bool ShouldLoadContent() const;
    // The callback always runs.
    void PrepareContent(Callback onComplete = {}) const;
    void UnloadContent() const { UnloadAssetBundle(); }
};

}

template <> struct Names<Model::VedodovurMachineVisuals::RewardsVisualStyle> {
    using RewardsVisualStyle = Model::VedodovurMachineVisuals::RewardsVisualStyle;
    static constexpr std::pair<RewardsVisualStyle, std::string_view> entries[]{
        {RewardsVisualStyle::None, "None"},
        {RewardsVisualStyle::All, "All"},
        {RewardsVisualStyle::Featured, "Featured"},
        {RewardsVisualStyle::Rarity, "Rarity"},
    };
};

template <> struct Names<Model::VedodovurMachineVisuals::SeeAllSortType> {
    using SeeAllSortType = Model::VedodovurMachineVisuals::SeeAllSortType;
    static constexpr std::pair<SeeAllSortType, std::string_view> entries[]{
        {SeeAllSortType::None, "None"},
        {SeeAllSortType::AllItemsByType, "AllItemsByType"},
        {SeeAllSortType::ItemTypes, "ItemTypes"},
        {SeeAllSortType::ItemRaritiesByType, "ItemRaritiesByType"},
    };
};

template <> struct Describe<Model::VedodovurMachineVisuals> {
    static constexpr std::string_view name = "VedodovurMachineVisuals";
    static constexpr FieldList fields{
        Member<&Model::VedodovurMachineVisuals::RewardsListVisualStyle>,
        Member<&Model::VedodovurMachineVisuals::HighlightedRewardsMinRarity>,
        Member<&Model::VedodovurMachineVisuals::NumRewardsToShowForRarityVisualStyle>,
        Member<&Model::VedodovurMachineVisuals::DisplayEarnedItemsAtEndOfList>,
        Member<&Model::VedodovurMachineVisuals::SeeAllViewEnabled>,
        Member<&Model::VedodovurMachineVisuals::SeeAllViewShowOdds>,
        Member<&Model::VedodovurMachineVisuals::SeeAllViewSortType>,
    };
};

template <> struct Describe<Model::VedodovurMachine> {
    static constexpr std::string_view name = "VedodovurMachine";
    static constexpr FieldList fields{
        Member<&Model::VedodovurMachine::Reference>,
        Member<&Model::VedodovurMachine::AssetBundleInfo>,
        Field{"costs", &Model::VedodovurMachine::CostsReference, To<Model::VedodovurCost>},
        Member<&Model::VedodovurMachine::VisualStyle>,
        Field{"rewards", &Model::VedodovurMachine::RewardsReference, To<Model::VedodovurMachineRewards>},
    };
};

template <> struct Describe<Model::VedodovurMachineRewards> {
    static constexpr std::string_view name = "VedodovurMachineRewards";
    static constexpr FieldList fields{
        Member<&Model::VedodovurMachineRewards::Reference>,
        Member<&Model::VedodovurMachineRewards::RewardSoftCurrencyScalingMod>,
        Member<&Model::VedodovurMachineRewards::ItemPoolReference>,
        Member<&Model::VedodovurMachineRewards::MachineCompleteReward>,
        Member<&Model::VedodovurMachineRewards::Segment>,
    };
};

struct VedodovurMachineStore : ReferenceStore<Model::VedodovurMachine> {};
struct VedodovurMachineRewardsStore : ReferenceStore<Model::VedodovurMachineRewards> {};
