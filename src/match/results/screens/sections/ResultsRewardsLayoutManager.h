// Shows those groups of rewards that the match has brought. The piggy bank's gems share the place of the event points,
// and give way to them after their flight.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class CanvasGroup;

class ResultsRewardsLayoutManager : public Component {
public:
    static constexpr float TOGGLE_DURATION = 0.2f;

    void Initialize(bool box, bool softCurrency, bool xp, bool eventPoints, bool piggyBank);
    // Once, and only when there are both.
    void ToggleEventsPointsAndPiggyBankActive(float factor, Callback onComplete);

private:
    friend struct Describe<ResultsRewardsLayoutManager>;
    Ref<SceneObject> rewardBoxInstantiatorContainer;
    Ref<SceneObject> softCurrencyContainer;
    Ref<SceneObject> xpContainer;
    Ref<CanvasGroup> eventPointsFadeGroup;
    Ref<CanvasGroup> piggyBankFadeGroup;
    bool canToggle = false;
};
