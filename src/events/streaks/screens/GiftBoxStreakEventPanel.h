// The page of a streak event: the player's ladder, and the streak pass with its second prizes.
#pragma once
#include "events/EventFwd.h"
#include "events/screens/page/BasicEventPanel.h"
#include "shop/store/StorePurchaseData.h"

class GiftBoxStreakEventLadderController;
class JButton;

class GiftBoxStreakEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;

private:
    friend struct Describe<GiftBoxStreakEventPanel>;

    void ShowLadder();
    void OpenPremiumPurchaseModal();
    void PurchasePremium(std::shared_ptr<Model::Purchase const> const& purchase) const;
    // A pass would be of no use until the next event. True if the player had to be told.
    bool TellIfOver() const;
    void OnStorePurchaseSuccess(StorePurchaseSuccessData const& success) const;
    // False when the player holds no pass that was left over.
    bool RedeemVoucher() const;

    Ref<SceneObject> defaultHeaderContent;
    Ref<SceneObject> premiumHeaderContent;
    Ref<JButton> premiumHeaderButton;
    Ref<SceneObject> premiumOwnedMark;
    Ref<SceneObject> premiumOffer;
    Ref<GiftBoxStreakEventLadderController> giftboxStreakEventLadderController;
    std::shared_ptr<IEvent> event;
};
