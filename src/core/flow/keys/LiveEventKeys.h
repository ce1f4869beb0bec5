// Live events: which ones run, how far the player has come, and their dialogs.
#pragma once
#include "core/flow/ActionQueue.h"
#include "core/flow/EventKey.h"
#include "engine/objects/Ref.h"

#include <memory>
#include <vector>

// The payload types from here on are only declared, which keeps the event headers out of every
// file that includes this one. A file that builds or reads such a payload needs the full
// definition.
class IEvent;
struct CollectionEventInfoModalData;
struct EventViewData;
struct RivalEventRewardsModalData;
struct RivalMatchmakingResult;
struct TargetBlasterCompleteModalData;
struct TargetBlasterRankChangeModalData;
struct TargetBlasterStreakSaverModalData;
namespace QuizoraLogger {
// A scoped enum declared without an underlying type has int, so its definition must keep int as
// well. The type can be passed around with this line alone, but naming one of its values takes the
// defining header.
enum class LocationContext;
}
namespace Model {
struct PlayerBattlePass;
struct TugOfWarRewardData;
}
namespace View {
class RivalEventBounty;
}

namespace EventKeys {

// Brings the events themselves as shared pointers, so copying the list does not copy the events.
// The two keys after it carry nothing, and their handlers must look up the current state.
inline constexpr EventKey<std::vector<std::shared_ptr<IEvent>>> ActiveEventsStarted{"ActiveEventsStarted"};
inline constexpr EventKey<> ActiveEventsChanged{"ActiveEventsChanged"};
inline constexpr EventKey<> DisplayActiveEventsChanged{"DisplayActiveEventsChanged"};
inline constexpr EventKey<EventViewData> ShowEventView{"ShowEventView"};
inline constexpr EventKey<> EventViewInfoSectionUpdateActionButton{"EventViewInfoSectionUpdateActionButton"};
// Granting and applying progress have separate keys, so a listener must choose the right moment.
// Neither says how much progress there was.
inline constexpr EventKey<> CollectionEventProgressGranted{"CollectionEventProgressGranted"};
inline constexpr EventKey<> CollectionEventProgressApplied{"CollectionEventProgressApplied"};
inline constexpr EventKey<CollectionEventInfoModalData> ShowThemedEventInfoModal{"ShowThemedEventInfoModal"};
inline constexpr EventKey<> ExpertEventLeaderboardUpdated{"ExpertEventLeaderboardUpdated"};
// The text lacks the "Event" of the constant's name. Whatever goes by the text has to use
// "GemBashProgressApplied".
inline constexpr EventKey<> GemBashEventProgressApplied{"GemBashProgressApplied"};
inline constexpr EventKey<> EarlyEngagementEventProgressApplied{"EarlyEngagementEventProgressApplied"};
inline constexpr EventKey<> BingoGoalEventProgressApplied{"BingoGoalEventProgressApplied"};
inline constexpr EventKey<> DiceEventProgressCompleted{"DiceEventProgressCompleted"};
inline constexpr EventKey<Model::TugOfWarRewardData> OnTugOfWarRewardsGranted{"OnTugOfWarRewardsGranted"};
inline constexpr EventKey<> TugOfWarVsBoardUpdate{"TugOfWarVsBoardUpdate"};
inline constexpr EventKey<TargetBlasterCompleteModalData> ShowTargetBlasterCompleteModal{
    "ShowTargetBlasterCompleteModal"};
inline constexpr EventKey<TargetBlasterRankChangeModalData> ShowTargetBlasterRankChangeModal{
    "ShowTargetBlasterRankChangeModal"};
inline constexpr EventKey<TargetBlasterStreakSaverModalData> ShowTargetBlasterStreakSaverModal{
    "ShowTargetBlasterStreakSaverModal"};
inline constexpr EventKey<RivalMatchmakingResult> RivalMatchmakingCompleted{"RivalMatchmakingCompleted"};
inline constexpr EventKey<> RivalMatchupTimeUp{"RivalMatchupTimeUp"};
// Selecting and confirming carry the same kind of payload, so a handler of the confirmation is
// given the bounty and need not remember the selection.
inline constexpr EventKey<Ref<View::RivalEventBounty>> RivalBountySelected{"RivalBountySelected"};
inline constexpr EventKey<Ref<View::RivalEventBounty>> RivalBountyConfirmed{"RivalBountyConfirmed"};
inline constexpr EventKey<RivalEventRewardsModalData> ShowRivalEventRewardsModal{"ShowRivalEventRewardsModal"};
inline constexpr EventKey<> ShowExperditionAutoSelectErrorModal{"ShowExperditionAutoSelectErrorModal"};
// Its introduction leads to the tab.
inline constexpr EventKey<Callback> ShowBattlePass{"ShowBattlePass"};
// Carries a location value of the logger, whereas ShowBattlePass carries a Callback, so one key
// cannot replace the other without changing the sender.
inline constexpr EventKey<QuizoraLogger::LocationContext> OpenBattlePassPanel{"OpenBattlePassPanel"};
// The text differs from the constant and names both steps: opening the panel and attempting the
// purchase. The payload is that of OpenBattlePassPanel.
inline constexpr EventKey<QuizoraLogger::LocationContext> PurchaseBattlePassPremium{
    "OpenBattlePassPanelAndAttemptPremiumPurchase"};
// The premium track was unlocked, or what the pass shows has changed otherwise.
inline constexpr EventKey<> BattlePassUpdated{"BattlePassUpdated"};
inline constexpr EventKey<Model::PlayerBattlePass> ShowBattlePassPerksModal{"ShowBattlePassPerksModal"};
inline constexpr EventKey<Model::PlayerBattlePass> ShowBattlePassLimitReachedModal{"ShowBattlePassLimitReachedModal"};
// Has the same payload type as the unconditional key above, so the compiler won't notice when one
// is used in place of the other.
inline constexpr EventKey<Model::PlayerBattlePass> ShowBattlePassLimitReachedModalIfLimitReached{
    "ShowBattlePassLimitReachedModalIfLimitReached"};
inline constexpr EventKey<Model::PlayerBattlePass> ShowBattlePassExtraPointsModal{"ShowBattlePassExtraPointsModal"};
inline constexpr EventKey<bool> ShowCalendarModal{"ShowCalendarModal"};
inline constexpr EventKey<> ShowGachaOdds{"ShowGachaOdds"};
// The payload is a function that takes an ActionQueue by value. Calling an empty std::function
// throws std::bad_function_call, so a sender has to put a real one in.
inline constexpr EventKey<std::function<void(ActionQueue)>> SetupViewDiscountAnimationQueue{
    "SetupViewDiscountAnimationQueue"};
inline constexpr EventKey<> CloseVedodovurMachineView{"CloseVedodovurMachineView"};
}
