/*
 * Keeps one offer, the stage with its chosen bets, and derives the price, prizes, ribbons and
 * match parameters from it. Show builds the offer anew and sets the selectors to match; a later
 * move of a selector arrives in OnBetChanged, which updates the bets, redraws against the previous
 * offer and then raises BetChanged. Refresh redraws without touching the bets as long as the stage
 * is the same. Initialize has to run first, because it connects the selectors.
 */
#include "lobby/stages/screens/StageInfoSection.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "events/EventPayloads.h"
#include "events/flash/StageViewDynamicEventRibbonAndDiscountData.h"
#include "events/records/EventInfoData.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/screens/RewardStarburst.h"
#include "lobby/stages/screens/StageExperts.h"
#include "lobby/stages/screens/StagePrizes.h"
#include "lobby/stages/screens/StageRibbons.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/Parameters.h"
#include "match/bets/BetScaleLastSelectionTracker.h"
#include "match/screens/bets/BetButtons.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/store/screens/SavingStickersController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/texts/JText.h"

template <> struct Describe<StageInfoSection> {
    using Self = StageInfoSection;
    static constexpr std::string_view name = "StageInfoSection";
    static constexpr FieldList fields{
        Member<&Self::themedEventBetButtons>,
        Member<&Self::betScalingBetButtons>,
        Member<&Self::hardCurrencyBetButtons>,
        Member<&Self::hardCurrencyHelpButton>,
        Member<&Self::costDisplay>,
        Member<&Self::costAmountJText>,
        Member<&Self::discountDaysSavings>,
        Member<&Self::prizes>,
        Member<&Self::experts>,
        Member<&Self::ribbons>,
    };
};
template struct Registered<StageInfoSection>;

void StageInfoSection::Initialize(StagePopups& popups) {
    experts->Initialize(popups);
    for (auto const& selector : {themedEventBetButtons, betScalingBetButtons, hardCurrencyBetButtons}) {
        selector->Initialize();
        selector->OnBetChanged.Add(*this, [this] { OnBetChanged(); });
    }
    hardCurrencyHelpButton->SetAction([] {
        EventManager::Trigger(EventKeys::ShowEventInfoModal, {EventInfoDataStore::Get("gem_bet_scaling"), {}});
    });
}

void StageInfoSection::Show(StageStore::Row const& stage) {
    Owner().SetActive(true);
    // HidePrizes may have switched them off for the stage shown before.
    prizes->Owner().SetActive(true);
    // Drops every bet of the previous stage; the three updates below fill in those that this stage
    // offers.
    offer = {stage};
    // Setting a selector can report a change of bet. Without this flag OnBetChanged would redraw a
    // half-filled offer and raise BetChanged although the player moved nothing.
    settingUp = true;
    UpdateThemedEventBetButtonsForNewStage();
    UpdateBetScalingBetButtonsForNewStage();
    UpdateHardCurrencyBetsForNewStage();
    settingUp = false;
    // The offer stands in as its own predecessor, so no bet differs between before and after.
    UpdateCostAndRewardInfo(offer);
    experts->UpdateExperts(*stage);
}

void StageInfoSection::Refresh(StageStore::Row const& stage) {
    // Compares references rather than pointers, so a different row object for the same stage still
    // keeps the bets.
    if (!offer.Stage || offer.Stage->Reference != stage->Reference) return Show(stage);
    Owner().SetActive(true);
    prizes->Owner().SetActive(true);
    UpdateCostAndRewardInfo(offer);
}

void StageInfoSection::Hide() {
    Owner().SetActive(false);
    ribbons->HideAllEventRibbons();
}

void StageInfoSection::HidePrizes() { prizes->Owner().SetActive(false); }

std::shared_ptr<Game::PlayStageParameters> StageInfoSection::PlayParameters(bool freeGame) const {
    auto const parameters = std::make_shared<Game::PlayStageParameters>();
    parameters->Stage = offer.Stage;
    parameters->SoftCurrencyBet = offer.SoftCurrencyBet;
    parameters->ThemedStageBet = offer.ThemedBet;
    // The price is the one last put on show by UpdateCost, not one worked out again here, so the
    // player pays what was displayed.
    parameters->Price = freeGame ? Model::ItemAmounts() : shownPrice;
    if (availableHardCurrencyBetsForStage.Bets.empty()) return parameters;

    parameters->HardCurrencyBet = offer.HardCurrencyBet;
    parameters->FreeGame = freeGame;
    // The callback holds its own copy of the offer, so browsing on to another stage before the
    // match starts doesn't change what is recorded. A choice of no bet is recorded too, as a null
    // bet.
    if (!freeGame)
        parameters->OnGameStartedSuccessfully = [chosen = offer] {
            HardCurrencyBetLogic::Factory::ConstructForCampaignMode().RecordBetSelected(*chosen.Stage,
                                                                                        chosen.HardCurrencyBet);
        };
    return parameters;
}

