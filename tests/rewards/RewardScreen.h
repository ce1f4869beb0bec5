// A screen with the top bar and the view that reveals rewards.
#pragma once
#include "rewards/screens/reveal/ObtainRewardsView.h"
#include "rewards/screens/topbar/TopBar.h"
#include "tests/ui/KitScreen.h"

class RewardScreen : public KitScreen {
public:
    RewardScreen() { TopBar::Initialize(); }

    // Grants them, and begins to show them.
    void Reveal(std::vector<Model::ItemAmountWithData> const& rewards, float speedMultiplier = 1) {
        TransactionData data("test_reward_receive");
        view.PlayRewardsEvent({.GrantedRewards = game.Player().Grant(rewards, data),
                               .OnClose = [this] { ++closed; },
                               .CurrencyLayoutRect = source,
                               .EnableAnimationSkipping = true,
                               .AnimationSpeedMultiplier = speedMultiplier});
    }

    SceneObject& bar = Put("topbar/TopBar");
    SceneObject& source = Put("items/Tile");
    View::ObtainRewardsView& view = *Put("rewards/ObtainRewardsView").Get<View::ObtainRewardsView>();
    int closed = 0;
};
