// Tells the player that the next match costs less if it is played right away.
#pragma once
#include "match/results/ResultsPayloads.h"
#include "ui/dialogs/GenericModal.h"

class ReplayDiscountTag;

class ReplayDiscountCelebrateDiscountModal : public GenericModal {
public:
    using Data = ReplayDiscountCelebrateDiscountModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<ReplayDiscountCelebrateDiscountModal>;
    void OnShowComplete() override;

    Ref<JButton> okayButton;
    Ref<ReplayDiscountTag> discountTag;
};
