// Names made of a word and a number, and the name that the login service keeps.
#pragma once
#include "services/login/Models.h"

class Random;

namespace Com::Tarv::Pelm::UserNameHelper {

// A number of so many digits, from 1 to 9 of them, but never all nines.
std::string RandomId(int digitCount, Random& random);
// The last digits of a Facebook id that has more than that; else empty.
std::string IdFrom(std::string const& facebookId, int digitCount);

// Without an id one is drawn.
std::string GenerateRandomGuestName(int digitCount, std::string const& prefix, std::string const& id);
// Never the player's own name.
std::string GetGuestName(int digitCount, std::string const& prefix, std::string const& facebookId);

void UpdatePelmUserName(std::string const& name, std::function<void(UpdateUserRequest const&)> success, OnError error);

}
