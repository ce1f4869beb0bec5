// What the game and the login service say to each other.
#pragma once
#include "engine/services/Http.h"
#include "engine/values/Json.h"

#include <map>

namespace Com::Tarv::Pelm {

// Status 0: no answer came, or none that could be read.
using OnError = std::function<void(HttpHeaders const& headers, long statusCode, std::string const& message)>;

// How a provider's own sign-in ended.
enum class LoginExternalStatus { Cancelled, Failure, Success };

enum class UnlinkStatus {
    NotAuthenticatedError,
    CannotLogInWithProviderError,
    ServerError,
    NotUnlinkableError,
    CannotUnlinkGuestByExternalUserError,
    Success,
};

// Requests.

struct FacebookAuthRequest {
    std::string AccessToken;
    std::int64_t FacebookId = 0;
};
struct GooglePlayAuthRequest {
    std::string AuthCode;
    std::string UserName;
};
struct GameCenterAuthRequest {
    std::string BundleId;
    std::string PublicKeyUrl;
    std::string Salt;
    std::string Signature;
    std::string ThirdPartyId;
    std::int64_t Timestamp = 0;
    std::string UserName;
};
struct AppleSignInAuthRequest {
    std::string IdentityToken;
};

// With `Force` the credential is taken away from the account that has it.
template <class AuthRequest> struct LinkRequestOf {
    AuthRequest Auth;
    bool Force = false;
};
using FacebookLinkRequest = LinkRequestOf<FacebookAuthRequest>;
using GooglePlayLinkRequest = LinkRequestOf<GooglePlayAuthRequest>;
using GameCenterLinkRequest = LinkRequestOf<GameCenterAuthRequest>;
using AppleLinkRequest = LinkRequestOf<AppleSignInAuthRequest>;

struct SmsInitiateRegistrationRequest {
    bool HasBeenValidated = false;
    std::string IdentityProviderId;
};
struct SmsCompleteRegistrationRequest {
    std::string AuthCode;
    bool HasBeenValidated = false;
    std::string IdentityProviderId;
};
struct UpdateUserRequest {
    std::string Name;
};

// Answers.

struct TarvDecodedJWT {
    std::string Iss;
    std::string UserId;
    // Seconds since 1970.
    std::int64_t IssueTime = 0;
    std::int64_t ExpirationTime = 0;
};

struct TarvAuthResponse {
    std::string AccessToken;
    Json Timestamp; // the server's time in milliseconds, as a text
    std::optional<TarvDecodedJWT> DecodedJWT;

    // Reads what the access token says. Its signature is for the services to check.
    void DecodeJWT();
    bool IsValid() const;

    std::optional<std::int64_t> GetTimestampMilliseconds() const;
    // The token's issue time stands in for a timestamp that is no time.
    std::int64_t GetServerTimeMilliSeconds() const;
    std::int64_t GetIssueTimeSeconds() const { return DecodedJWT ? DecodedJWT->IssueTime : 0; }
    std::int64_t GetExpirationTime() const { return DecodedJWT ? DecodedJWT->ExpirationTime : 0; }
    std::string GetUserID() const { return DecodedJWT ? DecodedJWT->UserId : ""; }
};
using TarvAuthRefreshResponse = TarvAuthResponse;

struct TarvAuthLoginResponse : TarvAuthResponse {
    std::string RefreshToken;
    std::string Credential;

    bool IsValid() const { return TarvAuthResponse::IsValid() && !RefreshToken.empty(); }
};

struct GuestLoginResponse {
    std::string AccessToken;
    std::string Credential;
    std::string RefreshToken;
    std::string Timestamp;
    int UserCreationDateTime = 0;
};

struct JsonResponse {
    std::string Message;
    int Status = 0;
    int Timestamp = 0;
};

struct LinkResponse {
    enum class LinkStatus {
        CREDENTIAL_LINKED_TO_ANOTHER_USER,
        USER_LINKED_TO_ANOTHER_CREDENTIAL,
        INVALID_USER,
        FAILURE,
        SUCCESS,
    };
    enum class LinkResult { NOT_LINKED, LINKED };

    static std::optional<LinkResponse> Parse(std::string_view text);

    std::string ConflictingUser;
    LinkStatus Status = LinkStatus::FAILURE;
    LinkResult Result = LinkResult::NOT_LINKED;
};
using LinkStatus = LinkResponse::LinkStatus;

struct GuestLinkResponse {
    static std::optional<GuestLinkResponse> Parse(std::string_view text);

    std::string Credential;
};
using CreateUserResponse = GuestLinkResponse;

struct LinkedAccountsResponse {
    enum class Provider { FACEBOOK, GOOGLE_PLAY, GAME_CENTER, GUEST, SMS };
    std::vector<Provider> Providers;
};

struct FacebookIdMappingResponse {
    std::map<std::string, std::string> Mappings; // players by their Facebook id
};

}
