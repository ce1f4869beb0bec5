/*
 * Runs a match in a themed room, where one event collects the points and a themed bet sets cost,
 * XP and prizes. The constructor narrows the events to the room's own and renews its questions if
 * needed; later the ladder is built by the base class and scaled by the bet. ThemedBet must be
 * set, as the methods dereference it unchecked.
 */
#include "match/ThemedPvPMode.h"

#include "app/Quizora.h"
#include "core/Torvick.h"
#include "core/collections/ListExtensions.h"
#include "data/local/Transaction.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/questions/QuestionStore.h"
#include "match/questions/ThemedQuestionPicker.h"
#include "match/versus/PvpData.h"
#include "match/versus/ThemedStageDecorator.h"
#include "player/User.h"

namespace Game {

ThemedPvPMode::ThemedPvPMode(MatchSetup matchSetup)
    : BasePvPMode(std::move(matchSetup))
    , highestUnlockedStage(StageUnlockHelper::GetUserLastUnlockedStage())
    , associatedThemedEvent(Stage()->ThemedEvent())
    , decorator(std::make_unique<ThemedStageDecorator>(Stage(), ThemedBet(), associatedThemedEvent)) {
    // The base class may have brought other events along; after this the list holds the room's
    // event or nothing.
    collectionEvents.clear();
    ListExtensions::AddIfNotNull(collectionEvents, associatedThemedEvent);
    // The lobby sets it when the event begins, but the event may have begun elsewhere.
    if (!Model::PvpData::StageWinRateExist(Stage()->Reference))
        Model::PvpData::SetStageWinRate(Stage()->Reference, Model::PvpData::PlayerLifetimeWinRate(),
                                        Quizora::User->Level);
    RenewQuestionsOncePerEvent();
}

// Who has seen them at an earlier event meets them as new ones.
void ThemedPvPMode::RenewQuestionsOncePerEvent() const {
    auto const& info = Stage()->ThemedQuestionInfo;
    if (!info || !associatedThemedEvent || associatedThemedEvent->Progress()->QuestionsReset) return;
    // The reset and its flag are committed together, so that one is not stored without the other.
    Com::Tarv::Sqlite::Transaction transaction;
    QuestionStore::ResetQuestions(info->PackReferenceForLang());
    associatedThemedEvent->Progress()->SetQuestionsReset();
    transaction.Commit();
}

ModeCost ThemedPvPMode::GetCost(ThemedStageBet const& bet, Model::Stage const& stage, bool freeGame) {
    return freeGame ? ModeCost() : bet.GetCost(stage);
}

ModeCost ThemedPvPMode::Cost() const { return GetCost(*ThemedBet(), *Stage(), FreeGame()); }
ModeCost ThemedPvPMode::ReplayCost() const { return GetCost(*ThemedBet(), *Stage()); }
// XP is based on the highest stage unlocked when the match was made, not on the room.
int ThemedPvPMode::BaseXpReward() const { return ThemedBet()->ModifiedValue(highestUnlockedStage->XpReward); }

bool ThemedPvPMode::CreateQuestionTierInfo(std::optional<CategorySelection> const&) {
    if (!BasePvPMode::CreateQuestionTierInfo(std::nullopt)) return false;
    // Scaling needs the finished ladder, so it follows the base call.
    ThemedBet()->ScaleTierInfos(TierInfos());
    return true;
}

std::vector<Model::Question> ThemedPvPMode::PickQuestions(int amount, std::optional<CategorySelection> const&) const {
    auto const& info = Stage()->ThemedQuestionInfo;
    if (!info) return QuestionPicker(amount, true, true).Pick();
    // The minimum is clamped to the maximum, which keeps the last clamp's bounds in order. With 12
    // questions, a minimum of 3 and a maximum of 6, 8 winning rolls give 6 themed questions and 1
    // gives 3.
    int const most = std::clamp(info->MaxQuestions, 0, amount);
    int const least = std::clamp(info->MinQuestions, 0, most);
    int const themed = std::clamp(Torvick::WinningRolls(amount, info->Odds), least, most);
    return ThemedQuestionPicker(amount, themed, *info, true, true).Pick();
}

}
