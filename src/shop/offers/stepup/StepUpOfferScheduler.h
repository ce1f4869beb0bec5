// Gives the player his run of each step-up offer whose time has come, and clears away what is over.
#pragma once

namespace Model::StepUpOfferScheduler {

void Schedule();

}
