/*
 * Answers each question by passing on what the engine's Device reports, or with a fixed answer
 * where there is nothing to report. Nothing is kept here between calls.
 */
#include "core/device/Android.h"

#include "core/numbers/Numbers.h"
#include "engine/services/Device.h"

using namespace Tarv::Platform;

std::string Android::AppName() { return Device::ProductName; }
std::string Android::PackageName() { return Device::ProductIdentifier; }
std::string Android::AppVersion() { return Device::ProductVersion; }

std::string Android::DeviceManufacturer() { return Device::Manufacturer(); }
std::string Android::DeviceModel() { return Device::Model(); }
std::string Android::SystemVersion() { return Device::SystemVersion(); }
std::string Android::AndroidId() { return Device::Id(); }

// Joined without a separator, unlike the locale in NativeAndroid::Collect; without a country only
// the language remains.
std::string Android::LocaleIdentifier() { return Device::Language() + Device::Country(); }
std::string Android::LocaleTimeZone() { return Device::TimeZone(); }
std::string Android::LocaleTimeGMTOffsetString() { return NumberText(Device::TimeZoneOffset()); }

std::optional<std::string> Android::GetAdvertisingId() { return std::nullopt; }
std::string Android::PhoneId() { return ""; }
// An exact comparison, so only the game's own identifier gives true.
bool Android::IsAppPackageInstalled(std::string_view packageName) { return packageName == PackageName(); }
