// The ladder of a streak event with the player on it: on the event's page, and in the dialogs around a match. It plays
// how a streak climbs, falls or stays.
#pragma once
#include "core/flow/ActionQueue.h"
#include "core/flow/EventListeningBehaviour.h"
#include "events/streaks/GiftBoxStreakRewards.h"

class GiftBoxStreakRewardTierListEntry;
class GiftboxStreakMatch;
class LadderAvatar;
class ScrollList;

class GiftBoxStreakEventLadderController : public EventListeningBehaviour {
public:
    struct Options {
        bool HighlightCurrentTier = true;
        std::optional<int> TiersVisibleOnEachSide; // none: all
        int TiersChanged = 0;                      // by the match that is shown
        GiftBoxStreakRewards::GrantedTiers GrantedRewards;
        Callback TierPremiumButtonAction;
    };

    void Initialize(GiftboxStreakEventLadder const& shown, int tier, Options view);

    // These call back once the last movement has ended, also when the ladder is hidden before.
    void PlayStreakWinAndGrantReward(Callback onComplete);
    void PlayStreakLoss(Callback onComplete);
    void PlayStreakStay(Callback onComplete);
    // At once, and nothing follows.
    void PlayCurrentTierLoss();

    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Describe<GiftBoxStreakEventLadderController>;
    using Row = GiftBoxStreakRewardTierListEntry;

    void InitializeTierEntry(Row& row, GiftboxStreakEventLadderTier const& tier) const;
    void ShowCurrentTier();
    void ScrollTo(int tier, float seconds, Callback onComplete = {});
    Row& RowOf(int tier) const;
    void QueueGrantReward(int tier);
    void Play(Callback onComplete);

    Ref<ScrollList> tierList;
    Ref<LadderAvatar> player;
    std::optional<GiftboxStreakEventLadder> ladder;
    int currentTierIndex = 0;
    int firstTierIndex = 0;
    Options options;
    ActionQueue progressQueue{*this};
    Callback whenPlayed;
};
