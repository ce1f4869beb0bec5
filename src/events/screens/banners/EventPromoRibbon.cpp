/*
 * Shows one of two labels on a ribbon, or hides it when neither applies.
 */
#include "events/screens/banners/EventPromoRibbon.h"

#include "events/EventService.h"
#include "lobby/features/records/Feature.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EventPromoRibbon> {
    using Base = LabelBadge;
    static constexpr std::string_view name = "EventPromoRibbon";
    static constexpr FieldList<> fields{};
};
template struct Registered<EventPromoRibbon>;

void EventPromoRibbon::Initialize(IEvent const& event) {
    // New wins over ending soon when both hold; a feature without a promo text then gives an empty
    // label.
    bool const isNew = event.IsNewToPlayer();
    SetActive(isNew || EventService::EligibleToShowEventEndingSoonNotification(event));
    UpdateText(isNew ? event.Feature()->PromoText().value_or("") : TranslationStore::GetText("event_ribbon.endssoon"));
}
