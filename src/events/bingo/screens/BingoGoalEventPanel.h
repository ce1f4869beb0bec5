// The page of a bingo event: the player's card, and what it pays. Whatever he has completed is paid when it opens.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

class CardGridController;
class ItemAmountDisplay;
class ProgressBar;
class Text;

class BingoGoalEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;

private:
    friend struct Describe<BingoGoalEventPanel>;

    void SetupView();
    void PerformAnimations();

    Ref<CardGridController> cardGridController;
    Ref<Text> metaGoalText;
    Ref<ProgressBar> metaGoalProgressBar;
    Ref<ItemAmountDisplay> metaGoalRewardDisplay;
    Ref<SceneObject> eventCompleteText;
};
