// Signing in and out while the game runs, from the settings or a prompt: the screen is covered meanwhile, and a message
// tells how it went.
#pragma once
#include "data/local/UserDataStore.h"
#include "services/authentication/AuthProvidersHolder.h"

struct ConfirmationModalData;

namespace StandAloneAuthHelper {

using Provider = Com::Tarv::Pelm::IAuthProvider;

inline constexpr char const* SIGNED_INTO_FACEBOOK = "signed_into_facebook";

// Once at least; the reward for it is paid once.
inline bool HasSignedIntoFacebook() { return UserDataStore::GetBool(SIGNED_INTO_FACEBOOK, false); }
inline void SetHasSignedIntoFacebook(bool value) { UserDataStore::Set(SIGNED_INTO_FACEBOOK, value); }
// Whoever came with Facebook in the first place is not offered the reward.
inline void NoteLinkedFacebook() {
    SetHasSignedIntoFacebook(HasSignedIntoFacebook() || AuthProvidersHolder::Facebook().Authenticated());
}

ConfirmationModalData UnavailableMessage(Provider const& provider);

}
