// What the player's data remembers of his ways to sign in.
#pragma once
#include "data/local/UserDataStore.h"

namespace StandAloneAuthHelper {

inline constexpr char const* SIGNED_INTO_FACEBOOK = "signed_into_facebook";

// Once at least; the reward for it is paid once.
inline bool HasSignedIntoFacebook() { return UserDataStore::GetBool(SIGNED_INTO_FACEBOOK, false); }
inline void SetHasSignedIntoFacebook(bool value) { UserDataStore::Set(SIGNED_INTO_FACEBOOK, value); }

}
