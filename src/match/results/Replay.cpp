/*
 * Prices, permits and starts a rematch of the finished mode. Construction takes over its bets and
 * rolls for the discount; the bets are public, and each cost is worked out anew from their current
 * values. Prepare builds the next mode and hands it on with AgreedPrice, while Decline may drop
 * the discount.
 */
#include "match/results/Replay.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/bets/HardCurrencyBetLogic.h"
#include "player/PlayerStats.h"
#include "player/User.h"

// Members initialise in declaration order, so both bets are read before the pointer is moved into
// mode. The defaults of discounter and discountTriggered then follow, and they need mode to be
// set.
Replay::Replay(std::shared_ptr<Game::IMode> finishedMode)
    : SoftCurrencyBet(finishedMode->SoftCurrencyBet())
    , HardCurrencyBet(finishedMode->HardCurrencyBet())
    , mode(std::move(finishedMode)) {}

Model::ItemAmount Replay::CostWith(float discount) const {
    auto const prices =
        mode->CostOfReplay(SoftCurrencyBet.get(), HardCurrencyBet.get(), discount).TotalCost.AsItemAmountsList();
    // Only the first entry of the price list is used; an empty list means a free replay, shown as
    // 0 soft currency.
    return prices.empty() ? Model::ItemAmount(ItemStore::SOFT_CURRENCY, 0) : prices.front();
}

bool Replay::CanPlayAgain() const {
    auto const& user = *Quizora::User;
    if (!PlayerAchievementStore::IsComplete("ftue_lobby_collect_bank")) return false;
    if (!SettingsStore::GetBool(Model::Settings::ALLOW_REPLAY_ON_INSUFFICIENT_COINS) && !user.CanAfford(Cost()))
        return false;
    // A stage that the level allows but the player has not unlocked blocks the replay: last
    // unlocked index 3 with 4 allowed gives false.
    if (StageUnlockHelper::GetUserLastUnlockedStageIndex() <
        StageUnlockHelper::GetMaxUnlockedStageIndexByLevel(user.Level))
        return false;
    return FeatureManager::GetUnlockedFeatures().empty() && mode->EligibleToPlayAgain();
}

bool Replay::Prepare(Game::LockedStages recentlyUnlocked) const {
    // A limited room may have closed since the button was drawn.
    if (!mode->EligibleToPlayAgain()) return false;
    // Rooms that the finished mode already listed are dropped, so the next mode gets just the
    // newer ones. The list is a by-value copy, and the caller's stays whole.
    std::erase_if(recentlyUnlocked, [this](auto const& room) {
        return std::ranges::find(mode->RecentlyUnlockedLockedStage(), room) !=
               mode->RecentlyUnlockedLockedStage().end();
    });
    auto const next = Game::ModeFactory::Get(*Quizora::User,
                                             {.Stage = mode->Stage(),
                                              .Source = "replay",
                                              .SoftCurrencyBet = SoftCurrencyBet,
                                              .HardCurrencyBet = HardCurrencyBet,
                                              .ReplayGame = true,
                                              .ReplayDiscount = Discount(),
                                              .RecentlyUnlocked = recentlyUnlocked},
                                             PlayerStats::GetUserInstance()->GameCount);
    // Leaving here comes before the hand-over, the replay count and the goals, so a failed attempt
    // changes none of them.
    if (!next) return false;

    Quizora::Instance().SetGameParameters(std::make_shared<Game::Parameters>(next, AgreedPrice));
    discounter->IncrementNumOfConsecutivePlays();
    if (HardCurrencyBet) UpdateHardCurrencyBetGoals();
    return true;
}

void Replay::Decline() const {
    if (ReplayDiscountDiscounter::ResetDiscountOnExit()) discounter->ResetDiscountPercent();
}
