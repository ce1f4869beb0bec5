// What is reported of the goals on a bingo card, and of its full lines.
#pragma once
#include "events/bingo/records/BingoGoalEvent.h"

namespace QuizoraLogger {

void BingoGoalEventGoalComplete(std::string const& eventReference, std::string const& goalLocationInGrid,
                                int cardNumber, int goalRequirement, Model::BingoGoals::BingoGoalTypes goalType);
void BingoGoalBingoComplete(std::string const& eventReference, std::string const& bingoDirection, int cardNumber,
                            int originalBingoCount, int newBingoCount);

}
