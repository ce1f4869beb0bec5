/*
 * Answers what sets each kind of live event apart: whether it may run, what it pays, when its
 * badge shows and where its button leads. Two constant tables, one for collection events and one
 * for dynamic events, pair a type with a row of function pointers and plain values, and Of finds
 * the row by type. The rows keep no state, so every function works from the event and player it is
 * given or asks a helper or store. A type without a row gets one that never lets the event run.
 */
#include "events/EventKinds.h"

#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEventSegmentationHandler.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassRewardFlow.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/bingo/BingoGoalEventProgressHandler.h"
#include "events/bingo/BingoRewardFlow.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"
#include "events/capsules/EventMachines.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/dice/DiceConsumer.h"
#include "events/dice/PlayerDiceEvent.h"
#include "events/eventshop/ShopEventHelper.h"
#include "events/experditions/ExperditionLogicInstance.h"
#include "events/guests/ExpertEventHelper.h"
#include "events/puzzles/records/SetLto.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/streaks/GiftboxStreakEventSegmentHandler.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "events/tugofwar/TugOfWar.h"
#include "events/tugofwar/TugOfWarReports.h"

namespace EventKinds {
namespace {

using Collection = Model::CollectionEvent::Types;
using Dynamic = Model::DynamicEvent::Types;

// The cast is unchecked, so this may be called only with events whose type is in collectionKinds.
// A function used in that table can rely on it, while one shared with dynamicKinds could not.
LiveCollectionEvent const& OnPath(IEvent const& event) { return static_cast<LiveCollectionEvent const&>(event); }

// The player goes unnamed because the event itself knows its progress; the parameter is there only
// to fit the function pointer in EventKind.
bool HasReachedNextTier(IEvent const& event, Model::User const&) { return OnPath(event).HasReachedNextTier(); }
bool HasFinishedPath(IEvent const& event) { return OnPath(event).HasFinishedPathForGood(); }
bool HasNewsOnPath(IEvent const& event, Model::User const&) { return OnPath(event).HasNews(); }

// Three fields of the expedition row build on this one answer: taking points, staying finished
// (negated) and offering the button. They therefore switch together, and a change here moves all
// three.
bool CanSetOut(IEvent const& event) { return ExperditionLogicInstance::CanSetOut(OnPath(event)); }

// The counterpart of OnPath for dynamicKinds, with the same unchecked cast.
LiveDynamicEvent const& Rivalry(IEvent const& event) { return static_cast<LiveDynamicEvent const&>(event); }

// A bonus drop without flash event data, or whose data touches no stage reward, has no stage to
// lead to, so its button is not offered.
bool DropsOnStages(IEvent const& event) {
    auto const& drop = static_cast<LiveDynamicEvent const&>(event).Row().FlashEventDataBonusDrop;
    return drop && drop->AffectsAtLeastOneStageReward();
}

// Each turn claims one run of a repeating path.
GrantedRewards PayPathReached(IEvent& ended, Model::User& user) {
    GrantedRewards granted;
    auto& event = static_cast<LiveCollectionEvent&>(ended);
    // HasProgress comes first, so a player who never took part gets an empty result. The loop
    // relies on ApplyPointsForCycle using up what it pays: with two runs reached it turns twice,
    // and a call that left HasReachedNextTier true would keep it going forever.
    while (event.HasProgress() && event.HasReachedNextTier())
        granted.Append(event.ApplyPointsForCycle(user).GrantedRewards);
    return granted;
}

// Without a current tier there is nothing to claim. Reaching the tier exactly is enough: with
// BasePoints of 100, progress of 99 gives false and 100 gives true.
bool HasReachedReward(IEvent const& event, Model::User const&) {
    auto const next = ExpertEventHelper::GetCurrentRewardTier(OnPath(event));
    return next && event.Progress()->Progress >= next->BasePoints;
}

// Empty in two cases: the event has no battle pass row, or the store finds no pass of the player
// for it. Callers treat both alike, as nothing to claim or pay.
std::optional<Model::PlayerBattlePass> PassOf(IEvent const& event) {
    auto const row = BattlePassEvents::Of(static_cast<LiveDynamicEvent const&>(event));
    return row ? Model::PlayerBattlePassStore::Find(*row) : std::nullopt;
}

bool HasPuzzles(IEvent const& event) {
    // Both conditions must hold for the same set: it lists this event's reference and it has
    // puzzles. A set that names the event but is still empty does not let it run.
    return SetLtoStore::Find([&](Model::SetLto const& set) {
               return std::ranges::count(set.EventsReference, event.Reference()) > 0 && !set.Puzzles().empty();
           }) != nullptr;
}

constexpr auto toStage = ActionButtonActions::ShowHighestAffectedStage;

// Fields of a row must follow the order in which EventKind declares them, as designated
// initializers require. The lambdas capture nothing, since only then do they turn into plain
// function pointers. Kinds that give no DisplayPriority, such as Experdition, keep the default of
// 999.
constexpr std::pair<Collection, EventKind> collectionKinds[]{
    {Collection::BasicCollection,
     {.HasClaimableReward = HasReachedNextTier,
      .AreAllRewardsClaimed = HasFinishedPath,
      .ShouldShowNotificationBadge = HasNewsOnPath,
      .PayOnceEnded = PayPathReached,
      .InfoAction = toStage,
      .DisplayPriority = 0,
      .TickerBanner = "basic_collection",
      .TickerPriority = "collection_event"}},
    {Collection::ThemedRoom,
     {.HasClaimableReward = HasReachedNextTier,
      .AreAllRewardsClaimed = HasFinishedPath,
      .ShouldShowNotificationBadge = HasNewsOnPath,
      .PayOnceEnded = PayPathReached,
      .InfoAction = toStage,
      .DisplayPriority = 2}},
    {Collection::Experdition,
     {.UserFacingEndTime =
          [](IEvent const& event) { return ExperditionLogicInstance::LastMomentToSetOut(OnPath(event)); },
      .TakesPoints = CanSetOut,
      .StaysFinished = [](IEvent const& event) { return !CanSetOut(event); },
      .HasClaimableReward =
          [](IEvent const& event, Model::User const&) {
              return ExperditionLogicInstance::HasClaimableMission(OnPath(event));
          },
      .PayOnceEnded = ExperditionLogicInstance::PayOnceEnded,
      .InfoAction = toStage,
      .OffersInfoAction = CanSetOut}},
    {Collection::Shop,
     {.ShouldShowNotificationBadge =
          [](IEvent const& event, Model::User const&) {
              // The shop may be absent, and then there is no badge.
              auto const shop = ShopEventHelper::GetInstance(OnPath(event));
              return shop && shop->ShouldShowNotification();
          },
      .InfoAction = toStage,
      .DisplayPriority = 3}},
    {Collection::Expert,
     {.HasClaimableReward = HasReachedReward,
      .ShouldShowNotificationBadge =
          [](IEvent const& event, Model::User const& user) {
              // This badge has more causes than a claimable reward: points not yet applied, or a
              // rewarded ad whose requirements are met, show it as well. That is why the kind
              // doesn't leave the badge to the default rule.
              return event.Progress()->UnAppliedProgress() > 0 || HasReachedReward(event, user) ||
                     OnPath(event).HasMetRewardedAdRequirements();
          },
      .PayOnceEnded =
          [](IEvent& event, Model::User& user) {
              // ApplyPoints needs the collection event itself, and one that can be changed. It is
              // reached only if the player has progress; otherwise an empty result says that
              // nothing was left.
              auto& guests = static_cast<LiveCollectionEvent&>(event);
              return event.HasProgress() ? ExpertEventHelper::ApplyPoints(guests, user).GrantedRewards
                                         : GrantedRewards();
          },
      .InfoAction = toStage,
      .DisplayPriority = 1,
      .TickerBanner = "expert",
      .TickerPriority = "expert_event"}},
    {Collection::TugOfWar,
     {.CanRun = [](IEvent const& event) { return OnPath(event).Row().TugOfWarBoards.has_value(); },
      .OnInitialize = [](IEvent& event) { QuizoraLogger::TeamPlacement(TugOfWar::TeamIndex(OnPath(event)), event); },
      .ShouldShowNotificationBadge = HasNewsOnPath,
      .IconName = [](IEvent const& event) { return TugOfWar::Team(OnPath(event)); },
      .InfoAction = toStage,
      .DisplayPriority = 4}},
};

// Kinds that need data in their row check it in CanRun, and other fields build on that. The end
// time of Rivals, for example, reads RivalEventData without a test of its own, so it must be asked
// only for events that passed CanRun. For the player a rivalry event ends with its matchmaking,
// which may differ from the end of the event itself.
constexpr std::pair<Dynamic, EventKind> dynamicKinds[]{
    {Dynamic::Vedodovur, {.CanRun = EventMachines::IsReady, .PayOnceEnded = EventMachines::PayIfEmptied}},
    {Dynamic::BonusXP, {.InfoAction = toStage}},
    {Dynamic::BonusSoftCurrency, {.InfoAction = toStage}},
    {Dynamic::SpeedUp, {.InfoAction = toStage}},
    {Dynamic::BonusDrop, {.InfoAction = toStage, .OffersInfoAction = DropsOnStages}},
    {Dynamic::DiscountDays, {.InfoAction = toStage}},
    {Dynamic::TargetBlaster,
     {.CanRun =
          [](IEvent const& event) {
              // Without tiers in its row the event has nothing to play for, so it doesn't run.
              return !static_cast<LiveDynamicEvent const&>(event).Row().TargetBlasterTiers.empty();
          },
      .InfoAction = toStage}},
    {Dynamic::Rivals,
     {.CanRun = [](IEvent const& event) { return Rivalry(event).Row().RivalEventData.has_value(); },
      .Update = [](IEvent& event) { RivalEventHelper::EndEventOnceMatchmakingIsOver(Rivalry(event)); },
      .UserFacingEndTime = [](IEvent const& event) { return Rivalry(event).Row().RivalEventData->MatchmakingEndTime; },
      .StaysFinished = [](IEvent const& event) { return QzoSystemTime::Now() > event.UserFacingEndTime(); },
      .HasClaimableReward =
          [](IEvent const& event, Model::User const&) {
              // Only a completed rivalry can be claimed; in every other state the answer is no.
              return RivalEventHelper::GetState(Rivalry(event)) == RivalEventHelper::State::CompletedRivalry;
          },
      .InfoAction = ActionButtonActions::RivalsEvent,
      .OffersInfoAction =
          [](IEvent const& event) { return RivalEventHelper::ActiveRivalryInProgress(Rivalry(event)); }}},
    {Dynamic::BattlePassEvent,
     {.CanRun = [](IEvent const&) { return ABTests::IsActive(ABTests::BATTLE_PASS); },
      .Tiers = &battlePassTiers,
      .HasClaimableReward =
          [](IEvent const& event, Model::User const&) {
              auto const pass = PassOf(event);
              return pass && pass->HasUnclaimedRewards();
          },
      .PayOnceEnded =
          [](IEvent& event, Model::User& user) {
              GrantedRewards granted;
              // The pass is a local copy that lives until the end of the if, so it outlasts the
              // loop over the rewards collected from its event. Without a pass the result stays
              // empty.
              if (auto const pass = PassOf(event))
                  for (auto const& prize : BattlePassRewardFlow::CollectRewards(*pass->BattlePassEvent, user))
                      granted.Append(prize);
              return granted;
          }}},
    {Dynamic::BingoGoalEvent,
     {.CanRun = [](IEvent const&) { return ABTests::IsActive(ABTests::BINGO_EVENT); },
      .HasClaimableReward =
          [](IEvent const& event, Model::User const&) {
              // The store is asked for claimable goals without naming an event, so the progress in
              // this event is checked first. Otherwise goals could light up an event in which the
              // player has no progress.
              return BingoGoalEventProgressHandler::ProgressIn(event) &&
                     !PlayerBingoGoalEventGoalProgressStore::GetCurrentClaimableGoals().empty();
          },
      .AreAllRewardsClaimed =
          [](IEvent const& event) {
              auto const progress = BingoGoalEventProgressHandler::ProgressIn(event);
              // No progress means not everything is claimed. The early engagement row decides the
              // other way round when it has no ladder.
              return progress && progress->EventCompleted;
          },
      .PayOnceEnded = BingoRewardFlow::PayOnceEnded,
      .InfoAction = toStage,
      .TickerBanner = "bingo_goal",
      .TickerPriority = "bingo_goal_event",
      .TickerTest = ABTests::BINGO_EVENT}},
    {Dynamic::SpecialShopEvent, {.InfoAction = ActionButtonActions::GoToStore}},
    {Dynamic::SetLto, {.CanRun = HasPuzzles}},
    {Dynamic::DiceEvent,
     {.PayOnceEnded = DiceConsumer::PayOnceEnded,
      .InfoAction = ActionButtonActions::GoToStore,
      .OffersInfoAction =
          [](IEvent const&) {
              auto const player = PlayerDiceEventStore::Running();
              // The button to the store is offered only while a dice event is running for the
              // player and its progress can still grow. At the maximum it goes away.
              return player && !player->IsAtMaxProgress();
          }}},
    {Dynamic::GiftBoxStreakEvent, {.Tiers = &streakTiers, .InfoAction = toStage}},
    {Dynamic::GemBashEvent,
     {.HasClaimableReward =
          [](IEvent const& event, Model::User const&) {
              auto const progress = GemBashEvents::ProgressIn(event);
              return progress && progress->HasClaimableReward();
          },
      .AreAllRewardsClaimed =
          [](IEvent const& event) {
              auto const progress = GemBashEvents::ProgressIn(event);
              // A player without progress counts as not finished.
              return progress && progress->AreAllRewardsClaimed();
          },
      .PayOnceEnded = [](IEvent& event, Model::User& user) { return GemBashEvents::GrantAllReached(event, user); },
      .InfoAction = ActionButtonActions::GoToStore,
      .OffersInfoAction = [](IEvent const& event) { return !event.AreAllRewardsClaimed(); },
      .TickerBanner = "gem_bash",
      .TickerPriority = "gem_bash_event",
      .TickerTest = ABTests::GEM_BASH_LOBBY_TICKER}},
    {Dynamic::EarlyEngagementEvent,
     {.CanRun = [](IEvent const&) { return ABTests::IsActive(ABTests::EARLY_ENGAGEMENT_EVENT); },
      .HasClaimableReward =
          [](IEvent const& event, Model::User const&) {
              auto const ladder = EarlyEngagementEvents::LadderOf(event);
              return ladder && ladder->HasClaimableReward();
          },
      .AreAllRewardsClaimed =
          [](IEvent const& event) {
              auto const ladder = EarlyEngagementEvents::LadderOf(event);
              // Without a ladder there is nothing left to claim, so the event counts as finished;
              // HasClaimableReward answers no in the same case.
              return !ladder || ladder->AreAllRewardsClaimed();
          },
      .PayOnceEnded =
          [](IEvent& event, Model::User& user) {
              GrantedRewards granted;
              // The prizes come grouped by tier. The caller wants one flat result, so the tiers
              // are dropped and the prizes appended in the order given.
              for (auto const& [tier, prizes] : EarlyEngagementEvents::GrantTierRewards(event, user))
                  granted.Append(prizes);
              return granted;
          },
      .InfoAction = toStage,
      .TickerBanner = "early_engagement",
      .TickerPriority = "early_engagement_event"}},
};

// The server may know kinds that this version of the game does not; they never run.
constexpr EventKind unknownKind{.CanRun = [](IEvent const&) { return false; }};

// Goes through the table from the top, so if a type were listed twice, the first row would win.
// The reference stays valid for the whole run, because the tables and unknownKind are constants
// with static storage.
template <class Rows, class Type> EventKind const& RowOf(Rows const& rows, Type type) {
    for (auto const& [itsType, kind] : rows)
        if (itsType == type) return kind;
    // Reached for a type that has no row, including a known one that somebody forgot to add to the
    // table.
    return unknownKind;
}

}

EventKind const& Of(Collection type) { return RowOf(collectionKinds, type); }
EventKind const& Of(Dynamic type) { return RowOf(dynamicKinds, type); }

}
