// Win after win up a ladder of gift boxes; one lost match and the streak is gone, unless the player pays to save it.
// How hard the ladder is depends on how the player did before: there is a segment for each tier of players.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct GiftBoxStreakEventRewards {
    int TierIndex = 0; // from 0
    std::optional<ItemAmountWithData> Rewards;
    std::optional<ItemAmountWithData> PremiumRewards;
};

struct GiftBoxStreakEventSegment {
    std::string Reference;
    int TierNumber = 0;              // 0 serves everybody while players are not told apart
    int TierNumberForSuccess = 0;    // to climb higher is a success; negative: nothing is
    int TierNumberForFailure = 0;    // to end lower is a failure; negative: nothing is
    int NumOfSuccessToMoveUp = 0;    // in a row; negative: never
    int NumOfFailuresToMoveDown = 0; // in a row; negative: never
    Model::Segment Segment;          // whom the tier suits at first
    int TierCount = 0;               // steps of the ladder
    int BaseCostToSaveStreak = 0;    // hard currency
    int CostPerTierToSaveStreak = 0; // on top, for each step that is kept
    std::vector<GiftBoxStreakEventRewards> Rewards;
    bool Enabled = false;
    std::string PremiumTrackHardCurrencyPurchaseReference;
    std::string PremiumTrackRealMoneyPurchaseReference;
};

struct GiftBoxStreakEvent {
    std::string Reference;
    std::string DynamicEventReference;
    std::vector<std::string> SegmentsReference;
    bool PremiumTrackEnabled = false;
    bool PremiumTrackUnlockedWithIap = false; // otherwise with hard currency
};

}

template <> struct Describe<Model::GiftBoxStreakEventRewards> {
    static constexpr std::string_view name = "GiftBoxStreakEventRewards";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxStreakEventRewards::TierIndex>,
        Member<&Model::GiftBoxStreakEventRewards::Rewards>,
        Member<&Model::GiftBoxStreakEventRewards::PremiumRewards>,
    };
};

template <> struct Describe<Model::GiftBoxStreakEventSegment> {
    static constexpr std::string_view name = "GiftBoxStreakEventSegment";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxStreakEventSegment::Reference>,
        Member<&Model::GiftBoxStreakEventSegment::TierNumber>,
        Member<&Model::GiftBoxStreakEventSegment::TierNumberForSuccess>,
        Member<&Model::GiftBoxStreakEventSegment::TierNumberForFailure>,
        Member<&Model::GiftBoxStreakEventSegment::NumOfSuccessToMoveUp>,
        Member<&Model::GiftBoxStreakEventSegment::NumOfFailuresToMoveDown>,
        Member<&Model::GiftBoxStreakEventSegment::Segment>,
        Member<&Model::GiftBoxStreakEventSegment::TierCount>,
        Member<&Model::GiftBoxStreakEventSegment::BaseCostToSaveStreak>,
        Member<&Model::GiftBoxStreakEventSegment::CostPerTierToSaveStreak>,
        Member<&Model::GiftBoxStreakEventSegment::Rewards>,
        Member<&Model::GiftBoxStreakEventSegment::Enabled>,
        Field{"premium_track_hard_currency_purchase",
              &Model::GiftBoxStreakEventSegment::PremiumTrackHardCurrencyPurchaseReference, To<Model::Purchase>},
        Field{"premium_track_real_money_purchase",
              &Model::GiftBoxStreakEventSegment::PremiumTrackRealMoneyPurchaseReference, To<Model::Purchase>},
    };
};

template <> struct Describe<Model::GiftBoxStreakEvent> {
    static constexpr std::string_view name = "GiftBoxStreakEvent";
    static constexpr FieldList fields{
        Member<&Model::GiftBoxStreakEvent::Reference>,
        Field{"dynamic_event", &Model::GiftBoxStreakEvent::DynamicEventReference, To<Model::DynamicEvent>},
        Field{"segments", &Model::GiftBoxStreakEvent::SegmentsReference, To<Model::GiftBoxStreakEventSegment>},
        Member<&Model::GiftBoxStreakEvent::PremiumTrackEnabled>,
        Member<&Model::GiftBoxStreakEvent::PremiumTrackUnlockedWithIap>,
    };
};

struct GiftBoxStreakEventSegmentStore : ReferenceStore<Model::GiftBoxStreakEventSegment> {};
struct GiftBoxStreakEventStore : ReferenceStore<Model::GiftBoxStreakEvent> {};
