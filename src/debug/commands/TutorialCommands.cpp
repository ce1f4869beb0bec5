// The tutorial, its events, and the subjects that a new player chose.
#include "core/time/TimeTools.h"
#include "debug/Cheats.h"
#include "debug/commands/CommandTables.h"
#include "debug/commands/EventCommands.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/tutorial/FTUEManager.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "match/questions/FtueChooseCategoriesQuestionPicker.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/questions/records/FtueQuestions.h"
#include "player/PlayerStats.h"

namespace ConsoleCommands {
namespace {

using Categories = Model::PlayerChooseQuestionCategories;
using SubjectType = Model::Question::SubjectType;

// Works on a copy of the list and saves it whole, so the stored choice changes only in the last
// step.
void ChangeCategories(SubjectType subject, bool add) {
    auto subjects = Categories::Instance()->CategoryReferences();
    // Erased even when adding, so no subject can stand in the list twice. Adding the second of
    // three subjects again moves it to the end, and removing one that isn't there changes nothing.
    std::erase(subjects, subject);
    if (add) subjects.push_back(subject);
    Categories::Instance()->SaveCategories(subjects);
}

// Draws a real sample from the player's chosen subjects and counts it. The map is sorted by
// subject name, and a subject that was never drawn is missing from it instead of showing 0.
std::map<std::string, int> SampleDistribution(int quantity) {
    FtueChooseCategoriesQuestionPicker picker(quantity, quantity, Categories::Instance()->CategoryReferences(), true,
                                              true);
    std::map<std::string, int> perSubject;
    for (auto const& question : picker.Pick()) ++perSubject[std::string(NameOf(question.Subject()))];
    return perSubject;
}

// All steps, unless one is named.
template <class Change> void ForSteps(std::string const& reference, Change change) {
    // The change must return nothing, since its result is returned from a void function. A named
    // step is passed on as typed, without a look at whether the store has it.
    if (!reference.empty()) return change(reference);
    for (auto const& step : FTUEStore::AllKeys()) change(step);
}

// The running step ends first: its chain would take back what is marked inside it.
void FTUEComplete(std::string const& reference) {
    // Only completing everything ends the running step. Marking a single named step leaves
    // whatever is running as it is.
    if (reference.empty()) FTUEManager::Abort(true);
    ForSteps(reference, PlayerAchievementStore::MarkComplete);
}

// Loads the lobby last, so that it is built with the tutorial complete and with the items, level
// and game count already in place.
void DebugSkipEarlyGame() {
    // Empty text stands for all steps, and so also ends the one that is running.
    FTUEComplete("");
    FtueEventScheduler::CompleteAllFTUEEvents();
    Cheats::ItemMakeRich();
    Cheats::XPLevel(10);
    PlayerStats::GetUserInstance()->SetGameCount(1000);
    DebugLoadScene("Lobby");
}

}

// Where a row takes a reference that may be empty, ForSteps decides between one step and all of
// them. The rows for tutorial events come in pairs instead, one for a single event and one for
// all.
ConsoleTable TutorialCommands() {
    static ConsoleCommand const commands[]{
        {"FTUEChooseCategoriesReset", "", "Reset chosen categories", [] { Categories::Instance()->Reset(); }},
        {"FTUEChooseCategoriesAdd", "subject", "Override and add new category to chosen FTUE categories",
         [](SubjectType subject) { ChangeCategories(subject, true); }},
        {"FTUEChooseCategoriesRemove", "subject", "Override and remove category from chosen FTUE categories",
         [](SubjectType subject) { ChangeCategories(subject, false); }},
        {"FTUEChooseCategoriesIncrementRandomCategoryChance", "numberOfGamesToIncrement",
         "Increment the game count to increase percent probability of a chosen question to have a random category, by "
         "NumberOfGames * default % increase",
         [](int numberOfGamesToIncrement) {
             auto const stats = PlayerStats::GetUserInstance();
             // Adds to the present count instead of replacing it: a player with 20 games who
             // enters 5 is then at 25.
             stats->SetGameCount(stats->GameCount + numberOfGamesToIncrement);
         }},
        {"FTUEChooseCategoriesPrintInfo", "",
         "Prints the current percent probabilty to have questions with random category chosen (after FTUE)",
         [] { return Categories::Instance()->GetDebugInfo(); }},
        {"FTUEChooseCategorySampleDistribution", "quantity", "Samples questions picked for FTUEChooseCategory",
         SampleDistribution},

        {"FTUEReset", "reference=", "Reset FTUE",
         [](std::string const& reference) {
             ForSteps(reference, PlayerAchievementStore::Remove);
             // Runs whether one step or all of them were reset, since it stands outside ForSteps.
             PlayerStats::GetUserInstance()->UpdatePurchaseStats(0);
         }},
        {"FTUELog", "reference=", "Logs FTUE status",
         [](std::string const& reference) {
             // Filled through a reference by the lambda below. That works because ForSteps calls
             // it at once and keeps nothing of it.
             std::string status;
             ForSteps(reference, [&](std::string const& step) {
                 // Whether a step is active is asked first, so one that is both active and
                 // complete is shown as active. What is neither is still to come.
                 status += step + (FTUEManager::IsActive(step)     ? ": active\n"
                                   : FTUEManager::IsComplete(step) ? ": complete\n"
                                                                   : ": to come\n");
             });
             return status;
         }},
        {"FTUEComplete", "reference=", "Complete FTUE", FTUEComplete},
        {"FTUEEventComplete", "reference", "Completes a FTUE Event", FtueEventScheduler::CompleteFTUEEvent},
        {"FTUEEventCompleteAll", "", "Completes all FTUE Events", FtueEventScheduler::CompleteAllFTUEEvents},
        {"FTUEEventReset", "reference", "Resets a FTUE Event", FtueEventScheduler::ResetStartedFTUEEvent},
        {"FTUEEventResetAll", "", "Resets All FTUE Events", FtueEventScheduler::ResetAllStartedFTUEEvents},
        {"FTUEEventsInfo", "", "Print FTUE Event information",
         [] {
             // Stays empty when the service has no tutorial events; otherwise it joins the texts
             // of EventInfo in the service's order.
             std::string info;
             for (auto const& event : EventService::GetAllFTUEEvents()) info += EventInfo(*event);
             return info;
         }},
        {"DebugSkipEarlyGame", "",
         "Complete the FTUE, grant currency, set level to 10, set game count to 10, and load into the lobby.",
         DebugSkipEarlyGame},
    };
    return commands;
}

}
