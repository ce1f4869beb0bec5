// A match in a themed room: some of its questions are the room's own, and the points it brings go to the room's event
// alone. In place of the bets of the campaign it has one of three steps.
#pragma once
#include "match/BasePvPMode.h"

namespace Game {

class ThemedPvPMode final : public BasePvPMode {
public:
    // Still without questions: ModeFactory makes whole modes. The order names the bet.
    explicit ThemedPvPMode(MatchSetup matchSetup);

    static ModeCost GetCost(ThemedStageBet const& bet, Model::Stage const& stage, bool freeGame = false);

    ModeCost Cost() const override;
    ModeCost ReplayCost() const override;
    ModeCost CostOfReplay(Model::BetScale const*, ::HardCurrencyBet const*, float) const override {
        return ReplayCost();
    }
    int BaseXpReward() const override;
    IDecorator const& Decorator() const override { return *decorator; }
    bool EligibleToPlayAgain() override { return false; }
    std::shared_ptr<IMode> ConstructReplayMode(float) const override { return nullptr; }

protected:
    bool CreateQuestionTierInfo(std::optional<CategorySelection> const& selection) override;
    std::vector<Model::Question> PickQuestions(int amount,
                                               std::optional<CategorySelection> const& selection) const override;

private:
    void RenewQuestionsOncePerEvent() const;

    std::shared_ptr<Model::Stage const> highestUnlockedStage;
    std::shared_ptr<LiveCollectionEvent> associatedThemedEvent;
    std::unique_ptr<IDecorator> decorator;
};

}
