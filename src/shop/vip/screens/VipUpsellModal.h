// Offers the membership, or its renewal, with all its benefits.
#pragma once
#include "engine/assets/AssetTable.h"
#include "shop/vip/VipUpsellModalData.h"
#include "shop/vip/screens/VipPurchaseModal.h"

namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

// One benefit within a row of the dialog. The rows create these anew whenever the benefits are
// shown.
class VipBenefitGraphic : public Component {
public:
    void Initialize(std::string const& iconReference, std::string const& description);

private:
    friend struct Describe<VipBenefitGraphic>;

    std::shared_ptr<SpriteDictionary const> icons;
    Ref<Image> icon;
    Ref<Text> descriptionText;
};

}

class VipUpsellModal : public VipPurchaseModal {
public:
    using Type = VipUpsellType;
    using ShowReason = VipUpsellShowReason;

    // The product in the data must not be null; its tier may be.
    void Initialize(VipUpsellModalData const& data);

private:
    friend struct Describe<VipUpsellModal>;

    void ShowTexts(VipUpsellModalData const& data);
    // Fills the rows in order, half of the benefits to each.
    void ShowBenefits(Model::VIPBenefits const& benefits);

    Ref<JButton> buyButton;
    Ref<Text> mainDescriptionText;
    Ref<Text> durationText;
    // Two are needed to show all the benefits; further ones stay switched off.
    std::vector<Ref<Utilities::MultiPrefabInstantiator>> benefitsRows;
};
