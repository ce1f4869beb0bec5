// The mini challenge of one match, and how far the player has come with it.
#pragma once
#include "lobby/goals/records/MiniChallenge.h"

namespace Model {

class GameMiniChallenge {
public:
    using Tiers = std::vector<QuestionTierInfo>;
    enum class Action { AnswerQuestionCorrect, DefeatOpponent, ReachBox, UsePowerup, WinSoftCurrency };
    struct ProgressData {
        int CurrentProgress = 0;
        int MaxValue = 0;
        bool Completed = false;
    };

    explicit GameMiniChallenge(MiniChallengeStore::Row challenge)
        : CurrentMiniChallenge(std::move(challenge)) {}

    MiniChallengeStore::Row const CurrentMiniChallenge;

    // A requirement below 1 is never met.
    ProgressData GetProgress(Tiers const& tiers) const;
    // With the box that was reached or the power-up that was used, or the number of coins won.
    void RecordAction(Action action, Tiers const& tiers, std::string const& reference = {}, int number = -1);
    // As the player stands now; it may grow during the match.
    ItemAmountWithData Reward() const;

private:
    int GetAmountToIncrementCurrentProgressForAction(Action action, std::string const& reference, int number) const;

    int playerCurrentProgress = 0;
};

}
