// The offer of one more card at the end of a box: it hovers face down until the player takes it or lets it go.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "rewards/GrantedRewards.h"

class BonusCardSectionAnimator;
class JButton;
class RewardedAdButtonController;

class BonusCardSection : public Component {
public:
    struct Data {
        bool AdButtonEnabled = false;
        bool HardCurrencyButtonEnabled = false;
        int HardCurrencyCost = 0;
        Model::ItemsToGrant Card;
        // Shows the card, which has been granted, and then calls back.
        std::function<void(GrantedRewards const&, Callback)> RevealBonusCard;
        Callback OnComplete;
    };

    static constexpr char const* TOP_BAR_BRING_FORWARD_REASON = "bonus_card_section";

    void Show(Data const& offer);
    // It declines.
    void OnBackKey();

private:
    friend struct Describe<BonusCardSection>;

    void AwaitChoice();
    void EndChoice();
    void SetButtonsInteractable(bool on);
    void AttemptPurchase();
    void Reveal(GrantedRewards const& granted);
    void Discard();
    void Finish();

    Ref<BonusCardSectionAnimator> animator;
    Ref<RewardedAdButtonController> adButton;
    Ref<JButton> hardCurrencyPurchaseButton;
    Ref<JButton> discardButton;
    Data data;
    bool undecided = false; // the card goes out once, whatever answers late
};
