// What a question has changed on the ladder: how it ended for both sides, where the player stands next, and which boxes
// he has won or is about to play for. The ladder screen shows this between two questions.
#pragma once
#include <optional>

namespace Game {

class BasePvPMode;
class Logic;

enum class QuestionOutcome {
    None,
    BothCorrect,
    BothWrong,
    OpponentLostPvP,
    PlayerLostPvP,
    PlayerClimbProgress,
    PlayerLostClimb,
    WalkAway
};

// Rungs count from 0; -1 stands for none.
struct LadderTurn {
    enum class Box { None, Middle, Top };

    // Once the question is complete. `newPhase`: the race against the opponent has ended with it.
    LadderTurn(Logic const& logic, BasePvPMode const& mode, bool newPhase, bool gameOver);

    bool UserProgressesToNextQuestion() const;
    // With the streamlined ladder, most turns are not shown at all.
    bool IsWorthShowing() const;

    bool NewPhase;
    bool GameOver;
    int Index; // of the question
    int SafeIndex;
    int LastCorrectIndex;
    int TopIndex;
    int MiddleBoxIndex = -1;
    QuestionOutcome Outcome;
    int NewTier;
    int NewMilestoneIndex = -1; // the rung that the end of the race has made safe further up
    Box EarnedBox = Box::None;
    Box ReachedBox = Box::None;
};

bool OffersMilestoneMaker(LadderTurn const& turn, BasePvPMode const& mode, int usesThisMatch);

}
