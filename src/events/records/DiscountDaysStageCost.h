// What is taken off the price of some stages while they are on offer.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "lobby/stages/records/StageReference.h"

#include <vector>

namespace Model {

struct DiscountDaysStageCost {
    std::vector<Model::StageReference> StageReference;
    float PercentageDiscountAmount = 0; // a fraction: 0.25 takes a quarter off
    int FixedDiscountAmount = 0;        // taken off after the fraction
};

}

template <> struct Describe<Model::DiscountDaysStageCost> {
    static constexpr std::string_view name = "DiscountDaysStageCost";
    static constexpr std::tuple fields{
        Field{"stage_reference", &Model::DiscountDaysStageCost::StageReference},
        Field{"percentage_discount_amount", &Model::DiscountDaysStageCost::PercentageDiscountAmount},
        Field{"fixed_discount_amount", &Model::DiscountDaysStageCost::FixedDiscountAmount},
    };
};
