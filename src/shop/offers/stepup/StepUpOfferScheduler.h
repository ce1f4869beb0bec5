// Gives the player his run of each step-up offer whose time has come, and clears away what is over.
#pragma once

namespace Model {
struct StepUpOffer;
}

namespace Model::StepUpOfferScheduler {

void Schedule();
// The player's run of that offer, unless he has one; its dates are not asked.
void Begin(StepUpOffer const& offer);

}
