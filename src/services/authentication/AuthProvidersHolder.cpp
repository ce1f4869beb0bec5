/*
 * Hands out the login library's provider singletons by name, as a list or by enum value. The
 * accessors return references to shared instances, so a provider can be recognised by its address,
 * as QzoAuthService does with Apple.
 */
#include "services/authentication/AuthProvidersHolder.h"

#include "core/Failures.h"
#include "services/login/providers/FacebookAuthProvider.h"
#include "services/login/providers/GameCenterAuthProvider.h"
#include "services/login/providers/GooglePlayAuthProvider.h"
#include "services/login/providers/GuestAuthProvider.h"
#include "services/login/providers/SignInWithAppleAuthProvider.h"

namespace AuthProvidersHolder {

using namespace Com::Tarv::Pelm;

Provider& Guest() { return GuestAuthProvider::Instance(); }
Provider& Facebook() { return FacebookAuthProvider::Instance(); }
Provider& Apple() { return SignInWithAppleAuthProvider::Instance(); }
Provider& Native() { return GooglePlayAuthProvider::Instance(); }

// The list is built anew at each call and does not own what it points to.
std::vector<Provider*> AuthProviders() {
    return {&Facebook(), &Guest(), &GameCenterAuthProvider::Instance(), &Native(), &Apple()};
}

Provider& GetAuthProviderWithType(AuthProviderType authProviderType) {
    switch (authProviderType) {
    case AuthProviderType::Guest: return Guest();
    case AuthProviderType::Facebook: return Facebook();
    case AuthProviderType::GameCenter: return GameCenterAuthProvider::Instance();
    case AuthProviderType::GooglePlay: return Native();
    case AuthProviderType::Apple: return Apple();
    }
    // Reached only by a number cast to the enum that names none of its values.
    throw OutOfRange("authProviderType");
}

}
