/*
 * Keeps the goals of the current card, both in the database and in a list held in RunState. Load
 * fills the list, ResetGoalsForNewCard replaces it, and RetireGoals empties it along with the
 * stored records. The getters hand out shared pointers, so a caller that changes a goal changes
 * the one in the list, but must call Write to store it.
 */
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/texts/EnumNames.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "lobby/goals/GoalHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "player/PlayerStats.h"

namespace Model {

int PlayerBingoGoalEventGoalProgress::GetReachQuestionTierRequirement() const {
    auto const goal = BingoGoalEventGoal();
    // A RequiredObject that can't be read as a number gives -1 as well.
    if (goal && goal->GoalType == BingoGoals::BingoGoalTypes::ReachQuestionTier)
        return ReadNumber<int>(RequiredObject).value_or(-1);
    Com::Tarv::Utilities::Log::Exception(
        "PlayerBingoGoalEventGoalProgress",
        "Trying to get a ReachQuestionTier tier requirement for a non ReachQuestionTier goal");
    return -1;
}

}

namespace PlayerBingoGoalEventGoalProgressStore {
namespace {

// Loaded is kept apart from the list, because an empty list is also a valid result of loading.
struct GoalsOfCard {
    std::vector<Goal> Goals;
    bool Loaded = false;
};

std::vector<Goal>& Goals() { return RunState<GoalsOfCard>().Goals; }

// For coins the requirement depends on the user and on his average final tier at the last unlocked
// stage. It is worked out once, when the card starts, and stored with the goal, so later matches
// don't move the target.
int RequirementFor(Model::BingoGoals const& goal) {
    if (goal.GoalType != GoalTypes::WinCoins) return goal.CompletionRequirement;
    auto const& stats = *PlayerStats::GetUserInstance();
    return Utilities::GoalHelper::GetUserDependantProgressRequirementForWinCoinGoal(
        *Quizora::User, goal.CompletionRequirement,
        stats.AverageFinalTierIndex(StageUnlockHelper::GetUserLastUnlockedStage()->Reference));
}

}

void Load(bool force) {
    auto& stored = RunState<GoalsOfCard>();
    if (stored.Loaded && !force) return;
    // Both stores must be loaded before the filter below looks up goals and events in them.
    BingoGoalEventStore::Load();
    BingoGoalsStore::Load();
    stored.Goals = ListExtensions::FindAll(
        PlayerData::ReadAllFromDB<Model::PlayerBingoGoalEventGoalProgress>(), [](Goal const& goal) {
            // Records whose goal or event is absent from the data are left out of the list, but
            // they stay in the database.
            return goal->BingoGoalEventGoal() &&
                   BingoGoalEventStore::Contains(goal->LastAssociatedBingoGoalEventReference);
        });
    stored.Loaded = true;
}

void Unload() { RunState<GoalsOfCard>() = {}; }

std::vector<Goal> GetAllStoredPlayerBingoGoalEventGoals() { return Goals(); }

std::vector<Goal> GetCurrentClaimableGoals() {
    return ListExtensions::FindAll(Goals(), [](Goal const& goal) { return goal->IsGoalClaimable(); });
}

Goal GetBingoEventGoalProgressByType(GoalTypes type) {
    // The type is taken from the goal's row, so a goal without a row is never found here.
    return ListExtensions::Find(Goals(), [&](Goal const& goal) {
        auto const row = goal->BingoGoalEventGoal();
        return row && row->GoalType == type;
    });
}

Goal GetBingoEventGoalProgressByReference(std::string_view goalReference) {
    return ListExtensions::Find(Goals(), [&](Goal const& goal) { return goal->Reference == goalReference; });
}

void ResetGoalsForNewCard(Model::BingoCards const& card, Model::BingoGoalEvent const& event) {
    Com::Tarv::Sqlite::Transaction transaction;
    RetireGoals();
    for (auto const& reference : card.CardGridReference) {
        auto const row = BingoGoalsStore::Get(reference);
        // A reference without a row gets no record, so the card may have fewer goals than cells.
        if (!row) continue;
        auto const goal = std::make_shared<Model::PlayerBingoGoalEventGoalProgress>(reference);
        goal->BingoGoalEventGoalReference = reference;
        goal->LastAssociatedBingoGoalEventReference = event.Reference;
        goal->GoalType = EnumExtensions::MemberName(row->GoalType);
        goal->RequiredObject = row->RequiredObject;
        goal->CompletionRequirement = RequirementFor(*row);
        goal->Write();
        Goals().push_back(goal);
    }
    transaction.Commit();
}

void RetireGoals() {
    // The records and the list go together; clearing only the list would let the next Load bring
    // the old goals back.
    PlayerData::DeleteAll<Model::PlayerBingoGoalEventGoalProgress>();
    Goals().clear();
}

}
