// The search for an opponent, as a screen of the game scene. Its countdown ends with MatchmakingComplete.
#pragma once
#include "engine/objects/Component.h"
#include "match/IMode.h"
#include "match/screens/ISubViewController.h"

class MatchMakingView;

class MatchMakingController : public Component, public ISubViewController {
public:
    void Initialize(Game::IMode const& mode);
    void Show(std::any const& data) override;
    // One who is not known by now becomes a guest.
    void RevealOpponent();
    void Hide() override;
    std::string GetLoggingName() const override { return "matchmaking"; }

private:
    friend struct Describe<MatchMakingController>;

    Ref<MatchMakingView> view;
    std::shared_ptr<Game::GameOpponentData> opponentData;
    double searchBegan = 0;
};
