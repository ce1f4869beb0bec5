// The prizes of a streak event: each tier pays once in an event, however often the player climbs it.
#pragma once
#include "events/streaks/GiftboxStreakEventLadder.h"
#include "rewards/GrantedRewards.h"

class GiftboxStreakMatch;
struct PurchaseGrant;
namespace Model {
class User;
}

namespace GiftBoxStreakRewards {

struct GrantedRewardData {
    GrantedRewards GrantedReward;
    bool IsPremiumReward = false;
};
using GrantedTiers = std::map<int, std::vector<GrantedRewardData>>;

// The tiers that the match has reached for the first time.
GrantedTiers GrantTiersReachedBy(GiftboxStreakMatch const& streak, Model::User& user);

// Uses up the streak pass that the player holds, for the event that runs, and pays the second prizes of all tiers that
// he has reached. None when he holds none, or has no use for it now.
std::optional<GrantedRewards> RedeemVoucher(Model::User& user);
bool SellsVoucher(Model::Purchase const& purchase);
// A step of each purchase: what a streak pass brings at once.
void UnlockPremiumTrack(PurchaseGrant& grant);

}
