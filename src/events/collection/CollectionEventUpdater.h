// Turns a finished match into points of one collection event: those of the last rung that the player got past.
#pragma once
#include "events/EventFwd.h"
#include "match/ILogicSubscriber.h"

namespace Game {

class CollectionEventUpdater : public DefaultLogicSubscriber {
public:
    explicit CollectionEventUpdater(std::shared_ptr<LiveCollectionEvent> event)
        : evnt(std::move(event)) {}

    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    void Log(Logic const& logic, ResultsData const& results, int points, int pointsBefore) const;

    std::shared_ptr<LiveCollectionEvent> evnt;
};

}
