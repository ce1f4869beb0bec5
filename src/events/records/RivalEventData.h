// A duel for soft currency over several matches: the player stakes a bounty, and the higher score takes the reward.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/ItemAmountWithData.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace Model {

struct RivalEventBounty {
    enum class CostTypes : std::int32_t { None, MultipleOfHUSCost, MultipleOfWalletSize };

    int BountyLevel = 0;
    float SoftCurrencyCost = 0;            // times what the cost type names
    float SoftCurrencyRewardBaseValue = 0; // won on top of twice the cost, on the same base
    CostTypes CostType = CostTypes::None;
    int TargetGames = 0;                                      // matches that the opponent's score is made for
    std::optional<ItemAmountWithData> UnscaledOverrideReward; // given instead of soft currency
};

struct RivalEventData {
    DateTime MatchmakingEndTime; // the last moment to begin a duel
    int MatchDurationMins = 0;
    std::vector<RivalEventBounty> Bounties;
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
    static constexpr std::tuple fields{
        Field{"bounty_level", &Model::RivalEventBounty::BountyLevel},
        Field{"soft_currency_cost", &Model::RivalEventBounty::SoftCurrencyCost},
        Field{"soft_currency_reward_base_value", &Model::RivalEventBounty::SoftCurrencyRewardBaseValue},
        Field{"cost_type", &Model::RivalEventBounty::CostType},
        Field{"target_games", &Model::RivalEventBounty::TargetGames},
        Field{"unscaled_override_reward", &Model::RivalEventBounty::UnscaledOverrideReward},
    };
};

template <> struct Describe<Model::RivalEventData> {
    static constexpr std::string_view name = "RivalEventData";
    static constexpr std::tuple fields{
        Field{"matchmaking_end_time", &Model::RivalEventData::MatchmakingEndTime},
        Field{"match_duration_mins", &Model::RivalEventData::MatchDurationMins},
        Field{"bounties", &Model::RivalEventData::Bounties},
    };
};
