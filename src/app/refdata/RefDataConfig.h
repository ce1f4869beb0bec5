// The game's side of reference data: its stores, its shipped depots, and who the player is.
#pragma once
#include "data/refdata/IRefDataConfig.h"

class RefDataConfig : public Com::Tarv::RefData::IRefDataConfig {
public:
    void RegisterStores(Com::Tarv::RefData::IStoreRegistry& storeRegistry) override;
    std::filesystem::path GetResourcesDataPath() override;
    Com::Tarv::UserFilters::Criteria GetAltValueCriteria() override;
    std::string GetLocale() override;
    std::string GetLangKey() override;
    std::string GetAppVersion() override;
    std::string GetGitRevision() override;
    std::unique_ptr<Com::Tarv::ApiClient::IApiConfig> GetRefdsApiConfig() override;
    void CheckLoadedData() override;
};
