/*
 * Lays out what one gift box held as a grid of reward cards that fits a fixed room. Deal picks the
 * columns from the number of cards, works out one scale for the whole grid, then replaces the
 * earlier cards with new ones. The cards come back inactive and in the order of the amounts, so
 * the caller decides when each is seen.
 */
#include "events/giftboxes/screens/opening/BoxSummary.h"

#include "engine/layout/GridGroup.h"
#include "rewards/screens/cards/RewardCard.h"
#include "ui/ScreenKit.h"

template <> struct Describe<BoxSummary> {
    using Self = BoxSummary;
    static constexpr std::string_view name = "BoxSummary";
    static constexpr FieldList fields{
        Member<&Self::grid>,
        Member<&Self::cardInstantiator>,
    };
};
template struct Registered<BoxSummary>;

// The fewer the cards, the larger they are.
static int SummaryColumns(int cards) {
    // Four cards make a two by two square instead of a row of three with one left over. No cards
    // still give one column, so Deal can divide by the result.
    return cards == 4 ? 2 : cards <= 9 ? std::clamp(cards, 1, 3) : cards <= 12 ? 4 : 5;
}

std::vector<Ref<View::RewardCard>> BoxSummary::Deal(Model::ItemAmounts const& amounts) {
    constexpr Vector2 cardSize{284, 370};
    constexpr Vector2 room{600, 620};
    constexpr float gap = 14, largestScale = 0.78f;
    auto const count = static_cast<int>(amounts.size());
    int const columns = SummaryColumns(count);
    // Rounds up, so 5 cards in 3 columns take 2 rows. An empty box counts as one row, which keeps
    // the height below from being divided by zero.
    int const rows = std::max((count + columns - 1) / columns, 1);
    // The tightest limit wins. For 5 cards the width allows (614 / 3 - 14) / 284, about 0.67, and
    // the height (634 / 2 - 14) / 370, about 0.82, so the scale is 0.67.
    float const scale = std::min({largestScale, ((room.x + gap) / static_cast<float>(columns) - gap) / cardSize.x,
                                  ((room.y + gap) / static_cast<float>(rows) - gap) / cardSize.y});
    grid->SetColumns(columns);
    grid->SetCellSize(cardSize * scale);
    grid->SetSpacing({gap, gap});

    cardInstantiator->DestroyAllObjects();
    std::vector<Ref<View::RewardCard>> cards;
    for (auto const& [item, amount] : amounts) {
        Ref const card = cards.emplace_back(cardInstantiator->InstantiateOneOfMany()->GetBelow<View::RewardCard>(true));
        card->Transform().SetScale({scale, scale});
        card->InitializeCardInfo(item);
        card->SetNewCardCountText(amount);
        card->ShowBonusBadge(false);
        card->Owner().SetActive(false);
    }
    return cards;
}
