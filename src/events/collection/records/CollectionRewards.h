// The reward path of a collection event. Strong players get a longer one: there is a segment for each tier of players.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct CollectionEvent;

struct CollectionRewardTierRepeatOverride {
    int Cycle = 0; // the first run of the path is 0
    ItemAmountWithData Reward;
};

// A step of the path.
struct CollectionRewardTier {
    int BasePoints = 0; // from the start of the path, on its first run
    int Bucket = 0;     // the page it stands on, from 0
    std::optional<ItemAmountWithData> Reward;
    int Node = 0;                    // its place on the page: 10 by 10 points, from 0
    bool AllowRewardScaling = false; // the reward grows with each run
    std::vector<CollectionRewardTierRepeatOverride> RepeatRewardOverrides;

    // Grows with each run of the path, in steps of five.
    int GetScaledRequirements(int cycle) const;
    std::optional<ItemAmountWithData> GetRepeatRewardOverride(int cycle) const;
    // Whether that run has a reward of its own that is of use to the player.
    bool IsInterestingSpecialReward(CollectionEvent const& event, int cycle) const;
    std::optional<ItemAmountWithData> GetReward(CollectionEvent const& event, int cycle) const;
    ItemAmountWithData GetScaledRewardAmount(ItemAmountWithData const& reward, int cycle) const;
};

struct CollectionEventRewardSegment {
    std::string Reference;
    int TierNumber = 0;
    std::vector<CollectionRewardTier> CollectionRewardTiers; // page by page, points ascending
    int NumCollectionPointsForSuccess = 0;                   // more is a success; negative: nothing is
    int NumCollectionPointsForFailure = 0;                   // this many is no failure; negative: nothing is
    Model::Segment Segment;                                  // whom the tier suits at first
    bool Enabled = false;                                    // otherwise nobody is put here
};

}

template <> struct Describe<Model::CollectionRewardTierRepeatOverride> {
    using Row = Model::CollectionRewardTierRepeatOverride;
    static constexpr std::string_view name = "CollectionRewardTierRepeatOverride";
    static constexpr FieldList fields{
        Member<&Row::Cycle>,
        Member<&Row::Reward>,
    };
};

template <> struct Describe<Model::CollectionRewardTier> {
    static constexpr std::string_view name = "CollectionRewardTier";
    static constexpr FieldList fields{
        Member<&Model::CollectionRewardTier::BasePoints>,
        Member<&Model::CollectionRewardTier::Bucket>,
        Member<&Model::CollectionRewardTier::Reward>,
        Member<&Model::CollectionRewardTier::Node>,
        Member<&Model::CollectionRewardTier::AllowRewardScaling>,
        Member<&Model::CollectionRewardTier::RepeatRewardOverrides>,
    };
};

template <> struct Describe<Model::CollectionEventRewardSegment> {
    using Row = Model::CollectionEventRewardSegment;
    static constexpr std::string_view name = "CollectionEventRewardSegment";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::TierNumber>,
        Member<&Row::CollectionRewardTiers>,
        Member<&Row::NumCollectionPointsForSuccess>,
        Member<&Row::NumCollectionPointsForFailure>,
        Member<&Row::Segment>,
        Member<&Row::Enabled>,
    };
};

struct CollectionEventRewardSegmentStore : ReferenceStore<Model::CollectionEventRewardSegment> {};
