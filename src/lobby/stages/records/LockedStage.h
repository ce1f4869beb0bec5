// A room that opens for a limited time: what opens and closes it, what it pays, and what the player may buy there.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

class HardCurrencyBet;

namespace Model {

class User;

struct LockedStage {
    std::string Reference;
    std::string LockedRoomReference;
    std::string LockedStageRewardsReference;
    std::string ConditionsReference;
    std::string LockedStagePremiumPurchaseReference; // empty: the room sells none
    bool IsActive = false;

    std::shared_ptr<Stage const> LockedRoom() const;
    std::shared_ptr<Model::LockedStageRewards const> LockedStageRewards() const;
    std::shared_ptr<LockedStageConditions const> Conditions() const;
    // Both are none when the room sells no pass.
    std::shared_ptr<Model::LockedStagePremiumPurchase const> LockedStagePremiumPurchase() const;
    std::shared_ptr<Purchase const> PremiumPurchase() const;
    // Until the player holds it.
    bool CanPurchasePremium(User const& user) const;

    // The room's points for each question, up to the last reward tier.
    std::vector<float> GetCollectionPointValues(int userLevel, BetScale const* softCurrencyBet,
                                                HardCurrencyBet const* hardCurrencyBet) const;
};

// The way of a room from locked to open to cooling down and back. With an empty list it opens at once, never closes, or
// skips the cooldown.
struct LockedStageConditions {
    std::string Reference;
    std::vector<std::string> UnlocksWhenAnyReference;
    std::vector<std::string> LocksWhenAnyReference;
    std::vector<std::string> CooldownOverWhenAnyReference;
};

// Whoever holds the item plays by other conditions, in all rooms.
struct LockedStagePaidConditions {
    std::string Reference;
    std::string ApplyingItemReference;
    std::vector<std::string> WillDisableCriteriasReference;
    std::vector<std::string> WillEnableCriteriasReference;
};

struct LockedStagePremiumPurchase {
    std::string Reference;
    std::string PremiumPurchaseReference;
    std::vector<std::string> PromptWhenAnyReference;
};

// Percentages are of what the player's highest stage pays.
struct LockedStageRewards {
    std::string Reference;
    std::string CollectionPointReference;
    std::string RewardTrackReference;
    std::vector<int> QuestionTierPoints; // one for each reward tier of the room
    int SoftCurrencyRewardPercentageOfHUS = 0;
    int XPRewardPercentageOfHUS = 0;
    int OtherCollectionPointsPercentageOfHUS = 0;

    float PointsForTier(int rewardTierIndex, int userLevel, BetScale const* softCurrencyBet) const;
    // By the bet's distance from the highest one; a negative index stands for no bet.
    static float ApplyPointMultiplier(int points, int betIndex, int userLevel);
};

}

template <> struct Describe<Model::LockedStage> {
    using Row = Model::LockedStage;
    static constexpr std::string_view name = "LockedStage";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"locked_room", &Row::LockedRoomReference, To<Model::Stage>},
        Field{"locked_stage_rewards", &Row::LockedStageRewardsReference, To<Model::LockedStageRewards>},
        Field{"conditions", &Row::ConditionsReference, To<Model::LockedStageConditions>},
        Field{"locked_stage_premium_purchase", &Row::LockedStagePremiumPurchaseReference,
              To<Model::LockedStagePremiumPurchase>},
        Member<&Row::IsActive>,
    };
};

template <> struct Describe<Model::LockedStageConditions> {
    using Row = Model::LockedStageConditions;
    static constexpr std::string_view name = "LockedStageConditions";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"unlocks_when_any", &Row::UnlocksWhenAnyReference, To<Model::DynamicCriteria>},
        Field{"locks_when_any", &Row::LocksWhenAnyReference, To<Model::DynamicCriteria>},
        Field{"cooldown_over_when_any", &Row::CooldownOverWhenAnyReference, To<Model::DynamicCriteria>},
    };
};

template <> struct Describe<Model::LockedStagePaidConditions> {
    using Row = Model::LockedStagePaidConditions;
    static constexpr std::string_view name = "LockedStagePaidConditions";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"applying_item", &Row::ApplyingItemReference, To<Model::Item>},
        Field{"will_disable_criterias", &Row::WillDisableCriteriasReference, To<Model::DynamicCriteria>},
        Field{"will_enable_criterias", &Row::WillEnableCriteriasReference, To<Model::DynamicCriteria>},
    };
};

template <> struct Describe<Model::LockedStagePremiumPurchase> {
    using Row = Model::LockedStagePremiumPurchase;
    static constexpr std::string_view name = "LockedStagePremiumPurchase";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"premium_purchase", &Row::PremiumPurchaseReference, To<Model::Purchase>},
        Field{"prompt_when_any", &Row::PromptWhenAnyReference, To<Model::DynamicCriteria>},
    };
};

template <> struct Describe<Model::LockedStageRewards> {
    using Row = Model::LockedStageRewards;
    static constexpr std::string_view name = "LockedStageRewards";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"collection_point", &Row::CollectionPointReference, To<Model::Item>},
        Field{"reward_track", &Row::RewardTrackReference, To<Model::RewardTrack>},
        Member<&Row::QuestionTierPoints>,
        Member<&Row::SoftCurrencyRewardPercentageOfHUS>,
        Member<&Row::XPRewardPercentageOfHUS>,
        Member<&Row::OtherCollectionPointsPercentageOfHUS>,
    };
};

struct LockedStageStore : ReferenceStore<Model::LockedStage> {};
struct LockedStageConditionsStore : ReferenceStore<Model::LockedStageConditions> {};
struct LockedStagePaidConditionsStore : ReferenceStore<Model::LockedStagePaidConditions> {};
struct LockedStagePremiumPurchaseStore : ReferenceStore<Model::LockedStagePremiumPurchase> {};
struct LockedStageRewardsStore : ReferenceStore<Model::LockedStageRewards> {};
