// Soft currency keeps its worth while the player advances: rewards, purchases and offers grow with the stage, or with
// the bet.
#pragma once
#include "rewards/records/ItemAmountWithData.h"

namespace RewardScaler {

// How far the player has come: the index of the highest open bet, or of the last unlocked stage.
int GetDefaultCurrencyScalingIndex();

// Doubles every `scaleModifier` steps of the index.
int ScaleSoftCurrencyGeneric(int baseQuantity, int index, float scaleModifier);
inline int ScaleSoftCurrencyForGiftBox(int baseQuantity, int index, float scaleModifier) {
    return ScaleSoftCurrencyGeneric(baseQuantity, index, scaleModifier);
}

// What `ScaleRewardsForPurchase` takes.
float GetBaseSoftCurrencyScaleForPurchase();
float GetBaseSoftCurrencyScaleForLTO();
// What members get on top.
float VIPBonusScale();

// So many better boxes of the same kind, up to the best; any other reward stays as it is.
Model::ItemAmountWithData ScaleGiftboxBySteps(Model::ItemAmountWithData const& reward, unsigned steps);

}
