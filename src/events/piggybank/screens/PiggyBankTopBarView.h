// How the piggy bank looks in the top bar: its gems in turn with its clock, or the level that unlocks it.
#pragma once
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "ui/tween/TweenCollection.h"

class Animator;
class CyclingDisplay;
class PiggyBankIconController;
class Text;
namespace View {
class SimpleClock;
}

// Decides nothing about when a look applies; the states of PiggyBankTopBarController do that and
// call it.
class PiggyBankTopBarView : public Component {
public:
    static constexpr float CHANGE_AMOUNT_ANIMATION_DURATION = 1;
    // Seconds between the end of the count and the callback.
    static constexpr float AFTER_ANIMATION_DURATION = 0.3f;

    void Initialize() const { HideNotificationBadge(); }
    void RefreshForNewPlayerData(Model::PiggyBankPlayerData const& bank);
    void InitializeLockState();

    // Each call sets all four parts, so none is left over from the state before.
    void UpdateState(bool showLock, bool showTimer, bool showAmount, bool showFull);
    void UpdateIcon(PiggyBankViewState state);
    PiggyBankViewState CurrentViewState() const { return currentViewState; }
    void DimPiggyBank(bool dim);
    void PlayIdle();
    void StopIdle();
    void TryToShowNotificationBadge() const;
    void HideNotificationBadge() const;

    // In gems.
    std::int64_t DisplayedAmount() const { return cachedAmount; }
    void ChangeDisplayAmount(std::int64_t change, bool animate, Callback onComplete);

private:
    friend struct Describe<PiggyBankTopBarView>;
    void InitializeTimer(Model::PiggyBankPlayerData const& bank);
    void SetDisplayAmount(std::int64_t amount, bool animate, Callback onComplete);

    Ref<View::SimpleClock> timer;
    Ref<Text> bankAmount;
    Ref<SceneObject> notificationBadge;
    Ref<PiggyBankIconController> piggyIconController;
    Ref<SceneObject> fullDisplayPanel;
    Ref<CyclingDisplay> cyclingDisplay;
    Ref<SceneObject> lockContainer;
    Ref<Text> lockLevel;
    Ref<Animator> piggyAnimator;

    // Stays Control until the first UpdateIcon, and after it while the tuning test is off.
    PiggyBankViewState currentViewState = PiggyBankViewState::Control;
    // The value last set. During a count it is already the target, ahead of the number on screen.
    std::int64_t cachedAmount = 0;
    // Whether the bank last passed to InitializeTimer expires. UpdateState reads it to keep the
    // clock hidden otherwise.
    bool timerInitialized = false;
    // Kept so that a newer amount can cancel the count that still runs.
    RunningTween counting;
};
