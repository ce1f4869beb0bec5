// A hook: how a feature hears what happens in a match. Derive from DefaultLogicSubscriber, override what matters, and
// join the table in app/MatchHooks.cpp.
#pragma once
#include <memory>
#include <vector>

struct ResultsData;

namespace Game {

class ActiveQuestion;
class Logic;
struct UsedPowerUpData;

class ILogicSubscriber {
public:
    virtual ~ILogicSubscriber() = default;

    // Not for the first question, unless a choice of subject has replaced it.
    virtual void QuestionChanged(ActiveQuestion const& question) = 0;
    virtual void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) = 0;
    virtual void QuestionComplete(Logic const& logic) = 0;
    // Rewards are granted here. A hook finds in the results what those before it wrote.
    virtual void GameEnd(Logic const& logic, ResultsData& results) = 0;
    virtual void TransitionToResults(Logic const& logic, ResultsData& results) = 0;
};

class DefaultLogicSubscriber : public ILogicSubscriber {
public:
    void QuestionChanged(ActiveQuestion const&) override {}
    void PowerUpUsed(UsedPowerUpData const&, ActiveQuestion const&) override {}
    void QuestionComplete(Logic const&) override {}
    void GameEnd(Logic const&, ResultsData&) override {}
    void TransitionToResults(Logic const&, ResultsData&) override {}
};

using LogicSubscribers = std::vector<std::shared_ptr<ILogicSubscriber>>;

}
