/*
 * Loads the player's picture from disk when it is first asked for, keeps it in the run state and
 * tells the listeners when it changes. The cached sprite and fileUnavailable work together: Avatar
 * reads the file only while there is no sprite and the flag is down. Code that replaces or hides
 * the file has to set both before it calls the listeners, who may ask for Avatar at once.
 */
#include "services/login/UserAvatar.h"

#include "core/Torvick.h"
#include "engine/frame/Guard.h"
#include "engine/frame/RunState.h"
#include "engine/graphics/Texture.h"
#include "engine/services/DataFolder.h"
#include "engine/services/SafeFile.h"
#include "services/login/ApiClient.h"
#include "services/login/CallbackManager.h"

namespace Com::Tarv::Pelm::UserAvatar {
namespace {

struct Pictures {
    std::shared_ptr<Sprite const> avatar;
    std::shared_ptr<Sprite const> defaultAvatar;
    bool fileUnavailable = false;
};
Pictures& Kept() { return RunState<Pictures>(); }

std::shared_ptr<Sprite const> GetUserAvatarFromDisk() {
    auto const file = DataFolder::Place(AVATAR_PATH);
    auto const texture = std::filesystem::exists(file) ? Texture::FromFile(file) : nullptr;
    // Remembering a failure spares later Avatar calls another look at the disk.
    Kept().fileUnavailable = !Torvick::TextureIsValid(texture.get());
    return Kept().fileUnavailable ? nullptr : Torvick::SpriteFromTexture2D(texture);
}

}

std::shared_ptr<Sprite const> Avatar() {
    if (!Kept().avatar && !Kept().fileUnavailable) Kept().avatar = GetUserAvatarFromDisk();
    return Kept().avatar ? Kept().avatar : DefaultAvatar();
}

std::shared_ptr<Sprite const> DefaultAvatar() { return Kept().defaultAvatar; }

void SetDefaultAvatar(std::shared_ptr<Sprite const> picture) { Kept().defaultAvatar = std::move(picture); }

void WriteUserAvatarToDisk(Texture const* texture) {
    if (!Torvick::TextureIsValid(texture)) return;
    auto const png = texture->ToPng();
    auto const write = [&] { SafeFile::Write(DataFolder::Place(AVATAR_PATH), std::string(png.begin(), png.end())); };
    // After a failed write the old picture stays and no listener is called.
    if (!Guard("saving the player's picture", write)) return;
    Kept().fileUnavailable = false;
    // Makes the next Avatar call read the new file.
    Kept().avatar = nullptr;
    CallbackManager::CallCallbacksWithType(CallbackType::OnAvatarUpdate);
}

void IgnoreSavedAvatar() {
    Kept().fileUnavailable = true;
    Kept().avatar = nullptr;
    CallbackManager::CallCallbacksWithType(CallbackType::OnAvatarResetToDefault);
}

void DeleteSavedAvatar() {
    std::error_code absent;
    // With an error code given, a missing file doesn't throw.
    std::filesystem::remove(DataFolder::Place(AVATAR_PATH), absent);
    IgnoreSavedAvatar();
}

void UpdatePelmAvatar(std::string const& url, std::function<void(JsonResponse const&)> success, OnError error) {
    if (ApiClient::Instance()) ApiClient::Instance()->CreateUserAvatar(url, success, error);
}

}
