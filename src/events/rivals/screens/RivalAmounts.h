// What a duel is about: coins, which are always shown in full.
#pragma once
#include "core/numbers/Numbers.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/format/TextFormatter.h"

namespace RivalAmounts {

inline void Show(ItemAmountDisplay& display, auto const& amount) {
    display.Initialize(amount, {.HideAmountTextForTypes = {}, .TextFormatter = TextFormatter::Commas});
}
inline void ShowScore(ItemAmountDisplay& display, std::int64_t score) {
    Show(display, Model::ItemAmount{ItemStore::SOFT_CURRENCY, Clamped<int>(score)});
}
}
