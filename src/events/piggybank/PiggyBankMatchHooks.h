// Matches fill the piggy bank. Three hooks count its points while the match runs, and a last one pays them at its end.
#pragma once
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "match/ILogicSubscriber.h"

namespace Game {

class IMode;

class PiggyBankProgressCalculator : public DefaultLogicSubscriber {
public:
    PiggyBankProgressCalculator(std::shared_ptr<Model::PiggyBankSources const> sources, IMode const& mode);

    float TotalProgressGranted = 0;

protected:
    std::shared_ptr<Model::PiggyBankSources const> Sources;
    float StageScale = 1; // less on a stage below the player's best
};

// Also in a match that is lost.
class PiggyBankPowerUpProgressCalculator : public PiggyBankProgressCalculator {
public:
    using PiggyBankProgressCalculator::PiggyBankProgressCalculator;
    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
};

class PiggyBankQuestionCorrectProgressCalculator : public PiggyBankProgressCalculator {
public:
    using PiggyBankProgressCalculator::PiggyBankProgressCalculator;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

class PiggyBankWinGameProgressCalculator : public PiggyBankProgressCalculator {
public:
    using PiggyBankProgressCalculator::PiggyBankProgressCalculator;
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

class PiggyBankProgressGranter : public DefaultLogicSubscriber {
public:
    using Calculators = std::vector<std::shared_ptr<PiggyBankProgressCalculator>>;

    PiggyBankProgressGranter(Calculators calculators, std::shared_ptr<Model::PiggyBank const> bank)
        : progressCalculators(std::move(calculators))
        , piggyBank(std::move(bank)) {}

    void GameEnd(Logic const& logic, ResultsData& results) override;

    float TotalProgressGranted = 0;

private:
    // Points for a full bank count less and less.
    float DampenOverflow(float points, std::int64_t held) const;

    Calculators progressCalculators;
    std::shared_ptr<Model::PiggyBank const> piggyBank;
};

// None when the player has no bank. Where only lifelines fill it, the others are left out.
void AddPiggyBankHooks(IMode const& mode, LogicSubscribers& hooks, bool onlyForPowerUps = false);

}
