/*
 * Fetches the signed-in player's profile through one shared client, and turns an answer that
 * arrives after the player has changed into a failure.
 */
#include "services/profiles/QzoUserProfileService.h"

#include "core/web/ServiceConfig.h"
#include "engine/frame/RunState.h"
#include "services/authentication/AuthUserData.h"

namespace Services::UserProfile::QzoUserProfileService {

using Com::Tarv::Userprofiles::UserProfiles;

UserProfiles& UserProfileClient() {
    auto& client = RunState<std::unique_ptr<UserProfiles>>();
    // The first call makes the client; later ones find it in RunState.
    if (!client) client = std::make_unique<UserProfiles>(std::make_unique<ServiceConfig>("/userprofiles"));
    return *client;
}

void FetchUserProfile(std::function<void(Fields const&)> onFetch, Callback onFailure) {
    std::string const userId = AuthUserData::UserId();
    auto const success = [=](Fields const& fields) {
        // The id was taken before the request: if A asked and B is signed in by now, A's fields
        // never reach onFetch.
        AuthUserData::UserId() == userId ? SafeInvoke(onFetch, fields) : SafeInvoke(onFailure);
    };
    UserProfileClient().GetUserProfile(userId, success, onFailure);
}

}
