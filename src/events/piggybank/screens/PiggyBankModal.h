// Shows what the piggy bank holds, and sells it once it holds enough. The break itself belongs to the purchase.
#pragma once
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/dialogs/GenericModal.h"

class LabelBadge;
class PiggyBankDisplay;
class PiggyBankProgressBar;
class PurchasePrice;
class Text;
namespace View {
class SimpleClock;
}

// Initialize must run before the dialog is shown, since BeforeShow relies on the state it leaves
// behind.
class PiggyBankModal : public GenericModal {
public:
    using Data = PiggyBankModalData;
    void Initialize(Data const& data);

protected:
    void BeforeShow() override;
    void OnShowComplete() override;

private:
    friend struct Describe<PiggyBankModal>;
    void ShowBank(Model::PiggyBankPlayerData const& current);
    void ShowBonus(Model::Purchase const& purchase);
    // Takes the bank from the button's action, and sells its purchase model, not the copy made for
    // display.
    void OpenPurchaseConfirmation(Model::PiggyBank const& bank);
    // `purchase` is the reference that was put up for sale; a success with another one changes
    // nothing.
    void OnStorePurchaseSuccess(StorePurchaseSuccessData const& success, std::string const& purchase);
    void StopListening();

    Ref<JButton> infoButton;
    Ref<JButton> buyButton;
    Ref<PurchasePrice> buyButtonLabel;
    Ref<Text> description;
    Ref<View::SimpleClock> timer;
    Ref<PiggyBankDisplay> piggyBankDisplay;
    Ref<PiggyBankProgressBar> piggyBankProgressBar;
    Ref<LabelBadge> bonusItemLabel;
    Ref<JButton> tooltipButton;
    Ref<SceneObject> readyTooltip;
    Ref<Text> readyTooltipText;
    // Exactly one of this and `piggyFullDisplay` is active after BeforeShow.
    Ref<SceneObject> progressPanel;
    Ref<SceneObject> piggyFullDisplay;
    Ref<Text> fullAmount;

    // Its `OnClose` is empty once it has been used or handed to the wait for the break.
    Data data;
    // Stays false when there is no current bank, so no ready animation plays.
    bool canPurchase = false;
};
