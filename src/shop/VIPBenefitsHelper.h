// What the player enjoys as a member. The membership fills this in; until then nobody is one.
#pragma once
#include <functional>

namespace VIPBenefitsHelper {

// A fraction on top of purchased coins, 0 when no such benefit is active.
inline std::function<float()> GetBonusCoinsFromShopMultiplier = [] { return 0.f; };

}
