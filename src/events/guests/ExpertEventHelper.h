// An expert event brings a guest whom no box holds. Its rewards stand in buckets, and each bucket is a bar of its own:
// points count from 0, its last reward fills it, and what is left over goes into the next. The last bucket repeats for
// ever. Points arrive unapplied; the event's page applies them and so claims the rewards.
#pragma once
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/experts/records/Expert.h"

namespace ExpertEventHelper {

using Event = LiveCollectionEvent;
using Tier = Model::CollectionRewardTier;
using Tiers = LiveCollectionEvent::Tiers;

// The guest; none for an event of another kind, or one that rewards no expert.
ExpertStore::Row GetExpert(Event const& event);
bool IsExpert(Tier const& tier);

int GetMaxBucket(Event const& event);
int GetPlayerCurrentBucket(Event const& event);
// The player has filled every bucket.
bool IsPlayerFinishedEvent(Event const& event);

// Coins are worth as much to players who have come far.
Tiers GetScaledRewardTiersForBucket(Event const& event, int bucket);
Tiers GetScaledRewardTiers(Event const& event);

// None where the data have no answer.
std::optional<Tier> GetCurrentRewardTier(Event const& event); // the next one to earn
std::optional<Tier> GetLastEarnedRewardTier(Event const& event);
std::optional<Tier> GetMaxRewardForBucket(Event const& event, int bucket);

// Places from 1 on; 0 for a tier that is not there.
int GetRankOfRewardTierWithinEvent(Event const& event, Tier const& tier);
int GetRankOfRewardTierWithinBucket(Event const& event, Tier const& tier);
// The next expert on the way, counted through the event.
int GetLoggingTierOfRewardTier(Event const& event, Tier const& tier);

struct GrantedRewardsData {
    ::GrantedRewards GrantedRewards;
    Tiers RewardTiers; // in the order they were earned
    bool WasPlayerFinishedBeforeGranting = false;
};
// Claims every tier that the waiting points reach, in one transaction.
GrantedRewardsData ApplyPoints(Event& event, Model::User& user, bool grantUserRewards = true);

// Without checkpoints, who owns the guest already begins with the second bucket.
void FixInitialPlayerBucket(Event& event, bool isExpertOwned);
// When the lobby opens. The rows may have changed, so that what was applied fills the bucket already.
void FixUserProgressForEventIfNeeded(Event& event, Model::User& user);

}
