/*
 * Turns total XP into a level, and a level into its start and the filling of its bar. Level n is
 * row n - 1, so the rows must ascend by XP.
 */
#include "lobby/stages/records/Level.h"

#include "core/numbers/Numbers.h"

int LevelStore::GetLevel(std::int64_t totalXp) {
    // Every analytics event asks, so the rows are counted where they lie and not copied out.
    int reached = 0;
    // With rows at 0, 100 and 250, 120 XP has reached two rows: level 2.
    Find([&](Model::Level const& row) {
        bool const ahead = row.RequiredXp > totalXp;
        if (!ahead) ++reached;
        return ahead;
    });
    return std::max(reached, 1);
}

int LevelStore::XpRequired(int level) {
    if (level < 1 || level > MaxLevel()) return -1;
    return All()[static_cast<std::size_t>(level - 1)]->RequiredXp;
}

LevelStore::XpPair LevelStore::GetXpPair(std::int64_t totalXp, int level) {
    if (level < 1) level = GetLevel(totalXp);
    if (level > MaxLevel()) throw OutOfRange("There is no level " + NumberText(level));
    int const start = XpRequired(level);
    // The last level has no next row, so its end is the largest int.
    int const next = level == MaxLevel() ? std::numeric_limits<int>::max() : XpRequired(level + 1);
    return {Clamped<int>(totalXp - start), next - start};
}

// 30 gained of 120 fills a quarter.
float LevelStore::BarOf(int level, XpPair xp) {
    if (level >= MaxLevel() || xp.Span <= 0) return 1;
    return std::clamp(static_cast<float>(xp.Gained) / static_cast<float>(xp.Span), 0.f, 1.f);
}
