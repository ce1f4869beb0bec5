// The questions of a race up the ladder.
#pragma once
#include "match/screens/question/QuestionController.h"

class PvPQuestionController : public QuestionController {
public:
    Game::QuestionControllerType Type() const override { return Game::QuestionControllerType::PvP; }
    void UpdateForNewQuestion(bool isViaPowerup) override;

private:
    void ShowNextMajorMilestone();
};
