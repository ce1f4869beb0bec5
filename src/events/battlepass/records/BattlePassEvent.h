// The battle pass: points climb two tracks of rewards, a free one and a premium one. Players are sorted into tiers by
// how far they came in earlier passes, and each tier has its own rewards, limits and prompts.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"

namespace Model {

struct BattlePassEvent {
    // Where points come from. Limits ask for it.
    enum class PointSource { StageGiftBox, Goal, PurchaseWithProgress, Debug };

    std::string Reference;
    std::string DynamicEventReference;
    std::string ItemToCollectReference;                        // its points
    std::vector<std::string> BattlePassEventSegmentsReference; // searched in this order
};

struct BattlePassEventSegment {
    std::string Reference;
    int TierNumber = 0;                           // 0 serves everybody while players are not told apart
    bool Enabled = false;                         // otherwise nobody is put here, and who is here moves on
    bool UseStoreSegmentForPromotionOnly = false; // after a pass the player goes where the segments say, up or down
    int PointsForPromotion = 0;                   // more is a success; negative: nothing is
    int PointsForDemotion = 0;                    // less is a failure; negative: nothing is
    int NumOfSuccessesToMoveUp = 0;               // in a row; negative: never
    int NumOfFailuresToMoveDown = 0;              // in a row; negative: never
    Model::Segment Segment;
    std::string RewardsReference;
    std::string PointLimitsReference; // empty: no limit
    std::string DisplaySettingsReference;
};

struct BattlePassEventRewards {
    std::string Reference;
    std::vector<std::string> FreeRewardTracksReference; // the player gets the one that fits best
    std::vector<std::string> PaidRewardTracksReference; // likewise
    std::string PurchasesReference;
};

struct BattlePassEventPurchases {
    std::string Reference;
    std::string PurchaseToUnlockPaidRewardsReference;
    std::string PurchaseToUnlockPaidRewardsWithProgressReference;
    int NumOfCrownsWithPurchase = 0;          // points that come with progress
    bool RemoveRegularPurchaseButton = false; // offers only the purchase with progress
};

}

template <> struct Describe<Model::BattlePassEvent> {
    static constexpr std::string_view name = "BattlePassEvent";
    static constexpr FieldList fields{
        Member<&Model::BattlePassEvent::Reference>,
        Field{"dynamic_event", &Model::BattlePassEvent::DynamicEventReference, To<Model::DynamicEvent>},
        Field{"item_to_collect", &Model::BattlePassEvent::ItemToCollectReference, To<Model::Item>},
        Field{"battle_pass_event_segments", &Model::BattlePassEvent::BattlePassEventSegmentsReference,
              To<Model::BattlePassEventSegment>},
    };
};

template <> struct Describe<Model::BattlePassEventSegment> {
    static constexpr std::string_view name = "BattlePassEventSegment";
    static constexpr FieldList fields{
        Member<&Model::BattlePassEventSegment::Reference>,
        Member<&Model::BattlePassEventSegment::TierNumber>,
        Member<&Model::BattlePassEventSegment::Enabled>,
        Member<&Model::BattlePassEventSegment::UseStoreSegmentForPromotionOnly>,
        Member<&Model::BattlePassEventSegment::PointsForPromotion>,
        Member<&Model::BattlePassEventSegment::PointsForDemotion>,
        Member<&Model::BattlePassEventSegment::NumOfSuccessesToMoveUp>,
        Member<&Model::BattlePassEventSegment::NumOfFailuresToMoveDown>,
        Member<&Model::BattlePassEventSegment::Segment>,
        Field{"rewards", &Model::BattlePassEventSegment::RewardsReference, To<Model::BattlePassEventRewards>},
        Field{"point_limits", &Model::BattlePassEventSegment::PointLimitsReference,
              To<Model::BattlePassEventPointLimits>},
        Field{"display_settings", &Model::BattlePassEventSegment::DisplaySettingsReference,
              To<Model::BattlePassEventDisplay>},
    };
};

template <> struct Describe<Model::BattlePassEventRewards> {
    static constexpr std::string_view name = "BattlePassEventRewards";
    static constexpr FieldList fields{
        Member<&Model::BattlePassEventRewards::Reference>,
        Field{"free_reward_tracks", &Model::BattlePassEventRewards::FreeRewardTracksReference, To<Model::RewardTrack>},
        Field{"paid_reward_tracks", &Model::BattlePassEventRewards::PaidRewardTracksReference, To<Model::RewardTrack>},
        Field{"purchases", &Model::BattlePassEventRewards::PurchasesReference, To<Model::BattlePassEventPurchases>},
    };
};

template <> struct Describe<Model::BattlePassEventPurchases> {
    static constexpr std::string_view name = "BattlePassEventPurchases";
    static constexpr FieldList fields{
        Member<&Model::BattlePassEventPurchases::Reference>,
        Field{"purchase_to_unlock_paid_rewards", &Model::BattlePassEventPurchases::PurchaseToUnlockPaidRewardsReference,
              To<Model::Purchase>},
        Field{"purchase_to_unlock_paid_rewards_with_progress",
              &Model::BattlePassEventPurchases::PurchaseToUnlockPaidRewardsWithProgressReference, To<Model::Purchase>},
        Member<&Model::BattlePassEventPurchases::NumOfCrownsWithPurchase>,
        Member<&Model::BattlePassEventPurchases::RemoveRegularPurchaseButton>,
    };
};

struct BattlePassEventStore : ReferenceStore<Model::BattlePassEvent> {};
struct BattlePassEventSegmentStore : ReferenceStore<Model::BattlePassEventSegment> {};
struct BattlePassEventRewardsStore : ReferenceStore<Model::BattlePassEventRewards> {};
struct BattlePassEventPurchasesStore : ReferenceStore<Model::BattlePassEventPurchases> {};
