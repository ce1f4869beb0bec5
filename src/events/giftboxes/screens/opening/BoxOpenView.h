// Opens gift boxes whose contents the player has already: each drops, lets its cards go one by one, may offer one more,
// and ends with all of them side by side. Each scene has one; features ask for it with EventKeys::ShowBoxOpenView.
#pragma once
#include "core/flow/ActionQueue.h"
#include "events/giftboxes/BoxPayloads.h"
#include "ui/instantiators/PrefabInstantiator.h"

class BonusCardSection;
class BoxSummary;
class GiftBoxAnimator;
class RewardCardInfo;
class TapAnywhere;
class Text;
namespace View {
class LegendaryExpertNotification;
}

class BoxOpenView : public Component {
public:
    using Data = BoxOpenViewData;

    void Initialize();
    void ShowBoxOpening(Data const& opening);
    bool IsActive() const { return isActive; }
    // Otherwise the small shop covers it.
    void StandAboveShop(bool on);
    bool StandsAboveShop() const { return aboveShop; }
    // Goes on as a tap does.
    void OnBackKey();

private:
    friend struct Describe<BoxOpenView>;

    void QueueBoxesOf(GrantedRewards granted);
    bool TakeNextBox();
    void PlayNextBox();
    void DropBox(Callback onLanded);

    void OpenAndReveal();
    void QueueCard(SkippableActionQueue& queue, std::string const& item);
    void DisplayRewardedAdCardIfApplicable(Callback resume);
    void RevealBonusCard(GrantedRewards const& granted, Callback onComplete);
    void DisplayResults();
    void QueueLegendaryExpertProgress(SkippableActionQueue& queue, Model::ItemAmounts const& amounts);

    void End();
    void OfferBetterBox(std::shared_ptr<Model::Purchase const> const& purchase);
    void Close();

    Ref<Utilities::PrefabInstantiator> rewardCardInfoInstantiator;
    Ref<Utilities::PrefabInstantiator> bonusCardSectionInstantiator;
    Ref<Utilities::PrefabInstantiator> boxContainer;
    Ref<TapAnywhere> tapAnywhere;
    Ref<Text> boxNameText;
    Ref<BoxSummary> summary;
    Ref<View::LegendaryExpertNotification> legendaryNotification;

    Ref<RewardCardInfo> rewardCardInfo;
    Ref<BonusCardSection> bonusCardSection;
    Ref<GiftBoxAnimator> boxAnimator;

    bool isActive = false;
    bool aboveShop = false;
    Data data;
    std::shared_ptr<GrantedRewards> keptBack; // off the top bar
    GiftBoxRewards queuedRewards;

    // Of the box on the screen.
    std::string giftBoxReference;
    Model::GrantedItems rewards;
    Model::ItemAmounts bonusCardRewards;
    int currentRewardCount = 0; // cards that are still inside
};
