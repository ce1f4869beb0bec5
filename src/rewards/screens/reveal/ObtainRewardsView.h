// Shows what a claim or a purchase has just granted: coins and gems fly to the top bar, gift boxes open, and everything
// else is revealed card by card. Each scene has one; features ask for it with EventKeys::ShowObtainRewardsView.
#pragma once
#include <deque>

#include "rewards/RewardPayloads.h"

class JButton;
class RewardCardInfo;
namespace Utilities {
class PrefabInstantiator;
}

namespace View {
class ObtainRewardsView : public Component {
public:
    using Data = ObtainRewardsViewData;

    static constexpr float CARD_HOLD_SECONDS = 5;

    void Initialize();
    // A reveal that is asked for while another one has the screen waits for its turn.
    void PlayRewardsEvent(Data const& data);

    // From the start of a reveal until it closes, also while its gift box opens.
    bool IsActive() const { return openReveals > 0; }
    static bool SkippableAnimationsEnabled(Data const& data);

private:
    friend struct Describe<ObtainRewardsView>;
    struct Reveal;
    using SharedReveal = std::shared_ptr<Reveal>;

    void QueueReward(SharedReveal const& reveal, Model::ItemAmount const& reward);
    void QueueCurrency(SharedReveal const& reveal, Model::ItemAmount const& reward);
    void QueueGiftBox(SharedReveal const& reveal, Model::ItemAmount const& reward);
    void QueueRandomCards(SharedReveal const& reveal, Model::ItemAmount const& reward);
    void QueuePlayCardRewardAnimation(SharedReveal const& reveal, Model::ItemAmount const& reward);
    void QueueObtainDiceRewardAnimation(SharedReveal const& reveal);
    void Close(Reveal const& reveal);

    void TakeScreen(SharedReveal const& reveal, Callback then);
    void LeaveScreen();
    void StartNextWaiting();
    void ShowCardStage(bool on);

    Ref<Utilities::PrefabInstantiator> rewardCardInfoInstantiator;
    Ref<SceneObject> cardStage; // the darkened screen behind the cards
    Ref<JButton> skipButton;
    Ref<SceneObject> skipHint;

    Ref<RewardCardInfo> rewardCardInfo;
    int openReveals = 0;
    bool screenTaken = false;
    std::deque<Callback> waitingForScreen;
};
}
