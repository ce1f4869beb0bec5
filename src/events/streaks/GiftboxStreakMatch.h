// What one match does to the player's streak: a win takes him up a tier, a defeat back to the bottom, unless he pays to
// stay. It keeps the ladder with which the match began.
#pragma once
#include "events/streaks/GiftboxStreakEventLadder.h"
#include "match/BasePvPMode.h"

namespace Model {
class User;
}

class GiftboxStreakMatch {
public:
    using MatchResult = Game::BasePvPMode::MatchResult;

    // None when the player takes part in no event that runs.
    static std::shared_ptr<GiftboxStreakMatch> ForPlayer();

    GiftboxStreakEventLadder const& Ladder() const { return ladder; }
    int InitialTierIndexBeforeGame() const { return initialTier; }
    int HighestTierIndexBeforeGame() const { return highestTier; }
    int TiersChanged() const { return ladder.Player().CurrentTierIndex - initialTier; }
    // Whoever stands on the top has completed the ladder, and loses nothing any more.
    bool CanProgressStreakFurther() const { return initialTier < ladder.TierCount() - 1; }
    // As far as the server's time tells; without it the match goes on as it began.
    bool IsEventOver() const;
    bool IsStreakAtStake() const { return initialTier > 0 && CanProgressStreakFurther(); }

    // Until the match ends, the stored streak is lost: leaving it costs the streak.
    void BeginGame();
    // Only the first result counts.
    void UpdateStreakBasedOnMatchResult(MatchResult result);

    int HardCurrencyCostToSaveStreak() const { return ladder.HardCurrencyCostToSaveStreakAt(initialTier); }
    bool CanRevertStreak() const;
    // Pays, and puts the player back where he was; all of it or nothing. Nobody pays once the event is over.
    bool SaveStreak(Model::User& user, std::string const& stageReference, std::string const& betTier);

private:
    explicit GiftboxStreakMatch(GiftboxStreakEventLadder itsLadder);
    void AssignStreak(int tier);
    void Store(int tier);

    GiftboxStreakEventLadder ladder;
    int initialTier;
    int highestTier;
    std::optional<MatchResult> determinedBy;
    bool reverted = false;
};
