// A limited-time offer as a page of its dialog: a stage with all it holds and one price, or up to three doors to choose
// from.
#pragma once
#include "shop/offers/PlayerOffer.h"
#include "shop/offers/screens/LTOItem.h"

class JButton;
class LTOBundlePrefabModifier;
class LTOChoice;
class PurchasePrice;
class TintGroup;
namespace View {
class SavingStickersController;
class SimpleClock;
}

class LTOPanel : public Component {
public:
    void Initialize(Model::PlayerOffer const& offer, std::function<void(std::string const& purchaseReference)> buy);
    // The player looks at it now, or at another one beside it.
    void SetFocused(bool focused) const;

    Model::PlayerOffer const& PlayerOffer() const { return playerOffer; }
    std::vector<Ref<LTOItem>> const& ItemsOf(std::string const& purchaseReference) {
        return ltoItemsByPurchaseReference[purchaseReference];
    }

private:
    friend struct Describe<LTOPanel>;
    using Buy = std::function<void(std::string const&)>;

    void ShowSingleChoice(Model::Offer const& offer, Buy const& buy);
    void ShowChoices(Model::Offer const& offer, Buy const& buy);
    void SetupContent(Model::Offer const& offer);

    Ref<Utilities::MultiPrefabInstantiator> lTORewardInstantiator;
    std::vector<Ref<Utilities::MultiPrefabInstantiator>> choiceInstantiators;
    std::vector<Ref<LTOChoice>> choices;
    Ref<JButton> buyButton;
    Ref<PurchasePrice> price;
    Ref<Text> singleChoiceInfoText;
    Ref<Text> multiChoiceInfoText;
    Ref<Text> titleText;
    Ref<SceneObject> lTOSection;
    Ref<SceneObject> choiceSection;
    Ref<View::SavingStickersController> savingStickers;
    Ref<View::SimpleClock> timer;
    Ref<SceneObject> headerClockIcon;
    Ref<SceneObject> vipStatusBadge;
    Ref<SceneObject> defaultTopImage;
    Ref<SceneObject> headerBackgroundContainer;
    Ref<SceneObject> headerForegroundContainer;
    Ref<SceneObject> frameBackgroundContainer;
    Ref<LTOBundlePrefabModifier> bundlePrefabModifier;
    Ref<TintGroup> dimmer;

    Model::PlayerOffer playerOffer;
    std::map<std::string, std::vector<Ref<LTOItem>>> ltoItemsByPurchaseReference;
};
