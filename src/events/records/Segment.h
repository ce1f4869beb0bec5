// Which players a variant of an event, a price or a reward is for. Records that come in variants hold one segment each,
// and the player gets the variant that fits best.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <cstdint>
#include <vector>

namespace Model {

// One statistic of the player and the values that pass, both bounds included. A negative bound is no bound.
struct SegmentCriteria {
    enum class CriteriaType : std::int32_t {
        None, // passes always
        TotalSpend,
        AvgIAP,
        LargestIAP,
        DaysSinceInstall,
        MLSegmentation,
        MLSegmentation2,
        PiggyBankOpens
    };

    CriteriaType Criteria = CriteriaType::None;
    int Min = 0;
    int Max = 0;
};

struct Segment {
    std::vector<Model::SegmentCriteria> SegmentCriteria;
    int Priority = 0; // the smaller, the more it is preferred
    bool Enabled = false;
};

}

template <> struct Names<Model::SegmentCriteria::CriteriaType> {
    using Type = Model::SegmentCriteria::CriteriaType;
    static constexpr std::pair<Type, std::string_view> entries[]{
        {Type::None, "None"},
        {Type::TotalSpend, "TotalSpend"},
        {Type::AvgIAP, "AvgIAP"},
        {Type::LargestIAP, "LargestIAP"},
        {Type::DaysSinceInstall, "DaysSinceInstall"},
        {Type::MLSegmentation, "MLSegmentation"},
        {Type::MLSegmentation2, "MLSegmentation2"},
        {Type::PiggyBankOpens, "PiggyBankOpens"},
    };
};

template <> struct Describe<Model::SegmentCriteria> {
    static constexpr std::string_view name = "SegmentCriteria";
    static constexpr std::tuple fields{
        Field{"criteria", &Model::SegmentCriteria::Criteria},
        Field{"min", &Model::SegmentCriteria::Min},
        Field{"max", &Model::SegmentCriteria::Max},
    };
};

template <> struct Describe<Model::Segment> {
    static constexpr std::string_view name = "Segment";
    static constexpr std::tuple fields{
        Field{"segment_criteria", &Model::Segment::SegmentCriteria},
        Field{"priority", &Model::Segment::Priority},
        Field{"enabled", &Model::Segment::Enabled},
    };
};
