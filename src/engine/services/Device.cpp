/*
 * Gathers facts about the machine from system files, SDL and the network interfaces, asking anew
 * at each call. A text file that can't be read gives an empty text and no error. Two things are
 * remembered: the id, in a file of the data folder so that it outlasts the process, and the
 * network state that `SetNetwork` prescribes.
 */
#include "engine/services/Device.h"

#include "engine/services/DataFolder.h"
#include "engine/services/Guid.h"
#include "engine/services/SafeFile.h"

#include <SDL2/SDL_cpuinfo.h>
#include <SDL2/SDL_locale.h>
#include <SDL2/SDL_stdinc.h>
#include <SDL2/SDL_video.h>

#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

#include <ctime>
#include <fstream>

namespace fs = std::filesystem;

namespace {

Device::Network givenNetwork = Device::Network::Detect;

std::string FirstLine(fs::path const& file) {
    std::string line;
    std::getline(std::ifstream(file), line);
    return line;
}

// A value of the file in which the system describes itself: NAME="Debian GNU/Linux".
std::string SystemFact(std::string const& name) {
    std::ifstream file("/etc/os-release");
    for (std::string line; std::getline(file, line);) {
        // The "=" belongs to the comparison; without it "VERSION" would also match "VERSION_ID".
        if (!line.starts_with(name + "=")) continue;
        std::string value = line.substr(name.size() + 1);
        std::erase(value, '"');
        return value;
    }
    return {};
}

struct Locale {
    std::string language = "en";
    std::string country = "US";
};

Locale PreferredLocale() {
    // SDL gives one block that ends with an entry without a language, so a first entry like that
    // means an empty list.
    std::unique_ptr<SDL_Locale, decltype(&SDL_free)> const locales(SDL_GetPreferredLocales(), SDL_free);
    if (!locales || !locales->language) return {};
    // A language without a country leaves the country empty; "US" goes only with the default
    // language.
    return {locales->language, locales->country ? locales->country : ""};
}

// Months count from 0. The offset is in seconds east of UTC, on the first of that month this year.
int OffsetInMonth(int month) {
    std::time_t const now = std::time(nullptr);
    std::tm day{};
    localtime_r(&now, &day);
    day.tm_mon = month;
    day.tm_mday = 1;
    // Lets `mktime` find out whether summer time applies on that day, and not take over today's
    // answer.
    day.tm_isdst = -1;
    std::mktime(&day);
    return static_cast<int>(day.tm_gmtoff);
}

bool HasNetwork() {
    ifaddrs* list = nullptr;
    // When the interfaces can't be listed, the device counts as online.
    if (getifaddrs(&list) != 0) return true;
    std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> const all(list, freeifaddrs);
    for (auto* entry = list; entry; entry = entry->ifa_next) {
        // Loopback runs without any network, so it proves nothing.
        bool const isUp = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        // An interface may be listed without an address, hence the test for null.
        bool const hasAddress =
            entry->ifa_addr && (entry->ifa_addr->sa_family == AF_INET || entry->ifa_addr->sa_family == AF_INET6);
        if (isUp && hasAddress) return true;
    }
    return false;
}

}

std::string Device::Manufacturer() { return FirstLine("/sys/devices/virtual/dmi/id/sys_vendor"); }
std::string Device::Model() { return FirstLine("/sys/devices/virtual/dmi/id/product_name"); }
std::string Device::SystemName() { return SystemFact("NAME"); }
std::string Device::SystemVersion() { return SystemFact("VERSION_ID"); }

std::string Device::Id() {
    auto const file = DataFolder::Place("device-id");
    // An empty file counts as no id, and a new one is written over it.
    if (auto known = SafeFile::Read(file); known && !known->empty()) return *known;
    auto id = Guid::New();
    SafeFile::Write(file, id);
    return id;
}

Device::Size Device::Screen() {
    SDL_DisplayMode mode{};
    if (SDL_GetCurrentDisplayMode(0, &mode) != 0) return {};
    return {mode.w, mode.h};
}

int Device::MemoryMegabytes() { return SDL_GetSystemRAM(); }

int Device::UsedMemoryMegabytes() {
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    // The file counts in pages, and the second number is what is in memory. 25,600 pages of 4,096
    // bytes, shifted by 20 bits, give 100 megabytes.
    return static_cast<int>(resident * sysconf(_SC_PAGESIZE) >> 20);
}

std::string Device::Language() { return PreferredLocale().language; }
std::string Device::Country() { return PreferredLocale().country; }

std::string Device::TimeZone() {
    std::error_code none;
    // The link usually leads to a place like "/usr/share/zoneinfo/Europe/Berlin", of which
    // "Europe/Berlin" is kept. If it is no link, the text is empty and /etc/timezone is asked,
    // then UTC is assumed.
    std::string const place = fs::read_symlink("/etc/localtime", none).string();
    constexpr std::string_view folder = "zoneinfo/";
    auto const found = place.find(folder);
    if (found != place.npos) return place.substr(found + folder.size());
    auto const name = FirstLine("/etc/timezone");
    return name.empty() ? "UTC" : name;
}

// Summer time falls in January or in July, depending on the hemisphere, so the smaller offset is
// the one without it: Berlin has 3600 and 7200, which gives 3600.
int Device::TimeZoneOffset() { return std::min(OffsetInMonth(0), OffsetInMonth(6)); }

bool Device::IsOnline() { return givenNetwork == Network::Detect ? HasNetwork() : givenNetwork == Network::Online; }
void Device::SetNetwork(Network network) { givenNetwork = network; }
