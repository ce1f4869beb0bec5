// The first hook of a match: at its end it grants what the supplier has worked out, and notes it in the results.
#pragma once
#include "match/ILogicSubscriber.h"
#include "match/payout/Rewards.h"
#include "rewards/TransactionData.h"

namespace Game {

class IMode;

class DefaultRewardGranter : public DefaultLogicSubscriber, public IGiftboxGranter {
public:
    // The mode owns it.
    DefaultRewardGranter(IMode const& itsMode, std::unique_ptr<IRewardSupplier> supplier)
        : mode(itsMode)
        , rewardSupplier(std::move(supplier)) {}

    void GameEnd(Logic const& logic, ResultsData& results) override;
    bool GrantGiftBox(Rewards const& rewards, int finalTierIndex,
                      std::string const& giftboxAffectedByVipMilestonePerk) override;

private:
    void GrantGiftBoxGrindProgressBeforeLevelUp(ResultsData& results, int finalSafeIndex) const;
    void GrantBattlePassProgressBeforeLevelUp(ResultsData& results) const;
    void GrantBaseRewards(Rewards const& rewards, int finalSafeIndex, std::optional<float> xpMultiplier);
    void GrantBonusRewards(Rewards const& rewards) const;

    IMode const& mode;
    std::unique_ptr<IRewardSupplier> rewardSupplier;
    TransactionData lastMatchEndTransactionData;
    bool boxPlaced = false;
};

}
