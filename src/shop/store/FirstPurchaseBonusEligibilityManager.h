// Whether a purchase gives more because the player buys it for the first time.
#pragma once
#include "core/BasicSingleton.h"

#include <string>

namespace Model {
struct Purchase;
}

class FirstPurchaseBonusEligibilityManager : public BasicSingleton<FirstPurchaseBonusEligibilityManager> {
public:
    // At the start of each scene, so that no offer changes while the player looks at it.
    void UpdateABTestStatus();

    bool GetEligibilityForBonus(std::string const& purchaseReference) const;
    // Uses the bonus up, also where the player is not offered any.
    void RecordPurchased(Model::Purchase const& purchase);

private:
    bool offered = false;
};
