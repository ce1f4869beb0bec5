// The player's limited-time offers, side by side. What he buys here flies out of its place on the stage; then the
// dialog goes, and whatever else the purchase brings is shown.
#pragma once
#include "shop/offers/LTOModalData.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/dialogs/GenericModal.h"

class GenericCarousel;
class LTOPanel;
namespace Utilities {
class MultiPrefabInstantiator;
}

class LTOModal : public GenericModal {
public:
    using Data = LTOModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<LTOModal>;

    void CreatePanels();
    void LogAppearance(Model::PlayerOffer const& offer) const;
    void Close();
    void OnConfirmButtonClick(Ref<LTOPanel> const& panel, std::string const& purchaseReference);
    void OnStorePurchaseSuccess(StorePurchaseSuccessData const& success);
    void Reveal(StorePurchaseSuccessData const& success);

    Ref<GenericCarousel> panelCarousel;
    Ref<Utilities::MultiPrefabInstantiator> panelInstantiator;

    Data data;
    std::vector<Ref<LTOPanel>> panelList;
    Ref<LTOPanel> selectedPanel;
    std::string selectedPurchaseReference; // whose button was tapped last
};
