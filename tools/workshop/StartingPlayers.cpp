#include "tools/workshop/StartingPlayers.h"

#include "tools/workshop/Driver.h"

void StartingPlayers::Become(std::string const& player, Driver&) {
    // Not yet: match rules. The players of the third day and the veteran are made by playing.
    if (player != "new") throw DriveFailure("There is no player called " + player);
}
