// A framed picture under its tiles. Where its rows have rewards, they stand beside it.
#pragma once
#include "events/puzzles/screens/SetLtoTile.h"
#include "rewards/records/ItemAmountWithData.h"

class CanvasGroup;
class JButton;
class Template;
namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

class SetLtoRowRewardView;

struct SetLtoPuzzleViewData {
    using Picture = std::shared_ptr<Sprite const>;

    struct RowRewardSprites {
        Picture Background;
        Picture Backdrop;
        Picture Arrow;
        Model::ItemAmountWithData RowReward;
        bool ShouldReplaceByAlt = true;
        bool HasEarned = false;
    };
    struct TileSpritesRow {
        Picture LockedTile;
        Picture UnlockedTile;
        std::optional<RowRewardSprites> RowReward;
    };
    struct PuzzleSprites {
        Picture Riddle;
        Picture Border;
        std::vector<TileSpritesRow> Rows;
        int PuzzleWidth = 0;
        Picture CornerDecor;
        Picture CornerDecorRowRewards;
    };

    bool IsLocked = false;
    int Progress = 0; // tiles that are shown as gone
    bool AutoTrigger = false;
    std::shared_ptr<Template const> Tile;
    std::shared_ptr<Template const> PuzzleRow;
    std::shared_ptr<Template const> RowReward;
    PuzzleSprites Sprites;
    Callback ButtonCallback;
};

class SetLtoPuzzleView : public Component {
public:
    using Data = SetLtoPuzzleViewData;
    void Initialize(Data const& shown);

    // The next tile goes, and the one after it may be bought.
    void AddProgress(Callback onComplete);
    // The puzzle before this one is whole.
    void UnlockFirstTile(Callback onComplete);
    void ToggleButtonIfNotLocked(bool interactable) const;
    void EnableLastRowRewardCheckMark() const;
    // Goes straight on with the next tile, where the settings want that.
    void AutoTriggerLtoIfEligible() const;

private:
    friend struct Describe<SetLtoPuzzleView>;

    void MakeTiles();
    void ShowRowRewards();
    SetLtoTileData::InitialStateEnum StateOf(int tile) const;
    void AnimateTile(int tile, Callback onComplete) const;

    Ref<JButton> button;
    Ref<Image> riddle;
    Ref<Utilities::MultiPrefabInstantiator> puzzleRowInstantiator;
    std::vector<Ref<Image>> borders;
    Ref<CanvasGroup> lockOverlay;
    Ref<SceneObject> rowRewardContainer;
    Ref<Utilities::MultiPrefabInstantiator> puzzleRowRewardInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> puzzleRowRewardArrowInstantiator;
    std::vector<Ref<Image>> mainCornerDecor;
    std::vector<Ref<Image>> rowRewardCornerDecor;

    Data data;
    std::vector<Ref<SetLtoTile>> tiles;
    std::vector<Ref<SetLtoRowRewardView>> rowRewards;
};

}
