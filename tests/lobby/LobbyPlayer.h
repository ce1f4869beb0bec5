// What the tests of experts, cosmetics and the tutorial do to the player behind the screen's back.
#pragma once
#include "app/Quizora.h"
#include "player/User.h"
#include "rewards/TransactionData.h"
#include "tools/workshop/Driver.h"

namespace LobbyPlayer {

inline std::int64_t Count(std::string const& item) { return Quizora::User->ItemCount(item); }

inline GrantedRewards Give(std::string const& item, std::int64_t amount = 1) {
    TransactionData data("debug_grant");
    return Quizora::User->UnsafeGrant(item, &data, amount, true);
}

inline void SpendAll(std::string const& item) {
    TransactionData const data("debug_grant");
    Quizora::User->Consume(item, &data, Count(item));
}

// Once everything has come to rest.
inline void Photograph(Driver& game, std::string const& name) {
    game.Wait(1);
    game.Picture("build/journeys/" + name + ".png");
}

}
