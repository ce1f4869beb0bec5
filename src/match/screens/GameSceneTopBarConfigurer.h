// What the top bar shows at each moment of a match and its results. A dialog overrides that while it is open, and then
// asks for the last state back.
#pragma once
#include <optional>
#include <string>

namespace GameSceneTopBarConfigurer {

enum class ViewState {
    FTUEChooseCategory,
    MatchMaking,
    ProgressInitial,
    ProgressInitialLastQuestion,
    ProgressAfterAnimation,
    ProgressAfterAnimationLastQuestion,
    Question,
    ResultsInitial,
    ResultsAfterAnimation,
    PickACategory
};

void ConfigureTopBarForViewState(ViewState state);
void ReturnToConfigurationForLastViewState();

void OverrideTopBarConfigurationForMiniStore(bool showCoins, bool showGems);
void OverrideTopBarConfigurationForTargetBlasterStreakSaverModal();
void OverrideTopBarConfigurationForGiftBoxStreakSaverModal();
void OverrideTopBarConfigurationForTryAgainLifelineModal();
// Any item but coins and gems changes nothing.
void OverrideTopBarConfigurationToShowCurrency(std::string const& itemReference);
// What is not said stays as it is.
void OverrideTopBarConfiguration(bool coinButton, bool gemButton, bool settings, bool coinPanel, bool gemPanel,
                                 std::optional<bool> showBackground = std::nullopt,
                                 std::optional<bool> showPiggyBank = std::nullopt);

// The game scene is running.
bool Applicable();
bool EligibleToShowCoinStore();
bool EligibleToShowGemStore();
}
