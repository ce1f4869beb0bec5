#include "services/analytics/QuizoraLogger.h"

#include "engine/services/Guid.h"
#include "engine/services/Preferences.h"
#include "player/User.h"
#include "rewards/records/Item.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"

namespace QuizoraLogger {
namespace {

namespace Ondex = Com::Tarv::Ondex;

struct LoggerState {
    std::string matchIdentifier = Guid::Empty;
    int secondsLeftInLastQuestion = 0;
    bool unitTestMode = false;
};

std::string FamilyWord(std::string const& itemReference) {
    switch (ItemStore::TypeOf(itemReference)) {
    case Model::Item::Types::PowerUp: return "lifeline";
    case Model::Item::Types::Expert: return "expert";
    case Model::Item::Types::GiftBox: return "giftbox";
    case Model::Item::Types::Cosmetic: return "customization";
    default: return itemReference;
    }
}

// An exchange is named after what the player gets for it.
std::string NameOfMovement(std::string const& itemReference, std::int64_t delta, TransactionData& data) {
    if (data.EventName != "convert_to_") return data.EventName;
    if (delta >= 0 || !data.Data.Contains("output_item")) return data.EventName + FamilyWord(itemReference);
    std::string const output = data.Data.GetString("output_item").value_or("");
    data.Data.Remove("output_item");
    return data.EventName + output;
}

EventData::Text SourceOrNone(std::string const& source) {
    return source.empty() ? std::nullopt : EventData::Text(source);
}
}

void Send(Ondex::BaseEvent event, EventData const& payload, bool updateContextData) {
    if (UnitTestMode()) return;
    if (updateContextData) UpdateContextData();
    payload.Populate(event);
    Ondex::OndexAnalytics::Instance().Send(std::move(event));
}

void Send(std::string const& type, std::string const& name, EventData const& payload) {
    Send(Ondex::GenericEvent(type, name), payload);
}

void Transaction(std::string const& itemReference, std::int64_t delta, std::int64_t originalQuantity,
                 TransactionData const& given) {
    TransactionData data = given;
    if (data.Data.Contains("match_id") && !data.Data.GetString("match_id")) data.Data.SetMatchId(MatchId());
    std::string const name = NameOfMovement(itemReference, delta, data);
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
    auto const currency =
        itemReference == ItemStore::HARD_CURRENCY ? Ondex::Currency::hard_currency : Ondex::Currency::soft_currency;
    Send(Ondex::CurrencyTransaction(eventName, delta, currency, SourceOrNone(source)), payload);
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendVirtualCurrencyEvent(eventName, itemReference, delta);
}

void ItemTransaction(std::string const& eventName, std::string itemReference, std::int64_t delta,
                     std::int64_t originalQuantity, std::string const& source, EventData const& payload) {
    EventData const facts = ItemTransactionProperties(itemReference, payload);
    Send(Ondex::ItemTransaction(eventName, itemReference, delta, originalQuantity, SourceOrNone(source)), facts);
}

void ApplicationInstall() {
    if (Preferences::Has("installed")) return;
    Preferences::SetInt("installed", 1);
    Send(Ondex::ApplicationInstall(), {}, false);
}

void UpdateUserId(bool newUser) { Send(Ondex::ApplicationUpdateUserId(newUser)); }
void FullGameReset() { Send("client_metric", "full_game_reset"); }

std::string const& MatchId() { return RunState<LoggerState>().matchIdentifier; }
std::string const& NewMatchId() { return RunState<LoggerState>().matchIdentifier = Guid::New(); }
int SecondsLeftInLastQuestion() { return RunState<LoggerState>().secondsLeftInLastQuestion; }
void SetSecondsLeftInLastQuestion(int seconds) { RunState<LoggerState>().secondsLeftInLastQuestion = seconds; }
bool UnitTestMode() { return RunState<LoggerState>().unitTestMode; }
void SetUnitTestMode(bool on) { RunState<LoggerState>().unitTestMode = on; }
}
