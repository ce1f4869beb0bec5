// What a flash event changes while it runs: more in gift boxes, shorter waits, cheaper stages.
#pragma once
#include "core/time/TimeSpan.h"
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "lobby/stages/records/StageReference.h"
#include "rewards/records/Item.h"

#include <string>
#include <vector>

namespace Model {

struct FlashEventDataBonusDrop {
    std::vector<std::string> WhitelistedGiftBoxReferences;
    std::string RewardReference; // earns the bonus; empty: every item of the type does
    Item::Types RewardType = Item::Types::None;
    int BonusAmount = 0; // for each card

    bool ItemSpecifiedByReference() const { return !RewardReference.empty(); }
    bool AffectsItem(Item const& item) const;
    // A box must be listed, and able to hold the item.
    bool AffectsGiftBox(GiftBox const* box) const;
    bool AffectsAtLeastOneStageReward() const;
    std::vector<std::shared_ptr<GiftBox const>> AffectedGiftBoxes() const;
    std::vector<std::shared_ptr<GiftBox const>> AffectedShopGiftBoxes() const;
};

// A gift box, experts of one level table, or both.
struct SpeedUpEventAffectedItem {
    std::string GiftBoxReference;
    std::string ExpertLevelInfoReference;
};

struct FlashEventDataSpeedUp {
    float TimeReductionPercent = 0; // of the whole wait
    std::vector<SpeedUpEventAffectedItem> AffectedItems;

    bool AffectsGiftBox(GiftBox const* box) const;
    bool AffectsExpert(Expert const& expert) const;
    TimeSpan GetTimeDiscount(TimeSpan fullDuration) const;
};

struct DiscountDaysStageCost {
    std::vector<Model::StageReference> StageReference;
    float PercentageDiscountAmount = 0; // a fraction: 0.25 is a quarter off
    int FixedDiscountAmount = 0;        // taken off afterwards
};

}

template <> struct Describe<Model::FlashEventDataBonusDrop> {
    static constexpr std::string_view name = "FlashEventDataBonusDrop";
    static constexpr FieldList fields{
        Member<&Model::FlashEventDataBonusDrop::WhitelistedGiftBoxReferences, To<Model::GiftBox>>,
        Member<&Model::FlashEventDataBonusDrop::RewardReference, To<Model::Item>>,
        Member<&Model::FlashEventDataBonusDrop::RewardType>,
        Member<&Model::FlashEventDataBonusDrop::BonusAmount>,
    };
};

template <> struct Describe<Model::SpeedUpEventAffectedItem> {
    static constexpr std::string_view name = "SpeedUpEventAffectedItem";
    static constexpr FieldList fields{
        Member<&Model::SpeedUpEventAffectedItem::GiftBoxReference, To<Model::GiftBox>>,
        Field{"expert_level_info", &Model::SpeedUpEventAffectedItem::ExpertLevelInfoReference,
              To<Model::ExpertLevelInfo>},
    };
};

template <> struct Describe<Model::FlashEventDataSpeedUp> {
    static constexpr std::string_view name = "FlashEventDataSpeedUp";
    static constexpr FieldList fields{
        Member<&Model::FlashEventDataSpeedUp::TimeReductionPercent>,
        Member<&Model::FlashEventDataSpeedUp::AffectedItems>,
    };
};

template <> struct Describe<Model::DiscountDaysStageCost> {
    static constexpr std::string_view name = "DiscountDaysStageCost";
    static constexpr FieldList fields{
        Member<&Model::DiscountDaysStageCost::StageReference>,
        Member<&Model::DiscountDaysStageCost::PercentageDiscountAmount>,
        Member<&Model::DiscountDaysStageCost::FixedDiscountAmount>,
    };
};
