/*
 * Sets up the two bet selectors on the results screen and carries their choices over into the
 * replay. Initialize decides which of them to show, writes their starting values into the replay
 * and then listens for changes. Each change is written to the replay before the caller's callback
 * runs, so the callback can read the new bets from there. RememberBets finally records the gem bet
 * for the stage.
 */
#include "match/results/screens/sections/ResultsViewBetScaler.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/records/Stage.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/bets/BetScaleLastSelectionTracker.h"
#include "match/results/Replay.h"
#include "match/screens/bets/BetButtons.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ResultsViewBetScaler> {
    static constexpr std::string_view name = "ResultsViewBetScaler";
    static constexpr FieldList fields{
        Member<&ResultsViewBetScaler::betScalingBetButtons>,
        Member<&ResultsViewBetScaler::hardCurrencyBetButtons>,
        Member<&ResultsViewBetScaler::playButton>,
        Member<&ResultsViewBetScaler::betScaleEnabled>,
    };
};
template struct Registered<ResultsViewBetScaler>;

void ResultsViewBetScaler::Initialize(std::shared_ptr<Replay> itsReplay, Callback onBetChanged) {
    replay = std::move(itsReplay);
    betScalingBetButtons->Initialize();
    hardCurrencyBetButtons->Initialize();
    // Other stages skip both updates, so neither selector gets a range or is switched on here.
    if (replay->FinishedMode().Stage()->IsCampaignStage) {
        UpdateBetScalingBetButtons();
        UpdateHardCurrencyBets();
    }
    // The starting selection has to reach the replay even if the player touches nothing. It
    // happens before the listeners are added and does not run `onBetChanged`.
    ChooseBets();
    for (auto const& selector : {betScalingBetButtons, hardCurrencyBetButtons}) {
        if (selector->Owner().ActiveSelf())
            playButton->Transform().SetAnchoredPosition(selector->Transform().AnchoredPosition());
        selector->OnBetChanged.Add(*this, [=, this] {
            ChooseBets();
            onBetChanged();
        });
    }
}

void ResultsViewBetScaler::UpdateBetScalingBetButtons() {
    if (!betScaleEnabled || !ABTests::IsActive(ABTests::BET_SCALING)) return;
    auto const current = BetScaleLastSelectionTracker::GetLastSelectedBetScale();
    if (!current) return;
    betScalingBetButtons->Owner().SetActive(true);
    betScalingBetButtons->SetBetRangeAndCurrentBet(current->BetIndex,
                                                   BetScaleUnlockPolicy::GetMinUnlockedBet()->BetIndex,
                                                   BetScaleUnlockPolicy::GetMaxUnlockedBet()->BetIndex);
}

void ResultsViewBetScaler::UpdateHardCurrencyBets() {
    auto const rules = HardCurrencyBetLogic::Factory::ConstructForCampaignMode();
    if (!SettingsStore::GetBool(Model::Settings::REPLAY_DISCOUNT_ENABLE_GEM_BET) ||
        !rules.UserIsEligibleForHardCurrencyBets())
        return;
    // The offer is kept in the member because ChooseBets needs its list later to turn a position
    // back into a bet.
    auto const& offer = availableHardCurrencyBetsForStage =
        rules.GetAvailableBetsForStage(*replay->FinishedMode().Stage());
    if (offer.Bets.empty()) return;

    // Position 0 is the match without a gem bet.
    int const current = offer.InitiallySelectedBetIndex.value_or(-1) + 1;
    // Unless the setting allows lower bets, the range starts at the current position and the
    // player can only go up: with three bets and position 2 that leaves 2 and 3.
    int const lowest = SettingsStore::GetBool(Model::Settings::REPLAY_DISCOUNT_LOWER_GEM_BET) ? 0 : current;
    hardCurrencyBetButtons->Owner().SetActive(true);
    hardCurrencyBetButtons->SetBetRangeAndCurrentBet(current, lowest, static_cast<int>(offer.Bets.size()));
}

void ResultsViewBetScaler::ChooseBets() {
    if (betScalingBetButtons->Owner().ActiveSelf()) {
        replay->SoftCurrencyBet = BetScaleStore::GetByBetIndex(betScalingBetButtons->CurrentBet());
        // Stored at once, so the next selector that asks for the last bet scale starts from this
        // one.
        BetScaleLastSelectionTracker::SetLastSelectedBetScale(replay->SoftCurrencyBet);
    }
    if (hardCurrencyBetButtons->Owner().ActiveSelf()) {
        int const position = hardCurrencyBetButtons->CurrentBet();
        // The list has no entry for "no gem bet", hence the shift by one: position 2 takes the bet
        // at index 1, and position 0 takes null.
        replay->HardCurrencyBet = position < 1 ? nullptr : availableHardCurrencyBetsForStage.Bets[position - 1];
    }
}

void ResultsViewBetScaler::RememberBets() const {
    // With the selector hidden the player has chosen nothing here, so nothing is recorded.
    if (!hardCurrencyBetButtons->Owner().ActiveSelf()) return;
    HardCurrencyBetLogic::Factory::ConstructForCampaignMode().RecordBetSelected(*replay->FinishedMode().Stage(),
                                                                                replay->HardCurrencyBet);
}
