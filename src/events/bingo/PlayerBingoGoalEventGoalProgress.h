// How far the player has come with each goal of his bingo card. The next card throws these records away.
#pragma once
#include "data/local/PlayerData.h"
#include "events/bingo/records/BingoGoalEvent.h"

namespace Model {

// Its reference is that of the goal.
struct PlayerBingoGoalEventGoalProgress : PlayerRecord<PlayerBingoGoalEventGoalProgress> {
    using PlayerRecord::PlayerRecord;

    std::string BingoGoalEventGoalReference;
    std::string LastAssociatedBingoGoalEventReference;
    std::string GoalType; // the goal's row counts
    std::string RequiredObject;
    int CompletionRequirement = 0; // of coins: their amount
    int CurrentGoalProgress = 0;   // may pass the requirement
    bool IsGoalClaimed = false;

    BingoGoalsStore::Row BingoGoalEventGoal() const { return BingoGoalsStore::Get(BingoGoalEventGoalReference); }
    bool IsGoalClaimable() const { return !IsGoalClaimed && CurrentGoalProgress >= CompletionRequirement; }
    // -1 for a goal of another type, which is reported.
    int GetReachQuestionTierRequirement() const;
};

}

template <> struct Describe<Model::PlayerBingoGoalEventGoalProgress> {
    using Record = Model::PlayerBingoGoalEventGoalProgress;
    static constexpr std::string_view model = "player_bingo_goal_event_goal_progress";
    static constexpr FieldList fields{
        Member<&Record::BingoGoalEventGoalReference>,
        Member<&Record::LastAssociatedBingoGoalEventReference>,
        Member<&Record::GoalType>,
        Member<&Record::RequiredObject>,
        Member<&Record::CompletionRequirement>,
        Member<&Record::CurrentGoalProgress>,
        Member<&Record::IsGoalClaimed>,
    };
};

namespace PlayerBingoGoalEventGoalProgressStore {

using Goal = std::shared_ptr<Model::PlayerBingoGoalEventGoalProgress>;
using GoalTypes = Model::BingoGoals::BingoGoalTypes;

void Load(bool force = false);
void Unload();

std::vector<Goal> GetAllStoredPlayerBingoGoalEventGoals();
std::vector<Goal> GetCurrentClaimableGoals();
// None when the card has no such goal.
Goal GetBingoEventGoalProgressByType(GoalTypes type);
Goal GetBingoEventGoalProgressByReference(std::string_view goalReference);

void ResetGoalsForNewCard(Model::BingoCards const& card, Model::BingoGoalEvent const& event);
// Nothing counts until the next card.
void RetireGoals();

}
