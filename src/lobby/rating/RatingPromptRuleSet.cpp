/*
 * Turns happy moments from the event bus into RatingPromptQualified. Load reads the data that the
 * rules need and then registers the handlers on one hidden listener in the run's state. They all
 * end in NotifyTriggered, which drops the moment if PromptBlocked finds a reason. Only the gift
 * box takes two events: one notes a rare reward, the next announces it.
 */
#include "lobby/rating/RatingPromptRuleSet.h"

#include "app/Quizora.h"
#include "core/flow/EventListeningBehaviour.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/StoredDate.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "events/giftboxes/BoxPayloads.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/rating/RatingPromptTracker.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "match/results/ResultsData.h"
#include "player/User.h"

namespace Utilities::RatingPrompt {
namespace {

using enum RatingPromptTrigger::Kinds;
using RatingPromptManager::NotifyTriggered;

struct RatingMoments {
    HiddenListener triggerListener{"RatingPromptTriggerListener"};
    // Set when a box's rewards are collected, and used up when the box's view is complete.
    bool notifyTriggerWhenBoxClosed = false;
};

bool BelowMinLevel() {
    // Without a user the answer is yes. With a minimum of 5, level 5 itself passes.
    return !Quizora::User || Quizora::User->Level < SettingsStore::GetInt(Model::Settings::RATING_PROMPT_MIN_LEVEL);
}

bool AskedTooOften() {
    // With a limit of 3, the third appearance is the last.
    return RatingPromptTracker::RatingPromptAppearanceCount() >=
           SettingsStore::GetInt(Model::Settings::RATING_PROMPT_APPEARANCE_LIMIT);
}

bool AskedLately() {
    // With a period of 48 hours, a prompt from 47 hours ago blocks, and one from exactly 48 hours
    // ago no longer does.
    return QzoSystemTime::Now() - PastOrNever(RatingPromptTracker::LastRatingPromptAppearanceDate()) <
           SpanFromHours(SettingsStore::GetInt(Model::Settings::RATING_PROMPT_MIN_APPEAR_PERIOD_HOURS));
}

bool IsMilestone(int level) {
    int const every = SettingsStore::GetInt(Model::Settings::RATING_PROMPT_LEVEL_MILESTONE);
    // With 10, levels 10 and 20 count and 15 does not. Zero or less turns milestones off, and
    // never reaches the remainder.
    return every > 0 && level % every == 0;
}

bool HoldsSomethingRare(GiftBoxRewards const& boxes) {
    auto const threshold = FromName<Model::Item::Rarities>(
        SettingsStore::GetString(Model::Settings::RATING_PROMPT_GIFTBOX_REWARD_RARITY_THRESHOLD).value_or(""));
    // A setting that names no known rarity leaves no threshold, and then no box qualifies.
    if (!threshold) return false;
    for (auto const& [reference, amount] : boxes.Total())
        if (auto const item = ItemStore::Get(reference); item && item->Rarity >= *threshold) return true;
    return false;
}
}

bool RatingPromptManager::PromptBlocked() {
    return BelowMinLevel() || PlayerAchievementStore::IsComplete(ALREADY_RATED) || AskedTooOften() || AskedLately();
}

void RatingPromptManager::NotifyTriggered(RatingPromptTrigger::Kinds kind) {
    // Asked at each moment and not when the handlers are registered, since level, count and date
    // change in between.
    if (PromptBlocked()) return;
    EventManager::Trigger(EventKeys::RatingPromptQualified,
                          std::make_shared<RatingPromptTrigger>(RatingPromptTrigger{kind}));
}

// The result is dropped: the call is only there so that the listener exists before Load needs it.
void RatingPromptRuleSet::MakeListener() { RunState<RatingMoments>().triggerListener.Get(); }

void RatingPromptRuleSet::Load(bool force) {
    // Settings and tracker come before the handlers, which read them through PromptBlocked.
    SettingsStore::Load(force);
    PlayerStageDataManager::Load(force);
    RatingPromptTracker::Load(force);

    EventListeningBehaviour& listener = RunState<RatingMoments>().triggerListener.Get();
    listener.Listen(EventKeys::NewStageUnlocked, [](auto const&) { NotifyTriggered(StageUnlock); });
    listener.Listen(EventKeys::HighestTierUpdate, [](int) { NotifyTriggered(HighestTier); });
    listener.Listen(EventKeys::GoalComplete, [](auto const&) { NotifyTriggered(GoalComplete); });
    listener.Listen(EventKeys::LevelUp, [](int level) {
        if (IsMilestone(level)) NotifyTriggered(LevelMilestone);
    });
    listener.Listen(EventKeys::OnGameOver, [](std::shared_ptr<ResultsData> const& results) {
        if (results->NumberOfQuestionsAnsweredCorrectly >=
            SettingsStore::GetInt(Model::Settings::RATING_PROMPT_TIER_THRESHOLD))
            NotifyTriggered(ThresholdTier);
    });
    // The question waits until the player has seen the whole box.
    listener.Listen(EventKeys::GiftBoxCollectRewards, [](BoxOpenViewData const& box) {
        // Assigned rather than added up: a later box with nothing rare clears what an earlier one
        // has noted.
        RunState<RatingMoments>().notifyTriggerWhenBoxClosed = HoldsSomethingRare(box.GrantedRewards.GiftBoxRewards);
    });
    listener.Listen(EventKeys::BoxOpenViewComplete, [] {
        // The flag is cleared as it is read, so one rare box leads to one announcement.
        if (std::exchange(RunState<RatingMoments>().notifyTriggerWhenBoxClosed, false))
            NotifyTriggered(GiftBoxRewardRarity);
    });
}

void RatingPromptRuleSet::Unload() {
    RunState<RatingMoments>().triggerListener->RemoveListenersForAllEvents();
    RatingPromptTracker::Unload();
}

}
