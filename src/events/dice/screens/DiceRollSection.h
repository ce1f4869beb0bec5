// The tray in which the dice roll. The newest lies in front; those before it move on, smaller.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class Text;
template <class T> struct Describe;
namespace Utilities {
class MultiPrefabInstantiator;
}

class DiceRollModalDie : public Component {
public:
    void Roll(int outcome, Callback onComplete);
    void Hide();

private:
    friend struct Describe<DiceRollModalDie>;
    void ShowFace(int value);

    std::vector<Ref<SceneObject>> facesInAscendingOrder;
};

class DiceRollSection : public Component {
public:
    void Initialize(int totalDice);
    void RollOneDie(int outcome, Callback onComplete);
    // The dice leave the tray.
    void CleanUpAfterAllDiceRolled(Callback onComplete);
    void TearDown();

private:
    friend struct Describe<DiceRollSection>;
    void SetDiceRemainingQuantity(int number);
    void PushExistingDiceOver();

    Ref<Utilities::MultiPrefabInstantiator> dice;
    std::vector<Ref<SceneObject>> places; // the main one first
    Ref<Text> diceRemainingQuantityText;
    std::vector<Ref<DiceRollModalDie>> rolled; // the newest first
    int remainingRolls = 0;
};
