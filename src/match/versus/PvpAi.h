// How well the opponent plays. It follows the player: who wins more often than the stage intends meets stronger ones.
#pragma once

namespace Model {
struct Stage;
}

namespace Game::PvpAi {

// Before its first miss; all of them for one who never misses, which is never certain. `hus` is the player's highest
// unlocked stage.
int GetNumberOfCorrectAiAnswers(int numQuestions, Model::Stage const& playingStage, Model::Stage const& hus);

// The player's, on that stage or in all.
float GetCurrentWinRate(Model::Stage const& playingStage);
float GetTargetWinRate(Model::Stage const& playingStage, Model::Stage const& hus);
// So many more right answers against a player whose matches pay back too much.
int CalculateRtpTargetModifier(float globalRtp);

}
