/*
 * Registers callbacks with the login library that raise the game's own events. Most come from two
 * small factories, one for events without a value and one for events that carry the provider.
 * RegisterCallbacks has to run before the library reports something, or that report raises no
 * event here.
 */
#include "services/authentication/QzoAuthCallbackTranslator.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "services/login/CallbackManager.h"
#include "services/login/ServerTimeAdjusterWithCallbacks.h"
#include "services/login/providers/IAuthProvider.h"

void QzoAuthCallbackTranslator::RegisterCallbacks() {
    using namespace Com::Tarv::Pelm;
    using namespace UtilitiesEventKeys;
    using CallbackManager::RegisterCallback;
    // The key is captured by value because the callbacks outlive this function.
    auto const raise = [](EventKey<> key) { return [key](IAuthProvider*) { EventManager::Trigger(key); }; };
    // Listeners get shared ownership, so the provider must be non-null and already held by a
    // shared_ptr.
    auto const raiseWithProvider = [](EventKey<Provider> key) {
        return [key](IAuthProvider* provider) { EventManager::Trigger(key, provider->shared_from_this()); };
    };
    RegisterCallback(CallbackType::OnAuthSuccess, "AuthSuccess", raiseWithProvider(AuthSuccess));
    RegisterCallback(CallbackType::OnAuthFailure, "AuthFailure", raiseWithProvider(AuthFail));
    // A successful sign-in raises both AuthSuccess and AuthUpdate, each under its own name.
    RegisterCallback(CallbackType::OnAuthSuccess, "AuthUpdate", raise(AuthUpdate));
    RegisterCallback(CallbackType::OnUnlinkSuccess, "AuthUpdate", raise(AuthUpdate));
    RegisterCallback(CallbackType::OnUnlinkSuccess, "UnlinkSuccess", raiseWithProvider(UnlinkSuccess));
    RegisterCallback(CallbackType::OnUnlinkFailure, "UnlinkFailure", raiseWithProvider(UnlinkFail));
    RegisterCallback(CallbackType::OnRefreshTokenBecameValid, "RefreshTokenBecomeValid", raise(AuthTokenRepaired));
    RegisterCallback(CallbackType::OnAvatarUpdate, "AvatarUpdate", raise(AvatarUpdate));
    RegisterCallback(CallbackType::OnAvatarResetToDefault, "AvatarReset", raise(EventKeys::AvatarReset));
    // The delta is read when the report comes, not at registration.
    RegisterCallback(CallbackType::OnServerTimeStateChange, "ServerTimeStateChange", [](IAuthProvider*) {
        EventManager::Trigger(ServerTimeStateChange, ServerTimeAdjusterWithCallbacks::LastAdjustmentDelta());
    });
}
