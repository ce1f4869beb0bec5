// The JSON form of the login service's requests and answers.
#pragma once
#include "engine/values/JsonRecords.h"
#include "services/login/Models.h"

// Ties the members of the login models to their JSON keys, and the values of their enums to texts.
// A Describe specialization lists the fields of one struct and a Names specialization the texts of
// one enum, so that the JSON code can find them by type and the structs stay free of them. Field
// spells a key out, while Member is given only the member, so its key has to come from there.
// Renaming a member therefore leaves a Field key as it is but can change a Member key.
template <> struct Describe<Com::Tarv::Pelm::FacebookAuthRequest> {
    using Self = Com::Tarv::Pelm::FacebookAuthRequest;
    static constexpr FieldList fields{Member<&Self::AccessToken>, Member<&Self::FacebookId>};
};

template <> struct Describe<Com::Tarv::Pelm::GooglePlayAuthRequest> {
    using Self = Com::Tarv::Pelm::GooglePlayAuthRequest;
    static constexpr FieldList fields{Member<&Self::AuthCode>, Member<&Self::UserName>};
};

template <> struct Describe<Com::Tarv::Pelm::GameCenterAuthRequest> {
    using Self = Com::Tarv::Pelm::GameCenterAuthRequest;
    // The key userName is spelled out here, while the Google Play request leaves its UserName to
    // Member, so don't take it for granted that the two keys are the same.
    static constexpr FieldList fields{
        Field{"bundleId", &Self::BundleId}, Field{"publicKeyUrl", &Self::PublicKeyUrl}, Member<&Self::Salt>,
        Member<&Self::Signature>,           Field{"thirdPartyId", &Self::ThirdPartyId}, Member<&Self::Timestamp>,
        Field{"userName", &Self::UserName}};
};

template <> struct Describe<Com::Tarv::Pelm::AppleSignInAuthRequest> {
    static constexpr FieldList fields{Member<&Com::Tarv::Pelm::AppleSignInAuthRequest::IdentityToken>};
};

template <> struct Describe<Com::Tarv::Pelm::SmsInitiateRegistrationRequest> {
    using Self = Com::Tarv::Pelm::SmsInitiateRegistrationRequest;
    static constexpr FieldList fields{Field{"hasBeenValidated", &Self::HasBeenValidated},
                                      Field{"identityProviderId", &Self::IdentityProviderId}};
};

template <> struct Describe<Com::Tarv::Pelm::SmsCompleteRegistrationRequest> {
    using Self = Com::Tarv::Pelm::SmsCompleteRegistrationRequest;
    // Two of the keys are those of the first SMS request, with the code added; a change to them
    // belongs in both lists.
    static constexpr FieldList fields{Field{"authCode", &Self::AuthCode},
                                      Field{"hasBeenValidated", &Self::HasBeenValidated},
                                      Field{"identityProviderId", &Self::IdentityProviderId}};
};

template <> struct Describe<Com::Tarv::Pelm::UpdateUserRequest> {
    static constexpr FieldList fields{Member<&Com::Tarv::Pelm::UpdateUserRequest::Name>};
};

template <> struct Describe<Com::Tarv::Pelm::TarvDecodedJWT> {
    using Self = Com::Tarv::Pelm::TarvDecodedJWT;
    // The short keys are registered claims of a JWT: the subject, the time of issue and the time
    // of expiry, both times in seconds.
    static constexpr FieldList fields{Member<&Self::Iss>, Field{"sub", &Self::UserId}, Field{"iat", &Self::IssueTime},
                                      Field{"exp", &Self::ExpirationTime}};
};

template <> struct Describe<Com::Tarv::Pelm::TarvAuthResponse> {
    using Self = Com::Tarv::Pelm::TarvAuthResponse;
    // DecodedJWT is left out because it is no part of the answer: DecodeJWT fills it from
    // AccessToken afterwards.
    static constexpr FieldList fields{Member<&Self::AccessToken>, Member<&Self::Timestamp>};
};

