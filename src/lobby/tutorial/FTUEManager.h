// Leads a new player through the game, step by step. Features tell it what happens; it starts the step that explains
// it, and the popup shows that step. Steps that form a chain are stored together, when the last one is done.
//
//     if (FTUEManager::Trigger(Model::FTUE::Trigger::EnterLobby, user)) FTUEManager::SetOnAllComplete(resume);
//     else resume();
#pragma once
#include "core/Callback.h"
#include "lobby/tutorial/records/FTUE.h"

namespace Model {
class User;
}

namespace FTUEManager {

using Step = FTUEStore::Row;
inline constexpr int ANY_VALUE = -1;

// Finds the steps that are still to come. What runs or waits stays as it is.
void Initialize();
int Version();

// Whether a step is active afterwards, whichever that is. Never call it inside a transaction: a chain opens its own.
bool Trigger(Model::FTUE::Trigger trigger, Model::User const& user, int value = ANY_VALUE,
             bool ignoreCompleteStatus = false);
bool TriggerAndValueMatch(Model::FTUE const& step, Model::FTUE::Trigger trigger, int value);
bool CanBeActivated(Model::FTUE const& step, Model::User const& user, bool ignoreCompleteStatus = false);
void ActivateFTUE(Step step, bool fTUEAlreadyShowing = false);

// The active step is done: its chain goes on, or the next step that waits, or else the game.
void OnComplete();
// The active step can't be shown. It stays undone, and everything else goes on as if it had ended.
void Drop();
// Ends the active step and takes back what happened in its chain.
void Abort(bool abortedUsingConsoleCommand = false);

// Each runs once: the first when no step is left, the second after it if the last step gives control back to the game.
void SetOnComplete(Callback action);
void SetOnAllComplete(Callback action);
void ClearCallbacks();
// The callbacks, and the steps that wait for their turn: none is done, so what brought them will bring them again. For
// a change of scene, where they would be about things that are gone.
void ForgetWaiting();

// Any step; or that step, or the chain that began with it.
bool IsActive();
bool IsActive(std::string_view reference);
bool IsComplete(std::string const& reference);
Step ActiveFTUE();
// From the second step of a chain on.
bool ActiveIsMultiStep();
int ActiveTriggerParameter();
// While it holds, whatever is written may still be taken back.
bool TransactionInProgress();

}
