// What the game tells its servers about the device: a line for every request, and facts for analytics and support.
#pragma once
#include "core/collections/OrderedMap.h"

namespace Com::Tarv::ServicesPlugin {

struct NativeFacts {
    std::string Platform = "android";
    std::string SystemName;
    std::string SystemVersion;
    std::string DeviceMachineType;
    std::string JailBroken;
    std::string LocaleIdentifier; // "de_AT"
    std::string LocaleTimeZone;
    std::string LocaleTimeGMTOffsetString; // seconds
    std::string Manufacturer;
    // A number made from the certificate the build was signed with; "0" for an unsigned one.
    std::string AnalyticsReference;
    // Names of this device: "android_id" and, for ads, "adid".
    OrderedMap<std::string, std::string> Identifiers;

    static NativeFacts Collect();
};

class Device {
public:
    static constexpr std::string_view ADID_KEY = "adid";
    static constexpr std::string_view IDFA_KEY = "idfa";
    static constexpr std::string_view IFV_KEY = "ifv";
    static constexpr std::string_view ANDROID_ID_KEY = "android_id";

    Device()
        : Device(NativeFacts::Collect()) {}
    explicit Device(NativeFacts facts);

    NativeFacts const& Native() const { return native; }
    std::string const& UserAgent() const { return userAgent; }
    OrderedMap<std::string, std::string> const& Identifiers() const { return native.Identifiers; }

private:
    NativeFacts native;
    std::string userAgent;
};

// From the last four bytes of a certificate.
std::string CalculateAnalyticsReference(std::string_view certificate);
}

namespace Com::Tarv::NativeHelpers {
using ServicesPlugin::Device;

namespace FileSystem {
// Keeps a file out of the device's backup; there is none to keep it out of here.
inline void SetNoBackupFlag(std::string_view) {}
}
}

namespace Tarv::Core {

// Names the store that the build is for, too: "amazon" or "android".
class Device : public Com::Tarv::ServicesPlugin::Device {
public:
    Device();
};
}

namespace Tarv::Legacy {

// The older line about the device, which the older services know, and its facts as JSON.
class TarvDevice {
public:
    // Made once for the life of the process.
    static std::string const& UserAgentString();
    static std::string GetAppVersion();
    static std::string GetPlatform() { return "android"; }

    TarvDevice();
    // Without facts that say nothing.
    std::string ToJson() const;
    std::string TsysDeviceInfoParam() const;

    OrderedMap<std::string, std::string> Attributes;
};
}
