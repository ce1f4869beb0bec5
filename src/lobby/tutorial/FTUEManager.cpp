/*
 * Matches what happens in the game against the registered steps, runs one step at a time and lets
 * others wait. Initialize fills the table that Trigger searches, so it has to come first. Trigger
 * hands a step to ActivateFTUE, and OnComplete leads from there to the next step of the chain or,
 * through FinishChain and GoOn, to the queue and at last to the callbacks. A chain runs within one
 * database transaction, which FinishChain commits and TakeBackChain aborts. The functions share
 * the one TutorialState of the run.
 */
#include "lobby/tutorial/FTUEManager.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/Database.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "player/User.h"

#include <deque>

namespace FTUEManager {
namespace {

namespace Database = Com::Tarv::Sqlite::Database;

struct TutorialState {
    std::map<Model::FTUE::Trigger, std::vector<Step>> ftues;
    std::deque<Step> queue;
    Step active;
    std::string multiStepStart;
    int triggerParameter = 0;
    bool inTransaction = false;

    Callback onComplete;
    Callback onAllComplete;
    // The popup is still open while the callbacks run, and shows by itself what they start.
    bool suppressModalTrigger = false;
};

TutorialState& Tutorial() { return RunState<TutorialState>(); }

bool NeedsNoAction(Model::FTUE const& step) { return step.Highlight.size() == 1 && step.Highlight[0] == "no_action"; }

Step LastStepOfChain(Step step) {
    // The count of all steps bounds the walk, so a chain that leads back into itself still ends.
    for (int left = FTUEStore::Count(); left > 0 && step->NextStep(); --left) step = step->NextStep();
    return step;
}

// The last step's MarkComplete decides, but the mark goes to the first: for a chain A, B, C it is
// A that becomes complete, once C is done. It reads the active step, so it has to run before GoOn
// clears it.
void FinishChain() {
    auto& state = Tutorial();
    auto const first = std::exchange(state.multiStepStart, "");
    if (state.active->MarkComplete)
        PlayerAchievementStore::MarkComplete(first.empty() ? state.active->Reference : first);
    if (std::exchange(state.inTransaction, false)) Database::CommitTransaction();
}

void TakeBackChain() {
    auto& state = Tutorial();
    state.multiStepStart.clear();
    if (std::exchange(state.inTransaction, false)) Database::AbortTransaction();
}

// A callback leaves its place before it runs, so that it may store another one there.
void RunCallbacks(bool resumeGameControl) {
    struct Silence {
        Silence() { Tutorial().suppressModalTrigger = true; }
        ~Silence() { Tutorial().suppressModalTrigger = false; }
    } const silence;
    auto& state = Tutorial();
    SafeInvoke(std::exchange(state.onComplete, nullptr));
    // If onComplete has started a step, onAllComplete keeps its place until a later end.
    if (!state.active && resumeGameControl) SafeInvoke(std::exchange(state.onAllComplete, nullptr));
}

void GoOn(bool resumeGameControl) {
    auto& state = Tutorial();
    state.active = nullptr;
    EventManager::Trigger(EventKeys::FTUEStateChanged);
    if (!state.queue.empty()) {
        Step const next = state.queue.front();
        state.queue.pop_front();
        ActivateFTUE(next, true);
    }
    if (!state.active) RunCallbacks(resumeGameControl);
}

}

void Initialize() {
    auto& ftues = Tutorial().ftues;
    ftues.clear();
    for (auto const& step : FTUEStore::All()) {
        if (IsComplete(step->Reference) || !ListExtensions::Contains(step->CompatibleWithTutorialVersions, Version()))
            continue;
        // A disabled step that would be marked counts as done right away, so steps that name it as
        // a prerequisite aren't blocked.
        if (!step->Enabled && step->MarkComplete)
            PlayerAchievementStore::MarkComplete(step->Reference);
        else
            for (auto const trigger : step->Triggers) ftues[trigger].push_back(step);
    }
}

int Version() { return SettingsStore::GetInt(Model::Settings::TUTORIAL_VERSION); }

bool Trigger(Model::FTUE::Trigger trigger, Model::User const& user, int value, bool ignoreCompleteStatus) {
    auto& state = Tutorial();
    auto const registered = state.ftues.find(trigger);
    if (registered == state.ftues.end()) return false;
    // Works on a copy, since the events and callbacks that a step sets off may reach Initialize,
    // which clears the table.
    for (auto const& step : std::vector(registered->second)) {
        if (!TriggerAndValueMatch(*step, trigger, value) || !CanBeActivated(*step, user, ignoreCompleteStatus))
            continue;
        // A step that runs or waits already is not shown twice.
        if (IsActive(step->Reference)) continue;
        if (!state.active) {
            // Abort leaves the queue alone, so a step can still wait there while none is active.
            std::erase(state.queue, step);
            state.triggerParameter = value;
            ActivateFTUE(step, state.suppressModalTrigger);
        } else if (step->ShouldQueueOnFTUEConflict && !ListExtensions::Contains(state.queue, step)) {
            state.queue.push_back(step);
        }
    }
    return IsActive();
}

bool TriggerAndValueMatch(Model::FTUE const& step, Model::FTUE::Trigger trigger, int value) {
    for (std::size_t i = 0; i < step.Triggers.size(); ++i) {
        // With the triggers QuestionReached and EnterRound and the single value 5, QuestionReached
        // needs a 5, while EnterRound, which has no value of its own, takes any.
        int const wanted = i < step.TriggerValue.size() ? step.TriggerValue[i] : ANY_VALUE;
        if (step.Triggers[i] == trigger && (wanted == value || wanted == ANY_VALUE)) return true;
    }
    return false;
}

// ignoreCompleteStatus lifts only the step's own mark; Enabled, the level and the prerequisites
// still count.
bool CanBeActivated(Model::FTUE const& step, Model::User const& user, bool ignoreCompleteStatus) {
    return step.Enabled && (ignoreCompleteStatus || !IsComplete(step.Reference)) &&
           user.Level >= step.LevelRequirement && std::ranges::all_of(step.AchievementPrereqs, IsComplete);
}

void ActivateFTUE(Step step, bool fTUEAlreadyShowing) {
    auto& state = Tutorial();
    state.active = step;
    // In a chain A, B, C the transaction opens at A; B finds the flag set, and C, with no
    // successor, asks for none.
    if (step->NextStep() && !std::exchange(state.inTransaction, true)) Database::StartTransaction();
    if (NeedsNoAction(*step)) return OnComplete();
    if (!fTUEAlreadyShowing) EventManager::Trigger(EventKeys::ShowFTUE, step);
    EventManager::Trigger(EventKeys::FTUEStateChanged);
}

void OnComplete() {
    auto& state = Tutorial();
    Step const done = state.active;
    // Without an active step the queue still moves on, but this call holds onAllComplete back.
    if (!done) return GoOn(false);
    if (Step const next = done->NextStep()) {
        if (state.multiStepStart.empty()) state.multiStepStart = done->Reference;
        return ActivateFTUE(next, true);
    }
    FinishChain();
    GoOn(done->ResumeGameControl);
}

void Drop() {
    Step const dropped = Tutorial().active;
    if (!dropped) return;
    TakeBackChain();
    // The last step would have decided whether the game gets control back, so it is asked here
    // too.
    GoOn(LastStepOfChain(dropped)->ResumeGameControl);
}

// Waiting steps and onAllComplete stay where they are; of the two callbacks only onComplete runs.
void Abort(bool) {
    auto& state = Tutorial();
    if (!state.active) return;
    TakeBackChain();
    state.active = nullptr;
    SafeInvoke(std::exchange(state.onComplete, nullptr));
    EventManager::Trigger(EventKeys::FTUEStateChanged);
}

void SetOnComplete(Callback action) { Tutorial().onComplete = std::move(action); }
void SetOnAllComplete(Callback action) { Tutorial().onAllComplete = std::move(action); }
void ClearCallbacks() { Tutorial().onComplete = Tutorial().onAllComplete = nullptr; }
void ForgetWaiting() {
    ClearCallbacks();
    Tutorial().queue.clear();
}

bool IsActive() { return Tutorial().active != nullptr; }

// While C of a chain A, B, C is shown, both A and C count as active, but B does not.
bool IsActive(std::string_view reference) {
    auto const& state = Tutorial();
    return state.active && (reference == state.active->Reference || reference == state.multiStepStart);
}

bool IsComplete(std::string const& reference) { return PlayerAchievementStore::IsComplete(reference); }
Step ActiveFTUE() { return Tutorial().active; }
bool ActiveIsMultiStep() { return !Tutorial().multiStepStart.empty(); }
int ActiveTriggerParameter() { return Tutorial().triggerParameter; }
bool TransactionInProgress() { return Tutorial().inTransaction; }

}
