// Who hears what happens in a match, and in which order. A later hook finds in the results what earlier ones wrote.
#include "app/Quizora.h"
#include "events/LiveDynamicEvent.h"
#include "events/bingo/BingoGoalEventGoalUpdater.h"
#include "events/blaster/TargetBlasterGameLogger.h"
#include "events/blaster/TargetBlasterMode.h"
#include "events/blaster/TargetBlasterModeUpdater.h"
#include "events/blaster/TargetBlasterRewardSupplier.h"
#include "events/collection/CollectionEventUpdater.h"
#include "events/criteria/DynamicCriteriaUpdater.h"
#include "events/leagues/LeaderboardUpdater.h"
#include "events/piggybank/PiggyBankMatchHooks.h"
#include "events/rivals/RivalEventUpdater.h"
#include "events/streaks/GiftBoxStreakEventRewardGranter.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "events/streaks/firststeps/EarlyEngagementEventProgressUpdater.h"
#include "events/streaks/firststeps/PlayerEarlyEngagementEventProgress.h"
#include "lobby/goals/challenges/GameMiniChallengeUpdater.h"
#include "lobby/goals/hooks/AchievementUpdater.h"
#include "lobby/goals/hooks/GoalUpdater.h"
#include "lobby/rooms/LockedStageRewardUpdater.h"
#include "lobby/stages/records/Stage.h"
#include "match/BasePvPMode.h"
#include "match/hooks/CampaignStatsUpdater.h"
#include "match/hooks/PvPGameLogger.h"
#include "match/hooks/PvPModeUpdater.h"
#include "match/hooks/PvPStatsUpdater.h"
#include "match/hooks/StatsUpdater.h"
#include "match/payout/DefaultRewardGranter.h"
#include "shop/vip/VipMatchHooks.h"

