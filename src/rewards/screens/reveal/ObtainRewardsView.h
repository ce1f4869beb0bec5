// Shows what a claim or a purchase has just granted: coins and gems fly to the top bar, gift boxes open, and everything
// else is revealed card by card. Each scene has one; features ask for it with EventKeys::ShowObtainRewardsView.
#pragma once
#include <deque>

#include "rewards/RewardPayloads.h"

class JButton;
class RewardCardInfo;
class TweenAnimator;
namespace Model {
struct PlayerBattlePass;
}
namespace Utilities {
class PrefabInstantiator;
}

namespace View {
class BattlePassProgressBanner;

class ObtainRewardsView : public Component {
public:
    using Data = ObtainRewardsViewData;

    static constexpr float CARD_HOLD_SECONDS = 5;

    void Initialize();
    // A reveal that is asked for while another one has the screen waits for its turn.
    void PlayRewardsEvent(Data const& data);

    // From the start of a reveal until it closes, also while its gift box opens.
    bool IsActive() const;
    bool HasScreen() const { return screenTaken; }
    // Skips what a tap skips.
    void OnBackKey();
    static bool SkippableAnimationsEnabled(Data const& data);

private:
    friend struct Describe<ObtainRewardsView>;
    struct Reveal;

    void QueueReward(Reveal& reveal, Model::ItemAmount const& reward);
    void QueueCurrency(Reveal& reveal, Model::ItemAmount const& reward);
    void QueueGiftBox(Reveal& reveal, Model::ItemAmount const& reward);
    void QueueRandomCards(Reveal& reveal, Model::ItemAmount const& reward);
    void QueuePlayCardRewardAnimation(Reveal& reveal, Model::ItemAmount const& reward);
    void QueueBattlePassProgress(Reveal& reveal, Model::PlayerBattlePass const& pass, int points);
    void QueueObtainDiceRewardAnimation(Reveal& reveal);
    void Close(Reveal& reveal);

    void TakeScreen(Reveal const& reveal, Callback then);
    void LeaveScreen();
    void ShowCardStage(bool on);

    Ref<Utilities::PrefabInstantiator> rewardCardInfoInstantiator;
    Ref<BattlePassProgressBanner> battlePassProgressBanner;
    Ref<TweenAnimator> tweenTransitioner;
    Ref<SceneObject> cardStage; // the darkened screen behind the cards
    Ref<JButton> skipButton;
    Ref<SceneObject> skipHint;

    Ref<RewardCardInfo> rewardCardInfo;
    std::vector<std::shared_ptr<Reveal>> reveals; // until their queues have run out
    bool screenTaken = false;
    std::deque<Callback> waitingForScreen;
};
}
