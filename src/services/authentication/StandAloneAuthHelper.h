// Signing in and out while the game runs, from the settings or a prompt: the screen is covered meanwhile, and a message
// tells how it went. It knows the features, and so player/accounts supplies it.
#pragma once
#include "services/authentication/AuthProvidersHolder.h"

struct ConfirmationModalData;

namespace StandAloneAuthHelper {

using Provider = Com::Tarv::Pelm::IAuthProvider;

// Links the provider's account. When the player prefers the game that it already has, this one is reset.
void SignIn(Provider& provider);
void SignOut(Provider& provider);

// Never where Facebook is not available.
bool ShouldShowFBIncentiveModal();
bool HasSeenFBIncentiveModal();
void SetHasSeenFBIncentiveModal(bool value);

// The reward for the first time with Facebook is still to be had.
bool CanEarnFacebookReward();
// Once at least, on any device.
bool HasSignedIntoFacebook();
bool HasSignedIntoNative();
bool HasSignedIntoAppleSignin();
void SetHasSignedIntoFacebook(bool value);
// Whoever came with Facebook in the first place is not offered the reward for it.
void NoteLinkedFacebook();

ConfirmationModalData GetModalDataForSignInStatus(Com::Tarv::Pelm::LinkStatus status);
ConfirmationModalData UnavailableMessage(Provider const& provider);

}
