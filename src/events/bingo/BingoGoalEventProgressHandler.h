// Gives the player his bingo cards: the first one when an event runs, and the next one when a card has paid.
#pragma once
#include "events/bingo/PlayerBingoGoalEventProgress.h"

namespace BingoGoalEventProgressHandler {

void CreateNewProgressIfNeeded();
// False when that was the last card.
bool UpdateProgressToNewCard();
// None when the player holds no card of that event.
std::optional<Model::PlayerBingoGoalEventProgress> ProgressIn(IEvent const& event);

}
