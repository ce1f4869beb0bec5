// Which players a variant of an event, a price or a reward is for. Records that come in variants hold one segment each,
// and the player gets the variant that fits best.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <cstdint>
#include <functional>
#include <vector>

class PlayerStats;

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

    // A prediction that the player lacks raises InvalidOperation.
    int GetStatForCriteria(PlayerStats const& stats) const;
    bool FulfillsCriteria(PlayerStats const& stats) const;
};

struct Segment {
    std::vector<Model::SegmentCriteria> SegmentCriteria;
    int Priority = 0; // the smaller, the more it is preferred
    bool Enabled = false;

    static Segment CreateNullObject() { return {}; }

    // Where the server has a prediction for the player and the segment asks for it, that alone decides.
    bool IsFulfilledBy(PlayerStats const& stats) const;

    // Of a list of rows, the one whose segment is enabled, fulfilled and most preferred; the first among equals, and
    // none when no segment fits: `GetBestFittingSegment(tracks, &RewardTrack::Segment, stats)`.
    template <class Candidate, class SegmentOf> static Candidate
    GetBestFittingSegment(std::vector<Candidate> const& candidates, SegmentOf segmentOf, PlayerStats const& stats) {
        Candidate const* best = nullptr;
        int bestPriority = 0;
        for (Candidate const& candidate : candidates) {
            Segment const& segment = std::invoke(segmentOf, candidate);
            if (!segment.Enabled || (best && segment.Priority >= bestPriority) || !segment.IsFulfilledBy(stats))
                continue;
            best = &candidate;
            bestPriority = segment.Priority;
        }
        return best ? *best : Candidate();
    }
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
    static constexpr FieldList fields{
        Member<&Model::SegmentCriteria::Criteria>,
        Member<&Model::SegmentCriteria::Min>,
        Member<&Model::SegmentCriteria::Max>,
    };
};

template <> struct Describe<Model::Segment> {
    static constexpr std::string_view name = "Segment";
    static constexpr FieldList fields{
        Member<&Model::Segment::SegmentCriteria>,
        Member<&Model::Segment::Priority>,
        Member<&Model::Segment::Enabled>,
    };
};
