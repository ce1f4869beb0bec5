// Short events about gift boxes: some hold more of an item, or open sooner; experts too are ready sooner.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/Item.h"

#include <string>
#include <vector>

namespace Model {

struct FlashEventDataBonusDrop {
    std::vector<std::string> WhitelistedGiftBoxReferences;
    std::string RewardReference; // empty: every item of the type
    Item::Types RewardType = Item::Types::None;
    int BonusAmount = 0; // more in each card that shows the item
};

// A gift box, the experts that share a table of levels, or both.
struct SpeedUpEventAffectedItem {
    std::string GiftBoxReference;
    std::string ExpertLevelInfoReference;
};

struct FlashEventDataSpeedUp {
    float TimeReductionPercent = 0; // of the full time
    std::vector<SpeedUpEventAffectedItem> AffectedItems;
};

}

template <> struct Describe<Model::FlashEventDataBonusDrop> {
    using Row = Model::FlashEventDataBonusDrop;
    static constexpr std::string_view name = "FlashEventDataBonusDrop";
    static constexpr std::tuple fields{
        Field{"whitelisted_gift_box_references", &Row::WhitelistedGiftBoxReferences, To<Model::GiftBox>},
        Field{"reward_reference", &Row::RewardReference, To<Model::Item>},
        Field{"reward_type", &Row::RewardType},
        Field{"bonus_amount", &Row::BonusAmount},
    };
};

template <> struct Describe<Model::SpeedUpEventAffectedItem> {
    using Row = Model::SpeedUpEventAffectedItem;
    static constexpr std::string_view name = "SpeedUpEventAffectedItem";
    static constexpr std::tuple fields{
        Field{"gift_box_reference", &Row::GiftBoxReference, To<Model::GiftBox>},
        Field{"expert_level_info", &Row::ExpertLevelInfoReference, To<Model::ExpertLevelInfo>},
    };
};

template <> struct Describe<Model::FlashEventDataSpeedUp> {
    static constexpr std::string_view name = "FlashEventDataSpeedUp";
    static constexpr std::tuple fields{
        Field{"time_reduction_percent", &Model::FlashEventDataSpeedUp::TimeReductionPercent},
        Field{"affected_items", &Model::FlashEventDataSpeedUp::AffectedItems},
    };
};
