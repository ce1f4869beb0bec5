// The offer to play the same stage again, straight from the results: whether it is made, for which bets and at what
// price. Making one rolls for the discount. The price shown is the one that the next match will charge.
#pragma once
#include "match/IMode.h"
#include "match/results/discount/ReplayDiscountDiscounter.h"

class Replay {
public:
    explicit Replay(std::shared_ptr<Game::IMode> finishedMode);

    // They begin as the bets of the finished match; none is no bet.
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet;
    std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet;
    // On the button when it was tapped.
    std::optional<Model::ItemAmount> AgreedPrice;

    Game::IMode& FinishedMode() const { return *mode; }
    std::shared_ptr<ReplayDiscountDiscounter> const& Discounter() const { return discounter; }
    bool DiscountTriggered() const { return discountTriggered; }
    float Discount() const { return discounter->CurrentDiscountPercent(); }

    Model::ItemAmount Cost() const { return CostWith(Discount()); }
    Model::ItemAmount CostBeforeDiscount() const { return CostWith(0); }
    // Not while the lobby has something to show first: a lesson, a new stage, a new feature.
    bool CanPlayAgain() const;

    // Hands the next match to the game scene, which charges for it. False, and nothing is counted, when no match can
    // be made.
    bool Prepare(Game::LockedStages recentlyUnlocked) const;
    // The player leaves for the lobby.
    void Decline() const;

private:
    Model::ItemAmount CostWith(float discount) const;

    std::shared_ptr<Game::IMode> mode;
    std::shared_ptr<ReplayDiscountDiscounter> discounter =
        std::make_shared<ReplayDiscountDiscounter>(mode->GivesReplayDiscount());
    bool discountTriggered = discounter->UpdateDiscount();
};
