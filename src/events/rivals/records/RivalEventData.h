// A rivalry: two players play for a bounty, and whoever wins more until time is up takes it.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/ItemAmountWithData.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace Model {

// What a rivalry is played for. The price and what it pays above twice the price are multiples of the same base.
struct RivalEventBounty {
    enum class CostTypes : std::int32_t {
        None,
        MultipleOfHUSCost,   // of what a match costs on the player's highest stage
        MultipleOfWalletSize // of the soft currency that the player has
    };

    int BountyLevel = 0; // names the bounty within its event
    float SoftCurrencyCost = 0;
    float SoftCurrencyRewardBaseValue = 0;
    CostTypes CostType = CostTypes::None;                     // the base
    int TargetGames = 0;                                      // how many matches the opponent's score stands for
    std::optional<ItemAmountWithData> UnscaledOverrideReward; // pays this instead

    static constexpr int MIN_BOUNTY_SOFT_COST = 1000;
    // For a player of that level with so much soft currency.
    ItemAmount GetScaledCost(int playerLevel, std::int64_t walletSize) const;
    ItemAmountWithData GetReward(int playerLevel, std::int64_t walletSize) const;
    int GetScaledSoftCurrencyFromMultiplier(float multiplier, int playerLevel, std::int64_t walletSize) const;
};

struct RivalEventData {
    DateTime MatchmakingEndTime; // the last moment to start a rivalry: what players see as the end of the event
    int MatchDurationMins = 0;
    std::vector<RivalEventBounty> Bounties; // as they are shown

    TimeSpan MatchDuration() const { return std::chrono::minutes(MatchDurationMins); }
    // None when the event offers no such bounty.
    RivalEventBounty const* GetBountyOfLevel(int level) const;
};

}

template <> struct Names<Model::RivalEventBounty::CostTypes> {
    using CostTypes = Model::RivalEventBounty::CostTypes;
    static constexpr std::pair<CostTypes, std::string_view> entries[]{
        {CostTypes::None, "None"},
        {CostTypes::MultipleOfHUSCost, "MultipleOfHUSCost"},
        {CostTypes::MultipleOfWalletSize, "MultipleOfWalletSize"},
    };
};

template <> struct Describe<Model::RivalEventBounty> {
    static constexpr std::string_view name = "RivalEventBounty";
    static constexpr FieldList fields{
        Member<&Model::RivalEventBounty::BountyLevel>,
        Member<&Model::RivalEventBounty::SoftCurrencyCost>,
        Member<&Model::RivalEventBounty::SoftCurrencyRewardBaseValue>,
        Member<&Model::RivalEventBounty::CostType>,
        Member<&Model::RivalEventBounty::TargetGames>,
        Member<&Model::RivalEventBounty::UnscaledOverrideReward>,
    };
};

template <> struct Describe<Model::RivalEventData> {
    static constexpr std::string_view name = "RivalEventData";
    static constexpr FieldList fields{
        Member<&Model::RivalEventData::MatchmakingEndTime>,
        Member<&Model::RivalEventData::MatchDurationMins>,
        Member<&Model::RivalEventData::Bounties>,
    };
};
