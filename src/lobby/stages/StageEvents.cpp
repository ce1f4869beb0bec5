// What stages know of live events and of the player's progress. It stands apart from the plain records.
#include "core/collections/ListExtensions.h"
#include "events/EventService.h"
#include "events/flash/DiscountDaysEventService.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/StageReference.h"

namespace Model {

// A campaign stage answers none without asking the event service, so every method built on this
// one treats it as a stage without an event of its own.
std::shared_ptr<IEvent> Stage::RelatedStageEvent() const {
    return IsCampaignStage ? nullptr : EventService::GetStageRelatedEvent(*this);
}

// An event stage whose event can no longer be found counts as over, just like one whose event has
// expired. A stage that is no event stage is never over.
bool Stage::EventIsOver() const {
    auto const event = RelatedStageEvent();
    return IsEventStage() && (!event || event->IsExpired());
}

std::shared_ptr<LiveCollectionEvent> Stage::ThemedEvent() const {
    auto const event = RelatedStageEvent();
    return event ? event->AsCollectionEvent() : nullptr;
}

bool Stage::IsThemedEventStage() const {
    auto const event = ThemedEvent();
    return event && event->Type() == CollectionEvent::Types::ThemedRoom;
}

bool Stage::IsTargetBlasterStage() const {
    auto const event = RelatedStageEvent();
    return event && event->IsTargetBlasterEvent();
}

// Starts from the events active now and drops those that do not apply here; the stage's own event
// gets no special place.
LiveEvents Stage::GetAffectingEvents() const {
    LiveEvents events = EventService::GetActiveEvents();
    std::erase_if(events, [this](auto const& event) { return !event->AppliesToStage(*this); });
    return events;
}

// An event stage collects for its own event alone, and that one is taken without a test of whether
// it is active. Other stages collect for each active collection event that applies to them.
CollectionEvents Stage::GetAllAffectingCollectionEvents() const {
    CollectionEvents events;
    if (IsEventStage()) return ListExtensions::AddIfNotNull(events, ThemedEvent());
    for (auto const& event : GetAffectingEvents()) ListExtensions::AddIfNotNull(events, event->AsCollectionEvent());
    return events;
}

// Of the days of discounts only the one counts that makes this stage cheaper.
DynamicEvents Stage::GetAllAffectingDynamicEvents() const {
    DynamicEvents events;
    for (auto const& event : GetAffectingEvents()) ListExtensions::AddIfNotNull(events, event->AsDynamicEvent());
    auto const discount = DiscountDaysEventService::GetRelatedDiscountDaysEventData(*this);
    // With no related discount, every event of discount days is dropped; events of other types
    // stay.
    std::erase_if(events, [&](auto const& event) {
        return event->Type() == DynamicEvent::Types::DiscountDays && !(discount && discount->DiscountEvent == event);
    });
    return events;
}

StageStore::Row StageReference::SpecificStage() const { return StageStore::Get(SpecificStageReference); }

// A named stage wins over the distance. Without a name, a distance of 0 gives the player's last
// unlocked stage, and 1 the nearest one with a lower unlock level.
StageStore::Row StageReference::GetStage() const {
    return SpecificStageReference.empty() ? StageUnlockHelper::GetUserHighestUnlockedStageMinusX(HUSMinusX)
                                          : SpecificStage();
}

}

// Campaign stages fall out by themselves, as they have no related event.
std::vector<StageStore::Row> StageStore::GetActiveEventStages() {
    return All([](Model::Stage const& stage) {
        auto const event = stage.RelatedStageEvent();
        return event && event->IsActive();
    });
}

std::vector<StageStore::Row> StageStore::GetActiveStages() {
    auto stages = CampaignStages();
    auto const ofEvents = GetActiveEventStages();
    // Event stages go right behind the player's last unlocked stage: at index 2 they begin at
    // position 3, and at -1 they lead the list.
    if (!ofEvents.empty())
        stages.insert(stages.begin() + StageUnlockHelper::GetUserLastUnlockedStageIndex() + 1, ofEvents.begin(),
                      ofEvents.end());
    return stages;
}
