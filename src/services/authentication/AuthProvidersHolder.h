// The ways to sign in that the game knows.
#pragma once
#include "services/login/providers/IAuthProvider.h"

namespace AuthProvidersHolder {

using Provider = Com::Tarv::Pelm::IAuthProvider;
enum class AuthProviderType { Guest, Facebook, GameCenter, GooglePlay, Apple };

Provider& Guest();
Provider& Facebook();
Provider& Apple();
// The games service of this platform.
Provider& Native();

std::vector<Provider*> AuthProviders();
Provider& GetAuthProviderWithType(AuthProviderType authProviderType);

}
