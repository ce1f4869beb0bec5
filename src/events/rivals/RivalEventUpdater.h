// What the player wins in a match counts in his rivalry.
#pragma once
#include "events/EventFwd.h"
#include "match/ILogicSubscriber.h"

namespace Game {

class RivalEventUpdater : public DefaultLogicSubscriber {
public:
    explicit RivalEventUpdater(std::shared_ptr<LiveDynamicEvent> event)
        : rivalEvent(std::move(event)) {}

    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    std::shared_ptr<LiveDynamicEvent> rivalEvent;
};

}
