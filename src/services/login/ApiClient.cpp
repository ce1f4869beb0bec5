/*
 * Builds the requests of the login service and sorts what comes back into typed callbacks. A
 * public method picks a path and a JSON body, then goes through Login, Link or Ask, or straight to
 * AskForText, which hands the request to the base client. On the way back the text is parsed into
 * the answer's type, and a refused link is split into conflicts and other errors. The one client
 * lives in the run state, where Instantiate has to put it before Instance gives anything but null.
 */
#include "services/login/ApiClient.h"

#include "core/collections/JsonPayload.h"
#include "engine/frame/RunState.h"
#include "services/login/ModelFields.h"

namespace Com::Tarv::Pelm {
namespace {

using Tarv::ApiClient::RequestWithData;

HttpRequest Post(std::string const& path, Json const& body = Json::Object()) {
    return RequestWithData("POST", path, body);
}

// What replaces the player's token must not depend on it: it may be too long for a header.
HttpRequest PostWithoutToken(std::string const& path, Json const& body) {
    HttpRequest request = Post(path, body);
    // Sign-ins and token renewals come through here; the other calls keep the headers that
    // RequestWithData gave them.
    request.Headers.Set("Authorization", "");
    return request;
}

// A body with one field: `BodyOf("user_id", "42")` gives {"user_id": "42"}.
Json BodyOf(char const* name, std::string const& value) { return Json::Object().Set(name, value); }

// The request is flattened: "force" stands beside the fields of Auth in the same object, not in an
// object around them.
template <class AuthRequest> Json BodyOf(LinkRequestOf<AuthRequest> const& request) {
    return ToJson(request.Auth).Set("force", request.Force);
}

// Status 0 and empty headers mark a failure that was found while reading the answer, so it can't
// be mistaken for an HTTP status such as 409.
void ReportUnreadable(OnError const& error) { SafeInvoke(error, HttpHeaders(), 0, Tarv::ApiClient::UNREADABLE_ANSWER); }

// Splits the failures of a link in three. A 500 goes to generalError as it came. A 409 whose body
// parses, with a status other than SUCCESS, goes to conflict. A 409 with any other body goes to
// generalError as unreadable, with status 0 and not 409.
OnError LinkErrorCallback(ApiClient::OnConflict conflict, OnError generalError) {
    // The callbacks are captured by value, because the answer may come after the caller's own
    // copies are gone.
    return [=](HttpHeaders const& headers, long statusCode, std::string const& message) {
        if (statusCode != ApiClient::CONFLICT_ERROR_CODE)
            SafeInvoke(generalError, headers, statusCode, message);
        else if (auto const response = LinkResponse::Parse(message);
                 response && response->Status != LinkStatus::SUCCESS)
            SafeInvoke(conflict, *response);
        else
            ReportUnreadable(generalError);
    };
}

// Lets a callback without arguments stand where AskForText and Link expect one that takes the
// answer's text.
ApiClient::OnText IgnoringText(Callback success) {
    return [success = std::move(success)](std::string const&) { SafeInvoke(success); };
}

}

// A second call builds the new client and then destroys the former one, so a pointer from Instance
// must not be kept across it.
void ApiClient::Instantiate(std::unique_ptr<Tarv::ApiClient::IApiConfig> config) {
    RunState<std::unique_ptr<ApiClient>>() = std::make_unique<ApiClient>(std::move(config));
}

// The run state stays the owner. Callers test the pointer for null, as
// Auth::AuthenticateWithProviders does.
ApiClient* ApiClient::Instance() { return RunState<std::unique_ptr<ApiClient>>().get(); }

// The error callback gets the body when there is one, and the client's own error text otherwise.
// LinkErrorCallback depends on this, since it parses the conflict out of the body. A success
// without a body is passed on as empty text.
void ApiClient::AskForText(HttpRequest request, OnText success, OnError error, bool passQueue) {
    auto const hear = [=](HttpResponse const& response) {
        if (response.Succeeded())
            SafeInvoke(success, response.Body.value_or(""));
        else
            SafeInvoke(error, response.Headers, response.Status, response.Body.value_or(response.Error));
    };
    Request(std::move(request), hear, {}, passQueue);
}

// An answer that can't be read is not logged: it may hold a token.
template <class Answer> void ApiClient::Ask(HttpRequest request, On<Answer> success, OnError error, bool passQueue) {
    // A request that succeeded can still end in the error callback here, when its text doesn't
    // parse as Answer. The template is defined in this source file, so a call from another one
    // would not link unless that type is instantiated here.
    auto const read = [=](std::string const& text) {
        if (auto const answer = JsonPayload::Parse<Answer>(text))
            SafeInvoke(success, *answer);
        else
            ReportUnreadable(error);
    };
    // The error callback is handed on as well as captured in `read`. Only one of the two can run,
    // since AskForText calls either success or error.
    AskForText(std::move(request), read, error, passQueue);
}

// Signing in.

void ApiClient::Login(std::string const& provider, Json const& body, OnLogin success, OnError error) {
    // The response is taken as a copy so that it can be decoded in place, and the success callback
    // gets the decoded copy. An answer that parsed can still fail IsValid, which is reported with
    // status 0 and a message of its own.
    auto const check = [=](TarvAuthLoginResponse response) {
        response.DecodeJWT();
        if (response.IsValid())
            SafeInvoke(success, response);
        else
            SafeInvoke(error, HttpHeaders(), 0, COULD_NOT_PARSE_TOKEN);
    };
    // Answer is named here because it can't be deduced from a lambda; the other calls deduce it
    // from their std::function. The provider ends the path, so "guest" posts to /api/login/guest.
    // The last argument lets the sign-in pass the queue.
    Ask<TarvAuthLoginResponse>(PostWithoutToken("/api/login/" + provider, body), check, error, true);
}

void ApiClient::LoginGuest(std::string const& credential, std::string const& userId, OnLogin success, OnError error) {
    Json body = BodyOf("credential", credential);
    // An unknown id leaves the field out instead of sending an empty one.
    if (!userId.empty()) body.Set("user_id", userId);
    Login("guest", body, success, error);
}

void ApiClient::LoginFacebook(FacebookAuthRequest const& request, OnLogin success, OnError error) {
    Login("facebook", ToJson(request), success, error);
}

void ApiClient::LoginGooglePlay(GooglePlayAuthRequest const& request, OnLogin success, OnError error) {
    Login("google_play", ToJson(request), success, error);
}

void ApiClient::LoginGameCenter(GameCenterAuthRequest const& request, OnLogin success, OnError error) {
    Login("game_center", ToJson(request), success, error);
}

void ApiClient::LoginApple(std::string const& identityToken, OnLogin success, OnError error) {
    Login("apple", ToJson(AppleSignInAuthRequest{identityToken}), success, error);
}

void ApiClient::RefreshToken(std::string const& refreshToken, On<TarvAuthRefreshResponse> success, OnError error) {
    // The token travels in the body, while the header is emptied. Unlike a sign-in, this leaves
    // passQueue at false.
    Ask(PostWithoutToken("/api/refresh", BodyOf("refresh_token", refreshToken)), success, error);
}

// Linking.

void ApiClient::Link(std::string const& provider, Json const& body, OnText success, OnConflict conflict,
                     OnError generalError) {
    // The success callback gets the raw text, so no answer to a link can fail for being unreadable
    // once the request has succeeded.
    AskForText(Post("/api/link/" + provider, body), success, LinkErrorCallback(conflict, generalError));
}

void ApiClient::LinkGuest(OnText success, OnConflict conflict, OnError generalError) {
    // No credential is sent from here; the body is an empty object.
    Link("guest", Json::Object(), success, conflict, generalError);
}

void ApiClient::LinkFacebook(FacebookLinkRequest const& request, OnText success, OnConflict conflict,
                             OnError generalError) {
    Link("facebook", BodyOf(request), success, conflict, generalError);
}

void ApiClient::LinkGooglePlay(GooglePlayLinkRequest const& request, OnText success, OnConflict conflict,
                               OnError generalError) {
    Link("google_play", BodyOf(request), success, conflict, generalError);
}

void ApiClient::LinkGameCenter(GameCenterLinkRequest const& request, OnText success, OnConflict conflict,
                               OnError generalError) {
    Link("game_center", BodyOf(request), success, conflict, generalError);
}

void ApiClient::LinkApple(AppleLinkRequest const& request, OnText success, OnConflict conflict, OnError generalError) {
    Link("apple", BodyOf(request), success, conflict, generalError);
}

void ApiClient::LinkSms(Callback success, OnConflict conflict, OnError generalError) {
    Link("sms", Json::Object(), IgnoringText(success), conflict, generalError);
}

void ApiClient::GetLinkedAccountsProviders(On<LinkedAccountsResponse> success, OnConflict conflict,
                                           OnError generalError) {
    // Failures share the sorting of the link calls. An answer that doesn't parse reaches that
    // callback with status 0, so it ends in generalError and never in conflict.
    Ask(RequestWithData("GET", "/api/link/providers"), success, LinkErrorCallback(conflict, generalError));
}

// Unlinking.

void ApiClient::UnlinkGuest(std::string const& credential, OnDone success, OnError error) {
    Ask(Post("/api/unlink/guest", BodyOf("credential", credential)), success, error);
}

void ApiClient::UnlinkFacebook(FacebookAuthRequest const& request, OnDone success, OnError error) {
    // Takes the bare auth request, so no "force" is sent, while the three unlinks below take link
    // requests and send it.
    Ask(Post("/api/unlink/facebook", ToJson(request)), success, error);
}

void ApiClient::UnlinkGooglePlay(GooglePlayLinkRequest const& request, OnDone success, OnError error) {
    Ask(Post("/api/unlink/google_play", BodyOf(request)), success, error);
}

void ApiClient::UnlinkGameCenter(GameCenterLinkRequest const& request, OnDone success, OnError error) {
    Ask(Post("/api/unlink/game_center", BodyOf(request)), success, error);
}

void ApiClient::UnlinkApple(AppleLinkRequest const& request, OnDone success, OnError error) {
    Ask(Post("/api/unlink/apple", BodyOf(request)), success, error);
}

void ApiClient::UnlinkSms(Callback success, OnError error) {
    // Goes round Ask, so any body of a successful answer will do, even an empty one.
    AskForText(Post("/api/unlink/sms"), IgnoringText(success), error);
}

void ApiClient::UnlinkAll(OnDone success, OnError error) { Ask(Post("/api/unlink/all"), success, error); }

// Users.

void ApiClient::CreateUser(std::string const& userId, On<CreateUserResponse> success, OnError error) {
    Ask(Post("/api/users", BodyOf("user_id", userId)), success, error);
}

void ApiClient::UpdateUser(std::string const& name, On<UpdateUserRequest> success, OnError error) {
    // The same type is sent and read back: the answer has to parse as an UpdateUserRequest.
    Ask(Post("/api/users/update", ToJson(UpdateUserRequest{name})), success, error);
}

void ApiClient::CreateUserAvatar(std::string const& imageUrl, OnDone success, OnError error) {
    Ask(Post("/api/avatars", BodyOf("image_url", imageUrl)), success, error);
}

void ApiClient::UpdateUserAvatar(std::string const& imageUrl, OnDone success, OnError error) {
    // Shares its path with CreateUserAvatar; only the method, PUT and not POST, tells the service
    // which is meant.
    Ask(RequestWithData("PUT", "/api/avatars", BodyOf("image_url", imageUrl)), success, error);
}

void ApiClient::SmsInitiateRegistration(SmsInitiateRegistrationRequest const& request, OnDone success, OnError error) {
    Ask(Post("/api/sms/initiateRegistration", ToJson(request)), success, error);
}

void ApiClient::SmsCompleteRegistration(SmsCompleteRegistrationRequest const& request, On<GuestLoginResponse> success,
                                        OnError error) {
    // The answer goes straight to the callback: the decoding and the check that Login makes are
    // not part of this call.
    Ask(Post("/api/sms/completeRegistration", ToJson(request)), success, error);
}

void ApiClient::GetFacebookIdentityMapping(std::vector<std::int64_t> const& facebookIds,
                                           On<FacebookIdMappingResponse> success, OnError error) {
    // The ids go together under one name, so one request asks about the whole list.
    Json const query = Json::Object().Set("facebookIds", ToJson(facebookIds));
    Ask(RequestWithData("GET", "/api/facebook/identityMapping", query), success, error);
}

}
