/*
 * Works out what a place in a league table is paid, and finds leagues and tiers by their names or
 * index. GetRewards gathers the bands that GetRewardsForRank finds for the place, keeps gift boxes
 * apart from other items, drops the smaller of two amounts and adds one box from the best band.
 * The lookups of tiers answer null when nothing matches.
 */
#include "events/leagues/records/League.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "rewards/records/Item.h"
#include "services/language/records/Translation.h"

namespace Model {
namespace {

// Where a percentage of the table ends, as a place.
std::int64_t PlaceAt(int percent, std::int64_t players) {
    // 10 percent of 25 players is 2.5, which becomes place 3, and 0 percent becomes place 1. The
    // tolerance is for a product a hair above a whole number, which a plain ceil would push to the
    // next place.
    float const place = static_cast<float>(percent) / 100.0f * static_cast<float>(players);
    return std::max(1, MathTools::CorrectFloatingPointImprecisionCeil(place, 0.0001f));
}

bool IsGiftBox(ItemAmountWithData const& reward) {
    auto const item = ItemStore::Get(reward.ItemReference);
    return item && item->Type == Item::Types::GiftBox;
}

}

int LeagueTierReward::CompareTo(LeagueTierReward const& other) const {
    // {0, 10} comes before {0, 20}, and that before {10, 20}.
    auto const order =
        std::pair(RankMinPercent, RankMaxPercent) <=> std::pair(other.RankMinPercent, other.RankMaxPercent);
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

std::string LeagueTier::Name() const { return TranslationStore::GetText(NameReference); }

ItemAmount LeagueTier::GetLeagueSaverCost() const { return {ItemStore::HARD_CURRENCY, LeagueSaverCostHardCurrency}; }

std::vector<LeagueTierReward> LeagueTier::GetRewardsForRank(std::int64_t rank, std::int64_t numUsersInBucket) const {
    return ListExtensions::Filter(Rewards, [&](LeagueTierReward const& band) {
        // Both edges count. With 50 players, 0 to 10 percent pays places 1 to 5 and 10 to 20
        // percent places 5 to 10, so place 5 lies in both.
        return PlaceAt(band.RankMinPercent, numUsersInBucket) <= rank &&
               rank <= PlaceAt(band.RankMaxPercent, numUsersInBucket);
    });
}

std::vector<ItemAmountWithData> LeagueTier::GetRewards(std::int64_t rank, std::int64_t score,
                                                       std::int64_t numUsersInBucket,
                                                       bool bypassZeroScoreRestriction) const {
    if (score <= 0 && !bypassZeroScoreRestriction) return {};
    std::vector<ItemAmountWithData> rewards;
    for (auto const& band : GetRewardsForRank(rank, numUsersInBucket))
        std::ranges::copy_if(band.ItemRewards, std::back_inserter(rewards), std::not_fn(IsGiftBox));
    // A place on the edge of two bands gets the larger amount of an item, not the sum.
    rewards = StripDuplicateRewardsWithLowerQuantities(rewards);
    if (auto const box = GetBestGiftBoxRewardRefForRank(rank, numUsersInBucket); !box.empty())
        rewards.emplace_back(box, 1);
    return ItemAmountWithData::CombineDuplicatesAndReplaceByAltIfNeeded(rewards);
}

std::string LeagueTier::GetBestGiftBoxRewardRefForRank(std::int64_t rank, std::int64_t numUsersInBucket) const {
    auto const bands =
        ListExtensions::Filter(GetRewardsForRank(rank, numUsersInBucket), [](LeagueTierReward const& band) {
            return std::ranges::any_of(band.ItemRewards, IsGiftBox);
        });
    auto const best =
        std::ranges::min_element(bands, [](auto const& one, auto const& other) { return one.CompareTo(other) < 0; });
    // Each band left has a gift box, so the search can't run off the end.
    return best == bands.end() ? "" : std::ranges::find_if(best->ItemRewards, IsGiftBox)->ItemReference;
}

std::vector<ItemAmountWithData>
LeagueTier::StripDuplicateRewardsWithLowerQuantities(std::vector<ItemAmountWithData> const& rewards) {
    std::vector<ItemAmountWithData> best;
    for (auto const& reward : rewards) {
        // Coins 50, gems 5, coins 80 gives coins 80, gems 5: an item keeps its first position, and
        // of equal amounts the first reward stays.
        auto const same = std::ranges::find(best, reward.ItemReference, &ItemAmountWithData::ItemReference);
        if (same == best.end())
            best.push_back(reward);
        else if (reward.Amount() > same->Amount())
            *same = reward;
    }
    return best;
}

// The result points into Tiers, so it is of use only as long as the league and that vector stay
// unchanged.
LeagueTier const* League::GetTierByReference(std::string_view reference) const {
    auto const tier = std::ranges::find(Tiers, reference, &LeagueTier::Reference);
    return tier == Tiers.end() ? nullptr : &*tier;
}

LeagueTier const* League::GetTierByIndex(int index) const {
    auto const tier = std::ranges::find(Tiers, index, &LeagueTier::Index);
    return tier == Tiers.end() ? nullptr : &*tier;
}

}

LeagueStore::Row LeagueStore::GetByFriendlyReference(std::string_view friendlyReference) {
    return Find([&](Model::League const& league) { return league.FriendlyReference == friendlyReference; });
}

std::vector<std::string> LeagueStore::AllFriendlyReferences() {
    return ListExtensions::Map(All(), [](Row const& league) { return league->FriendlyReference; });
}
