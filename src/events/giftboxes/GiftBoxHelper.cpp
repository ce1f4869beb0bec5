/*
 * Narrows a pool of weighted rows to what a player can get at a stage, draws one row by weight and
 * turns it into a reward with an amount. Experts at their highest level are swapped either in the
 * pool before the draw, by FilterRewardPoolAsSingleStep, or on the drawn reward, by
 * PostProcessRewardAfterApplyingConstraints. The rest settles the seed of a match and the stage
 * and level that a box counts as.
 */
#include "events/giftboxes/GiftBoxHelper.h"

#include "core/chance/DataStructureTools.h"
#include "core/texts/Utf8.h"
#include "lobby/experts/DuplicateMaxedExpertHelper.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "rewards/RewardScaler.h"

namespace GiftBoxHelper {
namespace {

bool IsDuplicateMaxedExpert(std::string const& itemReference) {
    auto const owned = PlayerExpertStore::Get(itemReference);
    return owned && owned->IsMaxLevel();
}

// Splits text into UTF-16 units. Letters above U+FFFF become a surrogate pair: U+1F600 gives D83D
// and DE00.
std::u16string CodeUnits(std::string_view text) {
    std::u16string units;
    for (char32_t const letter : Utf8::Decode(text)) {
        if (letter > 0xffff) units += static_cast<char16_t>(0xd7c0 + (letter >> 10));
        units += static_cast<char16_t>(letter > 0xffff ? 0xdc00 + (letter & 0x3ff) : letter);
    }
    return units;
}

}

Pool PoolWithId(std::string_view poolId) {
    auto const rows = GiftBoxItemStore::All([&](Model::GiftBoxItem const& row) { return row.Id == poolId; });
    return ListExtensions::Map(rows, [](auto const& row) { return *row; });
}

Pool PreFilterRewardPoolBeforeApplyingConstraints(Pool pool, int stageIndex) {
    auto const campaign = StageStore::CampaignStages();
    auto const hasAppeared = [&](std::string const& card) {
        auto const expert = ExpertStore::Get(card);
        if (!expert) return false;
        // An expert appears from the campaign stage that unlocks it; one whose stage is not in the
        // campaign stays out.
        auto const stage = std::ranges::find(campaign, expert->UnlockStageReference, &Model::Stage::Reference);
        return stage != campaign.end() && stage - campaign.begin() <= stageIndex;
    };
    std::erase_if(pool, [&](Model::GiftBoxItem const& row) {
        auto const item = ItemStore::Get(row.Reward);
        // MinLevel counts from 1 and the index from 0, so a row with MinLevel 1 is open at index
        // 0. Written as a negation, the weight test also drops NaN.
        if (!item || !(row.Weight > 0) || row.MinLevel > stageIndex + 1) return true;
        return item->Type == Model::Item::Types::Expert && !hasAppeared(row.Reward);
    });
    return pool;
}

Pool FilterRewardPoolAsSingleStep(Pool pool, int stageIndex) {
    pool = PreFilterRewardPoolBeforeApplyingConstraints(std::move(pool), stageIndex);
    for (auto& row : pool)
        if (IsDuplicateMaxedExpert(row.Reward)) row = DuplicateMaxedExpertHelper::GetReplacementGiftBoxItem(row);
    return pool;
}

Model::ItemAmountWithData PostProcessRewardAfterApplyingConstraints(Model::ItemAmountWithData const& reward,
                                                                    Random& rand) {
    if (!IsDuplicateMaxedExpert(reward.ItemReference)) return reward;
    return DuplicateMaxedExpertHelper::GetReplacementItemAmountWithData(reward, rand);
}

GiftboxChosenReward ChooseRandomReward(Pool const& pool, Random& rand,
                                       std::function<int(int)> const& softCurrencyScaleFunction,
                                       std::function<int(Model::GiftBoxItem const&)> const& getForcedAmount) {
    // Keyed by position, so that two rows with the same reward keep their own weights.
    OrderedMap<int, float> weights;
    for (int index = 0; index < std::ssize(pool); ++index) weights[index] = pool[index].Weight;
    auto const& row = ListExtensions::ElementAt(pool, DataStructureTools::ChooseByWeight(weights, rand));

    // Next leaves out its upper bound, so 5 to 10 asks for 5 to 11. The sum is made in 64 bits, as
    // the largest int would overflow. If Max is below Min, the amount is Min.
    int const aboveMost = Clamped<int>(std::int64_t{std::max(row.Min, row.Max)} + 1);
    int amount = getForcedAmount ? getForcedAmount(row) : rand.Next(row.Min, aboveMost);
    if (row.Reward == ItemStore::SOFT_CURRENCY && softCurrencyScaleFunction) amount = softCurrencyScaleFunction(amount);
    Model::ItemAmountWithData reward(row.Reward, amount);
    reward.AmountMultiplierReference = row.AmountMultiplierReference;
    reward.AlternateRewardReference = row.AlternateRewardReference;
    return {row, reward.ReplaceWithAltIfCannotEarnMore()};
}

// Hashes units at even and odd positions apart, then mixes both halves. For "ab" they are 177604
// and 177607. Unsigned numbers may wrap here; changing any step would change the cards of a given
// match.
int SeedOf(std::string_view matchId) {
    std::uint32_t halves[]{5381, 5381};
    std::size_t position = 0;
    for (char16_t const unit : CodeUnits(matchId)) {
        std::uint32_t& half = halves[position++ % 2];
        half = (half * 33) ^ unit;
    }
    return static_cast<int>(halves[0] + halves[1] * 1566083941u);
}

// Unknown, locked and non-campaign stages count as the player's last unlocked one.
int GetGiftboxStageIndex(std::string const& stageReference, int) {
    auto const stage = StageStore::Get(stageReference);
    int const index =
        stage && stage->IsCampaignStage && !stage->IsLockedStage ? StageStore::GetIndex(stageReference) : -1;
    return index >= 0 ? index : StageUnlockHelper::GetUserLastUnlockedStageIndex();
}

int GetDefaultBoxLevel(int) { return RewardScaler::GetDefaultCurrencyScalingIndex(); }

}
