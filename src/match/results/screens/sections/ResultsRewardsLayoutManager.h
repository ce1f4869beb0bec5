// Shows those groups of rewards that the match has brought.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;

class ResultsRewardsLayoutManager : public Component {
public:
    // Not yet: piggy bank. Its gems would share the place of the event points, and give way to them after their flight.
    void Initialize(bool box, bool softCurrency, bool xp, bool eventPoints);

private:
    friend struct Describe<ResultsRewardsLayoutManager>;
    Ref<SceneObject> rewardBoxInstantiatorContainer;
    Ref<SceneObject> softCurrencyContainer;
    Ref<SceneObject> xpContainer;
    Ref<SceneObject> eventPointsContainer;
};