// Bets.

// The room keeps its bet for as long as the player is in the lobby.
void StageInfoSection::UpdateThemedEventBetButtonsForNewStage() {
    bool const offered = offer.Stage->IsThemedEventStage();
    themedEventBetButtons->Owner().SetActive(offered);
    if (!offered) return;
    using Bet = Game::ThemedStageBet;
    themedEventBetButtons->SetBetRangeAndCurrentBet(themedEventBetButtons->CurrentBet(), Bet::MinIndex, Bet::MaxIndex);
    offer.ThemedBet = GetSelectedThemedBet();
}

// The bet is built from the player's last unlocked stage and not from the stage on show, so the
// same position can mean another bet once the player has progressed.
std::shared_ptr<Game::ThemedStageBet const> StageInfoSection::GetSelectedThemedBet() const {
    return std::make_shared<Game::ThemedStageBet>(themedEventBetButtons->CurrentBet(),
                                                  *StageUnlockHelper::GetUserLastUnlockedStage());
}

void StageInfoSection::UpdateBetScalingBetButtonsForNewStage() {
    // The last condition also guards the dereferences below, which need at least one unlocked bet.
    bool const offered = ABTests::IsActive(ABTests::BET_SCALING) && offer.Stage->IsCampaignStage &&
                         BetScaleUnlockPolicy::GetMinUnlockedBet();
    betScalingBetButtons->Owner().SetActive(offered);
    if (!offered) return;
    int const min = BetScaleUnlockPolicy::GetMinUnlockedBet()->BetIndex;
    int const max = BetScaleUnlockPolicy::GetMaxUnlockedBet()->BetIndex;
    auto const last = BetScaleLastSelectionTracker::GetLastSelectedBetScale();
    // A remembered bet is forced into the unlocked range, and without one the highest is chosen.
    // With bets 1 to 4 unlocked, a remembered 6 gives 4, a remembered 2 stays 2, and no memory
    // gives 4.
    betScalingBetButtons->SetBetRangeAndCurrentBet(std::clamp(last ? last->BetIndex : max, min, max), min, max);
    offer.SoftCurrencyBet = BetScaleStore::GetByBetIndex(betScalingBetButtons->CurrentBet());
}

void StageInfoSection::UpdateHardCurrencyBetsForNewStage() {
    auto const logic = HardCurrencyBetLogic::Factory::ConstructForCampaignMode();
    bool const eligible = logic.UserIsEligibleForHardCurrencyBets() && offer.Stage->IsCampaignStage;
    auto& available = availableHardCurrencyBetsForStage;
    // Without eligibility the list is empty, which hides the selector and leaves it only position
    // 0, so the offer gets no gem bet.
    available = eligible ? logic.GetAvailableBetsForStage(*offer.Stage) : AvailableHardCurrencyBets();
    hardCurrencyHelpButton->SetActive(eligible);
    hardCurrencyBetButtons->Owner().SetActive(!available.Bets.empty());
    // Positions are one higher than indexes into the list. With three bets the range is 0 to 3: an
    // initial index of 1 selects position 2, and no initial index gives -1 + 1 = 0, no bet.
    hardCurrencyBetButtons->SetBetRangeAndCurrentBet(available.InitiallySelectedBetIndex.value_or(-1) + 1, 0,
                                                     static_cast<int>(available.Bets.size()));
    offer.HardCurrencyBet = GetSelectedHardCurrencyBet();
}

// The selector's first position stands for no bet.
std::shared_ptr<HardCurrencyBet const> StageInfoSection::GetSelectedHardCurrencyBet() const {
    int const position = hardCurrencyBetButtons->CurrentBet();
    // Undoes the shift by one, so position 3 reads index 2. The list and the selector's range have
    // to be replaced together, or a position could point past the end.
    return position < 1 ? nullptr : availableHardCurrencyBetsForStage.Bets.at(position - 1);
}

