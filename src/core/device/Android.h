// Single facts about the game and its device, in the form in which the older services want them.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tarv::Platform::Android {

std::string AppName();
std::string PackageName();
std::string AppVersion();

std::string DeviceManufacturer();
std::string DeviceModel();
std::string SystemVersion();
std::string AndroidId();

std::string LocaleIdentifier();          // "enUS"
std::string LocaleTimeZone();            // "Europe/Vienna"
std::string LocaleTimeGMTOffsetString(); // seconds ahead of UTC in winter

// Players here have none, and there is no phone to ask either.
std::optional<std::string> GetAdvertisingId();
std::string PhoneId();
// Of other programs nothing is known.
bool IsAppPackageInstalled(std::string_view packageName);
}
