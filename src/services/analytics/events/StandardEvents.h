// The kinds of events that the analytics service knows by their keys. Everything else is a GenericEvent.
#pragma once
#include "services/analytics/events/BaseEvent.h"

namespace Com::Tarv::Ondex {

// The order is binding: Word in StandardEvents.cpp uses the number as an index into its list, so a
// new enumerator needs a word at the same place there. MapJsonAdTypeToProto knows the words of the
// first two only, and reports banner as unexpected.
enum class AdType { interstitial, rewarded, banner };
// Bound to its list of words by order, as AdType is.
enum class AdStatus { success, cancel, fail };
// Here hard_currency comes first and is 0, though RuntimeContext declares SoftCurrency first. The
// list of words follows the order here.
enum class Currency { hard_currency, soft_currency, lives };
// DirectionOf chooses between the two by sign, with 0 as a credit.
enum class TransactionType { credit, debit };

// Each of its texts holds a JSON value.
struct Assignment {
    std::string ExperimentName;
    std::string AssignedGroup;
    std::string SessionTreatment;
    std::string TestState;
};

// Its constructor writes no values of its own, so what the event should carry has to be added
// afterwards.
struct GenericEvent : BaseEvent {
    GenericEvent(std::string const& eventType, std::string const& eventName);
};

// One event carries the whole list, not one event for each assignment.
struct ABAssignment : BaseEvent {
    explicit ABAssignment(std::vector<Assignment> const& assignments);
};

struct ABJoin : BaseEvent {
    ABJoin(Text const& experimentName, Text const& experimentGroup);
};

// The setters return the event by its own type, so calls can be chained; the comma drops the
// result of Own. On a temporary event the returned reference is good only until the end of the
// full expression. The setters of the other events work the same way.
struct AdRequest : BaseEvent {
    AdRequest(AdType adType, std::string const& provider, Text const& adId);
    AdRequest& SetRewardType(Text const& value) { return Own("reward_type", OrNull(value)), *this; }
    // An int can't be absent as a Text can, so leave the call out when there is no quantity.
    AdRequest& SetRewardQuantity(int value) { return Own("reward_quantity", value), *this; }
    AdRequest& SetPlacement(Text const& value) { return Own("placement", OrNull(value)), *this; }
    AdRequest& SetProviderPlacementId(Text const& value) { return Own("provider_placement_id", OrNull(value)), *this; }
};

struct AdResponse : BaseEvent {
    AdResponse(AdType adType, std::string const& provider, AdStatus status, Text const& adId);
    AdResponse& SetRewardType(Text const& value) { return Own("reward_type", OrNull(value)), *this; }
    // Writes the key that the constructor has set to 0.
    AdResponse& SetRewardQuantity(int value) { return Own("reward_quantity", value), *this; }
    AdResponse& SetPlacement(Text const& value) { return Own("placement", OrNull(value)), *this; }
    AdResponse& SetProviderPlacementId(Text const& value) { return Own("provider_placement_id", OrNull(value)), *this; }
    AdResponse& SetMessage(Text const& value) { return Own("message", OrNull(value)), *this; }
    AdResponse& SetEstUsdRevenue(int value) { return Own("est_usd_revenue", value), *this; }
};

struct AppCrashRecovery : BaseEvent {
    AppCrashRecovery(DateTime crashDateTime, std::string const& lastSceneView);
};

// The stack trace goes in whole; the constructor doesn't shorten it.
struct AppCrashSignal : BaseEvent {
    AppCrashSignal(DateTime crashDateTime, std::string const& stackTrace);
};

struct ApplicationInstall : BaseEvent {
    ApplicationInstall();
};

// Each id that is known is added by its own setter, so an event without any of them can be built
// too.
struct ApplicationOpen : BaseEvent {
    ApplicationOpen();
    ApplicationOpen& SetFacebookId(Text const& value) { return Own("facebook_id", OrNull(value)), *this; }
    ApplicationOpen& SetGoogleplayservicesId(Text const& value) {
        return Own("googleplayservices_id", OrNull(value)), *this;
    }
    ApplicationOpen& SetGamecenterId(Text const& value) { return Own("gamecenter_id", OrNull(value)), *this; }
};

// Any of the seven may be absent, and is then written as null under its key.
struct ApplicationTagInstallSource : BaseEvent {
    ApplicationTagInstallSource(Text const& sourceType, Text const& trackerName, Text const& network,
                                Text const& campaign, Text const& adGroup, Text const& creative,
                                Text const& clickLabel);
};

struct ApplicationUpdateUserId : BaseEvent {
    explicit ApplicationUpdateUserId(bool newUser);
    // Call it only when there is an earlier id to tell; until then old_user_id is merely named as
    // optional.
    ApplicationUpdateUserId& SetOldUserId(Text const& value) { return Own("old_user_id", OrNull(value)), *this; }
};

struct CurrencyTransaction : BaseEvent {
    // From a change: what is below 0 is a debit.
    CurrencyTransaction(std::string const& eventName, std::int64_t change, Currency currency, Text const& source);
    // The second argument picks the overload. TransactionType is a scoped enum and doesn't turn
    // into a number by itself, so a direction can't be taken for a change.
    CurrencyTransaction(std::string const& eventName, TransactionType direction, std::int64_t quantity,
                        Currency currency, Text const& source);
    // Writes the same key as the source given to the constructor.
    CurrencyTransaction& SetSource(Text const& value) { return Own("source", OrNull(value)), *this; }
};

struct ItemTransaction : BaseEvent {
    // From a change: what is below 0 is a debit.
    ItemTransaction(std::string const& eventName, std::string const& item, std::int64_t change,
                    std::int64_t amountBeforeEvent, Text const& source);
    // Takes the direction and size as they are. The other overload works both out from the change
    // and then calls this one.
    ItemTransaction(std::string const& eventName, std::string const& item, TransactionType direction,
                    std::int64_t quantity, std::int64_t amountBeforeEvent, Text const& source);
    ItemTransaction& SetSource(Text const& value) { return AddEventData("source", OrNull(value)), *this; }
};

struct EventLoadStart : BaseEvent {
    explicit EventLoadStart(std::string const& loaded);
};

struct EventLoadEnd : BaseEvent {
    explicit EventLoadEnd(std::string const& loaded);
};

// Every argument may be absent, but none has a default, so a caller must pass all nine in this
// order.
struct FacebookConnect : BaseEvent {
    FacebookConnect(Text const& firstName, Text const& lastName, Text const& fullName, Text const& gender,
                    Text const& id, Text const& locale, Text const& ageRangeMin, Text const& email,
                    Text const& timezone);
};

struct IAPRequest : BaseEvent {
    IAPRequest(std::string const& tarvTransactionId, std::string const& productName, std::string const& productId,
               double usdPrice);
    IAPRequest& SetLocalCurrency(Text const& value) { return Own("local_currency", OrNull(value)), *this; }
    // The number carries no currency. SetLocalCurrency names it under a key of its own, and
    // neither setter checks that the other was called.
    IAPRequest& SetLocalPrice(double value) { return Own("local_price", value), *this; }
    IAPRequest& SetTransactionId(Text const& value) { return Own("transaction_id", OrNull(value)), *this; }
};

struct IAPResponse : BaseEvent {
    // The order is used twice: as an index into the words in StandardEvents.cpp, and by
    // EnumMapper, which adds 1 to get the protobuf value and accepts numbers up to 3. A fifth
    // status needs a change in both.
    enum class Status { success, cancel, server_fail, client_fail };

