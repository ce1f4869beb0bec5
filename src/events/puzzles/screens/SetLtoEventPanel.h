// The page of a puzzle event: its pictures side by side, each with its riddle. A tap on one opens the offer behind the
// next tile; once that dialog has gone, the tile is uncovered, and what it completes is paid out.
#pragma once
#include "engine/frame/Waiting.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "events/puzzles/screens/SetLtoAssetFetcher.h"
#include "events/puzzles/screens/SetLtoPuzzleView.h"
#include "events/screens/page/BasicEventPanel.h"

class GenericCarousel;
class ItemAmountDisplay;
class Text;

namespace View {

class SetLtoEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;
    void OnDisable() override;

private:
    friend struct Describe<SetLtoEventPanel>;

    void MakePuzzles();
    SetLtoPuzzleViewData DataOf(int puzzleIndex);
    void UpdatePuzzleContext(int puzzleIndex);
    void OnPuzzleClick(int puzzleIndex);

    // What was bought, one tile after the other.
    void OnTileBought(BoughtSetLtoTile const& tile);
    void AnimatePendingSetLTOProgress();
    void ShowTilesFrom(int tile);
    void ShowTile(int tile, Callback const& onComplete);
    void ShowReward(int tile, Callback onComplete);
    void ShowMissedRewards();
    void MoveOn(int puzzleIndex, Callback onComplete);
    void AnimationsComplete();
    void ToggleInput(bool on);

    void CloseOnceExpired();
    void ScheduleCheckForEventExpiration();
    void DescheduleCheckForEventExpiration();

    Ref<SceneObject> fullCompletionRewardContainer;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<SceneObject> rewardCheckmark;
    Ref<Text> puzzleTitleText;
    Ref<Text> puzzleDescriptionText;
    Ref<GenericCarousel> carousel;
    Ref<Utilities::MultiPrefabInstantiator> puzzleInstantiator;
    Ref<SceneObject> godRaysBehindPuzzle;
    Ref<SceneObject> footerDescriptionContainer;

    std::shared_ptr<IEvent> event;
    Ref<EventView> eventView;
    std::shared_ptr<Model::SetLto const> set;
    std::optional<Model::SetLtoProgressTracker> tracker;
    Utilities::SetLtoAssetFetcher art;
    std::vector<Ref<SetLtoPuzzleView>> puzzleViews;

    bool offerIsOpen = false;
    bool inputBlocked = false;
    WaitHandle expiryCheck;
};

}
