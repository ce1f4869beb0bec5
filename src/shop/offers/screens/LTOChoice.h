// One of several things to choose from in an offer, with its price.
#pragma once
#include "engine/objects/Component.h"
#include "shop/records/Offer.h"

class JButton;
class PurchasePrice;
namespace View {
class SavingStickersController;
}

class LTOChoice : public Component {
public:
    void Initialize(Model::OfferChoice const& choice, std::function<void(std::string const&)> buy);

private:
    friend struct Describe<LTOChoice>;

    Ref<View::SavingStickersController> savingsStickers;
    Ref<PurchasePrice> wasPrice;
    Ref<PurchasePrice> purchasePrice;
    Ref<SceneObject> wasTextObject;
    Ref<JButton> buyButton;
};
