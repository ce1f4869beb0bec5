// Counts the free boxes that the player collects: the last of a streak is a better one. The rows of bonuses take turns.
#pragma once
#include "data/local/SinglePlayerRecord.h"
#include "events/giftboxes/records/FreeGiftBox.h"

namespace Model {

class FreeGiftboxStreak : public SinglePlayerRecord<FreeGiftboxStreak> {
public:
    FreeGiftboxStreak()
        : SinglePlayerRecord("free_giftbox_streak") {}

    std::string CurrentBonusReference;
    int Runs = 0; // streaks completed with the current row

    // None only where the data has no rows.
    GiftBoxStreakBonusStore::Row CurrentStreakBonus() const;
    int Streak() const;
    bool BonusOnNextClaim() const;
    std::string CurrentBoxReference() const;

    // Counts a claim; answers the row whose streak it completed, or none.
    GiftBoxStreakBonusStore::Row IncrementProgress();
    static GiftBoxStreakBonusStore::Row GetNextGiftboxStreakBonus(GiftBoxStreakBonus const& bonus);
    void Reset();

private:
    friend struct Describe<FreeGiftboxStreak>;

    int streak = 0;
};

}

template <> struct Describe<Model::FreeGiftboxStreak> {
    static constexpr std::string_view model = "free_giftbox_streak";
    static constexpr FieldList fields{
        Member<&Model::FreeGiftboxStreak::streak>,
        Member<&Model::FreeGiftboxStreak::CurrentBonusReference>,
        Member<&Model::FreeGiftboxStreak::Runs>,
    };
};
