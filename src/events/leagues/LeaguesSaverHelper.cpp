/*
 * Decides whether a player who was moved down may buy his tier back, works out what he wins then,
 * and carries out the payment. NotePurchase comes before the server is asked and PayForSavedTier
 * after it has agreed; the latter builds the new result, takes the price, grants the rewards and
 * clears the note. The rewards follow one of two rules, chosen by a setting in
 * GetRewardsForSavedTier. Both rules rest on the two tests at the end that tell whether a rank
 * lies in the zone that moves down.
 */
#include "events/leagues/LeaguesSaverHelper.h"

#include "core/time/TimeTools.h"
#include "data/local/Database.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/leagues/LeaguesHelper.h"
#include "player/User.h"

namespace LeaguesSaverHelper {
namespace {

constexpr char const* BOUGHT_TIER_OF_SEASON = "leagues.bought_tier_of_season";

// The same amounts of the same things, in any order.
bool SameRewards(Rewards const& one, Rewards const& other) {
    auto const same = [](auto const& a, auto const& b) {
        return a.ItemReference == b.ItemReference && a.Amount() == b.Amount() &&
               a.AlternateRewardReference == b.AlternateRewardReference &&
               a.VipProductReferenceIfApplicable == b.VipProductReferenceIfApplicable;
    };
    // Compares entry by entry without adding up: two entries of 5 are not the same as one of 10.
    return std::ranges::is_permutation(one, other, same);
}

}

bool EligibleToShowLeagueSaver(LeaguesHelper::SeasonResult const& rolloverData) {
    DateTime const seasonEnd = TimeTools::DateTimeUtcFromSecondsSinceEpoch(LeaguesHelper::CurSeasonEndTime());
    int const minutesNeeded = SettingsStore::GetInt(Model::Settings::LEAGUE_SAVER_MAX_MINUTES_TO_SHOW_BEFORE_ROLLOVER);
    // The setting is the least time that must be left: with 30, the offer is gone once fewer than
    // 30 minutes remain.
    if (TotalMinutes(TimeTools::TimeUntil(seasonEnd)) < minutesNeeded) return false;
    if (!ABTests::IsActive(ABTests::LEAGUE_SAVER_IMPULSE)) return false;
    // Missing numbers count as 0 and rule the offer out. That matters later too, since the new
    // result is built by dereferencing PrevTier, NumDemote and PercentDemote without a test.
    return rolloverData && rolloverData->IsValid() && rolloverData->PercentDemote().value_or(0) > 0 &&
           rolloverData->NumDemote().value_or(0) > 0 && rolloverData->WasDemoted();
}

// The season's end time serves as its key, so a note left from another season doesn't match.
// Flushing at once puts the note on disk before the server changes anything.
bool NotePurchase(LeagueSeasonRolloverData const& rolloverData) {
    UserDataStore::Set(BOUGHT_TIER_OF_SEASON, rolloverData.PrevSeasonEndTime);
    return Com::Tarv::Sqlite::Database::Flush();
}

// 0 is read when no note was made or it was cleared, so a result whose own end time is 0 must not
// match it.
bool IsBeingBought(LeagueSeasonRolloverData const& rolloverData) {
    return UserDataStore::GetLong(BOUGHT_TIER_OF_SEASON, 0) == rolloverData.PrevSeasonEndTime &&
           rolloverData.PrevSeasonEndTime != 0;
}

void ForgetPurchase() { UserDataStore::Set(BOUGHT_TIER_OF_SEASON, std::int64_t{}); }

Model::ItemAmount GetSaverCost(Model::LeagueTier const& previousTier) { return previousTier.GetLeagueSaverCost(); }

LeaguesHelper::SeasonResult PayForSavedTier(Model::User& user, LeagueSeasonRolloverData const& rolloverData,
                                            std::optional<std::int64_t> newBucketIndex) {
    // Built before the transaction opens, as it only reads the old result and changes nothing that
    // is stored.
    auto const result = BuildNewRolloverDataWithSavedTierAndNewRewards(rolloverData, newBucketIndex);
    Com::Tarv::Sqlite::Transaction transaction;
    // Leaves without a commit when the price can't be paid; the rewards aren't granted and the
    // note stays.
    if (!ConsumeCostForSaver(user, GetSaverCost(*rolloverData.PrevTier()), rolloverData)) return nullptr;
    LeaguesHelper::GrantRewards(*result);
    // Belongs inside the transaction: if the note outlived the payment, the purchase would look
    // unfinished and could be charged again.
    ForgetPurchase();
    transaction.Commit();
    return result;
}

bool ConsumeCostForSaver(Model::User& user, Model::ItemAmount const& cost,
                         LeagueSeasonRolloverData const& rolloverData) {
    TransactionData const data("league_saver_spend", rolloverData.PrevSeasonLoggingReference(),
                               EventData()
                                   .SetPlacement(NumberText(rolloverData.PrevTierBucketIndex))
                                   .SetTier(rolloverData.PrevTier()->Index + 1)
                                   .SetRank(Clamped<int>(rolloverData.PrevEndingRank))
                                   .SetStock(NumberText(rolloverData.PrevTierNumUsersInBucket)));
    return user.Consume(cost.ItemReference, &data, cost.Amount);
}

// Old and new tier get the same reference, so the result reads as a stay. The new table's index is
// -1 while it isn't known.
LeaguesHelper::SeasonResult BuildNewRolloverDataWithSavedTierAndNewRewards(LeagueSeasonRolloverData const& rolloverData,
                                                                           std::optional<std::int64_t> newBucketIndex) {
    auto result = std::make_shared<LeagueSeasonRolloverData>(rolloverData.PrevLeagueDisplayData);
    result->PrevTierReference = result->NewTierReference = rolloverData.PrevTierReference;
    result->PrevEndingRank = rolloverData.PrevEndingRank;
    result->PrevEndingScore = rolloverData.PrevEndingScore;
    result->PrevTierNumUsersInBucket = rolloverData.PrevTierNumUsersInBucket;
    result->PrevSeasonEndTime = rolloverData.PrevSeasonEndTime;
    result->PrevTierBucketIndex = rolloverData.PrevTierBucketIndex;
    result->NewTierBucketIndex = newBucketIndex.value_or(-1);
    // The rewards are set explicitly, because the rank is still one from the zone and would
    // otherwise lead to its rewards. They hold for this session only and aren't part of what is
    // stored.
    result->SetOverrideRewardsForThisSessionOnly(GetRewardsForSavedTier(
        *rolloverData.PrevTier(), Clamped<int>(rolloverData.PrevEndingRank),
        Clamped<int>(rolloverData.PrevTierNumUsersInBucket), *rolloverData.NumDemote(), *rolloverData.PercentDemote()));
    return result;
}

Rewards GetRewardsForSavedTier(Model::LeagueTier const& previousTier, int previousRank, int prevTierNumUsersInBucket,
                               int prevTierNumUsersDemoted, float prevTierPercentDemote) {
    if (!SettingsStore::GetBool(Model::Settings::LEAGUE_SAVER_GIVE_DEMOTION_REWARDS_INSTEAD_OF_STAY_REWARDS))
        return GetNextBestRewardsThatAreNotInDemotionRangeForTier(previousTier, prevTierPercentDemote);
    // By this rule he gets what his own rank pays if it lies in the zone, else what the last place
    // pays. With 50 players and 10 moved down, rank 43 gets the rewards of 43, and rank 38 those
    // of 50.
    bool const inRange =
        RankInDemotionRangeBasedOnNumberOfUsersDemoted(previousRank, prevTierNumUsersInBucket, prevTierNumUsersDemoted);
    return previousTier.GetRewardsWithoutConsideringPlayerScore(inRange ? previousRank : prevTierNumUsersInBucket,
                                                                prevTierNumUsersInBucket);
}

// Climbs from the last place and remembers what the zone's highest place pays. With 50 places and
// 20 percent, that is place 41. If 40 to 31 pay the same as 41, they are passed over and the
// rewards of 30 are returned.
Rewards GetNextBestRewardsThatAreNotInDemotionRangeForTier(Model::LeagueTier const& tier, float percentDemote) {
    int const places = tier.MaxBucketSize;
    // The last place is the starting value, so there is something to compare with even when the
    // percentage puts no place in the zone.
    Rewards demoted = tier.GetRewardsWithoutConsideringPlayerScore(places, places);
    for (int rank = places - 1; rank >= 1; --rank) {
        Rewards const ours = tier.GetRewardsWithoutConsideringPlayerScore(rank, places);
        if (RankInDemotionRangeBasedOnPercentageOfUsersToDemote(rank, places, percentDemote))
            demoted = ours;
        else if (!SameRewards(ours, demoted))
            return ours;
    }
    // Reached when no place above the zone pays differently, or when the zone covers the whole
    // table.
    return tier.GetRewardsWithoutConsideringPlayerScore(1, places);
}

// Ranks count from 1. With 50 players and 10 moved down, 41 is the first rank in the zone: 50 - 10
// = 40 is less than 41, but not less than 40.
bool RankInDemotionRangeBasedOnNumberOfUsersDemoted(int rank, int numUsersInBucket, int numUsersDemoted) {
    return numUsersInBucket - numUsersDemoted < rank;
}

// Strictly greater, so a rank exactly on the line stays. With 7 players and 20 percent the line is
// 80: rank 6 is at 85.7 and in the zone, rank 5 at 71.4 is not.
bool RankInDemotionRangeBasedOnPercentageOfUsersToDemote(int rank, int numUsersInBucket, float percentDemote) {
    return static_cast<float>(rank) / static_cast<float>(numUsersInBucket) * 100.0f > 100.0f - percentDemote;
}

}
