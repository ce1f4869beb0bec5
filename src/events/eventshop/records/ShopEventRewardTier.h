// Something that an event's own shop sells for event points.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/ItemAmountWithData.h"

#include <string>

namespace Model {

struct ShopEventRewardTier {
    std::string Reference;
    int Index = 0; // where it stands, and which counter keeps its stock: 0 to 47
    ItemAmountWithData Reward;
    int Cost = 0;
    int ScaleCost = 0;         // on top, for each one already bought
    int QuantityAvailable = 0; // 0 or less: no limit
};

}

template <> struct Describe<Model::ShopEventRewardTier> {
    static constexpr std::string_view name = "ShopEventRewardTier";
    static constexpr FieldList fields{
        Member<&Model::ShopEventRewardTier::Reference>, Member<&Model::ShopEventRewardTier::Index>,
        Member<&Model::ShopEventRewardTier::Reward>,    Member<&Model::ShopEventRewardTier::Cost>,
        Member<&Model::ShopEventRewardTier::ScaleCost>, Member<&Model::ShopEventRewardTier::QuantityAvailable>,
    };
};
