/*
 * Gathers facts about the game and its device and turns them into user agent lines and an encoded
 * parameter. There are two separate paths. NativeAndroid::Collect fills a record, from which the
 * ServicesPlugin Device builds its line, and the Core Device adjusts the platform in between.
 * TarvDevice asks the Android functions and the settings itself, for a line of its own and for a
 * table of attributes that goes out as JSON in Base64.
 */
#include "core/device/DeviceInformation.h"

#include "core/device/Android.h"
#include "core/device/TarvSettings.h"
#include "core/numbers/Numbers.h"
#include "core/texts/StringExtensions.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Device.h"
#include "engine/values/JsonRecords.h"

namespace Facts = ::Device;
namespace Android = Tarv::Platform::Android;
using Com::Tarv::ServicesPlugin::NativeAndroid;
using Tarv::Legacy::TarvDevice;

namespace {

std::string WithoutBlanks(std::string text) {
    std::erase(text, ' ');
    return text;
}

// Compares the whole text, so "0" is dropped but "0.5" or "10" stays.
bool SaysSomething(std::string_view value) { return !value.empty() && value != "0" && value != "(null)"; }
}

NativeAndroid NativeAndroid::Collect() {
    NativeAndroid facts;
    facts.SystemName = Facts::SystemName();
    facts.SystemVersion = Facts::SystemVersion();
    facts.DeviceMachineType = Facts::Model();
    facts.JailBroken = "false";
    // The underscore comes only with a country: "en" and "US" give "en_US", "en" alone stays "en".
    facts.LocaleIdentifier = Facts::Language() + (Facts::Country().empty() ? "" : "_" + Facts::Country());
    facts.LocaleTimeZone = Android::LocaleTimeZone();
    facts.LocaleTimeGMTOffsetString = Android::LocaleTimeGMTOffsetString();
    facts.Manufacturer = Facts::Manufacturer();
    // Without the packaged certificate the text is empty, and the reference becomes that of the
    // number zero.
    facts.AnalyticsReference =
        Com::Tarv::ServicesPlugin::CalculateAnalyticsReference(Packaged::Read("release/certificate").value_or(""));
    facts.Identifiers["android_id"] = Facts::Id();
    facts.Identifiers["adid"] = Android::GetAdvertisingId().value_or("");
    return facts;
}

std::string Com::Tarv::ServicesPlugin::CalculateAnalyticsReference(std::string_view certificate) {
    std::uint32_t number = 0;
    // Reads backwards from the end, so the last byte becomes the highest: an ending of 01 02 03 04
    // gives 0x04030201, or 67305985. A shorter text gives just the bytes it has. Without the cast
    // to unsigned char, a byte from 0x80 up could be negative and overwrite the higher bits.
    for (std::size_t i = 1; i <= 4 && i <= certificate.size(); ++i)
        number = number << 8 | static_cast<unsigned char>(certificate[certificate.size() - i]);
    // Written as a signed number: four bytes of FF give -1, not 4294967295.
    return NumberText(static_cast<std::int32_t>(number));
}

Com::Tarv::ServicesPlugin::Device::Device(NativeAndroid facts)
    : native(std::move(facts)) {
    // Reads from native, because facts has already been moved from.
    userAgent = std::string(Facts::ProductName) + "/" + Facts::ProductVersion + " (Model: " + native.SystemVersion +
                "; System: " + native.SystemName + "; Locale: " + native.LocaleIdentifier +
                "; TimeOffset: " + native.LocaleTimeGMTOffsetString + " (" + native.LocaleTimeZone +
                "); Platform: " + native.Platform + "/" + native.Manufacturer + "/" + native.DeviceMachineType +
                "; Jailbroken: " + native.JailBroken + ")";
}

// The platform has to be settled before the base constructor runs, since that one writes it into
// the user agent; hence the lambda in the initializer.
Tarv::Core::Device::Device()
    : Com::Tarv::ServicesPlugin::Device([] {
        NativeAndroid facts = NativeAndroid::Collect();
        TarvSettings const& settings = TarvSettings::Instance();
        if (settings.BuildPlatformAmazon || settings.BuildPlatformAmazonSandbox) facts.Platform = "amazon";
        return facts;
    }()) {}

std::string TarvDevice::GetAppVersion() { return Android::AppVersion(); }

std::string const& TarvDevice::UserAgentString() {
    // Built on the first call and kept until the program ends, so the reference stays good.
    // Settings changed after that call no longer show in the line.
    static std::string const line = [] {
        std::string const maker = Android::DeviceManufacturer(), model = Android::DeviceModel();
        std::string const locale = Android::LocaleIdentifier();
        // Only the joined model loses its blanks: maker "A B" and model "C 1" give "ABC1" here,
        // but stay as they are before and after "Build/".
        return Android::AppName() + "/" + GetAppVersion() + " (Model: " + WithoutBlanks(maker + model) +
               "; System: " + Facts::SystemName() + " " + Android::SystemVersion() + "; " + locale + "; " + maker +
               " Build/" + model + "; Locale: " + locale + "; TimeOffset: " + Android::LocaleTimeGMTOffsetString() +
               " (" + Android::LocaleTimeZone() +
               "); Platform: " + (TarvSettings::Instance().BuildPlatformAmazon ? "Amazon" : "Android") + ")";
    }();
    return line;
}

TarvDevice::TarvDevice() {
    auto const screen = Facts::Screen();
    // The values are read once, at construction. Those that say nothing stay in the table too;
    // ToJson leaves them out.
    Attributes = {
        {"system_width", NumberText(screen.Width)},
        {"system_height", NumberText(screen.Height)},
        {"device_manufacturer", Android::DeviceManufacturer()},
        {"device_machine", Android::DeviceModel()},
        {"android_id", Android::AndroidId()},
        {"system_version", Android::SystemVersion()},
        {"aid", Android::GetAdvertisingId().value_or("")},
        {"build_platform", TarvSettings::Instance().BuildPlatformAmazon ? "amazon" : "android"},
    };
}

std::string TarvDevice::ToJson() const {
    Json facts = Json::Object();
    // The advertising id is always absent here, so "aid" is empty and doesn't get into the JSON.
    for (auto const& [key, value] : Attributes)
        if (SaysSomething(value)) facts.Set(key, value);
    return facts.Write();
}

// Writes the JSON anew on each call, so it follows the attributes as they stand.
std::string TarvDevice::TsysDeviceInfoParam() const { return StringExtensions::EncodeToBase64(ToJson()); }