void StageInfoSection::OnBetChanged() {
    if (settingUp) return;
    // Copied before the bets change, as the prizes need both offers to show the difference.
    StageOffer const previous = offer;
    // A themed or soft currency bet is null where the stage doesn't offer it, and has to stay so.
    // The gem bet is read each time, because null is also one of its choices.
    if (offer.ThemedBet) offer.ThemedBet = GetSelectedThemedBet();
    if (offer.SoftCurrencyBet) offer.SoftCurrencyBet = BetScaleStore::GetByBetIndex(betScalingBetButtons->CurrentBet());
    offer.HardCurrencyBet = GetSelectedHardCurrencyBet();
    UpdateCostAndRewardInfo(previous);
    BetChanged.Raise();
}

// Cost and prizes.

void StageInfoSection::UpdateCostAndRewardInfo(StageOffer const& previous) {
    // This happens when a stage is shown too, so a bet that was clamped to the unlocked range
    // replaces the remembered one.
    if (offer.SoftCurrencyBet) BetScaleLastSelectionTracker::SetLastSelectedBetScale(offer.SoftCurrencyBet);
    UpdateCost();
    UpdateEventRibbonsAndDiscountBadges();
    prizes->Show(previous, offer);
}

void StageInfoSection::UpdateCost() {
    // Kept for PlayParameters, so a change to the offer needs this call before a match is started
    // from it.
    shownPrice = offer.GetStageCost().TotalCost;
    auto const cost = shownPrice.AsItemAmountsList();
    costDisplay->SetActive(!cost.empty());
    costAmountJText->SetStrikeOut(FTUEManager::IsActive(HardCurrencyBetLogic::FTUE_SECOND_STEP_REFERENCE));
    // Only the first item of the cost is displayed, and a stage that costs nothing hides the
    // display.
    if (!cost.empty()) costDisplay->Initialize(cost.front(), {.TextFormatter = &TextFormatter::CashInFull});
}

void StageInfoSection::UpdateEventRibbonsAndDiscountBadges() {
    using Appearance = StageViewEventRibbon::RibbonAppearance;
    StageRibbons::Ribbons dynamic;
    std::optional<SavingsDiscount> savings;
    for (auto const& flash : View::StageViewDynamicEventRibbonAndDiscountData::GetDataForEvents(
             offer.Stage->GetAllAffectingDynamicEvents(), *offer.Stage, offer.GetStageCost(), Quizora::User->Level)) {
        dynamic.push_back({flash.LabelText, flash.EventIconSprite,
                           flash.UseSpecialColor ? Appearance::Emphasized : Appearance::Default});
        // Each event can add a ribbon, but there is one sticker, which takes the first discount
        // found.
        if (!savings) savings = flash.SavingsDiscount;
    }
    savings ? discountDaysSavings->ShowSavingsSticker(*savings) : discountDaysSavings->Hide();
    ribbons->UpdateEventRibbons(offer, dynamic);
}

// The tutorial.

void StageInfoSection::SetInteractable(bool on) {
    on ? hardCurrencyBetButtons->EnableInteraction() : hardCurrencyBetButtons->BlockInteraction();
    hardCurrencyHelpButton->SetInteractable(on);
    prizes->SetInteractable(on);
}

Routine StageInfoSection::AnimateHardCurrencyBetIncreasingToMax() {
    constexpr float unit = RewardStarburst::BOUNCE_TIME;
    // The position is read again on each round, so the taps start from wherever the selector
    // stands: from 1 of 3 it takes two.
    while (hardCurrencyBetButtons->CurrentBet() < hardCurrencyBetButtons->MaxBet()) {
        Tweens::Scale(hardCurrencyBetButtons->IncreaseBetButton(), {1.05f, 1.05f}, 0.1f)->SetEase(Ease::OutCubic);
        co_await Seconds(0.1f);
        co_await AnimateHardCurrencyBetIncreaseButtonTap(1.5f * unit);
        // At 0.275 seconds a unit this waits 0.975 seconds, long enough for the 0.55 seconds of a
        // prize's bounce to end before the next tap.
        co_await Seconds(0.15f + 3 * unit);
    }
}

// The bet changes halfway, when the button is at its smallest, so the change seems to come from
// the press. The routine ends as the button begins to grow back, and the caller's pause covers the
// rest.
Routine StageInfoSection::AnimateHardCurrencyBetIncreaseButtonTap(float duration) {
    Tweens::Scale(hardCurrencyBetButtons->IncreaseBetButton(), {0.8f, 0.8f}, duration / 2)->SetEase(Ease::OutCubic);
    co_await Seconds(duration / 2);
    hardCurrencyBetButtons->ChangeBet(1);
    Tweens::Scale(hardCurrencyBetButtons->IncreaseBetButton(), {1, 1}, duration / 2)->SetEase(Ease::InCubic);
}
