// Sells a step-up offer: all its steps, one below the other, of which the player takes the next one.
#pragma once
#include "shop/offers/stepup/PlayerStepUpOffer.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/dialogs/GenericModal.h"

// The dialog holds the offer but no copy of its progress: Run() and Steps() fetch that from the
// store at each call, so a redraw shows the last claim or purchase. Initialize() must come before
// the dialog is shown, as OnShowComplete() already needs the offer. OnClose is handed on when the
// dialog is dismissed, by the player or by Take() on a run that has ended.
class ScrollList;
class Text;
namespace View {
class SimpleClock;
}

struct StepUpOfferModalData {
    std::shared_ptr<Model::StepUpOffer const> Offer;
    std::string OpenLocation; // for the reports
    Callback OnClose{};
};

namespace View::StepUpOffer {

class StepUpOfferModal : public GenericModal {
public:
    using Data = StepUpOfferModalData;
    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<StepUpOfferModal>;

    std::optional<Model::PlayerStepUpOffer> Run() const;
    std::vector<Model::RewardTrackMilestone> Steps() const;
    void UpdateOffersClaimableStatus();
    void ScrollToNextStep(float time);
    void Take(Model::RewardTrackMilestone const& step);
    void OnPurchaseSucceed(StorePurchaseSuccessData const& success);
    void AfterStep();

    Ref<ScrollList> steps;
    Ref<SimpleClock> offerTimeLeft;
    Ref<Text> title;

    std::shared_ptr<Model::StepUpOffer const> stepUpOffer;
    Callback onClose;
    // Set by the first OnShowComplete(), which scrolls with a time of 1; later ones use 0.4.
    bool scrolled = false;
};

}