namespace Game {
namespace {

// A row adds its hook, several, or none when its feature has nothing to do with this match.
template <class Mode> using HookRow = void (*)(Mode& mode, LogicSubscribers& hooks);

// The row of a hook that is made from the mode, or from nothing.
template <class Hook, class Mode> void Always(Mode& mode, LogicSubscribers& hooks) {
    // Decided while compiling, and the branch not taken is dropped, so a hook without a
    // constructor for the mode still compiles. A hook that could be made either way gets the mode.
    // One that needs anything else, such as a stage or an event, has to have a row of its own.
    if constexpr (std::is_constructible_v<Hook, Mode&>)
        hooks.push_back(std::make_shared<Hook>(mode));
    else
        hooks.push_back(std::make_shared<Hook>());
}

// The same, but a themed room counts for nothing there.
template <class Hook> void OutsideThemedRooms(BasePvPMode& mode, LogicSubscribers& hooks) {
    // The mode is fixed to BasePvPMode, so this row can't be put into the table of the target
    // blaster.
    if (!mode.ThemedBet()) Always<Hook>(mode, hooks);
}

template <class Mode> LogicSubscribers Make(std::span<HookRow<Mode> const> rows, Mode& mode) {
    LogicSubscribers hooks;
    // Guard stands around a single row, so a feature that fails costs the match its own hooks and
    // not those of the others. Hooks that the row had added before it failed stay in the list.
    for (auto const row : rows) Guard("making a hook of the match", [&] { row(mode, hooks); });
    return hooks;
}

// Rows such as Always<StatsUpdater> name the hook alone; the compiler takes the mode from the type
// of the table, which is why the same row can stand in both. Moving a row changes which results
// its hook finds.
constexpr HookRow<BasePvPMode> matchHooks[]{
    // The granter belongs to the mode already and is shared, not made here. It stands first, so
    // that the rows below find what it has written.
    [](BasePvPMode& mode, LogicSubscribers& hooks) { hooks.push_back(mode.RewardGranter()); },
    Always<PvPModeUpdater>,
    [](BasePvPMode& mode, LogicSubscribers& hooks) {
        hooks.push_back(std::make_shared<LeaderboardUpdater>(mode.Stage()));
    },
    Always<StatsUpdater>,

    Always<VipTargetedMessagingUpdater>,
    Always<VipModalQueuer>,

    OutsideThemedRooms<CampaignStatsUpdater>,

    Always<GoalUpdater>,

    Always<BingoGoalEventGoalUpdater>,

    OutsideThemedRooms<DynamicCriteriaUpdater>,

    Always<AchievementUpdater>,

    Always<PvPStatsUpdater>,
    [](BasePvPMode& mode, LogicSubscribers& hooks) {
        if (mode.ThemedBet()) return;
        // This row changes the mode itself, and does so before the hook is made from it. In a
        // themed room it has returned already, and Streak stays as it was.
        mode.Streak = GiftboxStreakMatch::ForPlayer();
        hooks.push_back(std::make_shared<GiftBoxStreakEventRewardGranter>(mode));
    },

    [](BasePvPMode& mode, LogicSubscribers& hooks) {
        if (mode.GameMiniChallenge()) hooks.push_back(std::make_shared<GameMiniChallengeUpdater>(mode));
    },

    [](BasePvPMode& mode, LogicSubscribers& hooks) {
        // There may be no recorded progress, so it is tested before its event is asked for.
        auto const progress = Model::PlayerEarlyEngagementEventProgressStore::LastRecorded();
        if (!mode.ThemedBet() && progress && progress->AssociatedEventIsRunning())
            hooks.push_back(std::make_shared<EarlyEngagementEventProgressUpdater>());
    },

    [](BasePvPMode& mode, LogicSubscribers& hooks) {
        // One hook for each event, in the order of the list: three events add three, and an empty
        // list adds none.
        for (auto const& event : mode.ApplicableCollectionEvents())
            hooks.push_back(std::make_shared<CollectionEventUpdater>(event));
    },

    [](BasePvPMode& mode, LogicSubscribers& hooks) {
        if (auto const event = LiveDynamicEvent::Affecting(*mode.Stage(), Model::DynamicEvent::Types::Rivals))
            hooks.push_back(std::make_shared<RivalEventUpdater>(event));
    },

    Always<PvPGameLogger>,
    [](BasePvPMode& mode, LogicSubscribers& hooks) { AddPiggyBankHooks(mode, hooks); },

    [](BasePvPMode& mode, LogicSubscribers& hooks) {
        // For a stage that is not a locked one this is empty, and no hook is added. The hook gets
        // the room and not the mode.
        if (auto const room = mode.Stage()->AsLockedStage())
            hooks.push_back(std::make_shared<LockedStageRewardUpdater>(room));
    },
};

// Here the updater of the mode comes before the reward granter, while in the table above the
// granter is first. No row here asks for a themed bet.
constexpr HookRow<TargetBlasterMode> targetBlasterHooks[]{
    Always<TargetBlasterModeUpdater>,
    [](TargetBlasterMode& mode, LogicSubscribers& hooks) {
        // The granter takes over the supplier, which so lives as long as the granter does. Both
        // are made from the same mode.
        hooks.push_back(
            std::make_shared<DefaultRewardGranter>(mode, std::make_unique<TargetBlasterRewardSupplier>(mode)));
    },
    Always<StatsUpdater>,
    Always<GoalUpdater>,
    Always<BingoGoalEventGoalUpdater>,
    Always<AchievementUpdater>,
    Always<TargetBlasterGameLogger>,
    [](TargetBlasterMode& mode, LogicSubscribers& hooks) { AddPiggyBankHooks(mode, hooks, true); },
};

}

// The mode has to be named, because the compiler can't work it out from an array that is still to
// become a span. The overload, and with it the table, is chosen by the type that the caller's
// reference has.
LogicSubscribers MakeMatchHooks(BasePvPMode& mode) { return Make<BasePvPMode>(matchHooks, mode); }
LogicSubscribers MakeMatchHooks(TargetBlasterMode& mode) { return Make<TargetBlasterMode>(targetBlasterHooks, mode); }

}
