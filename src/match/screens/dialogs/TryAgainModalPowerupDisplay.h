// One lifeline in the dialog of the second chance: how many the player has, and a button to use or to buy one.
#pragma once
#include "engine/values/Color.h"
#include "rewards/records/ItemAmount.h"
#include "ui/buttons/JButton.h"

class JText;

class TryAgainModalPowerupDisplay : public Component {
public:
    struct Data {
        Model::ItemAmount OwnedPowerup;
        Model::ItemAmount CostToPurchase;
        bool Free = false;
        bool UserCanAffordToPurchase = false;
        Callback PurchaseButtonAction;
        Callback UseOwnedPowerupButtonAction;
    };

    void InitializeAndEnable(Data const& data);
    void Disable() { Owner().SetActive(false); }

private:
    friend struct Describe<TryAgainModalPowerupDisplay>;

    void SetPowerupOwnedAppearance(bool owned);
    void SetUpPurchaseButton(Data const& data);

    Ref<ItemAmountDisplay> powerupDisplay;
    Color disabledPowerupTintColor;
    Color enabledPowerupTintColor;
    Color tooDearColor;
    Ref<JButton> usePowerupButton;
    Ref<JButton> purchasePowerupButton;
    Ref<SceneObject> purchasePowerupButtonFreeBadge;
};
