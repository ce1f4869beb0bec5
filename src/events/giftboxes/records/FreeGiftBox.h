// The free box of the lobby: the first few are set by hand, and whoever comes back often gets a better one.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct GiftBoxInitialFree {
    std::string Reference;
    std::string GiftBoxReference;
    int IntervalMinutes = 0; // until it is ready, if shorter than usual
};

struct GiftBoxStreakBonus {
    enum class BonusType : std::int32_t { None, BetterBox };

    std::string Reference;
    BonusType Type = BonusType::None;
    int Runs = 0;   // streaks until the next row takes over
    int Streak = 0; // claims of one streak; the last gives the bonus
    bool Active = false;
    std::string FreeBoxReference; // empty: the usual box
    std::string IAPBoxReference;  // offered after a complete streak
};

}

template <> struct Names<Model::GiftBoxStreakBonus::BonusType> {
    using BonusType = Model::GiftBoxStreakBonus::BonusType;
    static constexpr std::pair<BonusType, std::string_view> entries[]{
        {BonusType::None, "None"},
        {BonusType::BetterBox, "BetterBox"},
    };
};

template <> struct Describe<Model::GiftBoxInitialFree> {
    static constexpr std::string_view name = "GiftBoxInitialFree";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxInitialFree::Reference>,
        Member<&Model::GiftBoxInitialFree::GiftBoxReference, To<Model::GiftBox>>,
        Member<&Model::GiftBoxInitialFree::IntervalMinutes>,
    };
};

template <> struct Describe<Model::GiftBoxStreakBonus> {
    static constexpr std::string_view name = "GiftBoxStreakBonus";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxStreakBonus::Reference>,
        Member<&Model::GiftBoxStreakBonus::Type>,
        Member<&Model::GiftBoxStreakBonus::Runs>,
        Member<&Model::GiftBoxStreakBonus::Streak>,
        Member<&Model::GiftBoxStreakBonus::Active>,
        Field{"free_box", &Model::GiftBoxStreakBonus::FreeBoxReference, To<Model::GiftBox>},
        Field{"i_a_p_box", &Model::GiftBoxStreakBonus::IAPBoxReference, To<Model::Purchase>},
    };
};

struct GiftBoxInitialFreeStore : ReferenceStore<Model::GiftBoxInitialFree> {};
struct GiftBoxStreakBonusStore : ReferenceStore<Model::GiftBoxStreakBonus> {};
