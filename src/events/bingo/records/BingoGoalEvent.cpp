/*
 * Works out where a goal stands on its card and picks an event's cards by number. The first card
 * is found as the next one after the lowest int.
 */
#include "events/bingo/records/BingoGoalEvent.h"

#include "core/numbers/Numbers.h"

namespace Model {

std::string BingoCards::ConvertGoalToLocationInGrid(std::string_view goalReference) const {
    int const index = static_cast<int>(std::ranges::find(CardGridReference, goalReference) - CardGridReference.begin());
    // With rows of 3, index 5 gives 'A' + 5 / 3, so 'B', and 5 % 3 + 1 = 3: "B3".
    return static_cast<char>('A' + index / RowLength) + NumberText(index % RowLength + 1);
}

BingoCards const* BingoGoalEvent::GetEventFirstBingoCard() const {
    return GetNextBingoCard(std::numeric_limits<int>::min());
}

BingoCards const* BingoGoalEvent::GetNextBingoCard(int currentCardNumber) const {
    Model::BingoCards const* next = nullptr;
    // The list needn't be sorted: from the numbers 3, 1, 2, the one after 1 is first taken as 3,
    // then lowered to 2.
    for (auto const& card : BingoCards)
        if (card.CardNumber > currentCardNumber && (!next || card.CardNumber < next->CardNumber)) next = &card;
    return next;
}

BingoCards const* BingoGoalEvent::GetBingoCard(int cardNumber) const {
    auto const card = std::ranges::find(BingoCards, cardNumber, &Model::BingoCards::CardNumber);
    return card == BingoCards.end() ? nullptr : &*card;
}

}
