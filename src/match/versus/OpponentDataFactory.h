// Invents opponents who look like players: a level near the player's, a league, and something to wear.
#pragma once
#include "lobby/experts/records/EquippableItem.h"
#include "match/versus/GameOpponentData.h"

namespace Model {
struct Stage;
}

class OpponentDataFactory {
public:
    struct Profile {
        std::string FacebookId;
        std::string Name;
        std::shared_ptr<Sprite const> Photo;
    };

    // Empty when the opponent wears nothing there.
    static std::string GenerateFakeCosmeticItem(Model::EquippableItem::Slots slot, int fakeLevel);
    static std::shared_ptr<Model::LeagueTier const> GenerateFakeLeagueTier(int opponentLevel, int userLeagueTierIndex);
    // A guest's name without a photo when no profile can be had.
    static void FetchRandomFacebookOpponentData(std::function<void(Profile const&)> onComplete);
    static std::string GenerateGuestName(std::string const& facebookId);
};

class PvPOpponentDataFactory : public OpponentDataFactory {
public:
    PvPOpponentDataFactory(int level, int leagueTierIndex, Model::Stage const& playedStage)
        : userLevel(level)
        , userLeagueTierIndex(leagueTierIndex)
        , stage(playedStage) {}

    // Still without a name.
    std::shared_ptr<Game::GameOpponentData> Get() const;
    static int GenerateFakeLevel(Model::Stage const& stage, int userLevel);

private:
    int userLevel;
    int userLeagueTierIndex;
    Model::Stage const& stage;
};
