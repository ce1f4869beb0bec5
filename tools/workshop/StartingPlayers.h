// Players to start as, made through the game's own rules: they sign in as guests, play their days as a SimulatedPlayer,
// start the game again and close whatever greets them in the lobby. A program lives the same days only once.
//
//     new         has not signed in
//     first-day   has signed in and is spared the tutorial, but has not played
//     third-day   has played a dozen matches, and is through the tutorial
//     veteran     has played for three weeks, and has all features open
#pragma once
#include "core/time/DateTime.h"

#include <string>

class Driver;

namespace StartingPlayers {
// So long before the present the player's first start lies.
TimeSpan Age(std::string const& player);
// In the first run of the game.
void Live(std::string const& player, Driver& game);
// In the second one.
void Arrive(Driver& game);
}
