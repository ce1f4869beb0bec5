/*
 * Turns a moment of the match into a set of visible parts and hands that set to the top bar.
 * ConfigureTopBarForViewState also remembers the state, while the overrides go straight to
 * ShowParts and remember nothing. So the last state can be brought back after one override or
 * several in a row.
 */
#include "match/screens/GameSceneTopBarConfigurer.h"

#include "core/Failures.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "engine/objects/Scene.h"
#include "rewards/records/Item.h"
#include "rewards/screens/topbar/TopBar.h"

namespace GameSceneTopBarConfigurer {
namespace {

// Before the first configuration the state to return to is the choice of favourite subjects, which
// shows none of the parts.
struct LastViewState {
    ViewState curState = ViewState::FTUEChooseCategory;
};

struct BarParts {
    bool coinButton = false;
    bool gemButton = false;
    bool settings = false;
    bool coins = false;
    bool gems = false;
    // Hidden unless asked for, whereas the two below start empty, which leaves them as they are.
    // An override that names neither thus hides the background and does not touch the piggy bank.
    std::optional<bool> background = false;
    std::optional<bool> piggyBank{};
    std::optional<bool> piggyBankButton{};
};

// The piggy bank takes taps whenever the gem button does.
BarParts PartsFor(ViewState state) {
    switch (state) {
    case ViewState::FTUEChooseCategory:
    case ViewState::MatchMaking:
    case ViewState::ProgressInitialLastQuestion:
    case ViewState::ProgressAfterAnimationLastQuestion: return {};
    case ViewState::ProgressInitial: return {.gems = true, .piggyBank = true};
    case ViewState::Question: return {.gems = true};
    // The store opens from the ladder only once its animation is over; until then the gems are
    // shown without their button.
    case ViewState::ProgressAfterAnimation:
        return {.gemButton = EligibleToShowGemStore(), .gems = true, .piggyBank = true};
    case ViewState::PickACategory: return {.gemButton = true, .gems = true};
    case ViewState::ResultsInitial: return {.coins = true, .gems = true, .background = true, .piggyBank = true};
    case ViewState::ResultsAfterAnimation:
        // The coin button needs both the test and the setting, the gem button only the test. The
        // amounts are shown either way.
        return {.coinButton = EligibleToShowCoinStore() &&
                              SettingsStore::GetBool(Model::Settings::ALLOW_REPLAY_ON_INSUFFICIENT_COINS),
                .gemButton = EligibleToShowGemStore(),
                .coins = true,
                .gems = true,
                .background = true,
                .piggyBank = true};
    }
    // Each ViewState returns above, so only a number cast to the type gets here.
    throw InvalidArgument("Unhandled TopBarViewState: " + std::to_string(static_cast<int>(state)));
}

void ShowParts(BarParts const& parts) {
    TopBar::ToggleStoreButtons(parts.coinButton, parts.gemButton, parts.piggyBankButton);
    TopBar::TogglePanelsWithLayouts(parts.settings, parts.coins, parts.gems, parts.background, parts.piggyBank);
}
}

void ConfigureTopBarForViewState(ViewState state) {
    BarParts parts = PartsFor(state);
    // A state settles the piggy bank one way or the other: empty becomes hidden, or else a bank
    // left over from the state before would stay.
    parts.piggyBank = parts.piggyBank.value_or(false);
    // The bank has a value since the line above. In ProgressInitial it shows but takes no taps, as
    // there is no gem button.
    parts.piggyBankButton = *parts.piggyBank && parts.gemButton;
    ShowParts(parts);
    // Stored last, so that a state which PartsFor refuses is not the one returned to.
    RunState<LastViewState>().curState = state;
}

void ReturnToConfigurationForLastViewState() { ConfigureTopBarForViewState(RunState<LastViewState>().curState); }

void OverrideTopBarConfigurationForMiniStore(bool showCoins, bool showGems) {
    ShowParts({.coins = showCoins, .gems = showGems});
}

void OverrideTopBarConfigurationForTargetBlasterStreakSaverModal() {
    OverrideTopBarConfigurationForGiftBoxStreakSaverModal();
}

void OverrideTopBarConfigurationForGiftBoxStreakSaverModal() {
    ShowParts({.gemButton = EligibleToShowGemStore(), .coins = true, .gems = true, .background = true});
}

void OverrideTopBarConfigurationForTryAgainLifelineModal() {
    ShowParts({.gemButton = EligibleToShowGemStore(), .gems = true});
}

void OverrideTopBarConfigurationToShowCurrency(std::string const& itemReference) {
    if (!ItemStore::IsCurrency(itemReference)) return;
    // Past the check above, what is not coins is gems, so one button shows together with its own
    // panel.
    bool const coins = itemReference == ItemStore::SOFT_CURRENCY;
    OverrideTopBarConfiguration(coins, !coins, false, coins, !coins);
}

void OverrideTopBarConfiguration(bool coinButton, bool gemButton, bool settings, bool coinPanel, bool gemPanel,
                                 std::optional<bool> showBackground, std::optional<bool> showPiggyBank) {
    // Filled by position, so the order of the fields in BarParts counts: two flags swapped there
    // would still compile. The piggy bank is given twice, to show it and to let it take taps.
    ShowParts({coinButton, gemButton, settings, coinPanel, gemPanel, showBackground, showPiggyBank, showPiggyBank});
}

bool Applicable() { return Scenes::Running().Name() == "Game"; }
bool EligibleToShowCoinStore() { return ABTests::IsActive(ABTests::MINI_STORE); }
bool EligibleToShowGemStore() { return ABTests::IsActive(ABTests::MINI_STORE); }
}
