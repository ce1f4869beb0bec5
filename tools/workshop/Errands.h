// What a player does besides playing the next match: he takes what is free, and what the pages of live events offer.
// All by taps.
#pragma once
#include <map>
#include <string>

class Driver;

namespace Errands {

void ClaimGoals(Driver& game);
// Season pass, wheel, mail and free deal; and coins for gems, while there are plenty. From the lobby and back to it.
void TakeGifts(Driver& game);
// Opens the page of the event that he has opened least, counts it, and does there what it offers. True when the page
// then led on to where its match is played; otherwise he may stand anywhere.
bool VisitEvent(Driver& game, std::map<std::string, int>& timesOpened);

}
