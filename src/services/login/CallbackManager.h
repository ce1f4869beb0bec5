// How the login library tells the game what has happened. Callbacks run in the order in which they were registered.
#pragma once
#include <functional>
#include <string>

namespace Com::Tarv::Pelm {

class IAuthProvider;

namespace CallbackManager {

enum class CallbackType {
    OnFetchedAuthToken,
    OnRefreshTokenBecameValid,
    OnAvatarUpdate,
    OnAvatarResetToDefault,
    OnAuthSuccess,
    OnAuthFailure,
    OnUnlinkSuccess,
    OnUnlinkFailure,
    OnServerTimeStateChange,
};

// Only the outcomes of a sign-in, a link and an unlink come with a provider.
void RegisterCallback(CallbackType type, std::string identifier, std::function<void(IAuthProvider*)> callback);
// All of that name; false when there was none.
bool UnregisterCallback(CallbackType type, std::string const& identifier);
void UnregisterAllCallbacks();
void CallCallbacksWithType(CallbackType type, IAuthProvider* provider = nullptr);

}

using CallbackManager::CallbackType;

}
