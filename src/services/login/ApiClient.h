// The calls of the login service. Each ends in exactly one of its callbacks, and none is tried twice.
#pragma once
#include "core/web/ApiClient.h"
#include "services/login/Models.h"

namespace Com::Tarv::Pelm {

class ApiClient : public Tarv::ApiClient::ApiClient {
public:
    template <class Answer> using On = std::function<void(Answer const&)>;
    using OnLogin = On<TarvAuthLoginResponse>;
    using OnText = On<std::string>;
    using OnConflict = On<LinkResponse>;
    using OnDone = On<JsonResponse>;

    static constexpr long CONFLICT_ERROR_CODE = 409;
    static constexpr char const* COULD_NOT_PARSE_TOKEN = "Could not parse login response token!";

    using Tarv::ApiClient::ApiClient::ApiClient;
    static void Instantiate(std::unique_ptr<Tarv::ApiClient::IApiConfig> config);
    // None until the login library has loaded.
    static ApiClient* Instance();

    // These five pass the request queue, which may be waiting for them. An empty credential makes a new guest.
    // A service that has lost its list of users takes the guest in under the id that he had.
    void LoginGuest(std::string const& credential, std::string const& userId, OnLogin success, OnError error);
    void LoginFacebook(FacebookAuthRequest const& request, OnLogin success, OnError error);
    void LoginGooglePlay(GooglePlayAuthRequest const& request, OnLogin success, OnError error);
    void LoginGameCenter(GameCenterAuthRequest const& request, OnLogin success, OnError error);
    void LoginApple(std::string const& identityToken, OnLogin success, OnError error);
    void RefreshToken(std::string const& refreshToken, On<TarvAuthRefreshResponse> success, OnError error);

    // A conflict: the credential belongs to another account, or the account has another credential of that kind.
    void LinkGuest(OnText success, OnConflict conflict, OnError generalError);
    void LinkFacebook(FacebookLinkRequest const& request, OnText success, OnConflict conflict, OnError generalError);
    void LinkGooglePlay(GooglePlayLinkRequest const& request, OnText success, OnConflict conflict,
                        OnError generalError);
    void LinkGameCenter(GameCenterLinkRequest const& request, OnText success, OnConflict conflict,
                        OnError generalError);
    void LinkApple(AppleLinkRequest const& request, OnText success, OnConflict conflict, OnError generalError);
    void LinkSms(Callback success, OnConflict conflict, OnError generalError);
    void GetLinkedAccountsProviders(On<LinkedAccountsResponse> success, OnConflict conflict, OnError generalError);

    void UnlinkGuest(std::string const& credential, OnDone success, OnError error);
    void UnlinkFacebook(FacebookAuthRequest const& request, OnDone success, OnError error);
    void UnlinkGooglePlay(GooglePlayLinkRequest const& request, OnDone success, OnError error);
    void UnlinkGameCenter(GameCenterLinkRequest const& request, OnDone success, OnError error);
    void UnlinkApple(AppleLinkRequest const& request, OnDone success, OnError error);
    void UnlinkSms(Callback success, OnError error);
    void UnlinkAll(OnDone success, OnError error);

    void CreateUser(std::string const& userId, On<CreateUserResponse> success, OnError error);
    void UpdateUser(std::string const& name, On<UpdateUserRequest> success, OnError error);
    void CreateUserAvatar(std::string const& imageUrl, OnDone success, OnError error);
    void UpdateUserAvatar(std::string const& imageUrl, OnDone success, OnError error);
    void SmsInitiateRegistration(SmsInitiateRegistrationRequest const& request, OnDone success, OnError error);
    void SmsCompleteRegistration(SmsCompleteRegistrationRequest const& request, On<GuestLoginResponse> success,
                                 OnError error);
    void GetFacebookIdentityMapping(std::vector<std::int64_t> const& facebookIds, On<FacebookIdMappingResponse> success,
                                    OnError error);

private:
    void Login(std::string const& provider, Json const& body, OnLogin success, OnError error);
    void Link(std::string const& provider, Json const& body, OnText success, OnConflict conflict, OnError generalError);
    template <class Answer> void Ask(HttpRequest request, On<Answer> success, OnError error, bool passQueue = false);
    void AskForText(HttpRequest request, OnText success, OnError error, bool passQueue = false);
};

}
