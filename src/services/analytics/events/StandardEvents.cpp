/*
 * Builds analytics events, each a BaseEvent with a type, a name, keyed values and, for some kinds,
 * a check from EventValidator. Constructors write what they know at once with Own, and name with
 * Optional the keys that may follow; setters in the header later write such keys with Own. Enums
 * become words through the Word overloads, and a signed change is split into a direction and a
 * size before it is recorded. A constructor and its setters are tied together only by the spelling
 * of their keys, so a key must be changed in both places.
 */
#include "services/analytics/events/StandardEvents.h"

#include "services/analytics/events/EventValidator.h"

namespace Com::Tarv::Ondex {
namespace {

// Uses the enum's number as an index, so the words must stand in the order of the enumerators and
// each value needs one: AdStatus::cancel is 1 and gives "cancel". The result points to a string
// literal, so it outlives the list.
template <class Enum> char const* Pick(Enum value, std::initializer_list<char const*> words) {
    return std::data(words)[static_cast<std::size_t>(value)];
}
char const* Word(AdType type) { return Pick(type, {"interstitial", "rewarded", "banner"}); }
char const* Word(AdStatus status) { return Pick(status, {"success", "cancel", "fail"}); }
char const* Word(Currency currency) { return Pick(currency, {"hard_currency", "soft_currency", "lives"}); }
char const* Word(TransactionType type) { return Pick(type, {"credit", "debit"}); }
// The same order also matters to EnumMapper, which turns these numbers into protobuf values.
char const* Word(IAPResponse::Status status) {
    return Pick(status, {"success", "cancel", "server_fail", "client_fail"});
}
// This word becomes the name of the event itself, not one of its values.
char const* Word(UIEvent::EventName name) {
    return Pick(name, {"modal_appear", "click", "error_appear", "notification", "event_enter"});
}

// A change of 0 counts as a credit.
TransactionType DirectionOf(std::int64_t change) {
    return change < 0 ? TransactionType::debit : TransactionType::credit;
}
// The lowest 64-bit number has no positive counterpart, and std::abs would overflow on it, so it
// is first raised by one: -9223372036854775808 gives 9223372036854775807. Other values keep their
// exact size, so -50 gives 50.
std::int64_t SizeOf(std::int64_t change) {
    return std::abs(std::max(change, -std::numeric_limits<std::int64_t>::max()));
}
}

// Has no validator, as the type and name can be whatever the caller chooses.
GenericEvent::GenericEvent(std::string const& eventType, std::string const& eventName)
    : BaseEvent(eventType, eventName) {}

ABAssignment::ABAssignment(std::vector<Assignment> const& assignments)
    : BaseEvent("ab_test", "assignment") {
    // Each text is parsed so that the list holds real JSON values, not texts with JSON inside. A
    // name must therefore bring its own quotation marks. No assignments give an empty list.
    Json list = Json::Array();
    for (Assignment const& one : assignments)
        list.Add(Json::Object()
                     .Set("experiment_name", Json::Parse(one.ExperimentName))
                     .Set("assigned_group", Json::Parse(one.AssignedGroup))
                     .Set("session_treatment", Json::Parse(one.SessionTreatment))
                     .Set("test_state", Json::Parse(one.TestState)));
    Own("experiment_assignments", list);
}

ABJoin::ABJoin(Text const& experimentName, Text const& experimentGroup)
    : BaseEvent("ab_test", "join_experiment", EventValidator::IsABJoinValid) {
    // An absent text still gets its key, with null as the value.
    Own("experiment_name", OrNull(experimentName));
    Own("experiment_group", OrNull(experimentGroup));
}

AdRequest::AdRequest(AdType adType, std::string const& provider, Text const& adId)
    : BaseEvent("ad", "request", EventValidator::IsAdRequestValid) {
    Own("type", Word(adType));
    Own("provider", provider);
    Own("tarv_ad_id", OrNull(adId));
    // These four keys are the ones that the setters of AdRequest write.
    Optional("reward_type");
    Optional("reward_quantity");
    Optional("placement");
    Optional("provider_placement_id");
}

AdResponse::AdResponse(AdType adType, std::string const& provider, AdStatus status, Text const& adId)
    : BaseEvent("ad", "response", EventValidator::IsAdResponseValid) {
    Own("type", Word(adType));
    Own("provider", provider);
    Own("status", Word(status));
    Own("tarv_ad_id", OrNull(adId));
    // Begins at 0, so unlike in AdRequest the key is there even if SetRewardQuantity is not
    // called.
    Own("reward_quantity", 0);
    Optional("message");
    Optional("reward_type");
    Optional("provider_placement_id");
    Optional("placement");
    Optional("est_usd_revenue");
}

AppCrashRecovery::AppCrashRecovery(DateTime crashDateTime, std::string const& lastSceneView)
    : BaseEvent("app_crash", "recovery") {
    Own("crash_datatime", DateText(crashDateTime));
    Own("last_sceneview", lastSceneView);
}

AppCrashSignal::AppCrashSignal(DateTime crashDateTime, std::string const& stackTrace)
    : BaseEvent("app_crash", "signal") {
    Own("crash_datatime", DateText(crashDateTime));
    Own("stack_trace", stackTrace);
}

ApplicationInstall::ApplicationInstall()
    : BaseEvent("application", "install", EventValidator::IsApplicationInstallValid) {
    Optional("language");
}

ApplicationOpen::ApplicationOpen()
    : BaseEvent("application", "open", EventValidator::IsApplicationOpenValid) {
    // The three ids below have setters in the header; language has none.
    Optional("language");
    Optional("facebook_id");
    Optional("googleplayservices_id");
    Optional("gamecenter_id");
}

ApplicationTagInstallSource::ApplicationTagInstallSource(Text const& sourceType, Text const& trackerName,
                                                         Text const& network, Text const& campaign, Text const& adGroup,
                                                         Text const& creative, Text const& clickLabel)
    : BaseEvent("application", "tag_install_source", EventValidator::IsApplicationTagInstallSourceValid) {
    // Seven texts of one type stand in a row, so the compiler can't catch two that are swapped.
    // Parameters and keys follow the same order here; keep it so.
    Own("source_type", OrNull(sourceType));
    Own("tracker_name", OrNull(trackerName));
    Own("network", OrNull(network));
    Own("campaign", OrNull(campaign));
    Own("adgroup", OrNull(adGroup));
    Own("creative", OrNull(creative));
    Own("click_label", OrNull(clickLabel));
}

ApplicationUpdateUserId::ApplicationUpdateUserId(bool newUser)
    : BaseEvent("application", "update_user_id", EventValidator::IsApplicationUpdateUserIdValid) {
    Own("new_user", newUser);
    // Empty braces put the key in without a value, while ApplicationInstall and ApplicationOpen
    // name the same key with Optional.
    Own("language", {});
    Optional("old_user_id");
}

// Splits the change and leaves the writing to the other constructor: -30 becomes a debit with a
// quantity of 30.
CurrencyTransaction::CurrencyTransaction(std::string const& eventName, std::int64_t change, Currency currency,
                                         Text const& source)
    : CurrencyTransaction(eventName, DirectionOf(change), SizeOf(change), currency, source) {}

CurrencyTransaction::CurrencyTransaction(std::string const& eventName, TransactionType direction, std::int64_t quantity,
                                         Currency currency, Text const& source)
    : BaseEvent("currency_transaction", eventName, EventValidator::IsCurrencyTransactionValid) {
    Own("type", Word(direction));
    // Written as given. A caller that names the direction itself must pass a size, since the sign
    // is not looked at here.
    Own("quantity", quantity);
    Own("currency", Word(currency));
    // Unlike the bare calls of Optional, this one brings a value along; SetSource can write the
    // key again later.
    Optional("source", OrNull(source));
}

// Splits the change as CurrencyTransaction does, so 5 becomes a credit of 5. amountBeforeEvent
// passes through unsplit, with its sign.
ItemTransaction::ItemTransaction(std::string const& eventName, std::string const& item, std::int64_t change,
                                 std::int64_t amountBeforeEvent, Text const& source)
    : ItemTransaction(eventName, item, DirectionOf(change), SizeOf(change), amountBeforeEvent, source) {}

ItemTransaction::ItemTransaction(std::string const& eventName, std::string const& item, TransactionType direction,
                                 std::int64_t quantity, std::int64_t amountBeforeEvent, Text const& source)
    : BaseEvent("item_transaction", eventName, EventValidator::IsItemTransactionValid) {
    Own("item", item);
    Own("type", Word(direction));
    Own("quantity", quantity);
    Own("amount_before_event", amountBeforeEvent);
    Optional("source", OrNull(source));
}

EventLoadStart::EventLoadStart(std::string const& loaded)
    : BaseEvent("event_load", "start") {
    // EventLoadEnd writes the same key, so both need the same text if the two events are to be
    // paired by it.
    Own("name", loaded);
}

EventLoadEnd::EventLoadEnd(std::string const& loaded)
    : BaseEvent("event_load", "end") {
    Own("name", loaded);
}

FacebookConnect::FacebookConnect(Text const& firstName, Text const& lastName, Text const& fullName, Text const& gender,
                                 Text const& id, Text const& locale, Text const& ageRangeMin, Text const& email,
                                 Text const& timezone)
    : BaseEvent("facebook_connect", "data") {
    // Nine texts of one type, the lowest age included, so a swap would compile. What is absent
    // goes out as null.
    Own("fb_first_name", OrNull(firstName));
    Own("fb_last_name", OrNull(lastName));
    Own("fb_name", OrNull(fullName));
    Own("fb_gender", OrNull(gender));
    Own("fb_id", OrNull(id));
    Own("fb_locale", OrNull(locale));
    Own("fb_age_range_min", OrNull(ageRangeMin));
    Own("fb_email", OrNull(email));
    Own("fb_timezone", OrNull(timezone));
}

IAPRequest::IAPRequest(std::string const& tarvTransactionId, std::string const& productName,
                       std::string const& productId, double usdPrice)
    : BaseEvent("iap", "request", EventValidator::IsIAPRequestValid) {
    // Required and separate from the optional transaction_id below. IAPResponse writes the same
    // key, which lets a response be matched to its request.
    Own("tarv_transaction_id", tarvTransactionId);
    Own("product_name", productName);
    Own("product_id", productId);
    Own("usd_price", usdPrice);
    Optional("local_currency");
    Optional("local_price");
    Optional("transaction_id");
}

IAPResponse::IAPResponse(std::string const& tarvTransactionId, std::string const& productName,
                         std::string const& productId, double usdPrice, Status status)
    : BaseEvent("iap", "response", EventValidator::IsIAPResponseValid) {
    Own("tarv_transaction_id", tarvTransactionId);
    Own("product_name", productName);
    Own("product_id", productId);
    Own("usd_price", usdPrice);
    // The one required value that IAPRequest lacks; the other four and the three optional keys are
    // the same in both.
    Own("status", Word(status));
    Optional("local_currency");
    Optional("local_price");
    Optional("transaction_id");
}

LTOReceiveEvent::LTOReceiveEvent(std::string const& ltoName, std::string const& productName)
    : BaseEvent("lto", "lto_receive", EventValidator::IsLTOReceiveEventValid) {
    Own("name", ltoName);
    Own("product_name", productName);
}

MatchStart::MatchStart(std::string const& matchId)
    : BaseEvent("match", "start") {
    // MatchAction and MatchEnd write the id under this same key, which ties the events of one
    // match together.
    Own("match_id", matchId);
}

MatchAction::MatchAction(std::string const& matchId, std::string const& actionName)
    : BaseEvent("match", "action") {
    Own("match_id", matchId);
    Own("action_name", actionName);
}

MatchEnd::MatchEnd(std::string const& matchId)
    : BaseEvent("match", "end") {
    Own("match_id", matchId);
}

UIEvent::UIEvent(EventName eventName, Text const& subName, Text const& source, Text const& location,
                 Text const& dataType, Text const& status)
    : BaseEvent("ui", Word(eventName)) {
    Own("subname", OrNull(subName));
    Own("source", OrNull(source));
    Own("location", OrNull(location));
    // A value inside the event, apart from the event type "ui" that BaseEvent was given.
    Own("type", OrNull(dataType));
    Own("status", OrNull(status));
    // The setters of UIEvent write these five keys.
    Optional("product_name");
    Optional("quantity");
    Optional("rank");
    Optional("event_class");
    Optional("event_reference");
}

UIErrorAppear::UIErrorAppear(Text const& subName, Text const& source)
    : BaseEvent("ui", "error_appear") {
    // Shares its type and name with a UIEvent made from error_appear, but writes only these two
    // keys.
    Own("subname", OrNull(subName));
    Own("source", OrNull(source));
}

UINotification::UINotification(Text const& subName, Text const& status, int rank, Text const& item)
    : BaseEvent("ui", "notification") {
    Own("subname", OrNull(subName));
    Own("status", OrNull(status));
    // Required here, while UIEvent has rank as an optional key with a setter.
    Own("rank", rank);
    Own("item", OrNull(item));
}
}
