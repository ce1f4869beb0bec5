// What the game asks Facebook beyond the sign-in: pictures, names and friends.
#pragma once
#include "services/social/FacebookManager.h"

namespace FacebookGateway {

using Com::Tarv::Facebook::FacebookManager::OnPicture;

bool LoggedIn();
void UpdateAdvertiserTrackingEnabled();

// Below 1, the size is the settings'.
void FetchFbProfilePicture(std::string const& facebookId, OnPicture callback, int pixelSize = 0);
void FetchFbUserName(std::string const& facebookId,
                     std::function<void(std::string const& firstName, std::string const& lastName)> callback,
                     Callback failure = {});
// The player's own names and e-mail address.
void FetchFbInfo(FacebookSdk::OnResult callback);

// An answer that comes after the time-out is dropped.
void FetchFbFriendsData(FacebookSdk::OnResult callback, Callback timeout);
void FetchFbFriendsIds(std::function<void(std::vector<std::string> const&)> success,
                       std::function<void(std::string const& error)> failure, Callback timeout);

// Never the player's own.
std::string GenerateRandomFacebookId();

}
