// Asks a player who heads for the lobby whether the discount on the next match should go unused.
#pragma once
#include "match/results/ResultsPayloads.h"
#include "ui/dialogs/GenericModal.h"

class DiscountTag;

class ReplayDiscountForfeitDiscountModal : public GenericModal {
public:
    using Data = ReplayDiscountForfeitDiscountModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<ReplayDiscountForfeitDiscountModal>;
    Ref<JButton> stayButton;
    Ref<JButton> leaveButton;
    Ref<DiscountTag> discountTag;
};