    IAPResponse(std::string const& tarvTransactionId, std::string const& productName, std::string const& productId,
                double usdPrice, Status status);
    IAPResponse& SetLocalCurrency(Text const& value) { return Own("local_currency", OrNull(value)), *this; }
    IAPResponse& SetLocalPrice(double value) { return Own("local_price", value), *this; }
    IAPResponse& SetTransactionId(Text const& value) { return Own("transaction_id", OrNull(value)), *this; }
};

struct LTOReceiveEvent : BaseEvent {
    LTOReceiveEvent(std::string const& ltoName, std::string const& productName);
};

struct MatchStart : BaseEvent {
    explicit MatchStart(std::string const& matchId);
};

// matchId and actionName are both plain strings, so mind their order.
struct MatchAction : BaseEvent {
    MatchAction(std::string const& matchId, std::string const& actionName);
};

struct MatchEnd : BaseEvent {
    explicit MatchEnd(std::string const& matchId);
};

struct UIEvent : BaseEvent {
    // Bound by order to the words in StandardEvents.cpp; the word chosen becomes the name of the
    // event.
    enum class EventName { modal_appear, click, error_appear, notification, event_enter };

    UIEvent(EventName eventName, Text const& subName, Text const& source, Text const& location, Text const& dataType,
            Text const& status);
    // This setter and the four below fill the keys that the constructor only names as optional.
    UIEvent& SetProductName(Text const& value) { return Own("product_name", OrNull(value)), *this; }
    UIEvent& SetQuantity(int value) { return Own("quantity", value), *this; }
    UIEvent& SetRank(int value) { return Own("rank", value), *this; }
    UIEvent& SetEventClass(Text const& value) { return Own("event_class", OrNull(value)), *this; }
    UIEvent& SetEventReference(Text const& value) { return Own("event_reference", OrNull(value)), *this; }
};

struct UIErrorAppear : BaseEvent {
    UIErrorAppear(Text const& subName, Text const& source);
};

// rank is a plain int and so must always be given, while the three texts may be absent.
struct UINotification : BaseEvent {
    UINotification(Text const& subName, Text const& status, int rank, Text const& item);
};
}
