/*
 * Turns a choice of stage and bets into a match mode, or into null if the match can't be played.
 * Prepare checks that the stage is unlocked, takes the given mode or has one made, and then checks
 * the price; whichever of these fails triggers a modal. ModeWithOverrides and TargetBlasterMode
 * build modes with the source "debug" and return null without a message of their own.
 */
#include "lobby/MatchStart.h"

#include "app/Quizora.h"
#include "core/diagnostics/Log.h"
#include "core/flow/EventManager.h"
#include "data/settings/ABTests.h"
#include "events/EventService.h"
#include "events/blaster/TargetBlasterMode.h"
#include "lobby/goals/challenges/GameMiniChallenge.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/ModeFactory.h"
#include "match/bets/BetScaleLastSelectionTracker.h"
#include "match/bets/HardCurrencyBetLogic.h"
#include "match/results/discount/ReplayDiscountDiscounter.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "services/language/records/Translation.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/dialogs/ConfirmationModalData.h"

namespace MatchStart {
namespace {

// When this returns null, the failure is already logged and the player has been told, so the
// caller only has to stop.
std::shared_ptr<Game::IMode> MakeMode(Game::PlayStageParameters const& parameters) {
    auto mode = Game::ModeFactory::Get(*Quizora::User,
                                       {.Stage = parameters.Stage,
                                        .Source = "carousel",
                                        .SoftCurrencyBet = parameters.SoftCurrencyBet,
                                        .HardCurrencyBet = parameters.HardCurrencyBet,
                                        .ThemedBet = parameters.ThemedStageBet,
                                        .FreeGame = parameters.FreeGame},
                                       PlayerStats::GetUserInstance()->GameCount);
    if (mode) return mode;
    Com::Tarv::Utilities::Log::Exception("Lobby", "No match could be made on " + parameters.Stage->Reference);
    EventManager::Trigger(EventKeys::ShowConfirmationModal, ConfirmationModalData::Saying("match_unavailable"));
    return nullptr;
}

// An index from 0 up needs its own kind of bet scaling active and the other inactive, while a
// negative one asks for nothing and passes. Coin index 2 with both tests active is refused.
bool SwitchesAllow(Overrides const& overrides) {
    bool const coins = ABTests::IsActive(ABTests::BET_SCALING);
    bool const gems = ABTests::IsActive(ABTests::GEM_BET_SCALING);
    return (overrides.SoftCurrencyBetIndex < 0 || (coins && !gems)) &&
           (overrides.HardCurrencyBetIndex < 0 || (gems && !coins));
}

// A negative index stands for the bet that was selected last. An unknown or locked one gives null,
// which makes ModeWithOverrides give up.
BetScaleStore::Row CoinBetAt(int index) {
    if (index < 0) return BetScaleLastSelectionTracker::GetLastSelectedBetScale();
    auto const bet = BetScaleStore::GetByBetIndex(index);
    return bet && BetScaleUnlockPolicy::IsBetUnlocked(*bet) ? bet : nullptr;
}

std::shared_ptr<HardCurrencyBet const> GemBetAt(int index, Model::Stage const& stage) {
    auto const bets = HardCurrencyBetLogic::Factory::ConstructForCampaignMode().GetAvailableBetsForStage(stage).Bets;
    // An index past the end takes the last bet: with 3 bets, index 7 gives the one at 2. The tests
    // before it matter, because as std::size_t a negative index would become huge, and so would
    // the size of an empty list minus 1.
    return index < 0 || bets.empty() ? nullptr : bets[std::min<std::size_t>(index, bets.size() - 1)];
}

}

// OnGameStartedSuccessfully runs only after every check has passed, just before the mode is
// returned.
std::shared_ptr<Game::IMode> Prepare(Game::PlayStageParameters const& parameters,
                                     std::shared_ptr<Game::IMode> overrideMode) {
    if (!VerifyStageUnlocked(*parameters.Stage)) return nullptr;
    ReplayDiscountDiscounter::ResetPlayerDataForFirstReplay();
    auto const mode = overrideMode ? overrideMode : MakeMode(parameters);
    // A price in the parameters takes the place of the mode's own total. The mode is tested first
    // because the rest of the condition dereferences it.
    if (!mode || !VerifyStageAffordable(parameters.Price ? *parameters.Price : mode->Cost().TotalCost,
                                        mode->Stage()->Reference, mode->SoftCurrencyBet()))
        return nullptr;
    if (parameters.HardCurrencyBet) UpdateHardCurrencyBetGoals();
    SafeInvoke(parameters.OnGameStartedSuccessfully);
    return mode;
}

bool VerifyStageUnlocked(Model::Stage const& stage) {
    // For a stage marked as locked the player's level alone can be enough. If it isn't, or the
    // stage has no such mark, the last unlocked stage decides: if that one unlocks at level 12, a
    // stage of level 10 is open and one of level 15 brings up the modal.
    if (stage.IsLockedStage && Quizora::User->Level >= stage.UnlockLevel) return true;
    if (StageUnlockHelper::GetUserLastUnlockedStage()->UnlockLevel >= stage.UnlockLevel) return true;
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("locked"),
                           .Description = TranslationStore::Format("stage_locked", {stage.UnlockLevel})});
    return false;
}

