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
        bool Completed = false; // never for a requirement below 1
    };

    explicit GameMiniChallenge(MiniChallengeStore::Row challenge)
        : CurrentMiniChallenge(std::move(challenge)) {}

    MiniChallengeStore::Row const CurrentMiniChallenge;

    ProgressData GetProgress(Tiers const& tiers) const;
    // For the player's highest stage and bet, as they are now.
    ItemAmountWithData Reward() const;

    // The reference names the box or the power-up; the number is the soft currency won.
    void RecordAction(Action action, Tiers const& tiers, std::string const& reference = "", int number = -1);
    int GetAmountToIncrementCurrentProgressForAction(Action action, Tiers const& tiers, std::string const& reference,
                                                     int number) const;

private:
    int playerCurrentProgress = 0;
};

}
