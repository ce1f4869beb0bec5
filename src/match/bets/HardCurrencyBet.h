// A bet as one stage offers it: the match is paid in gems, and pays more and better boxes.
#pragma once
#include "match/records/HardCurrencyBet.h"

class HardCurrencyBet {
public:
    std::shared_ptr<Model::HardCurrencyBetTier const> BetTierModel;
    int HardCurrencyCost = 0;
    std::vector<std::string> MatchGiftboxReferences; // one for each reward tier of the stage
    // None where the settings switch that kind of scaling off.
    std::optional<float> BaseXpMultiplier;
    std::optional<float> BaseEventPointMultiplier;
    std::optional<float> BaseSoftCurrencyMultiplier;

    bool UseXpMultiplier() const { return BaseXpMultiplier.has_value(); }
    bool UseEventPointMultiplier() const { return BaseEventPointMultiplier.has_value(); }
    bool UseSoftCurrencyMultiplier() const { return BaseSoftCurrencyMultiplier.has_value(); }

    // Questions count from 1.
    float GetSoftCurrencyMultiplierForQuestionTier(int number) const { return At(number, BaseSoftCurrencyMultiplier); }
    float GetEventPointMultiplierForQuestionTier(int number) const { return At(number, BaseEventPointMultiplier); }
    float GetXpMultiplierForQuestionTier(int furthestNumber) const { return At(furthestNumber, BaseXpMultiplier); }

private:
    float At(int number, std::optional<float> base) const {
        return base ? *base * BetTierModel->GetRewardMultiplierForQuestionTier(number) : 1;
    }
};
