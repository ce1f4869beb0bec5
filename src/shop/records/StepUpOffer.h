// A series of purchases, one after the other, that climbs a track of rewards.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/RewardTrack.h"
#include "shop/records/Purchase.h"

namespace Model {

struct StepUpOfferSchedule;
struct StepUpOfferSegment;

struct StepUpOffer {
    std::string Reference;
    std::string ScheduleReference;
    std::vector<std::string> PurchasesAndRewardSegmentsReference;
    std::string ProgressGrantingItemReference; // comes with each purchase and moves the player up

    std::shared_ptr<StepUpOfferSchedule const> Schedule() const;
    // Without those that the data lacks.
    std::vector<std::shared_ptr<StepUpOfferSegment const>> PurchasesAndRewardSegments() const;
    // The one that fits the player best, or none.
    std::shared_ptr<StepUpOfferSegment const> SegmentedPurchasesAndRewards(PlayerStats const& stats) const;
};

struct StepUpOfferSchedule {
    std::string Reference;
    DateTime StartTime;
    DateTime EndTime;          // not after the start: no end
    int ExpirationInHours = 0; // for each player

    bool IsWithinSchedule(DateTime moment) const {
        return StartTime <= moment && (EndTime <= StartTime || moment < EndTime);
    }
};

struct StepUpOfferSegment {
    std::string Reference;
    std::string RewardTrackReference;
    std::vector<PurchaseCollection> Purchases; // the steps, in their order
    Model::Segment Segment;

    std::shared_ptr<Model::RewardTrack const> RewardTrack() const;
    // Which milestone is paid by which purchase, in their order. All others are free.
    std::vector<std::pair<RewardTrackMilestone, std::shared_ptr<Purchase const>>>
    PaidMilestones(std::string_view progressGrantingItem) const;
};

}

template <> struct Describe<Model::StepUpOffer> {
    static constexpr std::string_view name = "StepUpOffer";
    static constexpr FieldList fields{
        Member<&Model::StepUpOffer::Reference>,
        Field{"schedule", &Model::StepUpOffer::ScheduleReference, To<Model::StepUpOfferSchedule>},
        Field{"purchases_and_reward_segments", &Model::StepUpOffer::PurchasesAndRewardSegmentsReference,
              To<Model::StepUpOfferSegment>},
        Field{"progress_granting_item", &Model::StepUpOffer::ProgressGrantingItemReference, To<Model::Item>},
    };
};

template <> struct Describe<Model::StepUpOfferSchedule> {
    static constexpr std::string_view name = "StepUpOfferSchedule";
    static constexpr FieldList fields{
        Member<&Model::StepUpOfferSchedule::Reference>,
        Member<&Model::StepUpOfferSchedule::StartTime>,
        Member<&Model::StepUpOfferSchedule::EndTime>,
        Member<&Model::StepUpOfferSchedule::ExpirationInHours>,
    };
};

template <> struct Describe<Model::StepUpOfferSegment> {
    static constexpr std::string_view name = "StepUpOfferSegment";
    static constexpr FieldList fields{
        Member<&Model::StepUpOfferSegment::Reference>,
        Field{"reward_track", &Model::StepUpOfferSegment::RewardTrackReference, To<Model::RewardTrack>},
        Member<&Model::StepUpOfferSegment::Purchases>,
        Member<&Model::StepUpOfferSegment::Segment>,
    };
};

struct StepUpOfferStore : ReferenceStore<Model::StepUpOffer> {};
struct StepUpOfferScheduleStore : ReferenceStore<Model::StepUpOfferSchedule> {};
struct StepUpOfferSegmentStore : ReferenceStore<Model::StepUpOfferSegment> {};
