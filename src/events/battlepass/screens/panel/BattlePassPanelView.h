// The lobby's tab of the season pass, as it stands on the screen. BattlePassPanelController decides what it shows.
#pragma once
#include "core/time/DateTime.h"
#include "engine/assets/AssetTable.h"
#include "lobby/screens/navigation/LobbyNavigationPanel.h"

class JButton;
class ScrollList;
class Text;

namespace View {
class BattlePassMilestone;
class BattlePassProgressTrackRepeatingReward;
class SimpleClock;

class BattlePassPanelView : public LobbyNavigationPanel {
public:
    // Only who has reached its level gets the tab.
    bool Visible() const override;

    void Initialize(Callback infoAction, Callback collectRewards, Callback premiumPurchase);
    void ShowEventAvailable(DateTime end);
    // Without a start, nobody knows when the next season begins.
    void ShowEventUnavailable(std::optional<DateTime> start);

    void SetTotalPoints(std::uint32_t earned);
    void SetLimits(TimeSpan period, DateTime nextLimitRefreshDate, int progress, int limit, Callback onRefresh);
    void HideLimits();
    void EnableCollectButton(bool on);
    void EnablePremiumPurchaseButton(bool on);

    void ClearMilestones();
    BattlePassMilestone& InstantiateMilestone();
    BattlePassProgressTrackRepeatingReward& InstantiateRepeatingReward();
    void FocusOnMilestone(int row, float transitionTime);

    // For who has sent the player here.
    void RunOnceLeft(Callback next) { onceLeft = std::move(next); }
    void OnHide(bool playAnimation, Callback onComplete) override;

private:
    friend struct Describe<BattlePassPanelView>;

    Ref<SceneObject> availableContent;
    Ref<JButton> infoButton;
    Ref<SimpleClock> eventEndTimer;
    Ref<SceneObject> head; // what only a running season has to say
    Ref<Text> totalPointCount;
    Ref<SceneObject> limitContainer;
    Ref<Text> limitPeriod;
    Ref<Text> progressTilLimit;
    Ref<SimpleClock> periodicLimitReset;
    Ref<ScrollList> track;
    Ref<JButton> freeCollect;
    Ref<SceneObject> collectButtonNotificationIcon;
    Ref<JButton> premiumLadderPurchase;
    Ref<SceneObject> premiumLadderPurchaseComplete;
    std::shared_ptr<Template const> repeatingReward;
    Ref<SceneObject> unavailableContent;
    Ref<Text> unavailableReason;
    Ref<SceneObject> eventStartLine;
    Ref<SimpleClock> eventStartClock;
    Callback onceLeft;
};

}
