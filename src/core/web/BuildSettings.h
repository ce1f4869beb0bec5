// Which backend this build talks to, and with which keys. The packaged file release/BuildSettings.json lists the
// environments; keys and tokens never stand in it, they come from the file that QUIZORA_KEYS names when the game
// starts. What has no key is switched off.
#pragma once
#include "engine/values/JsonRecords.h"

namespace Com::Tarv::BuildScripts {

enum class EnvironmentName { Staging, Production };

struct Environment {
    bool active = false;
    EnvironmentName name = EnvironmentName::Staging;
    std::string host; // every service has a path of its own there
    std::string ondexEndpoint;
    std::string ondexApiKey;
    std::string attributionAppToken;
    std::string facebookAppToken;
    std::string scrubUrl; // where a player is forgotten
    std::string assetBundlesCdnUrl;
};

namespace BuildSettings {

// The first active one.
Environment const& GetActiveEnvironment();
// The state of the sources this build was made from, or "Unknown".
std::string GitRevision();

// An environment without a host talks to the services on this machine, whose address is known once they run.
bool UsesLocalServices();
void SetLocalServices(std::string const& address);

// Reads the files again.
void Reload();

}

}

template <> struct Names<Com::Tarv::BuildScripts::EnvironmentName> {
    using Name = Com::Tarv::BuildScripts::EnvironmentName;
    static constexpr std::pair<Name, std::string_view> entries[]{{Name::Staging, "Staging"},
                                                                 {Name::Production, "Production"}};
};

template <> struct Describe<Com::Tarv::BuildScripts::Environment> {
    using Environment = Com::Tarv::BuildScripts::Environment;
    static constexpr FieldList fields{
        Member<&Environment::active>,
        Member<&Environment::name>,
        Member<&Environment::host>,
        Member<&Environment::ondexEndpoint>,
        Member<&Environment::ondexApiKey>,
        Member<&Environment::attributionAppToken>,
        Member<&Environment::facebookAppToken>,
        Member<&Environment::scrubUrl>,
        Member<&Environment::assetBundlesCdnUrl>,
    };
};
