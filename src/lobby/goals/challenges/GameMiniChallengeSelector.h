// Whether a match gets a mini challenge, and which one. They come most often on the player's highest stage, and never
// in matches close together.
#pragma once
#include "lobby/goals/challenges/GameMiniChallenge.h"
#include "match/records/RewardTier.h"

namespace Model {

class User;

class GameMiniChallengeSelector {
public:
    using Challenges = std::vector<MiniChallengeStore::Row>;

    explicit GameMiniChallengeSelector(User const& player)
        : user(player) {}

    bool PlayerShouldGetMiniChallengeThisGame(int gamesPlayed, Stage const& stage, BetScale const* bet) const;
    static float ProbabilityOfMiniChallenge(Stage const& stage, BetScale const* bet);

    // Starts the cooldown, also when there is none to draw. The reward tiers tell which boxes can be reached.
    static std::shared_ptr<GameMiniChallenge>
    RequestNewMiniChallenge(int gamesPlayed, std::vector<RewardTier> const& rewardTiers, Stage const& stage);
    static Challenges FilterOutImpossibleMiniChallenges(Challenges challenges,
                                                        std::vector<RewardTier> const& rewardTiers, Stage const& stage);

private:
    User const& user;
};

}
