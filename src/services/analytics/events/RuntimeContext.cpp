/*
 * Keeps the figures about the player and the device current by key, and holds the session id in
 * one RunState object, from which each caller of SessionId reads it.
 */
#include "services/analytics/events/RuntimeContext.h"

#include "core/numbers/Numbers.h"
#include "engine/frame/RunState.h"
#include "engine/services/Device.h"
#include "engine/services/Guid.h"

namespace Com::Tarv::Ondex {
namespace {

struct Session {
    // Stays the empty Guid until SetNewSessionId first runs.
    std::string id = Guid::Empty;
};

Text TextOf(Json const& value) { return value.IsNull() ? Text() : value.AsText(); }
}

void RuntimeContext::Update(std::string_view key, Json const& value) {
    // Null clears the id fields through TextOf, but a null third_party keeps the earlier
    // AttributionId. A level outside the range of int is clamped, and a repeated unknown key
    // replaces its value in Context.
    if (key == "soft_currency")
        SoftCurrency = value.AsInteger();
    else if (key == "hard_currency")
        HardCurrency = value.AsInteger();
    else if (key == "xp")
        Xp = value.AsInteger();
    else if (key == "lives")
        Lives = value.AsInteger();
    else if (key == "level")
        Level = Clamped<int>(value.AsInteger());
    else if (key == "user_id")
        UserId = TextOf(value);
    else if (key == "adid")
        Adid = TextOf(value);
    else if (key == "android_id")
        AndroidId = TextOf(value);
    else if (key == "idfa")
        Idfa = TextOf(value);
    else if (key == "ifv")
        Ifv = TextOf(value);
    else if (key == "online")
        IsOnline = value.AsBool();
    else if (key == "third_party")
        AttributionId = value.IsNull() ? AttributionId : value.AsText();
    else
        Context.insert_or_assign(key, value);
}

bool RuntimeContext::Offline() const { return IsOnline ? !*IsOnline : !::Device::IsOnline(); }

std::string const& SessionIdManager::SessionId() { return RunState<Session>().id; }
// The id is assigned in place, so a reference got earlier from SessionId shows the new one.
void SessionIdManager::SetNewSessionId() { RunState<Session>().id = Guid::New(); }
}
