// Decides what the tab of the season pass shows: the player's pass while a season runs, else when the next one begins.
// It keeps no pass of its own, and asks the store each time.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "events/battlepass/PlayerBattlePass.h"

namespace View {
class BattlePassMilestone;
class BattlePassPanelView;
class BattlePassProgressTrackRepeatingReward;

class BattlePassPanelController : public EventListeningBehaviour {
public:
    void Initialize(Callback infoAction, std::function<void(Model::PlayerBattlePass const&)> premiumPurchase);
    // After a season began or ended, points came, or the premium pass was bought.
    void Refresh();

    void OnEnable() override;

private:
    friend struct Describe<BattlePassPanelController>;
    using Pass = Model::PlayerBattlePass;

    void RefreshEventAvailableElements(Pass const& pass);
    void UpdatePointLimits(Pass const& pass);
    void RefreshMilestones(Pass const& pass);
    void UpdateMilestones(Pass const& pass);
    void UpdateRepeatingReward(Model::PlayerRewardTrack const& track);
    void CollectRewards();
    void BuyPremium();
    void ShowPerksModal();

    Ref<BattlePassPanelView> view;
    std::function<void(Pass const&)> premiumLadderPurchase;
    // The rows from top to bottom, and the points of each.
    std::vector<Ref<BattlePassMilestone>> currentMilestones;
    std::vector<int> curMilestoneIndexOrder;
    Ref<BattlePassProgressTrackRepeatingReward> repeatingReward;
    bool perkModalWasShownOnLobbyReturn = false;
};

}
