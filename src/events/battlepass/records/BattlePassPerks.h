// How many points of a battle pass may be earned in a period, and the perks that its premium players enjoy. A perk
// works while the player holds its item.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct BattlePassEventPointLimits {
    std::string Reference;
    DateTime InitialLimitBeginDate; // the first period; the others follow without a gap
    int LimitPeriodInHours = 0;
    int MaximumPointsEarnableDuringPeriod = 0;
    bool AppliesToChests = false; // the boxes won on stages
    bool AppliesToGoals = false;

    // The period that holds an instant. All before the first one belongs to it.
    DateTime PeriodStartDateFor(DateTime time) const;
    DateTime PeriodEndDateFor(DateTime time) const;
};

struct BattlePassEventPointLimitPerk {
    std::string Reference;
    std::string ApplyingItemReference;
    std::string PointLimitsReference; // instead of those of the tier
};

// More points for each held item. Both lists follow the gift boxes of a stage.
struct BattlePassEventPointIncreasePerk {
    std::string Reference;
    std::string ApplyingItemReference;
    std::vector<int> BonusPointsFromStageGiftboxes;
    std::vector<int> BonusGiftboxGrindProgressFromStageGiftboxes;
};

struct BattlePassEventGiftboxTimeDiscountPerk {
    std::string Reference;
    std::string ApplyingItemReference;
    int DiscountTimePercentage = 0; // for each held item
};

struct BattlePassEventExtraBoxSlotPerk {
    std::string Reference;
    std::string ApplyingItemReference;
};

}

template <> struct Describe<Model::BattlePassEventPointLimits> {
    static constexpr std::string_view name = "BattlePassEventPointLimits";
    static constexpr FieldList fields{
        Member<&Model::BattlePassEventPointLimits::Reference>,
        Member<&Model::BattlePassEventPointLimits::InitialLimitBeginDate>,
        Member<&Model::BattlePassEventPointLimits::LimitPeriodInHours>,
        Member<&Model::BattlePassEventPointLimits::MaximumPointsEarnableDuringPeriod>,
        Member<&Model::BattlePassEventPointLimits::AppliesToChests>,
        Member<&Model::BattlePassEventPointLimits::AppliesToGoals>,
    };
};

template <> struct Describe<Model::BattlePassEventPointLimitPerk> {
    using Row = Model::BattlePassEventPointLimitPerk;
    static constexpr std::string_view name = "BattlePassEventPointLimitPerk";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"applying_item", &Row::ApplyingItemReference, To<Model::Item>},
        Field{"point_limits", &Row::PointLimitsReference, To<Model::BattlePassEventPointLimits>},
    };
};

template <> struct Describe<Model::BattlePassEventPointIncreasePerk> {
    using Row = Model::BattlePassEventPointIncreasePerk;
    static constexpr std::string_view name = "BattlePassEventPointIncreasePerk";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"applying_item", &Row::ApplyingItemReference, To<Model::Item>},
        Member<&Row::BonusPointsFromStageGiftboxes>,
        Member<&Row::BonusGiftboxGrindProgressFromStageGiftboxes>,
    };
};

template <> struct Describe<Model::BattlePassEventGiftboxTimeDiscountPerk> {
    using Row = Model::BattlePassEventGiftboxTimeDiscountPerk;
    static constexpr std::string_view name = "BattlePassEventGiftboxTimeDiscountPerk";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"applying_item", &Row::ApplyingItemReference, To<Model::Item>},
        Member<&Row::DiscountTimePercentage>,
    };
};

template <> struct Describe<Model::BattlePassEventExtraBoxSlotPerk> {
    using Row = Model::BattlePassEventExtraBoxSlotPerk;
    static constexpr std::string_view name = "BattlePassEventExtraBoxSlotPerk";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"applying_item", &Row::ApplyingItemReference, To<Model::Item>},
    };
};

struct BattlePassEventPointLimitsStore : ReferenceStore<Model::BattlePassEventPointLimits> {};
struct BattlePassEventPointLimitPerkStore : ReferenceStore<Model::BattlePassEventPointLimitPerk> {};
struct BattlePassEventPointIncreasePerkStore : ReferenceStore<Model::BattlePassEventPointIncreasePerk> {};
struct BattlePassEventGiftboxTimeDiscountPerkStore : ReferenceStore<Model::BattlePassEventGiftboxTimeDiscountPerk> {};
struct BattlePassEventExtraBoxSlotPerkStore : ReferenceStore<Model::BattlePassEventExtraBoxSlotPerk> {};
