/*
 * Counts claims towards the current bonus row and moves to the next row after enough complete
 * streaks. The queries all go through CurrentStreakBonus, so they share its fallback row.
 */
#include "events/giftboxes/free/FreeGiftboxStreak.h"

#include "events/giftboxes/free/MoneyPot.h"

namespace Model {

GiftBoxStreakBonusStore::Row FreeGiftboxStreak::CurrentStreakBonus() const {
    auto const current = GiftBoxStreakBonusStore::Get(CurrentBonusReference);
    // Covers a reference that is still empty or names no row.
    return current ? current : GiftBoxStreakBonusStore::Find([](auto const&) { return true; });
}

int FreeGiftboxStreak::Streak() const {
    auto const bonus = CurrentStreakBonus();
    // A row with 5 claims caps a stored 7 at 4.
    return bonus ? std::max(std::min(streak, bonus->Streak - 1), 0) : 0;
}

bool FreeGiftboxStreak::BonusOnNextClaim() const {
    auto const bonus = CurrentStreakBonus();
    return bonus && streak >= bonus->Streak - 1;
}

std::string FreeGiftboxStreak::CurrentBoxReference() const {
    bool const better = BonusOnNextClaim() && !CurrentStreakBonus()->FreeBoxReference.empty();
    return better ? CurrentStreakBonus()->FreeBoxReference : MoneyPot::GIFTBOX_REFERENCE;
}

GiftBoxStreakBonusStore::Row FreeGiftboxStreak::IncrementProgress() {
    // Read before the counter changes. With a Streak of 3 the counter goes 0, 1, 2, and the third
    // claim sets it to 0.
    auto const completed = BonusOnNextClaim() ? CurrentStreakBonus() : nullptr;
    streak = completed ? 0 : streak + 1;
    if (completed && ++Runs >= completed->Runs) {
        Runs = 0;
        CurrentBonusReference = GetNextGiftboxStreakBonus(*completed)->Reference;
    }
    Write();
    return completed;
}

GiftBoxStreakBonusStore::Row FreeGiftboxStreak::GetNextGiftboxStreakBonus(GiftBoxStreakBonus const& bonus) {
    auto const all = GiftBoxStreakBonusStore::All();
    // Wraps around: of 3 rows, index 2 leads to (2 + 1) % 3 = 0.
    return all[(GiftBoxStreakBonusStore::IndexOf(bonus) + 1) % all.size()];
}

void FreeGiftboxStreak::Reset() {
    *this = {};
    Write();
}

}
