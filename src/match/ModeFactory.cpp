/*
 * Builds the mode of a match from an order, choosing the class by the kind of stage. Get finds the
 * kind and hands the order to the builder for it; the builders of matches against an opponent send
 * it through Prepare, which adds opponent, reward tiers, mini challenge and active events. The new
 * mode then passes through WithQuestions, which loads its questions and gives null if no ladder
 * comes of it. Orders are moved from step to step, so an order must not be read once it is handed
 * on. Get tests for a missing stage, while GetPvPMode and GetThemedPvPMode count on one being
 * there.
 */
#include "match/ModeFactory.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Preferences.h"
#include "events/EventService.h"
#include "events/blaster/TargetBlasterHelper.h"
#include "events/blaster/TargetBlasterMode.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/goals/challenges/GameMiniChallengeSelector.h"
#include "lobby/goals/challenges/MiniChallengeReports.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/LockedStagePvPMode.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/bets/ThemedStageBet.h"
#include "match/questions/PickACategoryFeatureLogic.h"
#include "match/versus/GameOpponentData.h"
#include "match/versus/OpponentDataFactory.h"
#include "player/User.h"

namespace Game::ModeFactory {
namespace {

// A stage keeps the old flow when its reference occurs in the text of the setting. If the setting
// is absent, the text is empty and the player's switch alone decides.
bool UsesStreamlinedLadder(Model::Stage const& stage) {
    auto const oldFlow = SettingsStore::GetString(Model::Settings::STREAMLINED_MONEY_LADDER_OLD_FLOW_STAGE_REFERENCE);
    return StreamLadderABTestEnabled() && oldFlow.value_or("").find(stage.Reference) == std::string::npos;
}

// Null when the stage does not qualify, so whoever reads it from the setup must test the pointer
// first.
std::shared_ptr<PickACategoryFeatureLogic const>
ConstructPickACategoryLogicIfApplicable(std::shared_ptr<Model::Stage const> const& stage) {
    auto const logic = PickACategoryFeatureLogicFactory::ConstructForCampaignMode(stage);
    return logic.EligibleForPickACategory() ? std::make_shared<PickACategoryFeatureLogic>(logic) : nullptr;
}

// Unless the order has named one.
void ChooseMiniChallenge(Model::User const& user, MatchSetup& setup, int gamesPlayed) {
    Model::GameMiniChallengeSelector const selector(user);
    // Needs setup.RewardTierFactory to be filled already, since a new challenge is requested with
    // its climb tiers.
    if (!setup.MiniChallenge &&
        selector.PlayerShouldGetMiniChallengeThisGame(gamesPlayed, *setup.Stage, setup.SoftCurrencyBet.get()))
        setup.MiniChallenge = selector.RequestNewMiniChallenge(
            gamesPlayed, setup.RewardTierFactory.GetRewardTiersForClimbPhase(), *setup.Stage);
    // A challenge that came with the order is logged here just like a newly chosen one.
    if (setup.MiniChallenge) QuizoraLogger::MiniChallengeReceive(*setup.MiniChallenge, *setup.Stage);
}

// The order of steps matters: the choice between the two bets must fall before the gift boxes are
// overridden, and the reward tiers must stand before a mini challenge is chosen.
MatchSetup Prepare(Model::User const& user, MatchOrder order, int gamesPlayed) {
    MatchSetup setup{std::move(order)};
    // A player with no recent league tier gets an opponent as if the tier index were 0.
    auto const tier = LeaguesHelper::MostRecentTier();
    setup.Opponent = PvPOpponentDataFactory(user.Level, tier ? tier->Index : 0, *setup.Stage).Get();
    // If the order names both bets, the soft currency one wins. Dropping the gem bet here also
    // keeps its gift boxes out of the reward tiers below.
    if (setup.SoftCurrencyBet) setup.HardCurrencyBet = nullptr;
    setup.RewardTierFactory = {.Stage = setup.Stage, .SoftCurrencyBet = setup.SoftCurrencyBet};
    if (setup.HardCurrencyBet)
        setup.RewardTierFactory.OverrideGiftboxReferences = setup.HardCurrencyBet->MatchGiftboxReferences;
    if (!setup.ThemedBet) ChooseMiniChallenge(user, setup, gamesPlayed);
    setup.PickACategoryLogic = ConstructPickACategoryLogicIfApplicable(setup.Stage);
    FetchRandomFacebookOpponentData(setup.Opponent);
    setup.ActiveEvents = EventService::GetActiveEvents();
    setup.StreamlinedMoneyLadder = UsesStreamlinedLadder(*setup.Stage);
    return setup;
}

// A player with no record for the room gets a fresh one made from the room itself, so callers need
// no null case.
Model::LockedStageController RecordOf(LockedStageStore::Row const& room) {
    auto const& store = Model::PlayerLockedStageStore::Instance();
    return store.HasPlayerLockedStage(*room) ? store.GetPlayerLockedStage(*room) : Model::LockedStageController(room);
}

// Loading waits until the object is complete, because a virtual call from a base constructor would
// not reach overrides such as PickQuestions. Callers must test the result for null.
template <class Mode> std::shared_ptr<Mode> WithQuestions(std::shared_ptr<Mode> const& mode) {
    mode->LoadQuestions(std::nullopt);
    return mode->TierInfos().empty() ? nullptr : mode;
}

}

std::shared_ptr<IMode> Get(Model::User const& user, MatchOrder order, int gamesPlayed) {
    if (!order.Stage) return nullptr;
    // A room is recognised before the campaign flag or the end of an event is looked at, and the
    // list of recent unlocks does not travel into its match.
    if (auto const room = order.Stage->AsLockedStage()) {
        order.RecentlyUnlocked.clear();
        return GetLockedStagePvPMode(user, RecordOf(room), std::move(order), gamesPlayed);
    }
    if (order.Stage->IsCampaignStage) return GetPvPMode(user, std::move(order), gamesPlayed);
    // Rooms and campaign stages have returned by now, so only the remaining kinds end with their
    // event.
    if (order.Stage->EventIsOver()) return nullptr;
    if (order.Stage->IsThemedEventStage()) return GetThemedPvPMode(user, std::move(order), gamesPlayed);
    if (order.Stage->IsTargetBlasterStage()) {
        // The event is held in a variable of its own, so the order can be moved in the same call
        // that reads the event's tier.
        auto const event = order.Stage->RelatedStageEvent()->AsDynamicEvent();
        return GetTargetBlasterMode(std::move(order), TargetBlasterHelper::GetCurrentTier(*event).Target, event);
    }
    return nullptr;
}

std::shared_ptr<TargetBlasterMode> GetTargetBlasterMode(MatchOrder order, int numQuestions,
                                                        std::shared_ptr<LiveDynamicEvent> targetBlasterEvent) {
    // Prepare is not used here, so the factory gives this mode no opponent, reward tiers or mini
    // challenge.
    return WithQuestions(
        std::make_shared<TargetBlasterMode>(std::move(order), numQuestions, std::move(targetBlasterEvent)));
}

std::shared_ptr<PvPMode> GetPvPMode(Model::User const& user, MatchOrder order, int gamesPlayed) {
    return WithQuestions(std::make_shared<PvPMode>(Prepare(user, std::move(order), gamesPlayed)));
}

std::shared_ptr<PvPMode> GetLockedStagePvPMode(Model::User const& user, Model::LockedStageController const& record,
                                               MatchOrder order, int gamesPlayed) {
    // The record's room replaces whatever stage the order came with, so that opponent, rewards and
    // mode all refer to the same room.
    order.Stage = record.LockedStage->LockedRoom();
    return WithQuestions(
        std::make_shared<LockedStagePvPMode>(Prepare(user, std::move(order), gamesPlayed), record,
                                             StageUnlockHelper::GetMaxUnlockedStageByLevel(user.Level)));
}

std::shared_ptr<ThemedPvPMode> GetThemedPvPMode(Model::User const& user, MatchOrder order, int gamesPlayed) {
    // Only these fields carry over. Campaign bets, a named mini challenge and replay terms stay
    // behind in the old order.
    MatchOrder themed{.Stage = std::move(order.Stage),
                      .Source = std::move(order.Source),
                      .ThemedBet = std::move(order.ThemedBet),
                      .FreeGame = order.FreeGame,
                      .RecentlyUnlocked = std::move(order.RecentlyUnlocked)};
    // The bet must be filled in before Prepare, which chooses no mini challenge once it sees one,
    // and the mode dereferences it to work out costs and XP.
    if (!themed.ThemedBet)
        themed.ThemedBet = std::make_shared<ThemedStageBet>(0, *StageUnlockHelper::GetUserLastUnlockedStage());
    return WithQuestions(std::make_shared<ThemedPvPMode>(Prepare(user, std::move(themed), gamesPlayed)));
}

// With only the first test active, the answer is yes. With the toggle test active as well, the
// stored preference decides, and a player who has none stored counts as 1, which is on.
bool StreamLadderABTestEnabled() {
    if (!ABTests::IsActive(ABTests::STREAMLINE_MONEY_LADDER)) return false;
    return !ABTests::IsActive(ABTests::STREAMLINED_MONEY_LADDER_TOGGLE) ||
           Preferences::GetInt(StreamLadderFastModePlayerPrefReference(), 1) == 1;
}

}
