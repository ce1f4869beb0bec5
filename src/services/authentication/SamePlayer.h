// An answer that comes for a player who is gone belongs to nobody, and what was known of him is no use to the next one.
#pragma once
#include "core/Callback.h"
#include "engine/frame/RunState.h"
#include "services/authentication/AuthUserData.h"

// The callback, as long as the same player is signed in. One that nobody gave is skipped.
template <class Function> auto ForSamePlayer(Function given) {
    using Given = decltype(std::function(std::move(given)));
    return [callback = Given(std::move(given)), player = AuthUserData::UserId()]<class... Values>(
               Values && ... values) requires std::is_invocable_v<Given const&, Values...> {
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
