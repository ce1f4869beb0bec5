// The names of guests and of the opponents that the computer plays: a word in the player's language and a number.
#pragma once
#include <string>

namespace GuestNameHelper {

int RandomIdDigitsCount();
// Without an id one is drawn.
std::string GenerateRandomGuestName(std::string const& id = "");
// In the language that is set now, with the number that the name had.
std::string UpdateGuestUserNameIfNecessary(std::string const& currentName);
// For an opponent: not the player's own name.
std::string GetGuestName(std::string const& facebookId = "");

}
