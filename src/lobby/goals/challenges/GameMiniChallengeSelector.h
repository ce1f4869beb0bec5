// Decides whether a match gets a mini challenge, and which. They are most likely on the player's highest stage.
#pragma once
#include "lobby/goals/challenges/GameMiniChallenge.h"

namespace Model {
class User;

class GameMiniChallengeSelector {
public:
    // The references of the gift boxes on the match's ladder.
    using Boxes = std::vector<std::string>;

    explicit GameMiniChallengeSelector(User const& player)
        : user(player) {}

    bool PlayerShouldGetMiniChallengeThisGame(int gamesPlayed, Stage const& stage,
                                              BetScale const* softCurrencyBet) const;
    float ProbabilityOfMiniChallenge(Stage const& stage, BetScale const* softCurrencyBet) const;

    // None when nothing can be met on this stage; the wait for the next one begins all the same.
    std::shared_ptr<GameMiniChallenge> RequestNewMiniChallenge(int gamesPlayed, Boxes const& availableBoxes,
                                                               Stage const& stage) const;
    static std::vector<MiniChallengeStore::Row>
    FilterOutImpossibleMiniChallenges(std::vector<MiniChallengeStore::Row> challenges, Boxes const& availableBoxes,
                                      Stage const& stage);

private:
    User const& user;
};

}
