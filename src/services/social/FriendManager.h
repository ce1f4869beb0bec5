// The player's friends who play too, found through Facebook. The list is fetched once, until `Reset`.
#pragma once
#include "core/Callback.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct Sprite;

namespace FriendManager {

inline constexpr char const* FACEBOOK = "facebook";

struct SocialFriend {
    std::string Id; // in the game
    std::map<std::string, std::string> SocialServiceCredentials;
    // These two arrive when they arrive.
    std::string DisplayName;
    std::shared_ptr<Sprite const> DisplayAvatar;
};

void LoadFacebookFriendsIfAvailable(Callback success, Callback failure = {}, Callback timeout = {});
// Asks the login service which of them play. It completes also when that fails.
void AddFriendsFromService(std::string const& service, std::vector<std::string> const& serviceIds, Callback onComplete);
void Reset();

// Without a service, all of them.
std::vector<std::shared_ptr<SocialFriend const>> GetFriends(std::optional<std::string> const& service = std::nullopt);
int GetFriendCount(std::string const& service);
std::vector<std::string> GetFriendIds(std::string const& service);

}
