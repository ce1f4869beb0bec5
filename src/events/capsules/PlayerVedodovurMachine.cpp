/*
 * Holds a player's progress with one capsule machine and turns claimed rewards into text and back.
 * A new machine picks its cost and reward segments from the given stats, while a stored one fills
 * in only those that are missing. The updates change the state in memory; they last beyond the run
 * only once the store has written the machine.
 */
#include "events/capsules/PlayerVedodovurMachine.h"

#include "core/texts/StringExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/capsules/records/VedodovurCost.h"
#include "player/PlayerStats.h"

std::string PlayerVedodovurClaimedReward::Serialize() const {
    // Gives, for example, "box_a|coins|50". Neither reference may contain the separator, or the
    // amount is no longer the third part when the text is read.
    return GiftBoxItemReference + "|" + ItemReference + "|" + NumberText(AmountRewarded);
}

std::optional<PlayerVedodovurClaimedReward> PlayerVedodovurClaimedReward::DeserializeFrom(std::string_view text) {
    auto const parts = StringExtensions::Split(text, '|');
    // Further parts are ignored; too few, or an amount that isn't a number, make the whole claim
    // unreadable.
    if (parts.size() < 3) return std::nullopt;
    auto const amount = ReadNumber<int>(parts[2]);
    if (!amount) return std::nullopt;
    return PlayerVedodovurClaimedReward{std::string(parts[0]), std::string(parts[1]), *amount};
}

PlayerVedodovurMachine::PlayerVedodovurMachine(Machine itsMachine, PlayerStats const& playerStats)
    : machine(std::move(itsMachine)) {
    state.LastCostSegment = machine->GetBestFittingCostSegment(playerStats);
    state.LastRewardSegment = machine->GetBestFittingRewardSegment(playerStats);
}

PlayerVedodovurMachine::PlayerVedodovurMachine(Machine itsMachine, Progress stored)
    : machine(std::move(itsMachine))
    , state(std::move(stored)) {
    if (!state.LastCostSegment) UpdateLastCostSegment();
    if (!state.LastRewardSegment) UpdateLastRewardSegment();
    // Sets the field directly, so it also applies to players outside the discount test. The chance
    // is kept.
    if (SettingsStore::GetBool(Model::Settings::VEDODOVUR_DISCOUNT_DISCOUNT_LOST_ON_EXIT)) state.DiscountPercent = 0;
}

void PlayerVedodovurMachine::UpdateLastUseTimeToNow() { state.LastUseTime = QzoSystemTime::Now(); }

void PlayerVedodovurMachine::UpdateLastCostSegment() {
    state.LastCostSegment = machine->GetBestFittingCostSegment(*PlayerStats::GetUserInstance());
}

void PlayerVedodovurMachine::UpdateLastRewardSegment() {
    state.LastRewardSegment = machine->GetBestFittingRewardSegment(*PlayerStats::GetUserInstance());
}

void PlayerVedodovurMachine::UpdateDiscountChance(float chance) {
    if (ABTests::IsActive(ABTests::VEDODOVUR_DISCOUNT)) state.DiscountChance = chance;
}

void PlayerVedodovurMachine::UpdateDiscountPercent(float discountPercent) {
    if (ABTests::IsActive(ABTests::VEDODOVUR_DISCOUNT)) state.DiscountPercent = discountPercent;
}

void PlayerVedodovurMachine::AddClaimedReward(PlayerVedodovurClaimedReward reward) {
    // The store reserves its pages for this many claims. At 190 a further one is dropped, and
    // NumCapsulesDrawn stays at 190.
    if (NumCapsulesDrawn() < MAX_CLAIMED_REWARDS) state.ClaimedRewards.push_back(std::move(reward));
}

void PlayerVedodovurMachine::RecordMachineCompleteRewardClaimed(PlayerVedodovurClaimedReward reward) {
    state.MachineCompleteClaimedReward = std::move(reward);
}

void PlayerVedodovurMachine::DebugResetProgress() {
    // Both discount values are left out of the list and so fall back to 0, not to the base values
    // from the settings.
    state = {.LastUseTime = state.LastUseTime,
             .LastCostSegment = state.LastCostSegment,
             .LastRewardSegment = state.LastRewardSegment,
             .MachineCompleteClaimedReward = {},
             .ClaimedRewards = {},
             .LastUsedBetIndex = {}};
}
