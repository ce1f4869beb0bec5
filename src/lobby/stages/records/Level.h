// The curve of experience: level n is the n-th row, and begins at the XP it names.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct Level {
    std::string Reference;
    int RequiredXp = 0;
    bool Active = false;
};

}

template <> struct Describe<Model::Level> {
    static constexpr std::string_view name = "Level";
    static constexpr FieldList fields{
        Member<&Model::Level::Reference>,
        Member<&Model::Level::RequiredXp>,
        Member<&Model::Level::Active>,
    };
};

struct LevelStore : ReferenceStore<Model::Level> {
    static int MaxLevel() { return Count(); }
    static std::int64_t MaxLevelXp() { return XpRequired(MaxLevel()); }
    static int GetLevel(std::int64_t totalXp);
    // Where a level begins; -1 for one that does not exist.
    static int XpRequired(int level);

    // For the bar of a level: what was gained in it, and how far it goes. A level below 1 is found by the XP.
    struct XpPair {
        int Gained = 0;
        int Span = 0;
    };
    static XpPair GetXpPair(std::int64_t totalXp, int level = 0);
    // How full the bar is, from 0 to 1. The last level has nothing to fill.
    static float BarOf(int level, XpPair xp);
    static float BarOf(std::int64_t totalXp) { return BarOf(GetLevel(totalXp), GetXpPair(totalXp)); }
};
