/*
 * Rolls for a discount on the next pull and adjusts both the discount and its chance in the
 * player's record. UpdateDiscounter decides the outcome, Succeed or Fail applies it, and a chance
 * that fell below the minimum is then lifted to it. No store is called from here: the caller
 * writes the record afterwards, as PullItem does.
 */
#include "events/capsules/VedodovurMachineDiscounter.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"

namespace {

using DiscountSettings = Model::Settings;
float Tuned(std::string_view setting) { return SettingsStore::GetFloat(setting); }

}

VedodovurMachineDiscounter::VedodovurMachineDiscounter(std::shared_ptr<PlayerVedodovurMachine> itsMachine, bool active)
    : machine(std::move(itsMachine))
    , discounterActive(active)
    , random(DataStructureTools::GetRandomSeed()) {}

bool VedodovurMachineDiscounter::UpdateDiscounter(bool forceDiscountToTrigger, bool forceDiscountToNotTrigger) {
    if (ABTests::IsInactive(ABTests::VEDODOVUR_DISCOUNT) || !discounterActive) return false;
    if (machine->State().DiscountPercent >= Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_MAX)) return false;

    bool const forced = forceDiscountToTrigger || forceDiscountToNotTrigger;
    // When both flags are set, triggering wins. A forced outcome draws no random number.
    bool const success =
        forced ? forceDiscountToTrigger : random.NextDouble() < static_cast<double>(machine->State().DiscountChance);
    success ? Succeed() : Fail();
    // Succeed may subtract more than there is: 0.1 less 0.15 is -0.05, which a minimum of 0.02
    // lifts to 0.02.
    machine->UpdateDiscountChance(
        std::max(machine->State().DiscountChance, Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_MIN)));
    return success;
}

void VedodovurMachineDiscounter::Succeed() {
    float const percent = machine->State().DiscountPercent;
    // With a base of 0.1, a step of 0.1 and a maximum of 0.25, successes in a row give 0.1, 0.2
    // and 0.25; after that UpdateDiscounter returns before rolling.
    float const raised = percent == 0 ? Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_BASE)
                                      : percent + Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_MOD);
    machine->UpdateDiscountPercent(std::min(raised, Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_MAX)));

    float const base = Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_BASE);
    // A base of 1 or more sets the chance to 1, whatever the reset setting says.
    if (base >= 1)
        machine->UpdateDiscountChance(1);
    else if (SettingsStore::GetBool(DiscountSettings::VEDODOVUR_DISCOUNT_RESET_CHANCE_ON_SUCCESS))
        machine->UpdateDiscountChance(base);
    else
        machine->UpdateDiscountChance(machine->State().DiscountChance -
                                      Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_DECREASE));
}

// Discount and chance follow separate settings: a miss may clear the one and still raise the
// other, say from 0.1 to 0.15 with an increase of 0.05.
void VedodovurMachineDiscounter::Fail() {
    if (SettingsStore::GetBool(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_LOST_AFTER_PURCHASE))
        machine->ResetDiscountPercent();
    machine->UpdateDiscountChance(SettingsStore::GetBool(DiscountSettings::VEDODOVUR_DISCOUNT_RESET_CHANCE_ON_FAILURE)
                                      ? Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_BASE)
                                      : machine->State().DiscountChance +
                                            Tuned(DiscountSettings::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_INCREASE));
}
