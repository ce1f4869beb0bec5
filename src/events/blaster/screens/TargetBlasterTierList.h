// The tiers of a target event with the player on his: on the event's page, and in the dialogs after a match. It plays
// what the match has done.
#pragma once
#include "core/flow/ActionQueue.h"
#include "events/blaster/TargetBlasterHelper.h"

class LadderAvatar;
class ScrollList;
class TargetBlasterTierListEntry;

class TargetBlasterTierList : public Component {
public:
    static constexpr int ALL_TIERS = std::numeric_limits<int>::max();
    using Results = TargetBlasterHelper::ResultsData;

    // With results, it begins as it was before that match.
    void Initialize(std::shared_ptr<LiveDynamicEvent> const& evnt, std::optional<Results> results = std::nullopt,
                    int maxNumTiersBelow = ALL_TIERS, int maxNumTiersAbove = ALL_TIERS);

    // Both call back once everything has played, also when the list was out of sight for a while.
    void PlayResultsAnimation(Callback onComplete = {});
    void PlaySaveTierAnimation(Callback onComplete);

    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Describe<TargetBlasterTierList>;
    using Row = TargetBlasterTierListEntry;

    int TierCount() const;
    int FirstUnclaimedRewardIndex() const;
    bool ShowsTier(int tierIndex) const;
    bool ShowsWholeLadder() const;
    int ConvertTierIndexToIndexInScrollList(int tierIndex) const { return tierIndex - firstTierIndexInList; }
    Row& RowOf(int tierIndex) const;
    void ShowCurrentTier();
    void ScrollTo(int tierIndex, float seconds);
    float MidPoint() const;

    void QueueAdvance();
    void QueueLoss();
    void GrantReward(Row& row, Callback onComplete) const;
    void QueueMove(int from, int to);
    void Play(Callback onComplete);

    Ref<ScrollList> tierList;
    Ref<LadderAvatar> avatar;

    std::shared_ptr<LiveDynamicEvent> targetBlasterEvent;
    std::optional<Results> resultsData;
    int currentTierIndex = 0;
    int firstTierIndexInList = 0;
    ActionQueue animations{*this};
    Callback whenPlayed;
};
