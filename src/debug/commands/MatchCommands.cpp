// A match that runs, and its results.
#include "core/flow/EventManager.h"
#include "debug/commands/CommandTables.h"
#include "match/powerups/PowerUpTracker.h"
#include "match/powerups/TryAgainLifelineModalData.h"
#include "match/results/discount/ReplayDiscountDiscounter.h"
#include "match/screens/GameController.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/records/Item.h"

namespace ConsoleCommands {
namespace {

// Does nothing when no match is in front. The action is run at once, so handlers can capture their
// arguments by reference.
template <class Action> void InMatch(Action action) {
    if (auto* const game = InScene<GameController>()) action(*game);
}

// Prepares the tracker and the two item counts first and sends the event last, so that the dialog
// finds all of them in place when it opens.
void ShowTryAgainLifelineModal(bool enableExtraLife, bool enableJumpQuestion, int numExtraLifeOwned,
                               int numJumpQuestionOwned, bool free, bool triggerFromIncorrect, int curQuestionIndex,
                               std::string const& stageRef) {
    // The dialog reads the prices from it for as long as it is open.
    static std::optional<Model::PowerUpTracker> tracker;
    // Each call destroys the former tracker and builds a new one in the same place. The index is
    // captured by value because the tracker outlives this call, and a reference to the parameter
    // would dangle.
    tracker.emplace([curQuestionIndex] { return curQuestionIndex; }, stageRef);
    // Both counts are written to the player's item store, and nothing here puts the earlier ones
    // back afterwards.
    PlayerItemStore::SetQuantity(ItemStore::POWERUP_EXTRA_LIFE, numExtraLifeOwned);
    PlayerItemStore::SetQuantity(ItemStore::POWERUP_JUMP_QUESTION, numJumpQuestionOwned);
    using enum TryAgainLifelineModalData::TriggerTypes;
    // The payload holds a plain pointer into the static tracker and does not own it. The chosen
    // question index travels through that tracker, while the payload's own index is fixed at -1.
    EventManager::Trigger(EventKeys::ShowTryAgainLifelineModal,
                          {.QuestionIndex = -1,
                           .ExtraLifeEnabled = enableExtraLife,
                           .JumpQuestionEnabled = enableJumpQuestion,
                           .PowerUpTracker = &*tracker,
                           .Free = free,
                           .TriggerType = triggerFromIncorrect ? Incorrect : Timeout});
}

// Changes one field of the saved record and reloads the scene. When the feature is off, it neither
// writes nor reloads.
void RigReplayDiscountAndReload() {
    if (!ReplayDiscountDiscounter::IsEnabled()) return;
    PlayerReplayDiscountData record(PlayerReplayDiscountData::RECORD_REFERENCE);
    // A stored record replaces the new one, so its other fields survive the write. A player
    // without one gets a record with default values under the same reference.
    if (auto const stored = PlayerData::Read<PlayerReplayDiscountData>(record.Reference)) record = *stored;
    record.CurrentDiscountChance = 1;
    // Has to come before the reload, so that the new scene can read the changed chance.
    record.Write();
    DebugReloadScene();
}

}

ConsoleTable MatchCommands() {
    static ConsoleCommand const commands[]{
        {"SkipQuestions", "numberOfQuestions", "Skip Questions",
         [](int numberOfQuestions) { InMatch([&](GameController& game) { game.SkipQuestions(numberOfQuestions); }); }},
        {"EndGame", "tierCompleted", "End The Game",
         [](int tierCompleted) { InMatch([&](GameController& game) { game.EndGame(tierCompleted); }); }},
        {"QuestionForce", "reference", "Specify the reference of the question to replace the next question with",
         [](std::string const& reference) { InMatch([&](GameController& game) { game.QuestionForce(reference); }); }},
        {"ShowTryAgainLifelineModal",
         "enableExtraLife enableJumpQuestion numExtraLifeOwned numJumpQuestionOwned free triggerFromIncorrect "
         "curQuestionIndex stageRef",
         "Show the TryAgainLifelineModal with fake data. This is mainly for testing the UI. Some aspects of the modal "
         "may not behave as expected. If there is an active GiftBoxStreak event, the versus phase is active, and the "
         "current giftbox streak is at least 1, then the GiftBoxStreakTryAgainLifelineModal will be shown instead.",
         ShowTryAgainLifelineModal},
        {"RigReplayDiscountAndReload", "", "Rig the current discount chance to trigger upon reload",
         RigReplayDiscountAndReload},
    };
    return commands;
}

}
