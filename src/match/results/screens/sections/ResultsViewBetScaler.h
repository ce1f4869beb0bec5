// The arrows beside "Play again", which change the bets of the next match. A selector that is shown decides its bet,
// "none" included; otherwise the bet of the finished match stays.
#pragma once
#include "engine/objects/Component.h"
#include "match/bets/HardCurrencyBetLogic.h"

class BetButtons;
class Replay;

class ResultsViewBetScaler : public Component {
public:
    // `onBetChanged` runs after each change by the player.
    void Initialize(std::shared_ptr<Replay> itsReplay, Callback onBetChanged);
    // The next results begin with the gem bet that the player leaves these with.
    void RememberBets() const;

private:
    friend struct Describe<ResultsViewBetScaler>;
    void UpdateBetScalingBetButtons();
    void UpdateHardCurrencyBets();
    void ChooseBets();

    Ref<BetButtons> betScalingBetButtons;
    Ref<BetButtons> hardCurrencyBetButtons;
    Ref<SceneObject> playButton; // in the middle of the screen, or between the arrows when there are any
    bool betScaleEnabled = false;

    std::shared_ptr<Replay> replay;
    AvailableHardCurrencyBets availableHardCurrencyBetsForStage;
};
