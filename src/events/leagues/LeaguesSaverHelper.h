// The league saver: whoever was moved down may stay in his tier for gems, once for each season.
#pragma once
#include "events/leagues/LeagueSeason.h"

namespace Model {
class User;
}

namespace LeaguesSaverHelper {

bool EligibleToShowLeagueSaver(LeaguesHelper::SeasonResult const& rolloverData);
Model::ItemAmount GetSaverCost(Model::LeagueTier const& previousTier);

// The server gives the tier back before the price is taken. So it is noted first which season's tier is being bought:
// after a kill or a lost connection, that purchase is finished instead of offered again. False when it can't be noted.
bool NotePurchase(LeagueSeasonRolloverData const& rolloverData);
bool IsBeingBought(LeagueSeasonRolloverData const& rolloverData);
void ForgetPurchase();

// Takes the price, pays the prize of the season as for a player who stayed, and takes the stored result away: all of it
// or nothing. None when the player can't pay.
LeaguesHelper::SeasonResult PayForSavedTier(Model::User& user, LeagueSeasonRolloverData const& rolloverData,
                                            std::optional<std::int64_t> newBucketIndex);
bool ConsumeCostForSaver(Model::User& user, Model::ItemAmount const& cost,
                         LeagueSeasonRolloverData const& rolloverData);

// The result of the season for somebody who stayed.
LeaguesHelper::SeasonResult BuildNewRolloverDataWithSavedTierAndNewRewards(LeagueSeasonRolloverData const& rolloverData,
                                                                           std::optional<std::int64_t> newBucketIndex);

using Rewards = std::vector<Model::ItemAmountWithData>;
Rewards GetRewardsForSavedTier(Model::LeagueTier const& previousTier, int previousRank, int prevTierNumUsersInBucket,
                               int prevTierNumUsersDemoted, float prevTierPercentDemote);
// What the first place above the zone wins that pays better than the zone.
Rewards GetNextBestRewardsThatAreNotInDemotionRangeForTier(Model::LeagueTier const& tier, float percentDemote);
bool RankInDemotionRangeBasedOnNumberOfUsersDemoted(int rank, int numUsersInBucket, int numUsersDemoted);
bool RankInDemotionRangeBasedOnPercentageOfUsersToDemote(int rank, int numUsersInBucket, float percentDemote);

}
