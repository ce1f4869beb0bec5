// Which backend this build talks to, and with which keys. The packaged file release/BuildSettings.json lists the
// environments; keys and tokens never stand in it, they come from the file that QUIZORA_KEYS names when the game
// starts. What has no key is switched off.
#pragma once
#include "engine/values/JsonRecords.h"

namespace Com::Tarv::BuildScripts {

enum class EnvironmentName { Staging, Production };

// Where the platform sends its push messages from.
struct PushProject {
    std::string apiKey;
    std::string mobileSdkAppId;
    std::string projectId;
    std::string projectNumber;
    std::string url;
    std::string storageBucket;
};

// For whom the game was made. His key has 16 letters.
struct Licensor {
    std::string host;
    std::string key;
};

// Keeps for the licensor what his players have agreed to.
struct ConsentVendor {
    std::string host;
    std::string apiKey;
    std::string preferenceCenter;
    std::string privacyPolicyPurpose;
    std::string ccpaConsentPurpose;
};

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
    PushProject push;
    Licensor licensor;
    ConsentVendor consentVendor;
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

template <> struct Describe<Com::Tarv::BuildScripts::PushProject> {
    using Project = Com::Tarv::BuildScripts::PushProject;
    static constexpr FieldList fields{
        Member<&Project::apiKey>,    Member<&Project::mobileSdkAppId>,
        Member<&Project::projectId>, Member<&Project::projectNumber>,
        Member<&Project::url>,       Member<&Project::storageBucket>,
    };
};

template <> struct Describe<Com::Tarv::BuildScripts::Licensor> {
    using Licensor = Com::Tarv::BuildScripts::Licensor;
    static constexpr FieldList fields{Member<&Licensor::host>, Member<&Licensor::key>};
};

template <> struct Describe<Com::Tarv::BuildScripts::ConsentVendor> {
    using Vendor = Com::Tarv::BuildScripts::ConsentVendor;
    static constexpr FieldList fields{Member<&Vendor::host>, Member<&Vendor::apiKey>, Member<&Vendor::preferenceCenter>,
                                      Member<&Vendor::privacyPolicyPurpose>, Member<&Vendor::ccpaConsentPurpose>};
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
        Member<&Environment::push>,
        Member<&Environment::licensor>,
        Member<&Environment::consentVendor>,
    };
};
