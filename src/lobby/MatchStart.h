// The lobby's end of the way into a match: whether the player may play at a stage and can pay for it. Nothing is
// charged here.
#pragma once
#include "match/Parameters.h"
#include "rewards/ItemAmounts.h"

namespace MatchStart {
// The mode to play. None when there will be no match, and a dialog has told the player why.
std::shared_ptr<Game::IMode> Prepare(Game::PlayStageParameters const& parameters,
                                     std::shared_ptr<Game::IMode> overrideMode = nullptr);

// Each asks for its dialog when it fails.
bool VerifyStageUnlocked(Model::Stage const& stage);
bool VerifyStageAffordable(Model::ItemAmounts const& cost, std::string const& stageReference,
                           std::shared_ptr<Model::BetScale const> const& betScale);

// For tools: a versus match on the player's last unlocked stage. Negative indices and an empty reference leave the
// choice to the game. None when the switches rule out what is asked for.
struct Overrides {
    int SoftCurrencyBetIndex = -1;
    int HardCurrencyBetIndex = -1;
    int AILosingQuestionIndex = -1;
    std::string MiniChallengeReference{};
};
std::shared_ptr<Game::IMode> ModeWithOverrides(Overrides const& overrides);
// The same for the stage of a target event. None while there is no such event.
std::shared_ptr<Game::IMode> TargetBlasterMode(int numQuestions);
}
