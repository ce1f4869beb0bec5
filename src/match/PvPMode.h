// The match against another player on a stage of the campaign, with or without a bet.
#pragma once
#include "match/BasePvPMode.h"

namespace Game {

class PvPMode : public BasePvPMode {
public:
    // Still without questions: ModeFactory makes whole modes.
    explicit PvPMode(MatchSetup matchSetup);

    // What a match on that stage costs: a bet stands in for the base cost, and discounts come off.
    static ModeCost GetCost(Model::ItemAmount const& baseCost, Model::Stage const& stage,
                            Model::BetScale const* softCurrencyBet, ::HardCurrencyBet const* hardCurrencyBet = nullptr,
                            bool freeGame = false, bool replayGame = false, float replayDiscount = 0);

    ModeCost Cost() const final;
    ModeCost ReplayCost() const final;
    ModeCost CostOfReplay(Model::BetScale const* softCurrencyBet, ::HardCurrencyBet const* hardCurrencyBet,
                          float replayDiscount) const final;
    int BaseXpReward() const override;
    IDecorator const& Decorator() const final { return *decorator; }
    bool EligibleToPlayAgain() override { return true; }
    std::shared_ptr<IMode> ConstructReplayMode(float replayDiscount) const final;

protected:
    virtual Model::ItemAmount BaseCost() const;
    std::vector<Model::Question> PickQuestions(int amount,
                                               std::optional<CategorySelection> const& selection) const final;

private:
    std::unique_ptr<IDecorator> decorator;
};

}
