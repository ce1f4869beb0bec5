// What every analytics event says about the game, the device and the player at the moment it is sent.
#pragma once
#include "core/collections/OrderedMap.h"
#include "engine/values/Json.h"

namespace Com::Tarv::Ondex {

// A text that may be absent, which the wire writes as null.
using Text = std::optional<std::string>;

enum class EnvironmentName { production, staging, sandbox, preprod, design, development };
enum class DeviceType { handheld, desktop };

struct RuntimeContext {
    EnvironmentName Environment = EnvironmentName::development;
    std::string AppVersion;
    Text AnalyticsReference;
    Text AttributionId;

    Ondex::DeviceType DeviceType = DeviceType::handheld;
    std::string DeviceId;
    Text UserAgent;
    Text LocaleIdentifier;
    Text Adid;
    Text Idfa;
    Text Ifv;
    Text AndroidId;
    std::int64_t MemorySizeMegabytes = 0;
    std::int64_t MemoryUsedByAppMegabytes = -1;
    std::string GraphicsCardName;

    Text UserId;
    int Level = 0;
    std::int64_t Xp = 0;
    std::int64_t SoftCurrency = 0;
    std::int64_t HardCurrency = 0;
    std::int64_t Lives = 0;
    OrderedMap<std::string, Json> Context;
    // What the game says; until it does, the device is asked.
    std::optional<bool> IsOnline;

    // A key that has no field of its own goes into `Context`. A value of the wrong kind raises a JsonError.
    void Update(std::string_view key, Json const& value);
    bool Offline() const;
};

// One session is shared by both pipelines.
namespace SessionIdManager {
std::string const& SessionId();
void SetNewSessionId();
}
}
