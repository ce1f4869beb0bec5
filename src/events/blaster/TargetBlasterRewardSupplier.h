// A match of a target event pays only XP, as much as the player's best stage; prizes come from the event's ladder.
#pragma once
#include "match/payout/Rewards.h"

namespace Game {

class IMode;

class TargetBlasterRewardSupplier : public IRewardSupplier {
public:
    explicit TargetBlasterRewardSupplier(IMode const& itsMode)
        : mode(itsMode) {}

    RewardSupplierOutput GetGameEndRewards(Logic const& logic) const override;

private:
    IMode const& mode;
};

}
