/*
 * Lays a grid of cover tiles over a picture and takes them away one by one as progress grows.
 * Initialize keeps a copy of its data and builds the tiles and row rewards from it; the other
 * calls work on that copy, so Initialize has to come first. AddProgress and UnlockFirstTile play
 * their animations through an ActionQueue and change the copy only in the last step, just before
 * they call back. Progress is both the number of tiles gone and the index of the next one.
 */
#include "events/puzzles/screens/SetLtoPuzzleView.h"

#include "core/scene/ImageElementExtensions.h"
#include "events/puzzles/screens/SetLtoRowRewardView.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

// A layout without row rewards may leave out the three optional references. One that has the
// container needs both reward instantiators too, as ShowRowRewards uses them untested.
template <> struct Describe<View::SetLtoPuzzleView> {
    using Self = View::SetLtoPuzzleView;
    static constexpr std::string_view name = "SetLtoPuzzleView";
    static constexpr FieldList fields{Member<&Self::button>,
                                      Member<&Self::riddle>,
                                      Member<&Self::puzzleRowInstantiator>,
                                      Member<&Self::borders>,
                                      Member<&Self::lockOverlay>,
                                      Member<&Self::rowRewardContainer, Optional>,
                                      Member<&Self::puzzleRowRewardInstantiator, Optional>,
                                      Member<&Self::puzzleRowRewardArrowInstantiator, Optional>,
                                      Member<&Self::mainCornerDecor>,
                                      Member<&Self::rowRewardCornerDecor>};
};
template struct Registered<View::SetLtoPuzzleView>;

