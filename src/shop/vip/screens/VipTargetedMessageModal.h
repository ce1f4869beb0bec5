// Offers the membership for the sake of one benefit, which the player has just missed.
#pragma once
#include "engine/assets/AssetTable.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"
#include "shop/vip/screens/VipPurchaseModal.h"

class LabelBadge;

class VipTargetedMessageModal : public VipPurchaseModal {
public:
    // The message needs a benefit with TargetedMessagingData, a product with a tier, and a
    // Purchase.
    void Initialize(VipTargetedMessageModalData const& message);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<VipTargetedMessageModal>;

    void ShowBonus(VipTargetedMessageModalData const& message);

    // Looked up by the benefit's IconReference.
    std::shared_ptr<SpriteDictionary const> benefitIcons;
    Ref<Image> benefitIcon;
    Ref<JButton> buyButton;
    Ref<Text> titleText;
    Ref<Text> descriptionText;
    Ref<Text> otherBenefitsText;
    Ref<Text> durationText;
    Ref<LabelBadge> retroactiveBonusBadge;
    // Applies to the bonus amount alone, not to the blurb around it.
    int retroactiveBonusBadgeEmphasisFontSize = 0;
    // Set by Initialize and emptied by its first call.
    Callback onShown;
};
