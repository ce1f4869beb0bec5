// What travels on the bus with the dialogs of a target event.
#pragma once
#include "core/Callback.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/blaster/TargetBlasterHelper.h"

struct TargetBlasterRankChangeModalData {
    std::shared_ptr<LiveDynamicEvent> TargetBlasterEvent;
    TargetBlasterHelper::ResultsData TargetBlasterResults;
    Callback OnClose;
};

struct TargetBlasterStreakSaverModalData {
    std::shared_ptr<LiveDynamicEvent> TargetBlasterEvent;
    std::shared_ptr<Model::Stage const> Stage;
    // Takes the results as they stand then, saved or not.
    std::function<void(TargetBlasterHelper::ResultsData const&)> OnClose;
    TargetBlasterHelper::ResultsData TargetBlasterResults;
};

struct TargetBlasterCompleteModalData {
    TargetBlasterHelper::FinalTierCompleteBehaviour FinalTierCompleteBehaviour{};
    Callback OnClose;
};
