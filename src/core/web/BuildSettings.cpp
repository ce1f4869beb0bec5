/*
 * Reads the packaged settings at first use and keeps them in one shared object behind Current.
 * Read copies the active environment and lays the keys file over that copy; SetLocalServices later
 * changes the same copy, so GetActiveEnvironment shows the new address from then on.
 */
#include "core/web/BuildSettings.h"

#include "core/Failures.h"
#include "engine/assets/Packaged.h"
#include "engine/services/SafeFile.h"

namespace Com::Tarv::BuildScripts::BuildSettings {
namespace {

struct Settings {
    std::string gitRevision;
    std::vector<Environment> environments;
    std::optional<Environment> active;
    bool local = false;
};

}
}

template <> struct Describe<Com::Tarv::BuildScripts::BuildSettings::Settings> {
    using Settings = Com::Tarv::BuildScripts::BuildSettings::Settings;
    static constexpr FieldList fields{Member<&Settings::gitRevision>, Member<&Settings::environments>};
};

namespace Com::Tarv::BuildScripts::BuildSettings {
namespace {

Settings Read() {
    auto settings = FromJson<Settings>(Json::Parse(Packaged::Read("release/BuildSettings.json").value_or("{}")));
    auto const active = std::ranges::find(settings.environments, true, &Environment::active);
    if (active == settings.environments.end()) throw InvalidOperation("No environment of this build is active");
    settings.active = *active;
    if (char const* keys = std::getenv("QUIZORA_KEYS"))
        ReadJson(Json::Parse(SafeFile::Read(keys).value_or("{}")), *settings.active);
    // Tested after the keys are read, since they may bring a host, and remembered because
    // SetLocalServices fills the host later.
    settings.local = settings.active->host.empty();
    return settings;
}

Settings& Current() {
    static Settings settings = Read();
    return settings;
}

}

Environment const& GetActiveEnvironment() { return *Current().active; }

std::string GitRevision() { return Current().gitRevision.empty() ? "Unknown" : Current().gitRevision; }

bool UsesLocalServices() { return Current().local; }

void SetLocalServices(std::string const& address) {
    Environment& active = *Current().active;
    std::string const before = std::exchange(active.host, address);
    active.assetBundlesCdnUrl = address;
    active.ondexEndpoint = address + "/ondex/api/events";
    active.scrubUrl = address + "/scrub";
    // These two may have a host elsewhere.
    auto const serve = [&](std::string& host, std::string_view path) {
        // Every text starts with an empty `before`, so without that check the first call would
        // overwrite hosts elsewhere. Later, with `before` as "A" and the new address "B",
        // "A/licensor" becomes "B/licensor".
        if (host.empty() || (!before.empty() && host.starts_with(before))) host = address + std::string(path);
    };
    serve(active.licensor.host, "/licensor");
    serve(active.consentVendor.host, "/consent");
}

// Should Read throw, the old settings stay. After a success, an address given by SetLocalServices
// is gone and must be set again.
void Reload() { Current() = Read(); }

}
