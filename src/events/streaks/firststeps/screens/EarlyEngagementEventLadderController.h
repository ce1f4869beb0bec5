// The stones of the first steps, the highest on top, and the player on one of them. He walks on to what he has reached,
// and each prize is shown on the way; a tap hurries him.
#pragma once
#include "core/flow/ActionQueue.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"

class EarlyEngagementEventTierListEntry;
class JButton;
class LadderAvatar;
class ScrollList;

class EarlyEngagementEventLadderController : public Component {
public:
    // The ladder as it stood before its new prizes were granted.
    void Initialize(EarlyEngagementEventLadder const& shown, EarlyEngagementEvents::GrantedTiers rewards,
                    JButton& skip);
    void PlayStreakWinAndGrantReward(Callback onComplete);
    void Stop() { progressQueue.Cancel(); }

    void OnEnable() override;

private:
    friend struct Describe<EarlyEngagementEventLadderController>;
    using Row = EarlyEngagementEventTierListEntry;

    void QueueStep(Row& from, Row& to, int position);
    void QueueGrantReward(Row& row, GrantedRewards const& grant);
    int PositionInList(int tierIndex) const;
    Row& RowOf(int tierIndex) const;
    void ScrollTo(int tierIndex, float seconds, Callback onComplete = {});
    void ShowCurrentTier();

    Ref<ScrollList> tierList;
    Ref<LadderAvatar> player;
    Ref<JButton> skipButton;
    int currentTierIndex = 0;
    EarlyEngagementEvents::GrantedTiers granted;
    SkippableActionQueue progressQueue{*this};
};
