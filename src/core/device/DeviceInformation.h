// What the game tells its servers about the device: a line for every request, and facts for analytics and support.
#pragma once
#include "core/Callback.h"
#include "core/collections/OrderedMap.h"

namespace Com::Tarv::ServicesPlugin {

// What the system tells. A fact that it keeps to itself is an empty text.
struct NativeAndroid {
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

    static NativeAndroid Collect();
    void ForceUpdateInfo() { *this = Collect(); }

    // Whether a computer runs the game as if it were a phone, where notifications come to nothing.
    static bool IsGooglePlayForPC() { return false; }
};

class Device {
public:
    static constexpr std::string_view ADID_KEY = "adid";
    static constexpr std::string_view IDFA_KEY = "idfa";
    static constexpr std::string_view IFV_KEY = "ifv";
    static constexpr std::string_view ANDROID_ID_KEY = "android_id";

    Device()
        : Device(NativeAndroid::Collect()) {}
    explicit Device(NativeAndroid facts);

    NativeAndroid& Native() { return native; }
    NativeAndroid const& Native() const { return native; }
    // Made from the first facts; later ones don't change it.
    std::string const& UserAgent() const { return userAgent; }

    OrderedMap<std::string, std::string> const& Identifiers() const { return native.Identifiers; }
    // Calls back at once, whatever its name says.
    void FetchAsyncIdentifiersIfNecessary(
        std::function<void(OrderedMap<std::string, std::string> const&)> onIdentifiersFetched) const {
        SafeInvoke(std::move(onIdentifiersFetched), Identifiers());
    }

private:
    NativeAndroid native;
    std::string userAgent;
};

// From the last four bytes of a certificate.
std::string CalculateAnalyticsReference(std::string_view certificate);
}

namespace Com::Tarv::NativeHelpers {
using ServicesPlugin::Device;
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
