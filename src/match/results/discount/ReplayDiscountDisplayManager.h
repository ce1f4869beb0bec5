// Decides whether a discount is celebrated, and whether leaving first asks if the player wants to give it up.
#pragma once
#include "core/Callback.h"

class ReplayDiscountDiscounter;
namespace Model {
struct Stage;
}

class ReplayDiscountDisplayManager {
public:
    ReplayDiscountDisplayManager(std::shared_ptr<ReplayDiscountDiscounter> itsDiscounter, bool triggered,
                                 bool replayOffered);
    ReplayDiscountDiscounter& Discounter() const { return *discounter; }

    // Only on the screen whose roll succeeded; otherwise it is complete at once.
    void QueueCelebrationModal(Callback onComplete, Model::Stage const& stage) const;
    // Leaves at once when no discount is at stake.
    void QueueForfeitDiscountWithClickLogs(Callback stay, Callback leave, Callback close,
                                           std::shared_ptr<Model::Stage const> const& stage) const;

private:
    std::shared_ptr<ReplayDiscountDiscounter> discounter;
    bool discountTriggered;
    bool canPlayAgain;
};
