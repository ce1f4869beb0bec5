/*
 * Moves a player along a step-up offer, by free claims and by purchases. Buying the next paid step
 * turns progress items into progress and claims that step; the free steps behind it are then
 * claimed one at a time through ClaimFreeStep. A purchase that doesn't match goes to GrantLate,
 * which gives its steps without touching a run. Runs are copies from the store, so a change lasts
 * only once Claim or Write has saved it. When a run is over, GrantWhatIsPaidFor hands its open
 * steps to LateRewards.
 */
#include "shop/offers/stepup/StepUpOfferSteps.h"

#include "app/Quizora.h"
#include "core/flow/ActionQueue.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/local/Transaction.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/LateRewards.h"
#include "rewards/RewardPayloads.h"
#include "services/language/records/Translation.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/purchases/PurchaseGrants.h"

namespace Model::StepUpOfferSteps {
namespace {

using Rewards = std::vector<GrantedRewards>;

Rewards Grant(StepUpOffer const& offer, StepUpOfferSegment const& segment, RewardTrackMilestone const& step,
              bool paid) {
    // Holds one entry for each item of the step, and ShowRewards later shows them one after
    // another.
    Rewards granted;
    for (auto const& item : step.Reward) {
        TransactionData reason("step_up_reward_receive", offer.Reference);
        reason.Data.SetLocation(paid ? "paid" : "free").SetTier(step.Milestone).SetSegment(segment.Reference);
        granted.push_back(Quizora::User->Grant(item, reason, true));
        CosmeticItemSources::RememberSource(granted.back().GrantedItems, offer.Reference);
    }
    return granted;
}

Rewards Claim(PlayerStepUpOffer& run, RewardTrackMilestone const& step, bool paid) {
    auto granted = Grant(*run.StepUpOffer, *run.Segment, step, paid);
    // Setting the claimed step is what moves NextStep on. The Write below also saves any progress
    // that MoveUp has added to the same copy.
    run.RewardTrack.RewardsClaimed = static_cast<std::uint32_t>(step.Milestone);
    PlayerStepUpOfferStore::Write(run);
    return granted;
}

void Use(std::string const& item, std::int64_t count) {
    // Not a leftover: the analytics know this movement by that name and source.
    TransactionData const reason("TODO", "TODO");
    Quizora::User->Consume(item, &reason, count);
}

// What goes beyond the last step is kept for the next run. False when nothing moves.
bool MoveUp(PlayerStepUpOffer& run) {
    std::string const& item = run.StepUpOffer->ProgressGrantingItemReference;
    // The count is clamped to the unsigned range and then cut to what the track can still take:
    // with 5 items and room for 3, 3 are used and 2 stay with the player.
    auto const points =
        run.RewardTrack.PointsEarnableAfterLimit(Clamped<std::uint32_t>(Quizora::User->ItemCount(item)));
    if (points > 0) Use(item, points);
    run.RewardTrack.ProgressMade += points;
    return points > 0;
}

bool Sells(StepUpOfferSegment const& segment, Purchase const& purchase) {
    return std::ranges::any_of(segment.Purchases, [&](auto const& sold) { return sold.Contains(purchase); });
}

// A payment for a run that is over, or from before its present one: the first step that this purchase ever paid for,
// and those that it makes free.
Rewards GrantLate(StepUpOffer const& offer, Purchase const& purchase) {
    for (auto const& segment : offer.PurchasesAndRewardSegments()) {
        auto const paid = segment->PaidMilestones(offer.ProgressGrantingItemReference);
        auto const step =
            std::ranges::find(paid, purchase.Reference, [](auto const& one) { return one.second->Reference; });
        // The segment of the old run isn't known here, so the first one with this purchase among
        // its paid steps decides.
        if (step == paid.end()) continue;
        auto const track = segment->RewardTrack();
        // With paid steps 1 and 4, the purchase of step 1 opens steps 1 to 3: end is 4, and the
        // bound end - 1 leaves the next paid step out. For the last paid step, end lies one beyond
        // the track's last milestone, so the rest of the track is opened.
        int const end = step + 1 == paid.end() ? track->MaxOneTimeRewardTrackMilestone()->Milestone + 1
                                               : (step + 1)->first.Milestone;
        Rewards granted;
        for (auto const& opened : track->MilestonesBetween(step->first.Milestone, end - 1))
            std::ranges::move(Grant(offer, *segment, opened, opened == step->first), std::back_inserter(granted));
        return granted;
    }
    return {};
}

Rewards GrantBought(StepUpOffer const& offer, Purchase const& purchase) {
    auto run = PlayerStepUpOfferStore::Get(offer);
    auto const step = run ? run->NextStep() : std::nullopt;
    auto const price = step ? run->PurchaseFor(*step) : nullptr;
    // Step and price were read before MoveUp for a reason: once the progress covers the step,
    // PurchaseFor returns null for it.
    if (price && price->Reference == purchase.Reference) {
        MoveUp(*run);
        return Claim(*run, *step, true);
    }
    // The progress items of such a purchase are used up here, so that they can't push a present
    // run forward.
    for (auto const& entry : purchase.Output)
        if (entry.ItemReference == offer.ProgressGrantingItemReference) Use(entry.ItemReference, entry.Amount());
    return GrantLate(offer, purchase);
}

}

void ConvertItemToProgress(StepUpOffer const& offer) {
    auto run = PlayerStepUpOfferStore::Get(offer);
    // Using up the items and writing the progress share one transaction, so that neither is stored
    // without the other.
    Com::Tarv::Sqlite::Transaction transaction;
    if (run && MoveUp(*run)) PlayerStepUpOfferStore::Write(*run);
    transaction.Commit();
}

Rewards ClaimFreeStep(StepUpOffer const& offer) {
    auto run = PlayerStepUpOfferStore::Get(offer);
    auto const step = run ? run->NextStep() : std::nullopt;
    // A step that still has a price is refused with an empty list; it has to be bought.
    if (!step || run->PurchaseFor(*step)) return {};
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = Claim(*run, *step, false);
    transaction.Commit();
    // Sent after the commit, so that listeners find the claim already stored.
    EventManager::Trigger(EventKeys::LTOUpdate);
    return granted;
}

void OnPurchase(PurchaseGrant& grant) {
    auto const isSoldBy = [&](StepUpOffer const& offer) {
        return std::ranges::any_of(offer.PurchasesAndRewardSegments(),
                                   [&](auto const& segment) { return Sells(*segment, grant.Purchase); });
    };
    // The one that the player climbs, or else any that sold it.
    auto const active = PlayerStepUpOfferStore::FirstActive();
    auto const offer =
        active && isSoldBy(*active->StepUpOffer) ? active->StepUpOffer : StepUpOfferStore::Find(isSoldBy);
    if (!offer) return;
    // The rewards are granted at once, while the update event and the display are only queued, for
    // after the commit and after the reveal.
    auto const rewards = GrantBought(*offer, grant.Purchase);
    grant.AfterCommit.push_back(EventManager::Action(EventKeys::LTOUpdate));
    grant.AfterReveal.push_back([rewards](Callback resume) { ShowRewards(rewards, std::move(resume)); });
}

void GrantWhatIsPaidFor(PlayerStepUpOffer run) {
    // Progress no further than the track's start means that no points were added, so nothing is
    // owed.
    if (std::cmp_less_equal(run.RewardTrack.ProgressMade, run.RewardTrack.RewardTrack->InitialProgress)) return;
    // Each Claim changes this copy, so NextStep moves on. With progress 4 and steps 1 and 2
    // claimed, steps 3 and 4 are granted and the loop stops at 5.
    for (auto step = run.NextStep();
         step && !run.PurchaseFor(*step) && std::cmp_less_equal(step->Milestone, run.RewardTrack.ProgressMade);
         step = run.NextStep())
        for (auto const& granted : Claim(run, *step, false)) LateRewards::Add(granted);
}

void ShowRewards(Rewards const& rewards, Callback onComplete) {
    ActionQueue queue;
    // The dialog gets resume as its OnComplete, so the next reward waits until this one is done.
    for (GrantedRewards const& granted : rewards)
        queue.Enqueue([granted](Callback resume) {
            EventManager::Trigger(EventKeys::ShowItemClaimModal,
                                  {.GrantedRewards = granted, .OnComplete = std::move(resume)});
        });
    // Without rewards this is the only entry in the queue, so onComplete runs even then.
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}

}
