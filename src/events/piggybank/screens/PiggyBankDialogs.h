// The small dialogs around the piggy bank: a new one, how it works, and the gift before the first.
#pragma once
#include "events/piggybank/PiggyBankPayloads.h"
#include "ui/dialogs/GenericModal.h"

class Text;
namespace View {
class SimpleClock;
}

class PiggyBankPopupModal : public GenericModal {
public:
    void Initialize(PiggyBankPopupModalData const& data);

private:
    friend struct Describe<PiggyBankPopupModal>;

    Ref<JButton> infoButton;
    Ref<Text> description;
    Ref<View::SimpleClock> timer;
};

class PiggyBankInfoModal : public GenericModal {
public:
    void Initialize(PiggyBankInfoModalData const& data);

protected:
    void OnShowComplete() override;
};

// Whichever way the player leaves it, he gets the gift.
class PiggyBankPreWarmerModal : public GenericModal {
public:
    using Data = PiggyBankPreWarmerModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<PiggyBankPreWarmerModal>;
    void GrantReward();

    Ref<Text> rewardQuantity;
    Ref<JButton> claimButton;
    Ref<SceneObject> claimButtonHardCurrencyIcon;

    Data data;
};
