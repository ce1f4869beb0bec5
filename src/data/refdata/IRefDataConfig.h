// What the game tells the reference-data service about itself.
#pragma once
#include "data/targeting/UserFilters.h"

#include <filesystem>
#include <memory>

namespace Com::Tarv::ApiClient {
class IApiConfig;
}

namespace Com::Tarv::RefData {

class IStoreRegistry;

class IRefDataConfig {
public:
    virtual ~IRefDataConfig() = default;

    virtual void RegisterStores(IStoreRegistry& storeRegistry) = 0;
    virtual std::filesystem::path GetResourcesDataPath() = 0; // the folder of the shipped depots
    virtual UserFilters::Criteria GetAltValueCriteria() = 0;  // who the player is, asked anew for every depot
    virtual std::string GetLocale() = 0;                      // "en_IN"; empty while unknown
    virtual std::string GetLangKey() = 0;                     // "en"
    virtual std::string GetAppVersion() = 0;
    virtual std::string GetGitRevision() = 0; // a new one brings the shipped depots back
    virtual std::unique_ptr<ApiClient::IApiConfig> GetRefdsApiConfig() = 0;
    // Throws when the loaded stores lack what the game can't do without.
    virtual void CheckLoadedData() {}
};

}
