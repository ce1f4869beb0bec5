// Offers one gift box for real money, at the end of a streak of free ones. Whoever leaves is asked once more.
#pragma once
#include "events/giftboxes/BoxPayloads.h"
#include "ui/dialogs/GenericModal.h"
#include "ui/instantiators/PrefabInstantiator.h"

class BoxContentsDisplay;
struct StorePurchaseSuccessData;

class BoxPurchaseModal : public GenericModal {
public:
    using Data = BoxPurchaseModalData;

    void Initialize(Data const& offer);
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

private:
    friend struct Describe<BoxPurchaseModal>;

    void OnPurchased(StorePurchaseSuccessData const& success);
    void ConfirmDecline();

    Ref<Utilities::PrefabInstantiator> giftBoxInstantiator;
    Ref<BoxContentsDisplay> contents;
    Ref<JButton> buyButton;
    Ref<Text> boxNameText;
    Data data;
};
