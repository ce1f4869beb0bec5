/*
 * Finds an event's info page by its kind in lower case: BonusXP looks for "bonusxp".
 */
#include "events/records/EventInfoData.h"

#include "core/texts/Utf8.h"
#include "events/IEvent.h"

EventInfoDataStore::Row EventInfoDataStore::Get(IEvent const& event) {
    std::string const kind = Utf8::ToLower(event.KindName());
    return Find([&](Model::EventInfoData const& page) { return page.IconPrefabPrefixes == kind; });
}
