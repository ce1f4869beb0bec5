// Named texts that the server keeps about each player, such as the offer that would suit him. Nothing is cached, and
// every call ends in exactly one of its callbacks.
#pragma once
#include "core/collections/OrderedMap.h"
#include "core/web/ApiClient.h"

namespace Com::Tarv::Userprofiles {

using Profile = OrderedMap<std::string, std::string>;

class IUserProfiles {
public:
    using OnProfiles = std::function<void(std::vector<Profile> const&)>;

    virtual ~IUserProfiles() = default;
    virtual void GetUserProfilesWithFields(std::vector<std::string> const& userIds,
                                           std::vector<std::string> const& fields, OnProfiles success,
                                           Callback error) = 0;
};

class UserProfiles : public IUserProfiles, Tarv::ApiClient::ApiClient {
public:
    using OnProfile = std::function<void(Profile const&)>;

    explicit UserProfiles(std::unique_ptr<Tarv::ApiClient::IApiConfig> serviceConfig)
        : ApiClient(std::move(serviceConfig)) {}

    void GetUserProfilesWithFields(std::vector<std::string> const& userIds, std::vector<std::string> const& fields,
                                   OnProfiles success, Callback error) override;
    // Without fields, all of them.
    void GetUserProfile(std::string const& userId, OnProfile success, Callback error,
                        std::vector<std::string> const& fields = {});
    // Of the signed-in player.
    void UpdateUserProfileFields(Profile const& fieldsWithNewValues, Callback success, Callback error);
};

}
