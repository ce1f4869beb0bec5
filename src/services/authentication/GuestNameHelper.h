// The names of guests and of the opponents that the computer plays: a word in the player's language and a number.
#pragma once
#include <string>
#include <string_view>

namespace GuestNameHelper {

// What stands before the number in each language of the game.
inline constexpr std::string_view WORDS[]{"Guest ", "Gast ", "Visitante ", "Гость ", "मेहमान "};

int RandomIdDigitsCount();
// Without an id one is drawn.
std::string GenerateRandomGuestName(std::string const& id = "");
// In the language that is set now, with the number that the name had.
std::string UpdateGuestUserNameIfNecessary(std::string const& currentName);
// For somebody else's name: a guest is called one in the player's language, whatever his own is.
std::string InPlayersLanguage(std::string const& name);
// For an opponent: not the player's own name.
std::string GetGuestName(std::string const& facebookId = "");

}
