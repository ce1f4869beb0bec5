// An answer that comes for a player who is gone belongs to nobody, and what was known of him is no use to the next one.
#pragma once
#include "core/Callback.h"
#include "engine/frame/RunState.h"
#include "services/authentication/AuthUserData.h"

namespace LeaguesHelper {

// The callback, as long as the same player is signed in.
template <class... Values> std::function<void(Values...)> ForSamePlayer(std::function<void(Values...)> callback) {
    return [callback = std::move(callback), player = AuthUserData::UserId()](Values... values) {
        if (player == AuthUserData::UserId()) SafeInvoke(callback, std::forward<Values>(values)...);
    };
}

// Like RunState, but each player finds it new.
template <class T> T& StateOfPlayer() {
    struct Kept {
        std::string Of; // the user id
        T State;
    };
    auto& kept = RunState<Kept>();
    if (kept.Of != AuthUserData::UserId()) kept = {.Of = AuthUserData::UserId()};
    return kept.State;
}

}