namespace View {

void SetLtoPuzzleView::Initialize(Data const& shown) {
    data = shown;
    riddle->SetSprite(data.Sprites.Riddle);
    lockOverlay->Owner().SetActive(data.IsLocked);
    ImageExtensions::SetSpriteHideIfNull(borders, data.Sprites.Border);
    MakeTiles();
    if (rowRewardContainer) ShowRowRewards();
    ImageExtensions::SetSpriteHideIfNull(mainCornerDecor, data.Sprites.CornerDecor);
    ImageExtensions::SetSpriteHideIfNull(rowRewardCornerDecor, data.Sprites.CornerDecorRowRewards);
    button->SetInteractable(!data.IsLocked);
    button->SetAction(data.ButtonCallback);
}

// With Progress 3, tiles 0 to 2 are revealed, 3 is unlocked and the rest are locked. In a locked
// puzzle all are locked, whatever its progress.
SetLtoTileData::InitialStateEnum SetLtoPuzzleView::StateOf(int tile) const {
    using enum SetLtoTileData::InitialStateEnum;
    if (data.IsLocked || tile > data.Progress) return Locked;
    return tile < data.Progress ? Revealed : Unlocked;
}

// The last ones lie lowest: the next tile shines over those that are still covered.
void SetLtoPuzzleView::MakeTiles() {
    puzzleRowInstantiator->DestroyAllObjects();
    tiles.clear();
    int const columns = data.Sprites.PuzzleWidth;
    // Anchors are fractions of the parent: with 4 rows each is 0.25 high, and the first spans 0.75
    // to 1, as top starts at 1 and sinks.
    float const height = 1 / static_cast<float>(data.Sprites.Rows.size());
    float const width = 1 / static_cast<float>(columns);
    float top = 1;
    for (auto const& sprites : data.Sprites.Rows) {
        auto* const row =
            puzzleRowInstantiator->InstantiateOneOfMany<Utilities::MultiPrefabInstantiator>(data.PuzzleRow, 0);
        row->Transform().SetAnchors({0, top - height}, {1, top});
        for (int column = 0; column < columns; ++column) {
            auto* const tile = row->InstantiateOneOfMany<SetLtoTile>(data.Tile, 0);
            auto const place = static_cast<float>(column);
            tile->Transform().SetAnchors({place * width, 0}, {(place + 1) * width, 1});
            // The tile's index is the number made so far, row by row: with 5 columns, column 2 of
            // the second row is tile 7.
            tile->Initialize({sprites.LockedTile, sprites.UnlockedTile, StateOf(static_cast<int>(tiles.size()))});
            tiles.emplace_back(tile);
        }
        top -= height;
    }
}

void SetLtoPuzzleView::ShowRowRewards() {
    puzzleRowRewardInstantiator->DestroyAllObjects();
    puzzleRowRewardArrowInstantiator->DestroyAllObjects();
    rowRewards.clear();
    for (auto const& [locked, unlocked, reward] : data.Sprites.Rows) {
        if (!reward) continue;
        rowRewards.emplace_back(puzzleRowRewardInstantiator->InstantiateOneOfMany<SetLtoRowRewardView>(data.RowReward));
        rowRewards.back()->Initialize(reward->Background, reward->Backdrop, reward->RowReward,
                                      reward->ShouldReplaceByAlt, reward->HasEarned);
        puzzleRowRewardArrowInstantiator->InstantiateOneOfMany<Image>()->SetSprite(reward->Arrow);
    }
    rowRewardContainer->SetActive(!rowRewards.empty());
}

void SetLtoPuzzleView::AnimateTile(int tile, Callback onComplete) const {
    // Past the last tile there is nothing to animate, but the callback still runs, so that a queue
    // step waiting for it goes on. AddProgress relies on this when it uncovers the last tile and
    // there is no next one.
    if (std::cmp_greater_equal(tile, tiles.size())) return onComplete();
    tiles[static_cast<std::size_t>(tile)]->Animate(std::move(onComplete));
}

void SetLtoPuzzleView::AddProgress(Callback onComplete) {
    ActionQueue queue(*this);
    SoundManager::PlaySound("uncover");
    queue.Enqueue([this](Callback resume) { AnimateTile(data.Progress, std::move(resume)); });
    queue.Enqueue([this](Callback resume) { AnimateTile(data.Progress + 1, std::move(resume)); });
    // Counting waits until here because both steps above read Progress when they run. It comes
    // before onComplete, so that whatever the caller does next sees the new count.
    queue.EnqueueImmediateConsuming([this, onComplete = std::move(onComplete)] {
        ++data.Progress;
        onComplete();
    });
    queue.Start();
}

void SetLtoPuzzleView::UnlockFirstTile(Callback onComplete) {
    constexpr float LockOverlayFadeDuration = 0.8f;
    ActionQueue queue(*this);
    queue.Enqueue([this](Callback resume) {
        TweenHelper::Alpha(*lockOverlay, lockOverlay->Alpha(), 0, LockOverlayFadeDuration)
            ->SetOnComplete(std::move(resume));
    });
    queue.Enqueue([this](Callback resume) { AnimateTile(0, std::move(resume)); });
    // IsLocked stays true during the fade and the animation, so ToggleButtonIfNotLocked cannot
    // turn the button on too early.
    queue.EnqueueImmediateConsuming([this, onComplete = std::move(onComplete)] {
        data.IsLocked = false;
        lockOverlay->Owner().SetActive(false);
        button->SetInteractable(true);
        onComplete();
    });
    queue.Start();
}

void SetLtoPuzzleView::ToggleButtonIfNotLocked(bool interactable) const {
    button->SetInteractable(interactable && !data.IsLocked);
}

void SetLtoPuzzleView::EnableLastRowRewardCheckMark() const {
    // Without this, (0 - 1) / 5 would round to row 0, though no tile has gone yet.
    if (data.Progress == 0) return;
    auto const row = static_cast<std::size_t>((data.Progress - 1) / data.Sprites.PuzzleWidth);
    if (row < rowRewards.size()) rowRewards[row]->EnableCheckmark();
}

void SetLtoPuzzleView::AutoTriggerLtoIfEligible() const {
    // Runs the same callback as the button, but only once a tile has gone: a fresh puzzle waits
    // for a press.
    if (data.AutoTrigger && data.Progress > 0) SafeInvoke(data.ButtonCallback);
}

}
