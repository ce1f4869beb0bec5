// An answer that comes for a player who is gone belongs to nobody.
#pragma once
#include "core/Callback.h"
#include "services/authentication/AuthUserData.h"

namespace LeaguesHelper {

// The callback, as long as the same player is signed in.
template <class... Values> std::function<void(Values...)> ForSamePlayer(std::function<void(Values...)> callback) {
    return [callback = std::move(callback), player = AuthUserData::UserId()](Values... values) {
        if (player == AuthUserData::UserId()) SafeInvoke(callback, std::forward<Values>(values)...);
    };
}

}
