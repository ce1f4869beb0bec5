/*
 * Makes asset names out of the numbers of puzzle and row and asks the event for the art of that
 * name. What depends on a number is looked up at each call; pictures and templates with a fixed
 * name are remembered here. A fetcher made without an event can't be asked for anything.
 */
#include "events/puzzles/screens/SetLtoAssetFetcher.h"

#include "core/texts/Format.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Sprite.h"

namespace Utilities {

using Picture = SetLtoAssetFetcher::Picture;

// {0} is the puzzle and {1} the row.
static constexpr char const* BorderSpriteRef = "border_{0}";
static constexpr char const* RiddleSpriteRef = "riddle_{0}";
static constexpr char const* CornerDecorSpriteRef = "corner_decor_{0}";
static constexpr char const* CornerDecorRowRewardSpriteRef = "corner_decor_row_reward_{0}";
static constexpr char const* LockedTileSpriteRef = "locked_tile_{0}";
static constexpr char const* LockedTileWithRowSpriteRef = "locked_tile_{0}_row_{1}";
static constexpr char const* UnlockedTileSpriteRef = "unlocked_tile_{0}";
static constexpr char const* UnlockedTileWithRowSpriteRef = "unlocked_tile_{0}_row_{1}";

static Picture FirstThereIs(Picture const& wanted, Picture const& other) { return wanted ? wanted : other; }

// Puzzle 2 and row 1 turn "locked_tile_{0}_row_{1}" into "locked_tile_2_row_1". A name without {1}
// makes no use of the row.
Picture SetLtoAssetFetcher::Find(char const* name, int puzzle, int row) const {
    return event->GetAsset<Sprite>(Format(name, {puzzle, row}));
}

Picture SetLtoAssetFetcher::Border(int puzzle) const { return Find(BorderSpriteRef, puzzle); }
Picture SetLtoAssetFetcher::Riddle(int puzzle) const { return Find(RiddleSpriteRef, puzzle); }
Picture SetLtoAssetFetcher::CornerDecor(int puzzle) const { return Find(CornerDecorSpriteRef, puzzle); }

Picture SetLtoAssetFetcher::CornerDecorRowReward(int puzzle) const {
    return FirstThereIs(Find(CornerDecorRowRewardSpriteRef, puzzle), CornerDecor(puzzle));
}

// The row's own tile wins over the one for the whole puzzle. Both are looked up either way, and
// the result is null if neither is there.
Picture SetLtoAssetFetcher::LockedTile(int puzzle, int row) const {
    return FirstThereIs(Find(LockedTileWithRowSpriteRef, puzzle, row), Find(LockedTileSpriteRef, puzzle));
}

Picture SetLtoAssetFetcher::UnlockedTile(int puzzle, int row) const {
    return FirstThereIs(Find(UnlockedTileWithRowSpriteRef, puzzle, row), Find(UnlockedTileSpriteRef, puzzle));
}

Picture SetLtoAssetFetcher::Kept(char const* name) {
    // try_emplace adds an empty entry only for a new name, so the event is asked once for each. A
    // null answer is remembered as well.
    auto const [place, missing] = pictures.try_emplace(name);
    if (missing) place->second = event->GetAsset<Sprite>(name);
    return place->second;
}

SetLtoAssetFetcher::Layout SetLtoAssetFetcher::KeptLayout(char const* name) {
    auto const [place, missing] = layouts.try_emplace(name);
    if (missing) place->second = event->GetAsset<Template>(name);
    return place->second;
}

}
