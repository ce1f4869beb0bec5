// The lobby: its panels, stages, experts, goals and first steps.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <memory>
#include <string>

struct ExpertUnlockAnimationData;
namespace Game {
struct PlayStageParameters;
}
namespace Model {
struct EquippableItem;
struct Expert;
struct FTUE;
struct LockedStage;
struct PlayerExpert;
struct Stage;
}
namespace Utilities {
struct ApplyProgressResult;
}
namespace View {
struct PlayerProfileViewData;
struct StageUnlockData;
}

namespace EventKeys {

// The panel is named by a plain string, so the compiler cannot catch a misspelt one.
inline constexpr EventKey<std::string> GoToPanel{"GoToPanel"};
inline constexpr EventKey<> ReturnToLobby{"ReturnToLobby"};
inline constexpr EventKey<> CloseHomePanelSubView{"CloseHomePanelSubView"};
inline constexpr EventKey<View::PlayerProfileViewData> ShowPlayerProfileView{"ShowPlayerProfileView"};
inline constexpr EventKey<> ShowStageView{"ShowStageView"};
// Needs a focus in its payload; a sender that has none uses ShowStageView.
inline constexpr EventKey<std::string> ShowStageViewWithSpecificFocus{"ShowStageViewWithSpecificFocus"};
inline constexpr EventKey<View::StageUnlockData> ShowStageUnlock{"ShowStageUnlock"};
// The pointer leads to a const stage: receivers share one object and cannot change it through this
// payload.
inline constexpr EventKey<std::shared_ptr<Model::Stage const>> NewStageUnlocked{"NewStageUnlocked"};
inline constexpr EventKey<std::string> HighscoreOnStage{"HighscoreOnStage"};
// Unlike the stage above, the parameters are not const, so a handler that alters them does so for
// everyone who holds the pointer.
inline constexpr EventKey<std::shared_ptr<Game::PlayStageParameters>> PlayStage{"PlayStage"};
inline constexpr EventKey<std::string> ShowLockedStage{"ShowLockedStage"};
inline constexpr EventKey<> LockedStageUnlockStatusUpdated;
inline constexpr EventKey<std::shared_ptr<Model::LockedStage const>> LockedStageCooldown;
// Both this key and HighestTierUpdate carry a bare int, so a level sent as a tier, or the reverse,
// would still compile.
inline constexpr EventKey<int> LevelUp{"LevelUp"};
// The text ends in "Updated", the constant in "Update". Whatever goes by the text needs the longer
// form.
inline constexpr EventKey<int> HighestTierUpdate{"HighestTierUpdated"};
inline constexpr EventKey<std::shared_ptr<Model::FTUE const>> ShowFTUE{"ShowFTUE"};
inline constexpr EventKey<> FTUEStateChanged{"FTUEStateChanged"};
inline constexpr EventKey<> FTUEHighlightObjectReady{"FTUEHighlightObjectReady"};
inline constexpr EventKey<Callback> ShowGoals{"ShowGoals"};
inline constexpr EventKey<> GoalUpdate{"GoalUpdate"};
// Brings the result of applying the progress along, while GoalUpdate has no payload and leaves its
// handlers to read the goals anew.
inline constexpr EventKey<Utilities::ApplyProgressResult> GoalComplete{"GoalComplete"};
inline constexpr EventKey<> AchievementUpdate{"AchievementUpdate"};
inline constexpr EventKey<> MiniChallengeProgressWidgetUpdatedOnQuestionView{
    "MiniChallengeProgressWidgetUpdatedOnQuestionView"};
inline constexpr EventKey<ExpertUnlockAnimationData> ShowExpertUnlockAnimation{"ShowExpertUnlockAnimation"};
inline constexpr EventKey<std::shared_ptr<Model::PlayerExpert>> ExpertUpgrade{"ExpertUpgrade"};
inline constexpr EventKey<std::shared_ptr<Model::Expert const>> ExpertLegendaryObtained{"ExpertLegendaryObtained"};
inline constexpr EventKey<> ExpertDataUpdated{"ExpertDataUpdated"};
inline constexpr EventKey<> ExpertTimerUpdated{"ExpertTimerUpdated"};
// Three keys with similar names differ in payload: this one carries a string, NewItemEquiped
// nothing, and ItemEquipped the item itself. Their spelling is part of name and text alike and has
// to be matched letter for letter.
inline constexpr EventKey<std::string> NewEquippapleItemRecieved{"NewEquippapleItemRecieved"};
inline constexpr EventKey<> NewItemEquiped{"NewItemEquiped"};
inline constexpr EventKey<std::shared_ptr<Model::EquippableItem const>> ItemEquipped{"ItemEquipped"};
inline constexpr EventKey<std::shared_ptr<Model::EquippableItem const>> CosmeticItemBeginPurchaseFlow{
    "CosmeticItemBeginPurchaseFlow"};
}