bool VerifyStageAffordable(Model::ItemAmounts const& cost, std::string const& stageReference,
                           std::shared_ptr<Model::BetScale const> const& betScale) {
    // Stops at the first price that he can't pay, so at most one modal is triggered even if
    // several currencies are short. An empty cost passes.
    for (auto const& price : cost.AsItemAmountsList()) {
        if (Quizora::User->CanAfford(price)) continue;
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(price.ItemReference,
                                                                             OutOfCurrencyContext::StageCost,
                                                                             stageReference, {}, {}, betScale));
        return false;
    }
    return true;
}

std::shared_ptr<Game::IMode> ModeWithOverrides(Overrides const& overrides) {
    if (!SwitchesAllow(overrides)) return nullptr;
    Game::MatchOrder order{.Stage = StageUnlockHelper::GetUserLastUnlockedStage(), .Source = "debug"};
    // Index 0 is a real choice, so only a negative one leaves the order's default in place.
    if (overrides.AILosingQuestionIndex >= 0) order.OverrideAILosingQuestionIndex = overrides.AILosingQuestionIndex;
    if (ABTests::IsActive(ABTests::BET_SCALING)) {
        order.SoftCurrencyBet = CoinBetAt(overrides.SoftCurrencyBetIndex);
        // With coin bets active the order needs a bet, whereas a null gem bet is accepted further
        // down.
        if (!order.SoftCurrencyBet) return nullptr;
    }
    order.HardCurrencyBet = GemBetAt(overrides.HardCurrencyBetIndex, *order.Stage);
    // A reference that the store doesn't know leaves the order without a challenge; a known one is
    // refused while the test is inactive.
    if (auto const challenge = MiniChallengeStore::Get(overrides.MiniChallengeReference)) {
        if (ABTests::IsInactive(ABTests::MINI_CHALLENGES)) return nullptr;
        order.MiniChallenge = std::make_shared<Model::GameMiniChallenge>(challenge);
    }
    return Game::ModeFactory::GetPvPMode(*Quizora::User, std::move(order), PlayerStats::GetUserInstance()->GameCount);
}

// Null when no such event is active, or when it has no affected stage unlocked at the player's
// level.
std::shared_ptr<Game::IMode> TargetBlasterMode(int numQuestions) {
    auto const event = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::TargetBlaster);
    auto const stage = event ? event->HighestUnlockedAffectedStage(Quizora::User->Level) : nullptr;
    if (!stage) return nullptr;
    return Game::ModeFactory::GetTargetBlasterMode({.Stage = stage, .Source = "debug"}, numQuestions, event);
}

}
