// Feeds what happens in a match to the goals that open rooms and start nudges.
#pragma once
#include "events/records/DynamicCriteria.h"
#include "match/ILogicSubscriber.h"

namespace Game {

class BasePvPMode;

// Callbacks that are not overridden here behave as in DefaultLogicSubscriber.
class DynamicCriteriaUpdater : public DefaultLogicSubscriber {
public:
    explicit DynamicCriteriaUpdater(BasePvPMode const& mode);

    void QuestionChanged(ActiveQuestion const& question) override;
    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    using Kind = Model::DynamicCriteria::FulfillmentType;

    // Const, like RecordRightAnswer: the updater's own members stay as they are, so whatever gets
    // counted is kept elsewhere.
    void CountOne(Kind anywhere, Kind onHighestStage) const;
    void RecordRightAnswer(Logic const& logic) const;

    // Held by reference, so the mode must outlive this updater.
    BasePvPMode const& pvpMode;
    bool isHighestUnlockedStage;
};

}
