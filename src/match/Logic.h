// Where a match stands on its ladder, and what the player keeps if it ends now. Hooks and screens read it; Match moves
// it on.
#pragma once
#include "match/ActiveQuestion.h"
#include "match/ILogicSubscriber.h"

#include <functional>

namespace Game {

class IMode;

class Logic {
public:
    using Ladder = std::vector<Model::QuestionTierInfo>;

    // Begins on the lowest rung. The mode outlives it.
    explicit Logic(IMode& mode, std::optional<Ladder> overrideTierInfos = std::nullopt);
    Logic(Logic const&) = delete;

    Game::ActiveQuestion ActiveQuestion;
    // What stood on the button that the player tapped last, for the analytics.
    std::string LastTappedAnswerUiElementText;

    IMode& Mode() const { return mode; }
    Ladder const& TierInfos() const;

    // Only after a right answer, and never past the top.
    void NextQuestion();
    bool HasNextQuestion() const;
    bool GameOver() const;
    // After the mode has picked its questions again.
    void RefreshActiveQuestion();

    // Rungs count from 0; -1 stands for none.
    int LastCorrectlyAnsweredQuestionIndex() const;
    int NumberOfQuestionsAnsweredCorrectly() const { return LastCorrectlyAnsweredQuestionIndex() + 1; }
    int QuestionIndexOfLastSafeTierReached() const;
    int MilestoneIndexOfLastSafeTierReached() const;
    // The rung whose prize the player keeps.
    int GetFinalSafeIndex() const;

    Model::QuestionTierInfo& LastCompletedTierInfo();
    Model::QuestionTierInfo const* FindQuestionTierWithSecondHighestGiftBoxReward() const;

    void AddSubscribers(LogicSubscribers const& more);
    // In the order in which they were added. One that fails is reported, and the others still hear.
    void Notify(std::function<void(ILogicSubscriber&)> const& action) const;

private:
    void MoveTo(int index);

    IMode& mode;
    LogicSubscribers subscribers;
    std::optional<Ladder> overrideTierInfos;
};

}
