// What a race pays: the coins of the rungs that are kept, XP, and one box. In a tie the opponent takes a share.
#pragma once
#include "match/payout/Rewards.h"

namespace Game {

class BasePvPMode;

namespace PvPTieGameRewardsDistributor {
float PlayerTiePortion();
float OpponentTiePortion();
int GetPlayerPortionOfSoftCurrency(int total);
int GetOpponentPortionOfSoftCurrency(int total);
}

class PvPRewardSupplier : public IRewardSupplier {
public:
    explicit PvPRewardSupplier(BasePvPMode const& pvpMode)
        : mode(pvpMode) {}

    RewardSupplierOutput GetGameEndRewards(Logic const& logic) const override;

private:
    void AddSoftCurrencyAndBox(Logic const& logic, RewardSupplierOutput& output) const;
    void AddPlayerXpRewards(Rewards& rewards, float progressionMultiplier, int questionNumber) const;

    BasePvPMode const& mode;
};

}
