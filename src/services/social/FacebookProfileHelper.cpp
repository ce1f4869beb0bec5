#include "services/social/FacebookProfileHelper.h"

#include "core/Torvick.h"
#include "core/scheduling/GroupLock.h"
#include "core/scheduling/TimeoutHelper.h"
#include "services/social/FacebookGateway.h"
#include "services/social/InventedNames.h"
#include "services/social/UtilitiesConfig.h"

namespace FacebookProfileHelper {
namespace {

using OnProfile = std::function<void(ProfileData const&)>;

bool CanAsk() {
    return FacebookSdk::Get().IsInitialized() &&
           (FacebookGateway::LoggedIn() || !UtilitiesConfig::FacebookAppToken().empty());
}

std::string InventedName() {
    return std::string(INVENTED_NAMES[Torvick::Rand().Next(static_cast<int>(std::size(INVENTED_NAMES)))]);
}

void FetchRandomProfileData(OnProfile const& onComplete) {
    auto const profile = std::make_shared<ProfileData>();
    profile->FbId = FacebookGateway::GenerateRandomFacebookId();
    GroupLock both([=] { onComplete(*profile); });
    Callback const pictureDone = both.GetNewKey();
    Callback const nameDone = both.GetNewKey();

    auto const keepPicture = [=](std::shared_ptr<Texture const> const& picture) {
        profile->Avatar = picture;
        pictureDone();
    };
    auto const keepName = [=](std::string const& firstName, std::string const&) {
        profile->Name = firstName;
        nameDone();
    };
    FacebookGateway::FetchFbProfilePicture(profile->FbId, keepPicture,
                                           SettingsStore::GetInt(Model::Settings::FACEBOOK_PROFILE_PICTURE_LARGE_PX));
    FacebookGateway::FetchFbUserName(profile->FbId, keepName, nameDone);
}

// Completes with the first valid profile, or with the last one tried.
void FetchRandomProfileDataAndRetryIfInvalid(OnProfile const& onComplete, int tries) {
    FetchRandomProfileData([=](ProfileData const& profile) {
        if (profile.IsValid() || tries >= SettingsStore::GetInt(Model::Settings::RANDOM_FB_FETCH_MAX_RETRIES))
            onComplete(profile);
        else
            FetchRandomProfileDataAndRetryIfInvalid(onComplete, tries + 1);
    });
}

}

bool ProfileData::IsValid() const { return !FbId.empty() && !Name.empty() && Torvick::TextureIsValid(Avatar.get()); }

void GetRandomProfileData(OnProfile success, Callback failure) {
    if (!CanAsk()) return success({.Name = InventedName()});
    std::string const waiting = TimeoutHelper::Instance().RegisterTimeout(
        SettingsStore::GetFloat(Model::Settings::RANDOM_FB_FETCH_TIMEOUT), failure);
    auto const finish = [=](ProfileData const& profile) {
        if (!TimeoutHelper::Instance().TimeoutPending(waiting)) return;
        TimeoutHelper::Instance().UnregisterTimeout(waiting);
        profile.IsValid() ? success(profile) : failure();
    };
    FetchRandomProfileDataAndRetryIfInvalid(finish, 0);
}

}
