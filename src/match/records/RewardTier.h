// A band of the ladder: the soft currency it pays, and the gift box for whoever reaches it.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <string>

namespace Model {

struct RewardTier {
    int QuestionTierIndex = 0; // the last question of the band, from 0
    int SoftCurrency = 0;      // for the whole band
    std::string GiftBoxReference;
};

}

template <> struct Describe<Model::RewardTier> {
    static constexpr std::string_view name = "RewardTier";
    static constexpr FieldList fields{
        Member<&Model::RewardTier::QuestionTierIndex>,
        Member<&Model::RewardTier::SoftCurrency>,
        Field{"gift_box", &Model::RewardTier::GiftBoxReference, To<Model::GiftBox>},
    };
};
