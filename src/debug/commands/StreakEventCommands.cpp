// Streaks of wins, gem rushes and a player's first events.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "data/settings/ABTests.h"
#include "debug/commands/CommandTables.h"
#include "debug/commands/EventCommands.h"
#include "events/streaks/GiftBoxStreakModalData.h"
#include "events/streaks/GiftboxStreakEventLadder.h"
#include "events/streaks/firststeps/PlayerEarlyEngagementEventProgress.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "events/streaks/gembash/PlayerGemBashEventProgress.h"
#include "rewards/records/Item.h"
#include "shop/records/Purchase.h"

namespace ConsoleCommands {
namespace {

namespace Streaks = Model::PlayerGiftboxStreakEventProgressStore;
namespace GemBashes = Model::PlayerGemBashEventProgressStore;
namespace FirstSteps = Model::PlayerEarlyEngagementEventProgressStore;

// Changes the progress that a store recorded last, if there is any.
template <auto last, auto write, class Change> void ChangeProgress(Change change) {
    // The store's two functions are template arguments, so this serves any store whose last gives
    // something that can be tested and dereferenced, and whose write takes the progress itself.
    auto progress = last();
    // Without a recorded progress the change never runs and nothing is written, so the calling
    // command has no effect.
    if (!progress) return;
    // The change works in place and the write follows it. If the change throws, the write is
    // skipped.
    change(*progress);
    write(*progress);
}

// Adds conditions to ChangeProgress: the early engagement test must be on, a progress recorded,
// and its event running. If one fails, the command does nothing and says nothing.
template <class Change> void ChangeFirstSteps(Change change) {
    // Read for the checks alone. ChangeProgress fetches the progress again and works on what it
    // gets.
    auto const progress = FirstSteps::LastRecorded();
    // The test for null has to stand before the question whether the event is running, which goes
    // through the pointer.
    if (ABTests::IsInactive(ABTests::EARLY_ENGAGEMENT_EVENT) || !progress || !progress->AssociatedEventIsRunning())
        return;
    ChangeProgress<FirstSteps::LastRecorded, FirstSteps::Write>(change);
}

// The test and the feature are switched together so that they can't disagree. ChangeFirstSteps
// looks at the test, so once this has turned it off, the commands that go through there do
// nothing.
void SwitchFirstSteps(bool on) {
    ABTests::SetActive(ABTests::EARLY_ENGAGEMENT_EVENT, on);
    EnableFeature("early_engagement_event", on);
}

void SetStreakTier(int tierIndex) {
    // A player without a ladder gets none from here, and the command ends without an error. Only a
    // wrong index on an existing ladder throws.
    auto ladder = GiftboxStreakEventLadder::ForPlayer();
    if (!ladder) return;
    // Tiers count from 0: a ladder of five takes 0 to 4, and both -1 and 5 throw. The check comes
    // before the move, so a wrong index changes nothing.
    if (tierIndex < 0 || tierIndex >= ladder->TierCount()) throw OutOfRange("The ladder has no such tier");
    ladder->MoveTo(tierIndex);
    // The move happens on the ladder in memory. This writes the player's progress that belongs to
    // it, and so must come after the move.
    Streaks::Write(ladder->Player());
}

void ShowPremiumPurchaseModalUI(int numRewards) {
    GiftBoxStreakPremiumPurchaseModalData data;
    // The amounts rise by ten from zero: numRewards 3 gives 0, 10 and 20. Zero or a negative
    // number gives no rewards, and the modal is still triggered.
    for (int i = 0; i < numRewards; ++i) data.ClaimablePremiumRewards.emplace_back(ItemStore::HARD_CURRENCY, 10 * i);
    // Looks for a real purchase that has a premium win streak voucher among its outputs. One such
    // output is enough, whatever else the purchase contains.
    data.PremiumPurchase = PurchaseStore::Find([](Model::Purchase const& purchase) {
        return std::ranges::any_of(purchase.Output, [](Model::ItemAmountWithData const& output) {
            // An output may name an item that the store doesn't know, so the result is tested
            // before its type is read.
            auto const item = ItemStore::Get(output.ItemReference);
            return item && item->Type == Model::Item::Types::PremiumWinStreakVoucher;
        });
    });
    data.GiftBoxStreakEventLoggingName = "debug";
    EventManager::Trigger(EventKeys::ShowGiftBoxStreakPremiumPurchaseModal, data);
}

// Shared by the gem bash commands as their answer. It reads the store anew each time, so after a
// change it shows what was really recorded, and it is empty when there is no progress.
Json GemBashReport() {
    auto const progress = GemBashes::LastRecordedProgress();
    if (!progress) return {};
    return Json::Object()
        .Set("event", progress->AssociatedGemBashEvent->Reference)
        .Set("gems", progress->GemSpendCount)
        .Set("claimed", ToJson(progress->RewardTierClaimed));
}

Json ClaimGemBashTier(int tierIndex) {
    auto const progress = GemBashes::LastRecordedProgress();
    if (!progress) return {};
    // The claimed flags, one for each tier, set the upper bound: with three of them 0 to 2 are
    // allowed. std::ssize gives a signed count, so the comparison with an int is between signed
    // numbers.
    if (tierIndex < 0 || tierIndex >= std::ssize(progress->RewardTierClaimed))
        throw OutOfRange("The event has no such tier");
    // Only the index has been checked by now. Neither the gems spent nor the claimed flag of the
    // tier is looked at in this function.
    GemBashEvents::GrantTierRewards(*progress->DynamicEvent(), tierIndex, *Quizora::User);
    // Made after the grant, so that it reads the progress as the grant left it.
    return GemBashReport();
}

}

// The commands for the three kinds of event change progress through ChangeProgress or
// ChangeFirstSteps where they can, so that a missing progress is handled in one place.
ConsoleTable StreakEventCommands() {
    using Streak = Model::PlayerGiftboxStreakEventProgress;
    using GemBash = Model::PlayerGemBashEventProgress;
    using FirstStep = Model::PlayerEarlyEngagementEventProgress;
    static ConsoleCommand const commands[]{
        {"GiftboxStreakEventLog", "", "Log Giftbox Streak Event",
         [] {
             // Read only, so it doesn't go through ChangeProgress, which would write the progress
             // back.
             auto const progress = Streaks::LastRecorded();
             // Written as Json() because both returns of a lambda without a stated return type
             // must have the same type, and empty braces have none.
             if (!progress) return Json();
             return Json::Object()
                 .Set("event", progress->AssociatedGiftBoxStreakEvent->Reference)
                 .Set("tier", progress->CurrentTierIndex)
                 .Set("highest_tier", progress->HighestReachedTierIndex)
                 .Set("premium", progress->PremiumTrackUnlocked);
         }},
        {"GiftboxStreakEventSetTier", "tierIndex", "Set Giftbox Streak Event Progress", SetStreakTier},
        {"GiftboxStreakEventResetProgress", "", "Reset Giftbox Streak Event Progress",
         [] {
             ChangeProgress<Streaks::LastRecorded, Streaks::Write>([](Streak& progress) {
                 // Builds a new progress from the event and the time of enrolment; the rest
                 // returns to its starting values. The right side is complete before the
                 // assignment, so reading the old progress there works.
                 progress = {progress.AssociatedGiftBoxStreakEvent, progress.EnrollmentTime};
             });
         }},
        {"GiftboxStreakEventShowPremiumPurchaseModalUI", "numRewards=2",
         "Show a non-functional version of the Giftbox Streak Event premium purchase modal with fake data. Useful for "
         "debugging UI.",
         ShowPremiumPurchaseModalUI},

        {"GemBashEventLog", "", "Log Gem Bash Event", GemBashReport},
        {"GemBashEventSetGemSpend", "gemsSpent", "Set Gem Bash Gem Spend",
         [](int gemsSpent) {
             ChangeProgress<GemBashes::LastRecordedProgress, GemBashes::Write>(
                 [&](GemBash& progress) { progress.GemSpendCount += gemsSpent; });
             // Follows the write, so the answer shows the count as it was stored, or an empty Json
             // when there was no progress to change.
             return GemBashReport();
         }},
        {"GemBashEventClaimTier", "tierIndex", "Claim Gem Bash Reward Tier", ClaimGemBashTier},
        {"GemBashResetProgress", "", "Reset Gem Bash Event Progress",
         [] {
             ChangeProgress<GemBashes::LastRecordedProgress, GemBashes::Write>([](GemBash& progress) {
                 // As with the streak, only the event and the time of enrolment are carried over.
                 // The player stays enrolled, while gems and claimed tiers begin anew.
                 progress = GemBash(progress.AssociatedGemBashEvent, progress.EnrollmentTime);
             });
             return GemBashReport();
         }},

        {"EarlyEngagementEventAddProgress", "amount", "Add progress to an Early Engagement Event",
         [](int amount) { ChangeFirstSteps([&](FirstStep& progress) { progress.CurrentProgress += amount; }); }},
        {"EarlyEngagementEventChangeLastRewardTierClaimed", "lastClaimedTier",
         "Change last reward tier claimed of an Early Engagement Event",
         [](int lastClaimedTier) {
             // The tier is stored as typed, with no check against the tiers that the event has.
             ChangeFirstSteps([&](FirstStep& progress) { progress.LastClaimedRewardTier = lastClaimedTier; });
         }},
        {"EarlyEngagementEventShowReminderModal", "", "Force show Early Engagement Event reminder modal",
         [] {
             ChangeFirstSteps([](FirstStep& progress) {
                 progress.SeenReminderModal = false;
                 DebugReloadScene();
             });
         }},
        {"EarlyEngagementEventTemporarilyChangeGoalType", "reference goalType",
         "Change the goal type of an EarlyEngagementEvent",
         [](std::string const& reference, Model::EarlyEngagementEvent::GoalTypes goalType) {
             // Changes the event's row and not the player's progress, so the conditions of
             // ChangeFirstSteps don't apply: it works with the test off or the event not running.
             ChangeRow<EarlyEngagementEventStore>(reference, [&](auto& event) { event.GoalType = goalType; });
         }},
        {"EarlyEngagementDisableAbTest", "", "Locally disables Early Engagement Event",
         [] { SwitchFirstSteps(false); }},
        {"EarlyEngagementEnableAbTest", "", "Locally enables Early Engagement Event", [] { SwitchFirstSteps(true); }},
    };
    return commands;
}

}
