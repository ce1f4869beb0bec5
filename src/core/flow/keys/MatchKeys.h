// A match: its questions, the power-ups used in it, and what comes after the last one.
#pragma once
#include "core/flow/EventKey.h"
#include "engine/objects/Ref.h"

#include <memory>
#include <string>

struct CategorySelection;
struct LifelineUseData;
struct ResultsData;
namespace Game {
struct PowerupUseRequest;
struct UsedPowerUpData;
}
namespace Game::PowerUps {
struct ExpertResponse;
}
namespace Model {
struct Answer;
}
namespace View {
class PickACategorySubjectButton;
}

namespace EventKeys {

inline constexpr EventKey<> QuestionChanged{"QuestionChanged"};
// Walking away and running out of time have keys of their own without an answer, so a handler that
// must know of those ends has to listen for them too.
inline constexpr EventKey<std::shared_ptr<Model::Answer>> QuestionAnswer{"QuestionAnswer"};
// Carries a string and no Model::Answer, so it cannot stand in for QuestionAnswer.
inline constexpr EventKey<std::string> QuestionAnswerUiElementTapped{"QuestionAnswerUiElementTapped"};
inline constexpr EventKey<std::shared_ptr<Game::PowerUps::ExpertResponse>> QuestionUseExpert{"QuestionUseExpert"};
// The extra life and the jump share one payload type, so mixing up the two keys would still
// compile.
inline constexpr EventKey<LifelineUseData> QuestionUseExtraLifeLifeline{"QuestionUseExtraLifeLifeline"};
inline constexpr EventKey<LifelineUseData> QuestionUseJumpQuestionLifeline{"QuestionUseJumpQuestionLifeline"};
inline constexpr EventKey<> QuestionWalkAway{"QuestionWalkAway"};
inline constexpr EventKey<> QuestionTimeOut{"QuestionTimeOut"};
inline constexpr EventKey<> QuestionComplete{"QuestionComplete"};
// The request and the use are separate keys with separate payload types. A listener that cares
// about power-ups already used waits for PowerupUsed.
inline constexpr EventKey<Game::PowerupUseRequest> PowerupUseRequested{"PowerupUseRequested"};
inline constexpr EventKey<Game::UsedPowerUpData> PowerupUsed{"PowerupUsed"};
inline constexpr EventKey<> PvPPhaseChange{"PvPPhaseChange"};
inline constexpr EventKey<> MatchmakingComplete{"MatchmakingComplete"};
inline constexpr EventKey<> ProgressComplete{"ProgressComplete"};
inline constexpr EventKey<> PvPRewardPanelClose{"PvPRewardPanelClose"};
// Carries the tapped button, since the key alone does not tell which subject it was. The reroll
// and start keys below name their button already and carry nothing.
inline constexpr EventKey<Ref<View::PickACategorySubjectButton>> PickACategorySubjectButtonTapped{
    "PickACategorySubjectButtonTapped"};
inline constexpr EventKey<> PickACategoryRerollButtonTapped{"PickACategoryRerollButtonTapped"};
inline constexpr EventKey<> PickACategoryStartMatchButtonTapped{"PickACategoryStartMatchButtonTapped"};
inline constexpr EventKey<CategorySelection> CategorySelectionComplete{"CategorySelectionComplete"};
// All holders of the pointer look at one results object, and it is not const.
inline constexpr EventKey<std::shared_ptr<ResultsData>> OnGameOver{"OnGameOver"};
inline constexpr EventKey<> PlayAgain{"PlayAgain"};
}
