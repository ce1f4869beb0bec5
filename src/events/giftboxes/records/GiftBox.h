// A gift box: how long it takes to open, what it costs, and how many cards it holds of what.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/EventFwd.h"
#include "rewards/records/Item.h"

class Random;
struct GetRewardsResult;

namespace Model {

struct GiftBoxItem;
struct GiftBoxTypeConstraints;

struct GiftBox {
    std::string Reference;
    int OpenTime = 0; // minutes
    int HardCurrencyCost = 0;
    float MinutesPerHcForRush = 0; // skipped for one hard currency
    std::vector<int> RarityMins;   // so many cards at least: uncommon, rare, epic, legendary
    std::string TypeConstraintId;  // rows of GiftBoxTypeConstraints
    int ItemCount = 0;
    std::string ItemPoolId; // rows of GiftBoxItem
    std::string NameReference;
    std::string InfoReference;
    std::string TypeNameReference;
    float CoinScaleMod = 0; // the smaller, the faster soft currency grows with the player
    std::string BoxImage;
    std::string TopperImage;
    bool ShowInStore = false;
    std::string UpgradeResultReference; // empty: no upgrade
    float UpgradePromptChance = 0;
    int UpgradeCost = 0;       // hard currency
    float BonusCardChance = 0; // to be offered one more card
    int BonusCardHardCurrencyCost = 0;
    int MaxCollectionPointCards = 0;

    std::string Name() const;
    std::string Info() const;
    std::string TypeName() const;
    // None for a box that has no better one.
    std::shared_ptr<GiftBox const> UpgradeResult() const;
    std::vector<GiftBoxItem> WeightedItems() const;
    std::vector<GiftBoxTypeConstraints> TypeConstraints() const;
    // Before they grow with the box's level.
    int MinSoftCurrency() const;
    int MaxSoftCurrency() const;
    int MinCardsOfRarity(Item::Rarities rarity) const;

    // Draws the cards and counts the box as opened; granting them is the caller's. The result is in GiftBoxHelper.h.
    GetRewardsResult GetRewardsAndRecordBoxOpened(int stageIndex, int boxLevel, int userLevel,
                                                  CollectionEvents const& affectingEvents, Random& rand,
                                                  bool purchasedFromStore) const;
    // A box that was won: the seed decides.
    GetRewardsResult GetRewardsAndRecordBoxOpened(int stageIndex, int boxLevel, int userLevel,
                                                  CollectionEvents const& affectingEvents, int randomSeed) const;
    // Any other box.
    GetRewardsResult GetRewardsAndRecordBoxOpened(int stageIndex, int boxLevel, int userLevel,
                                                  bool purchasedFromStore) const;
};

// One kind of card in a pool. Boxes may share a pool.
struct GiftBoxItem {
    std::string Reference;
    int Min = 0;
    int Max = 0; // included
    std::string AmountMultiplierReference;
    float Weight = 0; // 0: never drawn
    int MinLevel = 0; // from this stage on; 1 is the first
    std::string Reward;
    std::string AlternateRewardReference;
    std::string Id; // of the pool
    bool FeatureInVedodovurMachine = false;
};

// How many cards of an item, or of a type, a box may hold.
struct GiftBoxTypeConstraints {
    std::string Reference;
    std::string Id; // of the set of constraints that a box names
    int Min = 0;
    int Max = 0;
    float Weight = 0; // when a type is drawn by chance
    std::string ItemReference;
    Item::Types ItemType = Item::Types::None; // None: the item alone counts
};

// A promise: the player's n-th box holds this item.
struct GiftBoxForcedDraw {
    std::string Reference;
    std::string ItemReference;
    int BoxCount = 0; // from 1
};

// What a random card can turn into.
struct RandomCardRewardPools {
    std::string Reference;
    std::string ItemReference;
    std::string GiftBoxRewardPoolId; // rows of GiftBoxItem
};

}

