// The player's step-up offers, one run of each. How far he has come stands in the record of its reward track.
#pragma once
#include "shop/offers/stepup/PlayerStepUpOffer.h"

namespace Model::PlayerStepUpOfferStore {

void Load(bool force = false);
void Unload();

std::vector<PlayerStepUpOffer> All();
std::optional<PlayerStepUpOffer> Get(StepUpOffer const& offer);
// The one that the lobby shows: neither over nor climbed to its end.
std::optional<PlayerStepUpOffer> FirstActive();

void Write(PlayerStepUpOffer const& run);
void Delete(PlayerStepUpOffer const& run);
// It is over, but should only the clock have said so, he goes on with it.
void End(PlayerStepUpOffer const& run);
bool GoOnWith(StepUpOffer const& offer);

}
