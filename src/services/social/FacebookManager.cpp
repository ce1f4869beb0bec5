#include "services/social/FacebookManager.h"

#include "core/Torvick.h"
#include "core/collections/JsonPayload.h"
#include "core/numbers/Numbers.h"
#include "core/texts/StringExtensions.h"

template <> struct Describe<Com::Tarv::Facebook::FacebookManager::FullName> {
    using FullName = Com::Tarv::Facebook::FacebookManager::FullName;
    static constexpr FieldList fields{Field{"first_name", &FullName::First}, Field{"last_name", &FullName::Last}};
};

namespace Com::Tarv::Facebook::FacebookManager {

static constexpr int defaultPicturePixels = 240;

static std::optional<std::string> PlayersToken() {
    auto const token = FacebookSdk::Get().CurrentAccessToken();
    return token ? std::optional(token->TokenString) : std::nullopt;
}

void LogIn(std::vector<std::string> const& permissions, FacebookSdk::OnResult callback) {
    FacebookSdk::Get().LogInWithReadPermissions(
        permissions.empty() ? DEFAULT_REQUIRED_FACEBOOK_PERMISSIONS : permissions, std::move(callback));
}

void SetAdvertiserTrackingEnabled(bool enabled) { FacebookSdk::Get().SetAdvertiserTrackingEnabled(enabled); }

bool ValidateFacebookProfileFetchingPermissions(std::string const& facebookId) {
    return !facebookId.empty() && FacebookSdk::Get().IsInitialized();
}

void FetchFbName(std::string const& facebookId, OnGraphResult callback, Callback failure) {
    if (!ValidateFacebookProfileFetchingPermissions(facebookId)) return void(SafeInvoke(failure));
    RequestName(facebookId, PlayersToken(), std::move(callback));
}

void FetchFbProfilePicture(std::string const& facebookId, OnPicture callback, int pixelSize) {
    if (!ValidateFacebookProfileFetchingPermissions(facebookId)) return callback(nullptr);
    RequestPicture(facebookId, pixelSize < 1 ? defaultPicturePixels : pixelSize, PlayersToken(), std::move(callback));
}

void RequestName(std::string const& facebookId, std::optional<std::string> const& accessToken, OnGraphResult callback) {
    FacebookSdk::Parameters parameters{{"fields", "name,first_name,last_name"}};
    if (accessToken) parameters["access_token"] = *accessToken;
    FacebookSdk::Get().GraphGet(facebookId, parameters, [callback](FacebookSdk::Result const& result) {
        callback(result.Succeeded() ? &result : nullptr);
    });
}

void RequestPicture(std::string const& facebookId, int pixelSize, std::optional<std::string> const& accessToken,
                    OnPicture callback) {
    FacebookSdk::Parameters parameters{
        {"type", "square"}, {"width", NumberText(pixelSize)}, {"height", NumberText(pixelSize)}};
    if (accessToken) parameters["access_token"] = *accessToken;
    FacebookSdk::Get().GraphGet(facebookId + "/picture", parameters, [callback](FacebookSdk::Result const& result) {
        callback(result.Succeeded() && Torvick::TextureIsValid(result.Picture.get()) ? result.Picture : nullptr);
    });
}

std::optional<FullName> ReadName(FacebookSdk::Result const* result) {
    if (!result || !result->Succeeded()) return std::nullopt;
    return JsonPayload::Parse<FullName>(result->RawResult);
}

std::optional<std::string> ExtractNameFromGraphResult(FacebookSdk::Result const* result) {
    auto const name = ReadName(result);
    if (!name) return std::nullopt;
    return Com::Tarv::Utilities::TextFormatter::FirstNameLastInitial(name->First, name->Last);
}

}
