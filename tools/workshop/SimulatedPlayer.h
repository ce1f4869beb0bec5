// Plays through the game's rules, without a screen, as a person of some skill would who keeps to matches, boxes and
// experts; RegularPlayer takes all the rest too. The game must be loaded; whoever owns the clock moves it between
// visits.
#pragma once
#include "core/chance/Random.h"
#include "lobby/stages/records/Stage.h"

struct ResultsData;
namespace Game {
class IMode;
class Match;
}

class SimulatedPlayer {
public:
    // The level of question that the player knows every second time.
    static constexpr float weak = 6, average = 9, strong = 12, flawless = 1000;

    SimulatedPlayer(float knowledge, int seed);
    virtual ~SimulatedPlayer() = default;

    // Tends boxes and experts, and plays so many matches or until the coins run out. Returns how many it played.
    int Visit(int matches);

    // The highest open stage that leaves coins for a few more matches; none when not even the first can be paid.
    StageStore::Row StageToPlay() const;
    // None when no match can be made.
    std::shared_ptr<ResultsData> Play(StageStore::Row const& stage,
                                      std::shared_ptr<HardCurrencyBet const> const& bet = {});
    // Opens the boxes that are ready, the free one too, and starts the quickest of those that wait.
    void TendBoxes();
    void UpgradeExperts();

    std::function<void(Game::Match const&)> OnMatchOver;
    // Then he knows every question that he was asked before.
    bool RemembersAnswers = false;

protected:
    // The player keeps the price of so many matches before moving up a stage, and twice that before an upgrade.
    static constexpr int matchesInReserve = 3;

    std::shared_ptr<ResultsData> PlayThrough(std::shared_ptr<Game::IMode> mode);
    virtual void FaceQuestion(Game::Match& match);
    // Drawn anew at each call.
    bool Knows(Game::Match const& match);
    static bool MissCostsMoney(Game::Match const& match);
    void Guess(Game::Match& match);
    void CelebrateNewStages();

    Random random;

private:
    float knowledge;
    std::set<std::string> remembered; // references of questions
};
