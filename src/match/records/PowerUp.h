// What helps with a question, and what it costs when the player has none left: the price grows with every use in a
// match.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// Added to the price on one stage; may be negative.
struct PowerUpImpulseBaseCostModByStage {
    std::string StageReference;
    int ImpulseBaseCostModifier = 0;
};

struct PowerUp {
    enum class CostScaleType : std::int32_t { None, Linear, Exponential };

    std::string Reference; // also the item that the player collects
    int BaseCost = 0;      // hard currency
    int BonusTime = 0;     // seconds added to the question
    bool IsItem = false;
    int LinearCostScale = 0;        // added with each step
    float ExponentialCostScale = 0; // multiplied with each step
    CostScaleType ScaleType = CostScaleType::None;
    int UIOrder = 0;
    std::vector<PowerUpImpulseBaseCostModByStage> ImpulseBaseCostModifiersByStage;
};

}

template <> struct Names<Model::PowerUp::CostScaleType> {
    using CostScaleType = Model::PowerUp::CostScaleType;
    static constexpr std::pair<CostScaleType, std::string_view> entries[]{
        {CostScaleType::None, "None"},
        {CostScaleType::Linear, "Linear"},
        {CostScaleType::Exponential, "Exponential"},
    };
};

template <> struct Describe<Model::PowerUpImpulseBaseCostModByStage> {
    static constexpr std::string_view name = "PowerUpImpulseBaseCostModByStage";
    static constexpr FieldList fields{
        Member<&Model::PowerUpImpulseBaseCostModByStage::StageReference, To<Model::Stage>>,
        Member<&Model::PowerUpImpulseBaseCostModByStage::ImpulseBaseCostModifier>,
    };
};

template <> struct Describe<Model::PowerUp> {
    static constexpr std::string_view name = "PowerUp";
    static constexpr FieldList fields{
        Member<&Model::PowerUp::Reference>,
        Member<&Model::PowerUp::BaseCost>,
        Member<&Model::PowerUp::BonusTime>,
        Member<&Model::PowerUp::IsItem>,
        Member<&Model::PowerUp::LinearCostScale>,
        Member<&Model::PowerUp::ExponentialCostScale>,
        Member<&Model::PowerUp::ScaleType>,
        Member<&Model::PowerUp::UIOrder>,
        Member<&Model::PowerUp::ImpulseBaseCostModifiersByStage>,
    };
};

struct PowerUpStore : ReferenceStore<Model::PowerUp> {};
