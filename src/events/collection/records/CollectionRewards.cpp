/*
 * Works out what a step of the reward path costs and pays on a given run. Both grow by a factor
 * from the settings, raised to the number of the run. GetReward chooses between the plain reward,
 * the special one of that run and the scaled one.
 */
#include "events/collection/records/CollectionRewards.h"

#include "core/numbers/Numbers.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/records/CollectionEvent.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "rewards/AltRewardHelper.h"

namespace Model {
namespace {

// Run 0 gives 1 whatever the setting; a scaler of 1.5 gives 2.25 on run 2.
float GrowthInCycle(std::string_view scaler, int cycle) {
    return std::pow(SettingsStore::GetFloat(scaler), static_cast<float>(cycle));
}

}

int CollectionRewardTier::GetScaledRequirements(int cycle) const {
    float const points =
        GrowthInCycle(Settings::REPEATABLE_EVENT_REQUIREMENT_SCALER, cycle) * static_cast<float>(BasePoints);
    // Rounds up to a multiple of five, on the first run too: 132 points make 26.4, then 27, then
    // 135.
    return ToInteger<int>(std::ceil(points / 5) * 5.0);
}

std::optional<ItemAmountWithData> CollectionRewardTier::GetRepeatRewardOverride(int cycle) const {
    for (auto const& special : RepeatRewardOverrides)
        if (special.Cycle == cycle) return special.Reward;
    return std::nullopt;
}

bool CollectionRewardTier::IsInterestingSpecialReward(CollectionEvent const& event, int cycle) const {
    auto const special = GetRepeatRewardOverride(cycle);
    // A step without a plain reward has no special one either.
    if (!Reward || !event.IsRepeatable || !special) return false;
    return AltRewardHelper::CanEarnMoreOf(*special) ||
           CosmeticItemSources::IsItemFromSource(special->ItemReference, event.Reference) ||
           !special->ReplaceWithAltIfCannotEarnMore().IsCurrency();
}

std::optional<ItemAmountWithData> CollectionRewardTier::GetReward(CollectionEvent const& event, int cycle) const {
    if (!Reward) return std::nullopt;
    if (!event.IsRepeatable) return Reward->ReplaceWithAltIfCannotEarnMore();
    // The override can be dereferenced because the check is true only when there is one.
    if (IsInterestingSpecialReward(event, cycle))
        return GetRepeatRewardOverride(cycle)->ReplaceWithAltIfCannotEarnMore();
    return GetScaledRewardAmount(*Reward, cycle);
}

ItemAmountWithData CollectionRewardTier::GetScaledRewardAmount(ItemAmountWithData const& reward, int cycle) const {
    // Replaced first, so that the substitute's amount is what grows.
    auto const usable = reward.ReplaceWithAltIfCannotEarnMore();
    if (!AllowRewardScaling) return usable;
    float const growth = GrowthInCycle(Settings::REPEATABLE_EVENT_REWARD_SCALER, cycle);
    return usable.WithNewAmount(ToInteger<int>(static_cast<float>(usable.Amount()) * growth));
}

}
