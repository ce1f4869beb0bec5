// What stands below the picture of an open stage or room: the bets, and the cost, prizes and ribbons that follow them.
#pragma once
#include "engine/frame/Event.h"
#include "engine/frame/Routine.h"
#include "engine/objects/Component.h"
#include "lobby/stages/StageOffer.h"
#include "match/bets/HardCurrencyBetLogic.h"

class BetButtons;
class ItemAmountDisplay;
class JButton;
class JText;
class StageExperts;
class StagePopups;
class StagePrizes;
class StageRibbons;
namespace View {
class SavingStickersController;
}
namespace Game {
struct PlayStageParameters;
}

class StageInfoSection : public Component {
public:
    // A selector was moved.
    Event<> BetChanged;

    void Initialize(StagePopups& popups);
    // With the bets that the player chose last.
    void Show(StageStore::Row const& stage);
    // Events have changed what a match costs or pays. The bets stay.
    void Refresh(StageStore::Row const& stage);
    void Hide();
    // For a stage whose event says there what it pays; price, sticker and ribbons stay.
    void HidePrizes();
    // The match that is on show. Unless it is free, its gem bet is remembered once it starts.
    std::shared_ptr<Game::PlayStageParameters> PlayParameters(bool freeGame = false) const;

    // For the tutorial of gem bets.
    void SetInteractable(bool on);
    void UpdateCost();
    Routine AnimateHardCurrencyBetIncreasingToMax();

private:
    friend struct Describe<StageInfoSection>;
    void UpdateThemedEventBetButtonsForNewStage();
    void UpdateBetScalingBetButtonsForNewStage();
    void UpdateHardCurrencyBetsForNewStage();
    std::shared_ptr<Game::ThemedStageBet const> GetSelectedThemedBet() const;
    std::shared_ptr<HardCurrencyBet const> GetSelectedHardCurrencyBet() const;
    void OnBetChanged();
    void UpdateCostAndRewardInfo(StageOffer const& previous);
    void UpdateEventRibbonsAndDiscountBadges();
    Routine AnimateHardCurrencyBetIncreaseButtonTap(float duration);

    Ref<BetButtons> themedEventBetButtons;
    Ref<BetButtons> betScalingBetButtons;
    Ref<BetButtons> hardCurrencyBetButtons;
    Ref<JButton> hardCurrencyHelpButton;
    Ref<ItemAmountDisplay> costDisplay;
    Ref<JText> costAmountJText;
    Ref<View::SavingStickersController> discountDaysSavings;
    Ref<StagePrizes> prizes;
    Ref<StageExperts> experts;
    Ref<StageRibbons> ribbons;

    StageOffer offer;
    Model::ItemAmounts shownPrice;
    AvailableHardCurrencyBets availableHardCurrencyBetsForStage;
    bool settingUp = false; // the selectors are being set for a new stage
};
