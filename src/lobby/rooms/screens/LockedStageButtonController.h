// The way to an open room, from the home panel and from the stages. It leaves when the room's time is up.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/assets/AssetTable.h"
#include "lobby/stages/records/LockedStage.h"

class Image;
class JButton;

namespace View {

class LockedStageLockForecastController;

class LockedStageButtonController : public EventListeningBehaviour {
public:
    void Initialize(LockedStageStore::Row room, Callback onTap);
    void HideButton();

private:
    friend struct Describe<LockedStageButtonController>;
    void RenewUnlockVisuals();

    std::shared_ptr<SpriteDictionary const> lockedStageIconLookup;
    Ref<JButton> button;
    Ref<LockedStageLockForecastController> forecastController;
    LockedStageStore::Row lockedStage;
};

}
