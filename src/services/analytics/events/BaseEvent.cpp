/*
 * Holds the data of an event in two lists, judges it and writes it with its envelope as JSON. The
 * event's kind fills the own list through Own and Optional; callers fill the extra list through
 * AddEventData. Apply completes the id and the language, Validate stores its verdict in the event,
 * and Serialize writes what is stored by then. That is why the order matters: without Validate the
 * text says that the event is invalid, with no reason given.
 */
#include "services/analytics/events/BaseEvent.h"

#include "engine/services/Guid.h"
#include "services/analytics/events/EventValidator.h"

namespace Com::Tarv::Ondex {
namespace {

// Returned by reference for a missing key, so it has to outlive the calls. Callers cannot tell a
// missing key from a null value.
Json const noValue;

void Put(JsonWriter& writer, std::string_view key, Json const& value) { writer.Key(key).Value(value); }
// An absent text still writes its key, with null.
void PutText(JsonWriter& writer, std::string_view key, Text const& text) {
    Put(writer, key, text ? Json(*text) : Json());
}

void WriteApp(JsonWriter& writer, RuntimeContext const& context) {
    // Indexed by the number of the Environment value, so the order must follow that enum: 2 gives
    // "sandbox". A number past the last entry makes at() throw, and nothing is serialized.
    static constexpr std::array environments{"production", "staging", "sandbox", "preprod", "design", "development"};
    writer.Key("app").BeginObject();
    Put(writer, "version", context.AppVersion);
    Put(writer, "name", "quizora");
    Put(writer, "environment", environments.at(static_cast<std::size_t>(context.Environment)));
    PutText(writer, "analytics_reference", context.AnalyticsReference);
    writer.EndObject().Key("third_party").BeginObject();
    PutText(writer, "attribution_id", context.AttributionId);
    writer.EndObject();
}

void WriteDevice(JsonWriter& writer, RuntimeContext const& context) {
    writer.Key("device").BeginObject();
    Put(writer, "platform", "android");
    // Any device type other than desktop goes out as "handheld".
    Put(writer, "type", context.DeviceType == DeviceType::desktop ? "desktop" : "handheld");
    PutText(writer, "adid", context.Adid);
    PutText(writer, "idfa", context.Idfa);
    PutText(writer, "ifv", context.Ifv);
    PutText(writer, "android_id", context.AndroidId);
    PutText(writer, "user_agent", context.UserAgent);
    Put(writer, "device_id", context.DeviceId);
    Put(writer, "memory_size_megabytes", context.MemorySizeMegabytes);
    Put(writer, "memory_used_by_app_megabytes", context.MemoryUsedByAppMegabytes);
    Put(writer, "graphics_card_name", context.GraphicsCardName);
    writer.EndObject();
}

void WriteUser(JsonWriter& writer, RuntimeContext const& context) {
    writer.Key("user").BeginObject();
    PutText(writer, "id", context.UserId);
    writer.Key("state").BeginObject();
    // Asked at the moment of writing and not taken from the context, so it is the session of
    // serializing, not of EventTime.
    Put(writer, "session_id", SessionIdManager::SessionId());
    Put(writer, "level", context.Level);
    Put(writer, "xp", context.Xp);
    Put(writer, "soft_currency", context.SoftCurrency);
    Put(writer, "hard_currency", context.HardCurrency);
    Put(writer, "lives", context.Lives);
    writer.Key("context").BeginObject();
    // These keys have an object of their own, so they cannot clash with "level" or "xp".
    for (auto const& [key, value] : context.Context) Put(writer, key, value);
    // Closes context, state and user, in that order.
    writer.EndObject().EndObject().EndObject();
}
}

// Joins the messages with a comma: "a" and then "b" gives "a, b". Nothing here clears earlier
// ones.
void LogValidation::AddClientErrorMessage(std::string_view message) {
    client_error_message = (client_error_message ? *client_error_message + ", " : "") + std::string(message);
    valid_on_client = false;
}

// Without an ownCheck only the base check decides in Validate.
BaseEvent::BaseEvent(std::string eventType, std::string eventName, Check ownCheck)
    : type(std::move(eventType))
    , name(std::move(eventName))
    , check(ownCheck) {}

BaseEvent& BaseEvent::AddEventData(std::string_view key, Json value) {
    // The service takes single values only; one of another kind must not cost the whole batch.
    if (value.IsArray() || value.IsObject()) return *this;
    // A key that is there already keeps its place and gets the new value; a new one goes to the
    // end with its own copy of the name.
    auto const present = std::ranges::find(extra, key, &Json::Member::name);
    if (present != extra.end())
        present->value = std::move(value);
    else
        extra.push_back({std::string(key), std::move(value)});
    return *this;
}

Json const& BaseEvent::GetEventData(std::string_view key) const {
    auto const found = std::ranges::find(extra, key, &Json::Member::name);
    return found != extra.end() ? found->value : noValue;
}

Json const& BaseEvent::GetOwn(std::string_view key) const {
    auto const found = std::ranges::find(own, key, &OwnKey::key);
    return found != own.end() ? found->value : noValue;
}

// The key is kept as a view and not copied, so it must outlive the event and all its copies, as a
// string literal does. An entry that exists keeps its optional flag.
void BaseEvent::Own(std::string_view key, Json value) {
    auto const present = std::ranges::find(own, key, &OwnKey::key);
    if (present != own.end())
        present->value = std::move(value);
    else
        own.push_back({key, std::move(value), false});
}

// Adds an entry without searching, so mention a key here before Own does. A later Own then fills
// this entry, which stays optional.
void BaseEvent::Optional(std::string_view key, Json value) { own.push_back({key, std::move(value), true}); }

std::string BaseEvent::DateText(DateTime time) { return time.ToString("yyyy-MM-ddTHH:mm:ss.FFFFFFFK"); }

void BaseEvent::Apply(RuntimeContext const& context, std::string const& eventId) {
    // An empty id and Guid::Empty both count as none. Applying twice without an id gives the event
    // a second, different one.
    EventId = eventId.empty() || eventId == Guid::Empty ? Guid::New() : eventId;
    // Only a kind that has mentioned "language" gets it. This has to happen before Validate, whose
    // language checks read this entry.
    auto const language = std::ranges::find(own, "language", &OwnKey::key);
    if (language != own.end()) language->value = OrNull(context.LocaleIdentifier);
}

bool BaseEvent::Validate(RuntimeContext const& context) {
    // The kind's own check runs only if the base check holds, so a bad event name hides what is
    // wrong with the data.
    bool const valid =
        EventValidator::IsBaseValid(*this, context, LogValidation) && (!check || check(*this, LogValidation));
    return LogValidation.valid_on_client = valid;
}

std::string BaseEvent::Serialize(RuntimeContext const& context) const {
    JsonWriter writer(JsonStyle::Ascii);
    writer.BeginObject();
    Put(writer, "event_time", DateText(EventTime));
    Put(writer, "schema_version", "1");
    writer.Key("log_validation").BeginObject();
    Put(writer, "valid_on_client", LogValidation.valid_on_client);
    PutText(writer, "client_error_message", LogValidation.client_error_message);
    writer.EndObject();
    Put(writer, "event_id", EventId);
    Put(writer, "log_source", "client");
    WriteApp(writer, context);
    WriteDevice(writer, context);
    WriteUser(writer, context);
    Put(writer, "offline", context.Offline());
    WriteEventInfo(writer);
    return writer.EndObject().Text();
}

void BaseEvent::WriteEventInfo(JsonWriter& writer) const {
    writer.Key("event_info").BeginObject();
    Put(writer, "type", type);
    Put(writer, "name", name);
    writer.Key("data").BeginObject();
    // A key that is not optional is written even while it is null.
    for (OwnKey const& entry : own)
        if (!entry.optional || !entry.value.IsNull()) Put(writer, entry.key, entry.value);
    // If the event's own "item" is "a" and the extra one "b", both are written and the reader
    // keeps "b". If the extra one is null, it is left out and "a" stands. A null under a key that
    // the event does not have is written.
    for (auto const& [key, value] : extra) {
        // A reader keeps the last of two keys: an empty one would hide the event's own.
        if (!value.IsNull() || GetOwn(key).IsNull()) Put(writer, key, value);
    }
    writer.EndObject().EndObject();
}
}
