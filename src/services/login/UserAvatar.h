// The player's picture, kept on disk so that it is there without a network.
#pragma once
#include "services/login/Models.h"

#include <memory>

class Texture;
struct Sprite;

namespace Com::Tarv::Pelm::UserAvatar {

inline constexpr char const* AVATAR_PATH = "user_avatar.png";

// The default one stands in for a file that is missing, broken or ignored.
std::shared_ptr<Sprite const> Avatar();
std::shared_ptr<Sprite const> DefaultAvatar();
void SetDefaultAvatar(std::shared_ptr<Sprite const> picture);

// One that is too small or too plain to be a portrait changes nothing.
void WriteUserAvatarToDisk(Texture const* texture);
// Until the next one is written.
void IgnoreSavedAvatar();
// For another player on this device.
void DeleteSavedAvatar();

void UpdatePelmAvatar(std::string const& url, std::function<void(JsonResponse const&)> success, OnError error);

}
