// Says how many times the usual prize a gem bet pays. It comes with the first bet and goes with the last.
#pragma once
#include "ui/buttons/LabelBadge.h"

struct StageOffer;
class TweenCollection;

class BetBonusBadge : public LabelBadge {
public:
    void UpdateHardCurrencyBetInfoUI(StageOffer const& previous, StageOffer const& next, TweenCollection& tweens);

private:
    void UpdateHcBetBonusBadge(float from, float to, TweenCollection& tweens);
    void ShowMultiplier(float multiplier);
    void ShrinkAway(TweenCollection& tweens);
};
