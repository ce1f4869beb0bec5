// One analytics event: a type, a name and its data, and around them the envelope that the runtime adds. The kinds in
// StandardEvents.h only fill it, so it may be passed on by value.
#pragma once
#include "core/time/DateTime.h"
#include "services/analytics/events/RuntimeContext.h"

namespace Com::Tarv::Ondex {

// What the game itself found wrong with an event. It is sent all the same.
struct LogValidation {
    bool valid_on_client = false;
    Text client_error_message;

    void AddClientErrorMessage(std::string_view message);
};

class BaseEvent {
public:
    std::string const& Type() const { return type; }
    std::string const& Name() const { return name; }

    // Written after the keys of the event's own kind, also when one of those has the same name.
    BaseEvent& AddEventData(std::string_view key, Json value);
    // Null when there is no such key.
    Json const& GetEventData(std::string_view key) const;
    Json const& GetOwn(std::string_view key) const;

    DateTime EventTime;
    std::string EventId;
    Ondex::LogValidation LogValidation;

    // In this order, once the time is set. Without an id the event makes its own.
    void Apply(RuntimeContext const& context, std::string const& eventId = "");
    bool Validate(RuntimeContext const& context);
    // As it goes over the wire, in ASCII.
    std::string Serialize(RuntimeContext const& context) const;

protected:
    using Check = bool (*)(BaseEvent const&, Ondex::LogValidation&);

    BaseEvent(std::string eventType, std::string eventName, Check ownCheck = nullptr);

    // The keys of a kind keep the order of their first mention; an optional one is left out while it is null.
    void Own(std::string_view key, Json value);
    void Optional(std::string_view key, Json value = {});
    static Json OrNull(Text const& text) { return text ? Json(*text) : Json(); }
    static std::string DateText(DateTime time);

private:
    struct OwnKey {
        std::string_view key;
        Json value;
        bool optional;
    };

    void WriteEventInfo(JsonWriter& writer) const;

    std::string type;
    std::string name;
    Check check;
    std::vector<OwnKey> own;
    std::vector<Json::Member> extra;
};
}
