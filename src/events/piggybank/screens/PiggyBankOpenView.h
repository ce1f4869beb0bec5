// The stage on which a bought piggy bank bursts. A tap breaks it, and what it held comes out card by card.
#pragma once
#include "core/flow/ActionQueue.h"
#include "events/piggybank/PiggyBankPayloads.h"

template <class T> struct Describe;
class Animator;
class PiggyBankDisplay;
class RewardCardInfo;
class TapAnywhere;
namespace Utilities {
class PrefabInstantiator;
}

class PiggyBankOpenView : public Component {
public:
    using Data = PiggyBankOpenViewData;

    void Initialize();
    void ShowBoxOpening(Data const& opening);
    bool IsActive() const { return isActive; }
    // Goes on as a tap does.
    void OnBackKey();

private:
    friend struct Describe<PiggyBankOpenView>;

    void ResetBox();
    void PlayBoxAnimation();
    void QueueCard(SkippableActionQueue& queue, Model::ItemAmount const& reward);
    void CloseView();

    Ref<Utilities::PrefabInstantiator> rewardCardInfoInstantiator;
    Ref<Utilities::PrefabInstantiator> piggyBankContainer;
    Ref<TapAnywhere> tapAnywhere;
    Ref<Animator> backgroundAnimator;

    Ref<RewardCardInfo> rewardCardInfo;
    Ref<PiggyBankDisplay> piggyBankDisplay;
    bool isActive = false;
    Data data;
    std::shared_ptr<GrantedRewards> keptBack; // off the top bar
};
