// Players to start as, made through the game's own rules.
#pragma once
#include <string>

class Driver;

namespace StartingPlayers {
// "new" does nothing.
void Become(std::string const& player, Driver& game);
}
