// Plays through the game's rules, without a screen, as a person of some skill would who never pays. The game must be
// loaded; whoever owns the clock moves it between visits.
#pragma once
#include "core/chance/Random.h"
#include "lobby/stages/records/Stage.h"

struct ResultsData;
namespace Game {
class Match;
}

class SimulatedPlayer {
public:
    // The level of question that the player knows every second time.
    static constexpr float weak = 6, average = 9, strong = 12;

    SimulatedPlayer(float knowledge, int seed);

    // Tends boxes and experts, and plays so many matches or until the coins run out. Returns how many it played.
    int Visit(int matches);

    // The highest open stage that leaves coins for a few more matches; none when not even the first can be paid.
    StageStore::Row StageToPlay() const;
    // None when no match can be made.
    std::shared_ptr<ResultsData> Play(StageStore::Row const& stage);
    // Opens the boxes that are ready, the free one too, and starts the quickest of those that wait.
    void TendBoxes();
    void UpgradeExperts();
    // Brings goals and events up to the clock, and takes the rewards that they owe.
    void ClaimRewards();
    // False when neither the lobby nor the small store has one on offer.
    bool WatchAdForCoins();

    std::function<void(Game::Match const&)> OnMatchOver;

private:
    void EnterLobby();
    void FaceQuestion(Game::Match& match);

    float knowledge;
    Random random;
};
