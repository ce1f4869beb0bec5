// What one side takes home from a match, who works that out, and who hands over the box.
#pragma once
#include "rewards/ItemsToGrant.h"

namespace Game {

class Logic;

struct Rewards {
    Model::ItemsToGrant Amounts;
    std::string GiftBoxReference; // empty for none

    bool ContainsGiftBox() const { return !GiftBoxReference.empty(); }
};

struct RewardSupplierOutput {
    Rewards PlayerRewards;
    Rewards OpponentRewards;
    std::optional<float> PvPMatchProgressionXpMultiplierForLogging;
};

class IRewardSupplier {
public:
    virtual ~IRewardSupplier() = default;
    // If the match ended now. Asking changes nothing.
    virtual RewardSupplierOutput GetGameEndRewards(Logic const& logic) const = 0;
};

class IGiftboxGranter {
public:
    virtual ~IGiftboxGranter() = default;
    // True when the box went into a slot. It may be tried again once one is free; a box is placed only once.
    virtual bool GrantGiftBox(Rewards const& rewards, int finalTierIndex,
                              std::string const& giftboxAffectedByVipMilestonePerk) = 0;
};

}
