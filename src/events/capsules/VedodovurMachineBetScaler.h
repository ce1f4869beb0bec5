// The bets a player may choose from at a capsule machine: each costs more than the one before, and makes the prizes
// bigger.
#pragma once
#include "events/capsules/records/VedodovurCost.h"

namespace Model {
class User;
}

struct VedodovurFinalizedBetTier {
    std::shared_ptr<Model::VedodovurBetTier const> BetTierModel;
    unsigned BetIndex = 0;
    Model::ItemAmount FinalizedCost; // of a pull with this bet
    float BonusMultiplierToDisplay = 0;
};

// None for players without bets.
using VedodovurCurrentBet = std::optional<VedodovurFinalizedBetTier>;

struct VedodovurAvailableBetList {
    std::vector<VedodovurFinalizedBetTier> Bets;
    unsigned InitiallySelectedBetIndex = 0;
};

class IVedodovurMachineBetScaler {
public:
    enum class Eligibility { Disabled, EnabledButLocked, EnabledAndUnlocked };

    virtual ~IVedodovurMachineBetScaler() = default;
    virtual int UnlockLevel() const = 0;
    virtual Eligibility GetEligibility(Model::VedodovurCost const& vedodovurCost) const = 0;
    // The lowest bet alone while the player's level is too low. A discount outside of 0 to 1 counts as none.
    virtual VedodovurAvailableBetList GetAvailableBets(Model::VedodovurCost const& vedodovurCost, int numDrawsSoFar,
                                                       int numCapsulesTotal, std::optional<unsigned> lastUsedBetIndex,
                                                       float discountPercent) const = 0;
};

class VedodovurMachineBetScaler final : public IVedodovurMachineBetScaler {
public:
    struct Options {
        bool BetScalingEnabled = false;
        int UnlockLevel = 0;
        bool RememberLastBet = false;
        int DefaultBetIndex = 0;
    };
    VedodovurMachineBetScaler(Model::User const& user, Options options);

    int UnlockLevel() const override { return options.UnlockLevel; }
    Eligibility GetEligibility(Model::VedodovurCost const& vedodovurCost) const override;
    VedodovurAvailableBetList GetAvailableBets(Model::VedodovurCost const& vedodovurCost, int numDrawsSoFar,
                                               int numCapsulesTotal, std::optional<unsigned> lastUsedBetIndex,
                                               float discountPercent) const override;

private:
    unsigned GetInitialBetIndex(std::optional<unsigned> lastUsedBetIndex, std::size_t numTotalBets) const;

    int userLevel;
    Options options;
};
