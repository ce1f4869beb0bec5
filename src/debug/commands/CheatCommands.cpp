// The cheats, by their names.
#include "app/Quizora.h"
#include "debug/Cheats.h"
#include "debug/commands/CommandTables.h"
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "events/giftboxes/GiftboxExtraAdCardHelper.h"
#include "player/User.h"

namespace ConsoleCommands {
namespace {

// Gives the cheats their console names. Most rows point straight at a function of Cheats or of the
// tracker of forced draws, so the work is done there and this table holds only the name, the
// parameters and the help text. The two reports above the table are built here because they gather
// values from several calls into one Json: this one shows which forced draws await the next box,
// the other whether the extra card is on offer.
Json ForcedDrawsForNextBox() {
    // An array from the start, so that with no draws pending the report still has a list under
    // "next_box", only an empty one.
    auto draws = Json::Array();
    // Only the references are put in, in the order the tracker gives them; the draws themselves
    // are not changed or used up by asking.
    for (auto const& draw : Model::GiftBoxForcedDrawTracker::GetForcedDrawsForNextBox()) draws.Add(draw->Reference);
    // The count is shown beside the draws because BoxSetGrantedCount sets it for their sake.
    // Setting the count and then printing this report shows what the change did to the next box.
    return Json::Object().Set("boxes_opened", Model::GiftBoxForcedDrawTracker::BoxesOpened()).Set("next_box", draws);
}

// Tells the two ways to the extra card apart: a player may qualify through an ad, through spending
// hard currency, through both or through neither.
Json ExtraCardInfo() {
    using namespace GiftboxExtraAdCardHelper;
    // Both questions below dereference the player. Before one is loaded the command therefore ends
    // here with a message of its own.
    if (!Quizora::User) throw InvalidOperation("No player is loaded yet");
    // The value for "always" is not asked of the player, so it can be true while both other
    // answers are false.
    return Json::Object()
        .Set("for_an_ad", EligibleForBonusCardFromAd(*Quizora::User))
        .Set("for_gems", EligibleForBonusCardFromHardCurrencySpend(*Quizora::User))
        .Set("always", DebugAlwaysRollTrueForExtraCard);
}

}

// The rows are grouped by subject: items and currency, experts, boxes, experience, the running
// game with its logs, and cosmetics.
ConsoleTable CheatCommands() {
    // The second text of a row names the parameters in the order in which the function takes them,
    // and a value after the equals sign is used when the argument is left out. XPLevel alone thus
    // raises the player by 1 level, and ExpertRecover with just a reference passes 0 seconds. A
    // change to a function's parameters has to be made in this text too, or arguments and names no
    // longer match.
    static ConsoleCommand const commands[]{
        {"ItemMakeRich", "", "Grant a lot of everything", Cheats::ItemMakeRich},
        {"ItemGrant", "item quantity", "Grant an item", Cheats::ItemGrant},
        {"ItemConsume", "item quantity", "Consume an item", Cheats::ItemConsume},
        {"ItemCount", "item", "Count how many copies of this item does our user have", Cheats::ItemCount},
        {"ItemMakePoor", "", "Consume experts, powerups, and currency", Cheats::ItemMakePoor},
        {"CurrencyConsumeAll", "", "Consume all currency", Cheats::CurrencyConsumeAll},
        {"PowerupConsumeAll", "", "Consume all powerups", Cheats::PowerupConsumeAll},

        {"ExpertGrantAll", "", "Grant all experts", Cheats::ExpertGrantAll},
        {"ExpertGrantAndMaxOutAll", "",
         "Grant and max out all (non-legendary) experts. This command takes a while to run.",
         Cheats::ExpertGrantAndMaxOutAll},
        {"ExpertConsumeAll", "", "Consume all experts", Cheats::ExpertConsumeAll},
        {"ExpertRecoverAll", "", "Ready all experts", Cheats::ExpertRecoverAll},
        {"ExpertRecover", "expertReference secsToRecover=0", "Ready expert", Cheats::ExpertRecover},
        {"ExpertCooldownAll", "", "Set all experts on cooldown", Cheats::ExpertCooldownAll},
        {"ExpertResetLevelAll", "", "Reset all experts to level 1", Cheats::ExpertResetLevelAll},
        {"ExpertGrantLegendaryForStage", "stage", "Trigger the legendary unlock event for stage",
         Cheats::ExpertGrantLegendaryForStage},

        {"StageMasterySetCashTotal", "stage value", "Set the cash value for the stage mastery star",
         Cheats::StageMasterySetCashTotal},
        {"BoxFillAllCells", "", "Fill box slots with random boxes", Cheats::BoxFillAllCells},
        {"BoxCollectAll", "", "Collect all Boxes", Cheats::BoxCollectAll},
        {"BoxSetGrantedCount", "count", "Set the number of boxes granted for forced draw purposes",
         Model::GiftBoxForcedDrawTracker::HardSetBoxesOpened},
        {"BoxResetForceDraws", "", "Reset the forced gift box draw tracker", Model::GiftBoxForcedDrawTracker::Reset},
        {"BoxPrintForcedDrawsForNextBox", "", "Display the forced draws which will affect the next opened box",
         ForcedDrawsForNextBox},
        {"BoxExtraAdCardPrintInfo", "", "Display some useful info about the Giftbox Extra Ad Card feature",
         ExtraCardInfo},
        {"BoxExtraAdCardToggleForceChanceToBe100", "",
         "Toggle whether or not to force the chances of drawing a bonus ad card in a giftbox to be 100.",
         Cheats::BoxExtraAdCardToggleForceChanceToBe100},
        {"BoxExtraAdCardEnableWithMaximumChance", "",
         "Enable the AB test, enable toggles for ad & hard currency spend, and force the chance to be 100 for all "
         "bonus giftbox cards. Use this if you want to quickly test the feature without having to enable each setting "
         "individually.",
         Cheats::BoxExtraAdCardEnableWithMaximumChance},

        {"XPAlmostLevel", "", "Grant Enough XP To Almost Level ", Cheats::XPAlmostLevel},
        {"XPLevel", "levels=1", "Increase Level by X", Cheats::XPLevel},
        {"XPReset", "", "Reset XP", Cheats::XPReset},
        {"XPResetFull", "", "Reset XP and Levels", Cheats::XPResetFull},
        {"XPPrintLevelInfo", "", "Print stats on the user's current level, and the current level cap.",
         Cheats::XPPrintLevelInfo},

        {"GameToggleCheats", "", "Toggles displaying correct answer during game", Cheats::GameToggleCheats},
        {"GameSetTimeScale", "scale", "Set timescale; helps speed up animations but they may not work correctly.",
         Cheats::GameSetTimeScale},
        {"GameFrameRateSet", "fps",
         "Set the target frame rate; helps debug animations and bugs caused by low performance.",
         Cheats::GameFrameRateSet},
        {"GameFast", "", "Toggle fast game mode", Cheats::GameFast},
        {"LogEnable", "logType", "Enable debugging logs by type", Cheats::LogEnable},
        {"LogDisable", "logType", "Disable debugging logs by type", Cheats::LogDisable},
        {"LogEnableAll", "", "Enable all debugging logs", Cheats::LogEnableAll},
        {"LogDisableAll", "", "Disable all debugging logs", Cheats::LogDisableAll},
        {"KeepLocalRefdata", "keep=true", "Keep local refdata", [](bool) {}},

        {"CosmeticsGrantBySlot", "slot", "Cosmetics Grant All by Slot", Cheats::CosmeticsGrantBySlot},
        {"CosmeticsConsumeBySlot", "slot", "Cosmetics Consume All by Slot", Cheats::CosmeticsConsumeBySlot},
    };
    // The span takes its length from the array, so a new row needs no count to be changed
    // elsewhere. It points into the array without owning it, which is why the array is static: it
    // has to outlive this call.
    return commands;
}

}
