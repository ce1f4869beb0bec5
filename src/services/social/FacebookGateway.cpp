#include "services/social/FacebookGateway.h"

#include "core/chance/Random.h"
#include "core/collections/JsonPayload.h"
#include "core/numbers/Numbers.h"
#include "core/scheduling/TimeoutHelper.h"
#include "services/attribution/Attribution.h"
#include "services/authentication/AuthProvidersHolder.h"
#include "services/social/UtilitiesConfig.h"

namespace FacebookGateway {
namespace {

namespace FacebookManager = Com::Tarv::Facebook::FacebookManager;

constexpr float friendsTimeoutSeconds = 10;

std::optional<std::string> AppTokenUnlessLoggedIn() {
    return LoggedIn() ? std::nullopt : std::optional(UtilitiesConfig::FacebookAppToken());
}

std::optional<std::vector<std::string>> ReadFriendIds(std::string const& text) try {
    Json const answer = Json::Parse(text);
    std::vector<std::string> ids;
    for (Json const& entry : answer["data"].Items()) ids.push_back(FromJson<std::string>(entry["id"]));
    return ids;
} catch (JsonError const&) {
    return std::nullopt;
}

}

bool LoggedIn() { return FacebookSdk::Get().IsLoggedIn(); }

void UpdateAdvertiserTrackingEnabled() {
    if (!FacebookSdk::Get().IsInitialized()) return;
    FacebookManager::SetAdvertiserTrackingEnabled(
        Com::Tarv::InstallAttribution::Attribution::TrackingAuthorizationStatus().AdvertiserTrackingEnabled());
}

void FetchFbProfilePicture(std::string const& facebookId, OnPicture callback, int pixelSize) {
    if (!FacebookSdk::Get().IsInitialized()) return callback(nullptr);
    FacebookManager::RequestPicture(facebookId, pixelSize < 1 ? UtilitiesConfig::FacebookAvatarPixelSize() : pixelSize,
                                    AppTokenUnlessLoggedIn(), std::move(callback));
}

void FetchFbUserName(std::string const& facebookId,
                     std::function<void(std::string const&, std::string const&)> callback, Callback failure) {
    if (!FacebookManager::ValidateFacebookProfileFetchingPermissions(facebookId)) return void(SafeInvoke(failure));
    FacebookManager::RequestName(facebookId, AppTokenUnlessLoggedIn(), [=](FacebookSdk::Result const* result) {
        auto const name = FacebookManager::ReadName(result);
        name ? SafeInvoke(callback, name->First, name->Last) : SafeInvoke(failure);
    });
}

void FetchFbInfo(FacebookSdk::OnResult callback) {
    FacebookSdk::Get().GraphGet("me", {{"fields", "first_name,last_name,email"}}, std::move(callback));
}

void FetchFbFriendsData(FacebookSdk::OnResult callback, Callback timeout) {
    std::string const waiting =
        TimeoutHelper::Instance().RegisterTimeout(friendsTimeoutSeconds, [timeout] { SafeInvoke(timeout); });
    FacebookSdk::Get().GraphGet("me/friends", {{"fields", "id"}}, [=](FacebookSdk::Result const& result) {
        if (!TimeoutHelper::Instance().TimeoutPending(waiting)) return;
        TimeoutHelper::Instance().UnregisterTimeout(waiting);
        callback(result);
    });
}

void FetchFbFriendsIds(std::function<void(std::vector<std::string> const&)> success,
                       std::function<void(std::string const&)> failure, Callback timeout) {
    auto const read = [=](FacebookSdk::Result const& result) {
        if (!result.Error.empty()) return void(SafeInvoke(failure, result.Error));
        auto const ids = ReadFriendIds(result.RawResult);
        ids ? SafeInvoke(success, *ids) : SafeInvoke(failure, "The list of friends can't be read");
    };
    FetchFbFriendsData(read, std::move(timeout));
}

std::string GenerateRandomFacebookId() {
    std::string id;
    do id = NumberText(Torvick::Rand().Next(1000, 35000));
    while (id == AuthProvidersHolder::Facebook().Credential());
    return id;
}

}
