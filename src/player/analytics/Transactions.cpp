// What is reported when items come or go.
#include "rewards/TransactionData.h"
#include "rewards/records/Item.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"

namespace QuizoraLogger {
namespace {

// Kinds without a word of their own fall back to the item's reference.
std::string FamilyWord(std::string const& itemReference) {
    switch (ItemStore::TypeOf(itemReference)) {
    case Model::Item::Types::PowerUp: return "lifeline";
    case Model::Item::Types::Expert: return "expert";
    case Model::Item::Types::GiftBox: return "giftbox";
    case Model::Item::Types::Cosmetic: return "customization";
    default: return itemReference;
    }
}

// An exchange is named after what the player gets for it. Other names are read as they are, whatever they end in.
std::string NameOfMovement(std::string const& itemReference, std::int64_t delta, TransactionData& data) {
    // Only this exact text is a prefix that waits for its ending.
    if (data.EventName != "convert_to_") return data.EventName;
    // The side that gains is named after the moved item itself: a gift box that comes in gives
    // "convert_to_giftbox". The side that pays needs "output_item" to know what was bought, and
    // without it falls back to its own item.
    if (delta >= 0 || !data.Data.Contains("output_item")) return data.EventName + FamilyWord(itemReference);
    std::string const output = data.Data.GetString("output_item").value_or("");
    // The name carries it from here on, so it doesn't travel in the payload a second time.
    data.Data.Remove("output_item");
    return data.EventName + output;
}

}

void Transaction(std::string const& itemReference, std::int64_t delta, std::int64_t originalQuantity,
                 TransactionData const& given) {
    // The steps below change the payload, and the caller's data must stay as it was given.
    TransactionData data = given;
    // A "match_id" that is there without a text asks to be filled in; where the key is absent,
    // none is added.
    if (data.Data.Contains("match_id") && !data.Data.GetString("match_id")) data.Data.SetMatchId(MatchId());
    // Comes before the sending, because it may take "output_item" out of the data that is sent.
    std::string const name = NameOfMovement(itemReference, delta, data);
    // For XP the payload's amount is the multiplier, while the quantity that moved still goes out
    // as the delta.
    if (Json const* multiplier = data.AuxillaryData.get_if(TransactionData::AUX_DATA_XP_MULT);
        multiplier && itemReference == ItemStore::XP)
        data.Data.SetAmount(Clamped<int>(multiplier->AsInteger()));

    if (ItemStore::IsCurrency(itemReference))
        CurrencyTransaction(name, itemReference, delta, data.Source, data.Data);
    else
        ItemTransaction(name, itemReference, delta, originalQuantity, data.Source, data.Data);
}

void CurrencyTransaction(std::string const& eventName, std::string const& itemReference, std::int64_t delta,
                         std::string const& source, EventData const& payload) {
    // Whatever isn't hard currency counts as soft here, so callers have to sort out other items
    // first, as Transaction does.
    auto const currency = itemReference == ItemStore::HARD_CURRENCY ? Com::Tarv::Ondex::Currency::hard_currency
                                                                    : Com::Tarv::Ondex::Currency::soft_currency;
    Send(Com::Tarv::Ondex::CurrencyTransaction(eventName, delta, currency,
                                               source.empty() ? std::nullopt : EventData::Text(source)),
         payload);
    // The second receiver gets the item's own reference, but neither source nor payload.
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendVirtualCurrencyEvent(eventName, itemReference, delta);
}

}
