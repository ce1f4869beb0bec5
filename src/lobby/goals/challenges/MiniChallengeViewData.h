// What the screens are told about a mini challenge: before the match, during it, and in its results.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "lobby/goals/challenges/GameMiniChallenge.h"
#include "rewards/GrantedRewards.h"

struct MiniChallengeViewData {
    using Tiers = Model::GameMiniChallenge::Tiers;

    // With the reward as the player would get it now.
    static MiniChallengeViewData Create(Model::GameMiniChallenge const& challenge, Tiers const& tiers);

    std::string Description;
    Model::GameMiniChallenge::ProgressData Progress;
    // A single step, and coins that only count at the end, get a check mark instead.
    bool UseProgressBar = false;
    Model::ItemAmountWithData Reward;
};

struct MiniChallengeResultsModalData {
    // `granted` is none for a challenge that was not met.
    static MiniChallengeResultsModalData Create(Model::GameMiniChallenge const& challenge,
                                                MiniChallengeViewData::Tiers const& tiers,
                                                std::optional<GrantedRewards> const& granted);

    MiniChallengeViewData Challenge;
    std::optional<GrantedRewards> Granted;
    Callback OnComplete{};
};

namespace EventKeys {
inline constexpr EventKey<MiniChallengeResultsModalData> ShowMiniChallengeResultsModal{"ShowMiniChallengeResultsModal"};
}
