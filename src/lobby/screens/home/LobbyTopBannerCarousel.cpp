/*
 * Gathers the money pot, the spinner and the season pass for the top carousel. Initialize decides
 * once whether the money pot takes part; UpdateBanners reads the state of all three again on each
 * call and leaves filtering and order to the base class.
 */
#include "lobby/screens/home/LobbyTopBannerCarousel.h"

#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/screens/banners/FreeCoins.h"
#include "events/spinners/screens/HighlightedSpinnerBannerController.h"
#include "lobby/LobbyUIConfigurationReader.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "ui/ScreenKit.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<LobbyTopBannerCarousel> {
    using Base = LobbyBannerCarousel;
    static constexpr std::string_view name = "LobbyTopBannerCarousel";
    static constexpr FieldList fields{Member<&LobbyTopBannerCarousel::freeGiftbox>,
                                      Member<&LobbyTopBannerCarousel::battlePassBanner>,
                                      Member<&LobbyTopBannerCarousel::spinnerBanner>};
};
template struct Registered<LobbyTopBannerCarousel>;

static constexpr std::string_view moneyPotBanner = "mystery_box";

// One eligible spinner is enough, but none counts while the spinners feature is unavailable.
static bool AnySpinnerIsEligible() {
    return FeatureManager::IsAvailable("spinners") &&
           std::ranges::any_of(HighlightedSpinnerStore::All(), [](auto const& row) { return row->IsEligible(); });
}

bool LobbyTopBannerCarousel::IncludeMoneyPotBanner() {
    using namespace LobbyUIConfigurationReader;
    return FreeBoxBannerPosition() == FreeBoxBannerPositions::TopCenter && IsEnabled(moneyPotBanner);
}

void LobbyTopBannerCarousel::Initialize() {
    // Position, priority row and visibility must all agree. The answer is kept, so a later change
    // in them doesn't bring in a free box that was never initialized.
    includesMoneyPot = IncludeMoneyPotBanner() && Model::MoneyPot::IsVisible();
    if (includesMoneyPot) freeGiftbox->Initialize("lobby");
    UpdateBanners();
}

void LobbyTopBannerCarousel::UpdateBanners() {
    using namespace LobbyUIConfigurationReader;
    bool const onTop = BattlePassBannerPosition() == BattlePassBannerPositions::TopCenter;
    // Here the pass may also announce the next season, so its banner can qualify between two
    // seasons.
    auto const pass = onTop ? seasonPass.Update(*battlePassBanner, true) : LobbyBattlePassBanner::Status();
    // The free box stays first while its lesson is due.
    bool const lesson = includesMoneyPot && !PlayerAchievementStore::IsComplete("ftue_lobby_collect_bank");
    // While the lesson is due, a free spin doesn't count as claimable. A ready money pot then
    // ranks as (true, its priority) against (false, the spinner's priority) and wins whatever the
    // two priorities are.
    UpdateCarouselOrder({{moneyPotBanner, freeGiftbox->Owner(), includesMoneyPot, Model::MoneyPot::IsReady()},
                         {"daily_spinner", spinnerBanner->Owner(), AnySpinnerIsEligible(),
                          spinnerBanner->IsAdvertisingFreeSpin() && !lesson},
                         {"battle_pass", battlePassBanner->Owner(), pass.Qualifies, pass.Claimable}});
}

// Reads the object's own active flag, which UpdateCarouselOrder sets by whether the banner made it
// into the carousel.
bool LobbyTopBannerCarousel::IsShowingMoneyPot() const { return freeGiftbox->Owner().ActiveSelf(); }
