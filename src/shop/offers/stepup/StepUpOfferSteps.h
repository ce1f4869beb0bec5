// Climbing a step-up offer. A free step is claimed by a tap; one that is bought comes with its purchase, in the same
// transaction, so that no payment loses it.
#pragma once
#include "rewards/GrantedRewards.h"
#include "shop/offers/stepup/PlayerStepUpOffer.h"

struct PurchaseGrant;

namespace Model::StepUpOfferSteps {

// Whoever holds what moves him up, and didn't buy it here, finds so many steps free.
void ConvertItemToProgress(StepUpOffer const& offer);

// One grant for each reward of the step. None when the next step has a price, or there is none.
std::vector<GrantedRewards> ClaimFreeStep(StepUpOffer const& offer);

// A purchase's part: the step that it pays for. The buyer sees its rewards after the reveal.
void OnPurchase(PurchaseGrant& grant);

// For a run that ends: the steps within its progress that nobody has claimed.
void GrantWhatIsPaidFor(PlayerStepUpOffer run);

// One dialog for each reward, then the callback.
void ShowRewards(std::vector<GrantedRewards> const& rewards, Callback onComplete);

}
