// What travels on the bus about puzzles whose tiles are offers.
#pragma once
#include "core/flow/EventKey.h"
#include "rewards/GrantedRewards.h"

// The player has both already.
struct BoughtSetLtoTile {
    int Tile = 0;            // its number in the whole set
    GrantedRewards Reward{}; // of the row or picture that it completes
};

namespace EventKeys {
inline constexpr EventKey<BoughtSetLtoTile> SetLtoTileBought{"SetLtoTileBought"};
}
