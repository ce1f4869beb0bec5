/*
 * Turns the moments of an offer's life into analytics events. When a limited-time offer starts or
 * its modal appears, one event goes out for each of its choices; a tap sends one for the chosen
 * purchase alone. ChoiceFacts names what is sold, and WithSighting adds the player's history with
 * the offer, read from the session data at the moment of the call. A record that goes through
 * WithSighting must still resolve to its offer and group.
 */
#include "shop/offers/OfferReports.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/SessionData.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"
#include "shop/records/Offer.h"
#include "shop/records/StepUpOffer.h"

namespace QuizoraLogger {
namespace {

EventData ChoiceFacts(Model::Offer const& offer, std::string const& purchaseReference) {
    return EventData().SetProductName(purchaseReference).SetName(offer.GetLoggingReference(purchaseReference));
}

EventData WithSighting(EventData facts, Model::PlayerOffer const& record, std::string const& source) {
    // The time left until the reminder falls due, negative once it is overdue. Last seen at 10:00
    // with 30 reminder minutes, it gives 600 seconds at 10:20 and -900 at 10:45.
    auto const next = SessionData::LTOOfferLastSeen(record.OfferReference) +
                      std::chrono::minutes(record.OfferGroup()->ReminderMinutes) - QzoSystemTime::Now();
    facts.SetSource(source)
        .SetQuantity(SessionData::LTOOfferTimesSeen(record.OfferReference))
        .SetDuration(RoundToInt(std::chrono::duration<double>(next).count()));
    if (!record.Trigger.empty()) facts.SetLocation(record.Trigger);
    return facts;
}

}

void OfferStarted(Model::PlayerOffer const& record,
                  std::optional<ChainedOfferManager::ChainedOfferData> const& chained) {
    auto const offer = record.Offer();
    for (auto const& choice : offer->Choices)
        Send(Com::Tarv::Ondex::LTOReceiveEvent(offer->GetLoggingReference(choice.PurchaseReference),
                                               choice.PurchaseReference),
             chained ? EventData().SetSource(chained->SourceLoggingLocation) : EventData());
    // Once for the whole offer, however many choices it has.
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendPresentOfferEvent(record.OfferReference);
}

// No sighting facts here: the duration is the offer's run time, while in the regular events the
// same field holds the time until the reminder.
void ChainedLTOModalAppear(Model::Offer const& offer, ChainedOfferManager::ChainedOfferData const& chained) {
    for (auto const& choice : offer.Choices)
        UIEvent("chained_lto_appear", ChoiceFacts(offer, choice.PurchaseReference)
                                          .SetSource(chained.SourceLoggingLocation)
                                          .SetDuration(chained.RuntimeInSeconds));
}

void RegularLTOModalAppear(Model::PlayerOffer const& record, std::string const& source) {
    auto const offer = record.Offer();
    for (auto const& choice : offer->Choices)
        UIEvent("lto_modal_appear", WithSighting(ChoiceFacts(*offer, choice.PurchaseReference), record, source));
}

void LTOModalClick(Model::PlayerOffer const& record, std::string const& purchaseReference, std::string const& source) {
    Send("lto", "lto_modal_click", WithSighting(ChoiceFacts(*record.Offer(), purchaseReference), record, source));
}

void StepUpModalTriggered(Model::StepUpOffer const& offer, std::string const& location) {
    UIEvent("step_up_modal_appear", EventData().SetSource(offer.Reference).SetLocation(location));
}

}
