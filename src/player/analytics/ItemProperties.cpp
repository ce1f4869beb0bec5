// What the analytics are told about an item beyond its name, family by family.
#include "core/texts/EnumNames.h"
#include "core/texts/StringExtensions.h"
#include "events/EventService.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/records/EquippableItem.h"
#include "rewards/records/Item.h"
#include "services/analytics/QuizoraLogger.h"

// Each adds its facts, and gives the name that the item goes under.
namespace {

// Goes by the most recent event that uses this point type. Without one, the general name is
// returned and no facts are added.
std::string CollectionPointProperties(Model::Item const& item, EventData& facts) {
    auto const event = EventService::GetMostRecentEventWithPointType(item.Reference);
    if (!event) return "collection_point";
    facts.SetEventReference(event->GetLoggingReference()).SetEventClass(event->GetLoggingClass());
    if (event->Type() == LiveCollectionEvent::Types::ThemedRoom) return event->CollectionPointReference();
    if (event->Type() == LiveCollectionEvent::Types::Experdition) return "ticket";
    return "collection_point";
}

// An expert that the player doesn't own is logged at level 0. One that the store doesn't know
// still goes under "expert", but without facts.
std::string ExpertProperties(Model::Item const& item, EventData& facts) {
    if (auto const expert = ExpertStore::Get(item.Reference)) {
        auto const owned = PlayerExpertStore::Get(item.Reference);
        facts.SetExpertName(expert->Reference).SetExpertRarity(static_cast<int>(item.Rarity));
        facts.SetExpertLevel(owned ? owned->GetTotalStars() : 0);
    }
    return "expert";
}

std::string GiftBoxProperties(Model::Item const& item, EventData& facts) {
    if (GiftBoxStore::Contains(item.Reference)) facts.SetGiftbox(item.Reference);
    return "giftbox";
}

// Cosmetics are named after their slot, with the particular piece as a separate fact. An unknown
// one keeps its own reference.
std::string CosmeticProperties(Model::Item const& item, EventData& facts) {
    auto const cosmetic = EquippableItemStore::Get(item.Reference);
    if (!cosmetic) return item.Reference;
    facts.SetName(cosmetic->Reference);
    return StringExtensions::Underscore(EnumExtensions::MemberName(cosmetic->Slot));
}
}

// The reference is input and output: it is overwritten with the family's name, so a caller who
// still needs the original must copy it first. The facts are added to a copy, and dataIn stays as
// it was.
EventData QuizoraLogger::ItemTransactionProperties(std::string& itemReference, EventData const& dataIn) {
    EventData facts = dataIn;
    auto const item = ItemStore::Get(itemReference);
    // An item that isn't found is treated as type None and, like the families not listed here,
    // keeps its reference and gains no facts.
    switch (item ? item->Type : Model::Item::Types::None) {
    case Model::Item::Types::CollectionPoint: itemReference = CollectionPointProperties(*item, facts); break;
    case Model::Item::Types::Expert: itemReference = ExpertProperties(*item, facts); break;
    case Model::Item::Types::GiftBox: itemReference = GiftBoxProperties(*item, facts); break;
    case Model::Item::Types::Cosmetic: itemReference = CosmeticProperties(*item, facts); break;
    default: break;
    }
    return facts;
}
