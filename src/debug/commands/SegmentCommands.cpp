// In which tier of an event's kind the player is.
#include "debug/commands/CommandTables.h"
#include "debug/commands/EventCommands.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "events/tiers/DynamicEventSegmentationHandler.h"
#include "events/tiers/PlayerDynamicEventSegmentation.h"

namespace ConsoleCommands {
namespace {

// Each exists once for each of the two families of events.
template <class Store, class Kind> Json PrintSegment(Kind type) {
    // Store needs a static GetPlayerSegmentationForType that takes a Kind. The record goes to
    // ToJson just as it came, with no test for a player who has none.
    return ToJson(Store::GetPlayerSegmentationForType(type));
}

// Changes only a record that is already there. A player without one for this type is left as
// before: none is created and no message tells of it.
template <class Store, class Kind> void ChangeTierNumber(Kind type, int tierNumber) {
    if (auto const record = Store::GetPlayerSegmentationForType(type)) record->UpdateToNewTier(tierNumber);
}

// Follows the same rule as ChangeTierNumber, but for the streak: without a record for the type,
// the number is dropped.
template <class Store, class Kind> void ChangeStreak(Kind type, int streak) {
    if (auto const record = Store::GetPlayerSegmentationForType(type)) record->UpdateToNewStreak(streak);
}

// Goes from the reference to the event, from the event's type to the player's record, and from the
// record's tier number to the reward segment. The failures differ: an unknown event throws, while
// a player without a record gives an empty Json.
Json CollectionEventSegment(std::string const& reference) {
    auto const event = EventService::GetCollectionEvent(reference);
    if (!event) throw KeyNotFound("There is no collection event " + reference);
    auto const record = PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(event->Type());
    if (!record) return {};
    // The record is kept by type, not by event, so the tier number has to be combined with this
    // particular event to find its segment.
    auto const segment =
        CollectionEventRewardSegmentHelper::GetEventRewardSegmentForEventWithTier(*event, record->TierNumber);
    // A tier for which the event has no segment shows as empty text, and the player's record is
    // still printed beside it.
    return Json::Object().Set("segment", segment ? segment->Reference : "").Set("player", ToJson(record));
}

// Empty text means that no segment was found, for whichever reason. Only an unknown reference
// throws.
std::string DynamicEventSegment(std::string const& reference) {
    auto const event = EventService::GetDynamicEvent(reference);
    if (!event) throw KeyNotFound("There is no such event as " + reference);
    // Who has never entered an event of the kind has no tier yet.
    if (DynamicEventSegmentationHandler::IsSegmentationActiveForEvent(*event) &&
        !PlayerDynamicEventSegmentationStore::GetPlayerSegmentationForType(event->Type()))
        return "";
    // Of gives null for an event that is no battle pass, and then the gift box streak is tried. A
    // battle pass answers by its own rules and never reaches the lines below.
    if (auto const pass = BattlePassEvents::Of(*event)) return BattlePassEvents::CurrentSegmentReference(*pass);
    auto const streak = GiftboxStreakEvents::Of(*event);
    // An event that is neither a battle pass nor a streak ends with null here, just like a streak
    // in which the player has no segment. Both become empty text.
    auto const segment = streak ? GiftboxStreakEvents::PlayerCurrentSegment(*streak) : nullptr;
    return segment ? segment->Reference : "";
}

}

// The aliases pair each family's store with its own enumeration of kinds. Keep the pairs together:
// a store must be asked with the kinds of its own family.
ConsoleTable SegmentCommands() {
    using CollectionKind = Model::CollectionEvent::Types;
    using DynamicKind = Model::DynamicEvent::Types;
    using OfCollections = PlayerCollectionEventSegmentationStore;
    using OfDynamic = PlayerDynamicEventSegmentationStore;
    // The template arguments are written out in each row because a handler must be one definite
    // function, whose argument types are then known.
    static ConsoleCommand const commands[]{
        {"PrintEventSegmentInformation", "reference", "Prints user segment information for specified event",
         CollectionEventSegment},
        {"PrintEventTypeSegmentInformation", "type", "Prints user segment information for specified event type",
         PrintSegment<OfCollections, CollectionKind>},
        {"ChangeCollectionEventSegmentationTierNumberForType", "type tierNumber",
         "Force sets collection event segmentation to specified tier", ChangeTierNumber<OfCollections, CollectionKind>},
        {"ChangeCollectionEventSegmentationStreakForType", "type streak",
         "Force sets collection event segmentation to specified streak", ChangeStreak<OfCollections, CollectionKind>},
        {"PrintPlayerDynamicEventSegmentationData", "type", "Prints user PlayerData info for event type",
         PrintSegment<OfDynamic, DynamicKind>},
        {"PrintSegmentationInformationForDynamicEvent", "reference",
         "Prints user segment information for specified event", DynamicEventSegment},
        {"ChangeDynamicEventSegmentationTierNumberForType", "type tierNumber",
         "Force sets dynamic event segmentation to specified tier", ChangeTierNumber<OfDynamic, DynamicKind>},
        {"ChangeDynamicEventSegmentationStreakForType", "type streak",
         "Force sets dynamic event segmentation to specified streak", ChangeStreak<OfDynamic, DynamicKind>},
    };
    return commands;
}

}
