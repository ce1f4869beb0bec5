// A series of purchases, one after the other, that climbs a track of rewards.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "shop/records/Purchase.h"

namespace Model {

struct StepUpOffer {
    std::string Reference;
    std::string ScheduleReference;
    std::vector<std::string> PurchasesAndRewardSegmentsReference;
    std::string ProgressGrantingItemReference; // comes with each purchase and moves the player up
};

struct StepUpOfferSchedule {
    std::string Reference;
    DateTime StartTime;
    DateTime EndTime;          // not after the start: no end
    int ExpirationInHours = 0; // for each player
};

struct StepUpOfferSegment {
    std::string Reference;
    std::string RewardTrackReference;
    std::vector<PurchaseCollection> Purchases; // the steps, in their order
    Model::Segment Segment;
};

}

template <> struct Describe<Model::StepUpOffer> {
    static constexpr std::string_view name = "StepUpOffer";
    static constexpr FieldList fields{
        Field{"reference", &Model::StepUpOffer::Reference},
        Field{"schedule", &Model::StepUpOffer::ScheduleReference, To<Model::StepUpOfferSchedule>},
        Field{"purchases_and_reward_segments", &Model::StepUpOffer::PurchasesAndRewardSegmentsReference,
              To<Model::StepUpOfferSegment>},
        Field{"progress_granting_item", &Model::StepUpOffer::ProgressGrantingItemReference, To<Model::Item>},
    };
};

template <> struct Describe<Model::StepUpOfferSchedule> {
    static constexpr std::string_view name = "StepUpOfferSchedule";
    static constexpr FieldList fields{
        Field{"reference", &Model::StepUpOfferSchedule::Reference},
        Field{"start_time", &Model::StepUpOfferSchedule::StartTime},
        Field{"end_time", &Model::StepUpOfferSchedule::EndTime},
        Field{"expiration_in_hours", &Model::StepUpOfferSchedule::ExpirationInHours},
    };
};

template <> struct Describe<Model::StepUpOfferSegment> {
    static constexpr std::string_view name = "StepUpOfferSegment";
    static constexpr FieldList fields{
        Field{"reference", &Model::StepUpOfferSegment::Reference},
        Field{"reward_track", &Model::StepUpOfferSegment::RewardTrackReference, To<Model::RewardTrack>},
        Field{"purchases", &Model::StepUpOfferSegment::Purchases},
        Field{"segment", &Model::StepUpOfferSegment::Segment},
    };
};

struct StepUpOfferStore : ReferenceStore<Model::StepUpOffer> {};
struct StepUpOfferScheduleStore : ReferenceStore<Model::StepUpOfferSchedule> {};
struct StepUpOfferSegmentStore : ReferenceStore<Model::StepUpOfferSegment> {};
