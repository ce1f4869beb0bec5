// Capsule machines.
#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "debug/commands/CommandTables.h"
#include "events/capsules/PlayerVedodovurMachineStore.h"
#include "events/capsules/VedodovurMachinePuller.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/RewardScaler.h"
#include "rewards/screens/topbar/TopBar.h"

namespace ConsoleCommands {
namespace {

// Looks into, empties and resets a capsule machine for the current player. MachineOf finds the
// player's own state of a machine, and PullerOf gives the object that draws items from it; both
// throw KeyNotFound for an unknown reference. Pulling uses the puller meant for gameplay, so items
// are paid for and a run may end early. The discount commands skip the puller and set values on
// the machine. The commands that pull refresh the top bar afterwards, since the player's currency
// may have changed.
std::shared_ptr<PlayerVedodovurMachine> MachineOf(std::string const& machineReference) {
    return PlayerVedodovurMachineStore::Instance()->GetMachine(Existing<VedodovurMachineStore>(machineReference),
                                                               *PlayerStats::GetUserInstance());
}

// The caller owns the puller and has to keep it alive for the whole run of pulls.
std::unique_ptr<VedodovurMachinePuller> PullerOf(std::string const& machineReference) {
    // The result is not needed. The call makes a mistyped reference throw here, before the factory
    // is asked for a puller.
    MachineOf(machineReference);
    return VedodovurMachinePullerFactory::GetEventVedodovurMachinePullerForGameplay(machineReference, nullptr);
}

// As in play: each costs something, and an empty machine or purse ends it.
void Pull(VedodovurMachinePuller& puller, int times) {
    // Read once before the loop, so that all pulls of one run are scaled alike.
    int const scalingIndex = RewardScaler::GetDefaultCurrencyScalingIndex();
    // The pull happens in the condition, which is why the body is empty. The count is tested
    // first, so zero or a negative number pulls nothing. With 5 asked for and the third pull
    // refused, the run ends after two items.
    for (int i = 0; i < times && puller.PullItem(*Quizora::User, scalingIndex, {}); ++i) {
    }
}

void PullAllItems(std::string const& machineReference, bool alsoClaimMachineCompleteReward) {
    auto const puller = PullerOf(machineReference);
    // The largest int stands for no limit; in practice the run ends when PullItem refuses.
    Pull(*puller, std::numeric_limits<int>::max());
    // Asked only after the pulls, since they may be what makes the reward claimable. When the
    // currency ran out too early, the check keeps the claim from being made.
    if (alsoClaimMachineCompleteReward && puller->IsMachineCompleteRewardClaimable())
        puller->ClaimMachineCompleteReward(*Quizora::User, {});
    TopBar::UpdateValues();
}

// Serves both VedodovurLog and VedodovurPrintCurrentDiscountChance, so a field added here shows up
// in both. Of the claimed rewards it gives the number, not the list.
Json MachineReport(std::string const& machineReference) {
    auto const& state = MachineOf(machineReference)->State();
    return Json::Object()
        .Set("discounts", ABTests::IsActive(ABTests::VEDODOVUR_DISCOUNT))
        .Set("discount_chance", state.DiscountChance)
        .Set("discount_percent", state.DiscountPercent)
        .Set("claimed", state.ClaimedRewards.size());
}

}

ConsoleTable CapsuleCommands() {
    static ConsoleCommand const commands[]{
        {"VedodovurLog", "machineReference", "Logs Vedodovur", MachineReport},
        {"VedodovurPullAllItems", "machineReference alsoClaimMachineCompleteReward",
         "Pull all items from the Vedodovur machine of the specified reference. Can also optionally claim the "
         "completion reward. May need to re-enter the Vedodovur machine view or reload the scene to see changes.",
         PullAllItems},
        {"VedodovurPullNItems", "machineReference numItemsToPull",
         "Pull n items from the Vedodovur machine of the specified reference. May need to re-enter the Vedodovur "
         "machine view or reload the scene to see changes.",
         [](std::string const& machineReference, int numItemsToPull) {
             // The temporary puller lives until the end of this statement, which is as long as
             // Pull needs the reference to it.
             Pull(*PullerOf(machineReference), numItemsToPull);
             TopBar::UpdateValues();
         }},
        {"VedodovurResetProgress", "machineReference",
         "Reset all progress towards the specified Vedodovur machine. All items will be claimable again (although any "
         "items you previously claimed will remain in your inventory).",
         [](std::string const& machineReference) {
             // Takes the same default scaling index that Pull uses.
             PullerOf(machineReference)->DebugResetProgress(RewardScaler::GetDefaultCurrencyScalingIndex());
         }},
        {"VedodovurRigDiscount", "machineReference",
         "Makes it so your next spin will trigger a discount, if not maxed out",
         [](std::string const& machineReference) {
             // A chance of 1 makes the discount certain for the next spin. Outside the discount
             // test the machine is left alone.
             if (ABTests::IsActive(ABTests::VEDODOVUR_DISCOUNT)) MachineOf(machineReference)->UpdateDiscountChance(1);
         }},
        {"VedodovurPrintCurrentDiscountChance", "machineReference",
         "Displays the current Vedodovur Discount information for a given machine", MachineReport},
        {"VedodovurResetDiscount", "machineReference",
         "Resets the discount percent and discount chance for Vedodovur Discount",
         [](std::string const& machineReference) {
             auto const machine = MachineOf(machineReference);
             // The chance goes back to the base value from the settings, not to zero. The percent
             // is kept separately and needs its own reset below.
             machine->UpdateDiscountChance(
                 SettingsStore::GetFloat(Model::Settings::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_BASE));
             machine->ResetDiscountPercent();
         }},
    };
    return commands;
}

}
