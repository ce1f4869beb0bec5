// A rivalry of the player: what is at stake, who the opponent is, and what both have won so far.
#pragma once
#include "core/time/DateTime.h"
#include "rewards/records/ItemAmountWithData.h"

#include <memory>

struct Sprite;
namespace Model {
struct LeagueTier;
}

namespace RivalEventHelper {

enum class State : std::int32_t { BountySelect, ActiveRivalry, CompletedRivalry };
enum class TeamColor : std::int32_t { Red, Blue };

// A bounty as it is priced for one player.
struct GeneratedBounty {
    int PlayerLevelAtGeneration = 0;
    std::int64_t PlayerTotalSoftCurrencyAtGeneration = 0;
    int BountyLevel = 0;
    int TargetGames = 0;
    Model::ItemAmount Cost;
    Model::ItemAmountWithData Reward;
};

}

// What the player's record keeps of an opponent.
struct StoredRivalOpponent {
    std::string FacebookId;
    std::string Name;
    std::string LeagueTierReference;
    std::string Hat; // cosmetic items; empty for none
    std::string Frame;
    std::int64_t TargetScore = 0;
    std::int64_t CurrentScore = 0; // as last computed, and so is the XP
    std::int64_t Xp = 0;
    std::int64_t InitialXp = 0;
    float PlayerWinRateAtRivalryStart = 0;
    float PlayerAvgCorrectQsAtRivalryStart = 0;
    int ScoreDistributionSeed = 0;
    bool ScaleByMaxBet = false; // he plays with the highest bet that is open to him
};

struct RivalOpponentData : StoredRivalOpponent {
    DateTime RivalryStartTime;
    DateTime RivalryEndTime;
    std::shared_ptr<Sprite const> Photo;

    int Level() const;
    bool ShowLeagueTier() const;
    std::shared_ptr<Model::LeagueTier const> LeagueTier() const;
    // To that moment; answers whether he has played since.
    bool UpdateCurrentScoreAndXp(DateTime now);
};

struct ActiveRivalry {
    enum class Outcome { PlayerWon, PlayerLost, Tie };

    std::int64_t PlayerScore = 0; // soft currency won since the start
    RivalOpponentData Opponent;
    RivalEventHelper::GeneratedBounty GeneratedBounty;
    RivalEventHelper::TeamColor TeamColor{}; // the player's

    DateTime StartTime() const { return Opponent.RivalryStartTime; }
    DateTime EndTime() const { return Opponent.RivalryEndTime; }
    Outcome GetOutcome() const;
};
