// The art of a puzzle event, out of its bundle: the pictures to uncover, their frames and tiles, and the templates that
// lay them out. Puzzles and rows are counted from 0.
#pragma once
#include "events/IEvent.h"

#include <map>

class Template;

namespace Utilities {

class SetLtoAssetFetcher {
public:
    using Picture = std::shared_ptr<Sprite const>;
    using Layout = std::shared_ptr<Template const>;

    SetLtoAssetFetcher() = default;
    explicit SetLtoAssetFetcher(std::shared_ptr<IAssetBundleUser const> owner)
        : event(std::move(owner)) {}

    Picture Border(int puzzle) const;
    Picture Riddle(int puzzle) const;
    Picture CornerDecor(int puzzle) const;
    Picture CornerDecorRowReward(int puzzle) const;
    // A row may have tiles of its own.
    Picture LockedTile(int puzzle, int row) const;
    Picture UnlockedTile(int puzzle, int row) const;
    Picture RowRewardBackdrop() { return Kept("row_reward_backdrop"); }
    Picture RowRewardArrow() { return Kept("row_reward_arrow"); }

    Layout Tile() { return KeptLayout("Tile"); }
    Layout PuzzleRow() { return KeptLayout("PuzzleRow"); }
    Layout RowReward() { return KeptLayout("RowReward"); }
    Layout PuzzleWithoutRowRewards() { return KeptLayout("PuzzleWithoutRowRewards"); }
    Layout PuzzleWithRowRewards() { return KeptLayout("PuzzleWithRowRewards"); }

private:
    Picture Find(char const* name, int puzzle, int row = 0) const;
    Picture Kept(char const* name);
    Layout KeptLayout(char const* name);

    std::shared_ptr<IAssetBundleUser const> event;
    std::map<std::string, Picture> pictures;
    std::map<std::string, Layout> layouts;
};

}
