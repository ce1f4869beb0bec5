// What stages know of live events and of the player's progress. It stands apart from the plain records.
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/StageReference.h"

namespace Model {

// Not yet: events. EventService::GetStageRelatedEvent and GetActiveEvents would answer these.
std::shared_ptr<IEvent> Stage::RelatedStageEvent() const { return nullptr; }
std::shared_ptr<LiveCollectionEvent> Stage::ThemedEvent() const { return nullptr; }
bool Stage::IsThemedEventStage() const { return false; }
bool Stage::IsTargetBlasterStage() const { return false; }
std::vector<std::shared_ptr<IEvent>> Stage::GetAffectingEvents() const { return {}; }
std::vector<std::shared_ptr<LiveCollectionEvent>> Stage::GetAllAffectingCollectionEvents() const { return {}; }
std::vector<std::shared_ptr<LiveDynamicEvent>> Stage::GetAllAffectingDynamicEvents() const { return {}; }

StageStore::Row StageReference::SpecificStage() const { return StageStore::Get(SpecificStageReference); }

StageStore::Row StageReference::GetStage() const {
    return SpecificStageReference.empty() ? StageUnlockHelper::GetUserHighestUnlockedStageMinusX(HUSMinusX)
                                          : SpecificStage();
}

}

std::vector<StageStore::Row> StageStore::GetActiveEventStages() { return {}; }

std::vector<StageStore::Row> StageStore::GetActiveStages() {
    auto stages = CampaignStages();
    auto const ofEvents = GetActiveEventStages();
    if (!ofEvents.empty())
        stages.insert(stages.begin() + StageUnlockHelper::GetUserLastUnlockedStageIndex() + 1, ofEvents.begin(),
                      ofEvents.end());
    return stages;
}
