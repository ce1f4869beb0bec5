// Everything a player can own, earn or spend. An item is named by its reference: prices, rewards and what the player
// has carry that text.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// A default-built item has an empty reference, type None and rarity None. The reward cards fall
// back on it when the store lacks a reference, so these defaults must stay neutral.
struct Item {
    // Much code that picks by type, such as IsValid, ColorKeyOf and Counter, ends in a default
    // branch. A new type falls into those branches silently, so look at each of them when adding
    // one, and add its text to Names below.
    enum class Types : std::int32_t {
        None,
        Currency,
        UserStat,
        CollectionPoint,
        PowerUp,
        Expert,
        GiftBox,
        RandomCard,
        Cosmetic,
        VIPProduct,
        Dice,
        ItemProducer,
        EventPoint,
        Perk,
        PremiumWinStreakVoucher
    };
    // Must stay in ascending order: RewardCardInfo treats a card as precious by comparing with >=
    // Epic.
    enum class Rarities : std::int32_t { None, Common, Uncommon, Rare, Epic, Legendary };

    std::string Reference;
    Types Type = Types::None;
    int InitialValue = 0; // what a new player starts with
    Rarities Rarity = Rarities::None;
    int Rank = 0; // among the items of its type; lower ranks stand first
    std::string NameRawReference;
};

}

template <> struct Names<Model::Item::Types> {
    using Types = Model::Item::Types;
    static constexpr std::pair<Types, std::string_view> entries[]{
        {Types::None, "None"},
        {Types::Currency, "Currency"},
        {Types::UserStat, "UserStat"},
        {Types::CollectionPoint, "CollectionPoint"},
        {Types::PowerUp, "PowerUp"},
        {Types::Expert, "Expert"},
        {Types::GiftBox, "GiftBox"},
        {Types::RandomCard, "RandomCard"},
        {Types::Cosmetic, "Cosmetic"},
        {Types::VIPProduct, "VIPProduct"},
        {Types::Dice, "Dice"},
        {Types::ItemProducer, "ItemProducer"},
        {Types::EventPoint, "EventPoint"},
        {Types::Perk, "Perk"},
        {Types::PremiumWinStreakVoucher, "PremiumWinStreakVoucher"},
    };
};

// NameOf gives these texts to the colour tables of the reward cards as keys, so changing one here
// means changing the tables too.
template <> struct Names<Model::Item::Rarities> {
    using Rarities = Model::Item::Rarities;
    static constexpr std::pair<Rarities, std::string_view> entries[]{
        {Rarities::None, "None"}, {Rarities::Common, "Common"}, {Rarities::Uncommon, "Uncommon"},
        {Rarities::Rare, "Rare"}, {Rarities::Epic, "Epic"},     {Rarities::Legendary, "Legendary"},
    };
};

template <> struct Describe<Model::Item> {
    static constexpr std::string_view name = "Item";
    // NameRawReference gets its key spelled out because the data calls it name_raw. Its text is
    // the reference of a Translation.
    static constexpr FieldList fields{
        Member<&Model::Item::Reference>,    Member<&Model::Item::Type>,
        Member<&Model::Item::InitialValue>, Member<&Model::Item::Rarity>,
        Member<&Model::Item::Rank>,         Field{"name_raw", &Model::Item::NameRawReference, To<Model::Translation>},
    };
};

// The constants are item references and have to match the catalogue letter for letter.
struct ItemStore : ReferenceStore<Model::Item> {
    static constexpr char const* IAP = "real_money";
    static constexpr char const* SOFT_CURRENCY = "soft_currency";
    static constexpr char const* HARD_CURRENCY = "hard_currency";
    static constexpr char const* XP = "xp";
    static constexpr char const* POWERUP_FIFTY_FIFTY = "powerup_fifty_fifty";
    static constexpr char const* POWERUP_AUDIENCE = "powerup_crowd";
    static constexpr char const* POWERUP_QUESTION_SWAP = "powerup_question_swap";
    static constexpr char const* POWERUP_EXTRA_LIFE = "powerup_extra_life";
    static constexpr char const* POWERUP_EXPERT_ITEM = "powerup_expert_item";
    static constexpr char const* POWERUP_MILESTONE_MAKER = "powerup_milestone_maker";
    static constexpr char const* POWERUP_JUMP_QUESTION = "powerup_jump_question";
    static constexpr char const* BATTLE_PASS_POINT = "battle_pass_point";
    static constexpr char const* BRONZE_BOX = "bronze";
    static constexpr char const* SILVER_BOX = "silver";
    static constexpr char const* GOLD_BOX = "gold";
    static constexpr char const* DIAMOND_BOX = "diamond";
    static constexpr char const* SHOP_BRONZE_BOX = "shop_bronze";
    static constexpr char const* SHOP_SILVER_BOX = "shop_silver";
    static constexpr char const* SHOP_GOLD_BOX = "shop_gold";
    static constexpr char const* GRIND_BOX = "grind";
    static constexpr char const* VIP_PRODUCT = "vip_product";
    static constexpr char const* DICE = "dice_event_die";
    static constexpr char const* PIGGY_BANK_POINTS = "piggy_bank_point";
    static constexpr char const* PREMIUM_WIN_STREAK_VOUCHER = "premium_win_streak_voucher";

    // Goes by the reference alone and never looks at the item's type. Real money and XP are
    // therefore no currency here, nor is an item of type Currency under some other reference.
    static bool IsCurrency(std::string_view reference) {
        // With a string_view on the left this compares characters, not pointers.
        return reference == SOFT_CURRENCY || reference == HARD_CURRENCY;
    }
    // None for an item that the catalogue lacks.
    static Model::Item::Types TypeOf(std::string_view reference) {
        // The lookup may find nothing, so a caller that gets None can't tell a missing item from
        // one whose type is None.
        auto const item = Get(reference);
        return item ? item->Type : Model::Item::Types::None;
    }
};
