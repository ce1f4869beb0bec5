// Gift boxes: the free one, the one for medals, and the slots.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "debug/commands/CommandTables.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/free/FreeGiftboxStreak.h"
#include "events/giftboxes/free/PlayerFreeGiftboxInitialBoxes.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"

namespace ConsoleCommands {
namespace {

namespace GiftBoxGrind = Model::GiftBoxGrind;

// Drives the gift boxes from the console: the streak and first boxes that are free, the box earned
// by playing stages, and the store of box cells. The commands hand over to the game's own models
// and keep no state here, so what they change is what the game sees. Those that grant to or
// collect for the player work on Quizora::User and need one that is loaded. Short commands are
// lambdas in the table, the longer ones functions above it.
void GiftboxGrindProgress(std::string const& stageReference, int count) {
    // Existing throws KeyNotFound for a mistyped stage, so the dereference is reached only with a
    // row and no progress is added for an unknown one.
    GiftBoxGrind::AddNewProgressIfPossible(Quizora::User->Level, *Existing<StageStore>(stageReference), nullptr, count,
                                           -1, true);
}

void GiftBoxWithHCItemMultiplier() {
    // A named local because its address is passed on; it has to live until the grant has returned.
    TransactionData data("test", "test");
    auto const granted = Quizora::User->UnsafeGrant("console_grant_giftbox_silver", &data, 1, true);
    // The view is handed the result of this very grant, so what it is given to show is what the
    // player was granted.
    EventManager::Trigger(EventKeys::ShowBoxOpenView, {.GrantedRewards = granted});
}

}

ConsoleTable BoxCommands() {
    static ConsoleCommand const commands[]{
        {"FreeBoxStreakReset", "", "Reset the free giftbox streak system.",
         [] { Model::FreeGiftboxStreak::Instance()->Reset(); }},
        {"FreeBoxStreakAdvance", "claims=1", "Simulate X free giftbox claims towards the streak bonus.",
         [](int claims) {
             // Claims are taken one at a time, so each passes through IncrementProgress just as a
             // single one would. Zero or a negative number does nothing.
             for (int i = 0; i < claims; ++i) Model::FreeGiftboxStreak::Instance()->IncrementProgress();
         }},
        {"MakeEligibleForInitialGiftBoxes", "", "Makes user eligible for the initial free gift boxes.",
         [] {
             // The reset goes first, so that it cannot undo the eligibility set after it.
             Model::PlayerFreeGiftboxInitialBoxes::Instance()->Reset();
             Model::PlayerFreeGiftboxInitialBoxes::Instance()->SetEligibility(true);
         }},

        {"GiftboxGrindLog", "", "Logs the amount of progress made on the grind giftbox system",
         [] { return NumberText(GiftBoxGrind::ProgressMade()) + " of " + NumberText(GiftBoxGrind::MaxProgress()); }},
        {"GiftboxGrindProgress", "stageReference count=1",
         "Grants specified amount of GiftBox progress as if played on specified stage", GiftboxGrindProgress},
        {"GiftboxGrindResetProgress", "", "Resets Grind Giftbox Progress", GiftBoxGrind::ResetProgress},
        {"GiftboxGrindSetCooldown", "hoursAgo=0 minutesAgo=0", "Sets Grind Giftbox cooldown to start at current time",
         [](int hoursAgo, int minutesAgo) {
             // The cooldown is made to begin in the past. At 12:00, "1 30" starts it at 10:30,
             // which leaves an hour and a half less to wait; with both left out it starts now.
             GiftBoxGrind::StartCooldown(QzoSystemTime::Now() - std::chrono::hours(hoursAgo) -
                                         std::chrono::minutes(minutesAgo));
         }},
        {"GiftboxGrindBegin", "", "Forces a new round of Grind Giftbox to begin regardless of cooldown",
         GiftBoxGrind::BeginGrindIfNecessary},
        {"GiftboxGrindCollect", "", "Attempts to collect Grind Giftbox if possible",
         [] { GiftBoxGrind::CollectGiftBoxIfPossible(*Quizora::User); }},

        {"GiftBoxWithHCItemMultiplier", "", "Grants a giftbox with an ItemAmountMultiplier",
         GiftBoxWithHCItemMultiplier},
        {"GiftBoxCellStoreReload", "",
         "Force a reload of GiftBoxCellStore. This is useful for debugging giftbox cell count changes at runtime. Use "
         "at your own risk!",
         [] {
             // Unloaded first, so that Load does not build on the cells held until then. This
             // command does not trigger GiftBoxCellCountUpdated itself; the next one in the table
             // does that.
             GiftBoxCellStore::Unload();
             GiftBoxCellStore::Load();
         }},
        {"GiftBoxCellTriggerCountUpdatedEvent", "",
         "Force the `GiftBoxCellCountUpdated` event to fire. This is useful for debugging giftbox cell count changes "
         "at runtime. Use at your own risk!",
         [] { EventManager::Trigger(EventKeys::GiftBoxCellCountUpdated); }},
    };
    return commands;
}

}
