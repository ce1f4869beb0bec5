// Two arrows that step a bet between a lowest and a highest position. What the positions mean is up to the screen.
#pragma once
#include "engine/frame/Event.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class BetButton;
class Tooltip;

class BetButtons : public Component {
public:
    enum class Mode { Enabled, LockedWithTooltip };

    // Raised for every bet inside the range, also when it is the same as before.
    Event<> OnBetChanged;

    void Initialize(Mode newMode = Mode::Enabled, std::string_view tooltipText = {});
    void SetBetRangeAndCurrentBet(int current, int min, int max);
    // A bet outside the range is ignored.
    void SetCurrentBet(int bet);
    void ChangeBet(int delta) { SetCurrentBet(currentBet + delta); }
    int MinBet() const { return minBet; }
    int CurrentBet() const { return currentBet; }
    int MaxBet() const { return maxBet; }

    // Blocked arrows keep the look of what they would allow.
    void BlockInteraction();
    void EnableInteraction();
    void RefreshBetButtons();

    SceneObject& IncreaseBetButton() const;
    SceneObject& DecreaseBetButton() const;

private:
    friend struct Describe<BetButtons>;

    Ref<BetButton> increaseBetButton;
    Ref<BetButton> decreaseBetButton;
    Ref<Tooltip> increaseTooltip;
    Ref<Tooltip> decreaseTooltip;
    Mode mode = Mode::Enabled;
    bool blockInteraction = false;
    int minBet = 0;
    int currentBet = 0;
    int maxBet = 0;
};
