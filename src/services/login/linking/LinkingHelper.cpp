#include "services/login/linking/LinkingHelper.h"

#include "services/login/Auth.h"
#include "services/login/AuthStateManager.h"
#include "services/login/CallbackManager.h"
#include "services/login/linking/ConflictResolver.h"
#include "services/login/providers/GuestAuthProvider.h"
#include "services/login/tokens/TokenHelper.h"

namespace Com::Tarv::Pelm {

void LinkingHelper::LinkAccount(IAuthProvider& provider, bool force, OnLinked onComplete) {
    TryLink(provider, force, [&provider, onComplete](LinkStatus status) {
        SafeInvoke(onComplete, status);
        CallbackManager::CallCallbacksWithType(
            status == LinkStatus::SUCCESS ? CallbackType::OnAuthSuccess : CallbackType::OnAuthFailure, &provider);
    });
}

void LinkingHelper::TryLink(IAuthProvider& provider, bool force, OnLinked finish) {
    if (Auth::AuthStatus() != Auth::AuthenticationStatus::Authenticated) return finish(LinkStatus::FAILURE);
    provider.LoginExternal([self = shared_from_this(), &provider, force, finish](LoginExternalStatus status) {
        if (status != LoginExternalStatus::Cancelled && provider.LoggedIn())
            self->SendLinkRequest(provider, force, finish);
        else
            finish(LinkStatus::FAILURE);
    });
}

void LinkingHelper::SendLinkRequest(IAuthProvider& provider, bool force, OnLinked finish) {
    if (provider.Authenticated())
        return finish(AuthStateManager::CredentialFor(provider) == provider.Credential()
                          ? LinkStatus::SUCCESS
                          : LinkStatus::CREDENTIAL_LINKED_TO_ANOTHER_USER);

    auto const success = [&provider, finish, user = TokenHelper::UserId()](std::string const& text) {
        // After a sign-out the credential of the old account must not land with the new one.
        finish(TokenHelper::UserId() == user ? ProcessLinkResponse(text, provider) : LinkStatus::FAILURE);
    };
    // A forced link that is refused too is not resolved again: that would never end.
    auto const conflict = [self = shared_from_this(), &provider, force, finish](LinkResponse const& response) {
        if (response.Status == LinkStatus::CREDENTIAL_LINKED_TO_ANOTHER_USER && self->conflictResolver && !force)
            self->ResolveUserConflict(provider, response.ConflictingUser, finish);
        else
            finish(response.Status);
    };
    provider.LinkRequest(force, success, conflict, [finish](auto const&...) { finish(LinkStatus::FAILURE); });
}

LinkStatus LinkingHelper::ProcessLinkResponse(std::string const& text, IAuthProvider& provider) {
    std::string credential;
    if (&provider == &GuestAuthProvider::Instance())
        credential = GuestLinkResponse::Parse(text).value_or(GuestLinkResponse()).Credential;
    else if (LinkResponse::Parse(text).value_or(LinkResponse()).Result == LinkResponse::LinkResult::LINKED)
        credential = provider.Credential();
    AuthStateManager::AddCredentialStandalone(provider, credential);
    return credential.empty() ? LinkStatus::FAILURE : LinkStatus::SUCCESS;
}

void LinkingHelper::ResolveUserConflict(IAuthProvider& provider, std::string const& conflictingUserId,
                                        OnLinked finish) {
    auto const chosen = [self = shared_from_this(), &provider, finish](std::optional<std::string> const& userId) {
        if (userId == TokenHelper::UserId())
            self->TryLink(provider, true, finish);
        else
            finish(LinkStatus::CREDENTIAL_LINKED_TO_ANOTHER_USER);
    };
    conflictResolver->ChoosePreferredUser(TokenHelper::UserId(), conflictingUserId, chosen);
}

void LinkingHelper::UnlinkAccount(IAuthProvider& provider, IAuthProvider::OnUnlinked onComplete) {
    auto const finish = [&provider, onComplete](UnlinkStatus status) {
        SafeInvoke(onComplete, status);
        CallbackManager::CallCallbacksWithType(
            status == UnlinkStatus::Success ? CallbackType::OnUnlinkSuccess : CallbackType::OnUnlinkFailure, &provider);
    };
    auto const answered = [&provider, finish](JsonResponse const& response) {
        if (response.Status == 409) return finish(UnlinkStatus::CannotUnlinkGuestByExternalUserError);
        if (response.Status != 200) return finish(UnlinkStatus::ServerError);
        AuthStateManager::RemoveCredential(provider);
        finish(UnlinkStatus::Success);
    };
    provider.LoginExternal([&provider, finish, answered](LoginExternalStatus status) {
        if (status != LoginExternalStatus::Success) return finish(UnlinkStatus::CannotLogInWithProviderError);
        provider.UnlinkRequest(answered, [finish](auto const&...) { finish(UnlinkStatus::ServerError); });
    });
}

}
