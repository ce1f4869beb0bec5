// The questions of a match for a target.
#pragma once
#include "match/screens/question/QuestionController.h"

class TargetBlasterQuestionController : public QuestionController {
public:
    Game::QuestionControllerType Type() const override { return Game::QuestionControllerType::TargetBlaster; }
    void UpdateForNewQuestion(bool isViaPowerup) override;
};
