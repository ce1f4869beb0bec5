// What power-ups cost in one match when the player has none left. The price may grow with the rung, or with each one
// that is bought.
#pragma once
#include "match/records/PowerUp.h"

#include <functional>
#include <map>

namespace Model {

class PowerUpTracker {
public:
    PowerUpTracker(std::function<int()> currentQuestionIndex, std::string stage)
        : activeIndex(std::move(currentQuestionIndex))
        , stageReference(std::move(stage)) {}

    // In gems.
    int CalcInGameCostForPowerup(PowerUp const& powerUp) const;
    // What this stage adds to the price; none where it adds nothing.
    std::optional<int> StageModifier(PowerUp const& powerUp) const;

    void IncrementImpulsePurchaseCountForPowerup(PowerUp const& powerUp) { ++purchases[powerUp.Reference]; }
    int ImpulsePurchasesMadeDuringCurrentGame(std::string const& powerUpReference) const;

private:
    int GetNumberOfImpulsePurchasesToCountForCostScaling(PowerUp const& powerUp) const;

    std::function<int()> activeIndex;
    std::string stageReference;
    std::map<std::string, int> purchases;
};

}
