/*
 * Builds the analytics transactions for points earned on a bingo card. Both reports start from the
 * common credit entry of BingoPoints, add what is particular to a goal or a line, and pass it on
 * to Transaction.
 */
#include "events/bingo/BingoReports.h"

#include "core/numbers/Numbers.h"
#include "core/texts/EnumNames.h"
#include "rewards/TransactionData.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {
namespace {

TransactionData BingoPoints(std::string const& name, std::string const& eventReference, std::string const& location,
                            int cardNumber) {
    // The event and the card number are joined, so that card 2 of an event gives its reference
    // followed by "_2" and the cards of one event stay apart.
    return TransactionData(name, eventReference + "_" + NumberText(cardNumber),
                           EventData()
                               .SetEventReference(eventReference)
                               .SetLocation(location)
                               .SetTier(cardNumber)
                               .SetType("credit")
                               .SetQuantity(1));
}
}

void BingoGoalEventGoalComplete(std::string const& eventReference, std::string const& goalLocationInGrid,
                                int cardNumber, int goalRequirement, Model::BingoGoals::BingoGoalTypes goalType) {
    TransactionData points = BingoPoints("bingo_goal_add_pts", eventReference, goalLocationInGrid, cardNumber);
    // The amount is what the goal required, not how far the player got.
    points.Data.SetItem("bingo_goal").SetAmount(goalRequirement);
    Transaction(EnumExtensions::MemberName(goalType), 1, 0, points);
}

void BingoGoalBingoComplete(std::string const& eventReference, std::string const& bingoDirection, int cardNumber,
                            int originalBingoCount, int newBingoCount) {
    TransactionData points = BingoPoints("bingo_add_points", eventReference, bingoDirection, cardNumber);
    points.Data.SetItem("bingo");
    // If the count was 1 and is now 2, the call passes a change of 1 and a starting count of 1.
    Transaction(bingoDirection, newBingoCount - originalBingoCount, originalBingoCount, points);
}

}
