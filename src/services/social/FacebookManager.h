// Facebook as the login library uses it: the login, and a name or a picture fetched with the player's own token.
#pragma once
#include "services/social/platforms/FacebookSdk.h"

namespace Com::Tarv::Facebook::FacebookManager {

// None after an error, or when it was cancelled.
using OnGraphResult = std::function<void(FacebookSdk::Result const*)>;
// None unless it is a usable portrait.
using OnPicture = std::function<void(std::shared_ptr<Texture const> const&)>;

inline std::vector<std::string> const DEFAULT_REQUIRED_FACEBOOK_PERMISSIONS{"public_profile", "email", "user_friends"};

void LogIn(std::vector<std::string> const& permissions, FacebookSdk::OnResult callback);
void SetAdvertiserTrackingEnabled(bool enabled);

bool ValidateFacebookProfileFetchingPermissions(std::string const& facebookId);
void FetchFbName(std::string const& facebookId, OnGraphResult callback, Callback failure = {});
void FetchFbProfilePicture(std::string const& facebookId, OnPicture callback, int pixelSize);

// The two requests themselves. Without an access token the kit uses the player's.
void RequestName(std::string const& facebookId, std::optional<std::string> const& accessToken, OnGraphResult callback);
void RequestPicture(std::string const& facebookId, int pixelSize, std::optional<std::string> const& accessToken,
                    OnPicture callback);

struct FullName {
    std::string First;
    std::string Last;
};
std::optional<FullName> ReadName(FacebookSdk::Result const* result);
// "Ada L"
std::optional<std::string> ExtractNameFromGraphResult(FacebookSdk::Result const* result);

}
