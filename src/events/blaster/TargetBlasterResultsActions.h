// What the results show of a match for a target: the move on the ladder, before it the way to save a streak, and after
// it the end of the ladder.
#pragma once
#include "events/blaster/TargetBlasterHelper.h"
#include "match/results/IResultsAction.h"

class TargetBlasterRankChangeAndSaveStreakResultsAction : public IResultsAction {
public:
    TargetBlasterRankChangeAndSaveStreakResultsAction(std::shared_ptr<Model::Stage const> itsStage,
                                                      std::shared_ptr<LiveDynamicEvent> event,
                                                      TargetBlasterHelper::ResultsData results)
        : stage(std::move(itsStage))
        , targetBlasterEvent(std::move(event))
        , targetBlasterResults(std::move(results)) {}

    int Priority() const override { return 1; }
    void Play(Callback onComplete) override;

private:
    std::shared_ptr<Model::Stage const> stage;
    std::shared_ptr<LiveDynamicEvent> targetBlasterEvent;
    TargetBlasterHelper::ResultsData targetBlasterResults;
};

class TargetBlasterCompleteResultsAction : public IResultsAction {
public:
    explicit TargetBlasterCompleteResultsAction(TargetBlasterHelper::FinalTierCompleteBehaviour behaviour)
        : finalTierCompleteBehaviour(behaviour) {}

    int Priority() const override { return 1; }
    void Play(Callback onComplete) override;

private:
    TargetBlasterHelper::FinalTierCompleteBehaviour finalTierCompleteBehaviour;
};