template <> struct Describe<Com::Tarv::Pelm::TarvAuthLoginResponse> {
    using Self = Com::Tarv::Pelm::TarvAuthLoginResponse;
    using Base = Com::Tarv::Pelm::TarvAuthResponse;
    // Only the members that the login answer adds; AccessToken and Timestamp are described once,
    // with the Base.
    static constexpr FieldList fields{Member<&Self::RefreshToken>, Member<&Self::Credential>};
};

template <> struct Describe<Com::Tarv::Pelm::GuestLoginResponse> {
    using Self = Com::Tarv::Pelm::GuestLoginResponse;
    // This struct has no base, so it lists all its members itself. Its Timestamp is a plain text
    // and not a Json value.
    static constexpr FieldList fields{Member<&Self::AccessToken>, Member<&Self::Credential>,
                                      Member<&Self::RefreshToken>, Member<&Self::Timestamp>,
                                      Field{"userCreationDateTime", &Self::UserCreationDateTime}};
};

template <> struct Describe<Com::Tarv::Pelm::JsonResponse> {
    using Self = Com::Tarv::Pelm::JsonResponse;
    static constexpr FieldList fields{Member<&Self::Message>, Member<&Self::Status>, Member<&Self::Timestamp>};
};

template <> struct Names<Com::Tarv::Pelm::LinkStatus> {
    using Status = Com::Tarv::Pelm::LinkStatus;
    // The texts are what counts in the JSON, so an enumerator may be renamed but its text may not.
    // A new one needs an entry here to have a text.
    static constexpr std::pair<Status, std::string_view> entries[]{
        {Status::CREDENTIAL_LINKED_TO_ANOTHER_USER, "CREDENTIAL_LINKED_TO_ANOTHER_USER"},
        {Status::USER_LINKED_TO_ANOTHER_CREDENTIAL, "USER_LINKED_TO_ANOTHER_CREDENTIAL"},
        {Status::INVALID_USER, "INVALID_USER"},
        {Status::FAILURE, "FAILURE"},
        {Status::SUCCESS, "SUCCESS"},
    };
};

// Stands before the description of LinkResponse, since a specialization has to be declared before
// its first use.
template <> struct Names<Com::Tarv::Pelm::LinkResponse::LinkResult> {
    using Result = Com::Tarv::Pelm::LinkResponse::LinkResult;
    static constexpr std::pair<Result, std::string_view> entries[]{{Result::NOT_LINKED, "NOT_LINKED"},
                                                                   {Result::LINKED, "LINKED"}};
};

template <> struct Describe<Com::Tarv::Pelm::LinkResponse> {
    using Self = Com::Tarv::Pelm::LinkResponse;
    // The key for Status is reason, not status. A LinkResponse that nothing has filled says
    // FAILURE and NOT_LINKED.
    static constexpr FieldList fields{Field{"conflictingUser", &Self::ConflictingUser}, Field{"reason", &Self::Status},
                                      Member<&Self::Result>};
};

template <> struct Describe<Com::Tarv::Pelm::GuestLinkResponse> {
    // CreateUserResponse is the same type under another name, so a change here reaches it too.
    static constexpr FieldList fields{Member<&Com::Tarv::Pelm::GuestLinkResponse::Credential>};
};

template <> struct Names<Com::Tarv::Pelm::LinkedAccountsResponse::Provider> {
    using Provider = Com::Tarv::Pelm::LinkedAccountsResponse::Provider;
    static constexpr std::pair<Provider, std::string_view> entries[]{{Provider::FACEBOOK, "FACEBOOK"},
                                                                     {Provider::GOOGLE_PLAY, "GOOGLE_PLAY"},
                                                                     {Provider::GAME_CENTER, "GAME_CENTER"},
                                                                     {Provider::GUEST, "GUEST"},
                                                                     {Provider::SMS, "SMS"}};
};

template <> struct Describe<Com::Tarv::Pelm::LinkedAccountsResponse> {
    static constexpr FieldList fields{Member<&Com::Tarv::Pelm::LinkedAccountsResponse::Providers>};
};

template <> struct Describe<Com::Tarv::Pelm::FacebookIdMappingResponse> {
    static constexpr FieldList fields{Member<&Com::Tarv::Pelm::FacebookIdMappingResponse::Mappings>};
};