template <> struct Describe<Model::GiftBox> {
    static constexpr std::string_view name = "GiftBox";
    static constexpr FieldList fields{
        Member<&Model::GiftBox::Reference, To<Model::Item>>,
        Member<&Model::GiftBox::OpenTime>,
        Member<&Model::GiftBox::HardCurrencyCost>,
        Member<&Model::GiftBox::MinutesPerHcForRush>,
        Member<&Model::GiftBox::RarityMins>,
        Member<&Model::GiftBox::TypeConstraintId>,
        Member<&Model::GiftBox::ItemCount>,
        Member<&Model::GiftBox::ItemPoolId>,
        Field{"name", &Model::GiftBox::NameReference, To<Model::Translation>},
        Field{"info", &Model::GiftBox::InfoReference, To<Model::Translation>},
        Field{"type_name", &Model::GiftBox::TypeNameReference, To<Model::Translation>},
        Member<&Model::GiftBox::CoinScaleMod>,
        Member<&Model::GiftBox::BoxImage>,
        Member<&Model::GiftBox::TopperImage>,
        Member<&Model::GiftBox::ShowInStore>,
        Field{"upgrade_result", &Model::GiftBox::UpgradeResultReference, To<Model::GiftBox>},
        Member<&Model::GiftBox::UpgradePromptChance>,
        Member<&Model::GiftBox::UpgradeCost>,
        Member<&Model::GiftBox::BonusCardChance>,
        Member<&Model::GiftBox::BonusCardHardCurrencyCost>,
        Member<&Model::GiftBox::MaxCollectionPointCards>,
    };
};

template <> struct Describe<Model::GiftBoxItem> {
    static constexpr std::string_view name = "GiftBoxItem";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxItem::Reference>,
        Member<&Model::GiftBoxItem::Min>,
        Member<&Model::GiftBoxItem::Max>,
        Field{"amount_multiplier", &Model::GiftBoxItem::AmountMultiplierReference, To<Model::ItemAmountMultiplier>},
        Member<&Model::GiftBoxItem::Weight>,
        Member<&Model::GiftBoxItem::MinLevel>,
        Member<&Model::GiftBoxItem::Reward, To<Model::Item>>,
        Field{"alternate_reward", &Model::GiftBoxItem::AlternateRewardReference, To<Model::AlternateReward>},
        Member<&Model::GiftBoxItem::Id>,
        Member<&Model::GiftBoxItem::FeatureInVedodovurMachine>,
    };
};

template <> struct Describe<Model::GiftBoxTypeConstraints> {
    static constexpr std::string_view name = "GiftBoxTypeConstraints";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxTypeConstraints::Reference>,
        Member<&Model::GiftBoxTypeConstraints::Id>,
        Member<&Model::GiftBoxTypeConstraints::Min>,
        Member<&Model::GiftBoxTypeConstraints::Max>,
        Member<&Model::GiftBoxTypeConstraints::Weight>,
        Field{"item", &Model::GiftBoxTypeConstraints::ItemReference, To<Model::Item>},
        Member<&Model::GiftBoxTypeConstraints::ItemType>,
    };
};

template <> struct Describe<Model::GiftBoxForcedDraw> {
    static constexpr std::string_view name = "GiftBoxForcedDraw";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxForcedDraw::Reference>,
        Field{"item", &Model::GiftBoxForcedDraw::ItemReference, To<Model::Item>},
        Member<&Model::GiftBoxForcedDraw::BoxCount>,
    };
};

template <> struct Describe<Model::RandomCardRewardPools> {
    static constexpr std::string_view name = "RandomCardRewardPools";
    static constexpr FieldList fields{
        Member<&Model::RandomCardRewardPools::Reference>,
        Field{"item", &Model::RandomCardRewardPools::ItemReference, To<Model::Item>},
        Member<&Model::RandomCardRewardPools::GiftBoxRewardPoolId>,
    };
};

struct GiftBoxStore : ReferenceStore<Model::GiftBox> {};
struct GiftBoxItemStore : ReferenceStore<Model::GiftBoxItem> {};
struct GiftBoxTypeConstraintsStore : ReferenceStore<Model::GiftBoxTypeConstraints> {};
struct GiftBoxForcedDrawStore : ReferenceStore<Model::GiftBoxForcedDraw> {};
struct RandomCardRewardPoolsStore : ReferenceStore<Model::RandomCardRewardPools> {};
