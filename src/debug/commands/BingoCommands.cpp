// The bingo event.
#include "data/settings/ABTests.h"
#include "debug/commands/CommandTables.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "events/bingo/PlayerBingoGoalEventProgress.h"

namespace ConsoleCommands {
namespace {

namespace Goals = PlayerBingoGoalEventGoalProgressStore;
using Progress = Model::PlayerBingoGoalEventProgress;

// Lets the console read and change the stored bingo progress while the event runs. RunningBingo is
// the gate: it gives nothing when the bingo test is inactive, when no progress was recorded or
// when the recorded event no longer runs, and the commands then change nothing. Edits made here to
// the progress record go through ChangeBingo, which reads it, alters it and writes it back. The
// goals are records of their own and have to be written or reset separately. BingoCommands ties
// the console names to these functions.
std::optional<Progress> RunningBingo() {
    if (ABTests::IsInactive(ABTests::BINGO_EVENT)) return std::nullopt;
    auto progress = PlayerBingoGoalEventProgressStore::LastRecorded();
    return progress && progress->AssociatedEventIsRunning() ? progress : std::nullopt;
}

// An event that was finished goes on then.
template <class Change> void ChangeBingo(Change change) {
    // This is a copy held by value. What the change does to it reaches the store only through the
    // Write at the end.
    auto progress = RunningBingo();
    if (!progress) return;
    // Cleared before the change runs, so a change that sets the flag itself has the last word.
    progress->EventCompleted = false;
    change(*progress);
    PlayerBingoGoalEventProgressStore::Write(*progress);
}

void ChangeCurrentCardNumber(int newCardNumber) {
    // Kept for the whole function, because card is a plain pointer obtained from this event and is
    // used again after the write.
    auto const running = RunningBingo();
    // The card is looked up before anything is written. A number for which the event has no card
    // leaves both progress and goals as they were.
    auto const* card = running ? running->AssociatedEvent->GetBingoCard(newCardNumber) : nullptr;
    if (!card) return;
    ChangeBingo([&](Progress& progress) { progress.CurrentCardNumber = newCardNumber; });
    // Comes after the write, so the stored progress already names the new card when the goals are
    // reset.
    Goals::ResetGoalsForNewCard(*card, *running->AssociatedEvent);
}

// The reference serves only to find the goal's type. RecordGoalAction gets the type and the amount
// but not the goal, so nothing here limits the progress to the one that was named.
void AddProgressToGoal(std::string const& goalReference, int progressToAdd) {
    auto const goal = RunningBingo() ? Goals::GetBingoEventGoalProgressByReference(goalReference) : nullptr;
    auto const type = goal ? FromName<Model::BingoGoals::BingoGoalTypes>(goal->GoalType) : std::nullopt;
    if (type) PlayerBingoGoalEventGoalProgressUpdater::RecordGoalAction(*type, progressToAdd);
}

void CompleteCurrentCard() {
    ChangeBingo([](Progress& progress) {
        progress.RecordedBingoCount = progress.CurrentBingoCard().MetaGoalRequirement;
        // Emptied first, or running the command twice would list each goal twice.
        progress.CompletedGoalReferences.clear();
        for (auto const& goal : Goals::GetAllStoredPlayerBingoGoalEventGoals()) {
            goal->CurrentGoalProgress = goal->CompletionRequirement;
            // Each goal is stored here, since the Write in ChangeBingo covers only the progress
            // record.
            goal->Write();
            progress.CompletedGoalReferences.push_back(goal->BingoGoalEventGoalReference);
        }
    });
}

Json PrintEventProgress() {
    auto const progress = RunningBingo();
    if (!progress) return {};
    return Json::Object()
        .Set("event", progress->AssociatedEvent->Reference)
        .Set("card", progress->CurrentCardNumber)
        .Set("bingos", progress->RecordedBingoCount)
        .Set("completed_goals", ToJson(progress->CompletedGoalReferences))
        .Set("goals", ToJson(Goals::GetAllStoredPlayerBingoGoalEventGoals()));
}

}

ConsoleTable BingoCommands() {
    static ConsoleCommand const commands[]{
        {"BingoGoalEventPrintEventProgress", "", "Print the stored Bingo Goal Event progress from PlayerData",
         PrintEventProgress},
        {"BingoGoalEventChangeCurrentCardNumber", "newCardNumber", "Change Bingo Goal Event current card number",
         ChangeCurrentCardNumber},
        {"BingoGoalEventChangeBingoCount", "newBingoCount",
         "Change current bingo count of Bingo Goal Event, warning may not update as intended",
         [](int newBingoCount) {
             // Only the count moves. The goals and the list of completed ones stay, so the number
             // need not agree with them afterwards.
             ChangeBingo([&](Progress& progress) { progress.RecordedBingoCount = newBingoCount; });
         }},
        {"BingoGoalEventAddProgressToGoal", "goalReference progressToAdd", "Add progress to Bingo Goal Event Goal",
         AddProgressToGoal},
        {"BingoGoalEventMarkEventAsComplete", "", "Mark Bingo Goal Event as complete",
         [] {
             // Does not go through ChangeBingo, which would set EventCompleted to false.
             if (RunningBingo()) PlayerBingoGoalEventProgressStore::MarkEventAsComplete();
         }},
        {"BingoGoalEventCompleteCurrentCard", "", "Complete the current Bingo Card", CompleteCurrentCard},
    };
    return commands;
}

}
