#include "shop/offers/stepup/StepUpOfferSteps.h"

#include "app/Quizora.h"
#include "core/flow/ActionQueue.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/local/Transaction.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "services/language/records/Translation.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/purchases/PurchaseGrants.h"

namespace Model::StepUpOfferSteps {
namespace {

using Rewards = std::vector<GrantedRewards>;

Rewards Grant(StepUpOffer const& offer, StepUpOfferSegment const& segment, RewardTrackMilestone const& step,
              bool paid) {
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
    run.RewardTrack.RewardsClaimed = static_cast<std::uint32_t>(step.Milestone);
    PlayerStepUpOfferStore::Write(run);
    return granted;
}

// What is left over, or came too late, moves nobody.
void ConvertItemToProgress(PlayerStepUpOffer& run) {
    std::string const& item = run.StepUpOffer->ProgressGrantingItemReference;
    auto const count = Clamped<std::uint32_t>(Quizora::User->ItemCount(item));
    if (count == 0) return;
    TransactionData const reason("TODO", "TODO");
    Quizora::User->Consume(item, &reason, count);
    run.RewardTrack.ProgressMade += run.RewardTrack.PointsEarnableAfterLimit(count);
}

bool Sells(StepUpOfferSegment const& segment, Purchase const& purchase) {
    return std::ranges::any_of(segment.Purchases, [&](auto const& sold) { return sold.Contains(purchase); });
}

// A payment for a run that is over, or from before its present one: the first step that this purchase ever paid for.
Rewards GrantLate(StepUpOffer const& offer, Purchase const& purchase) {
    for (auto const& segment : offer.PurchasesAndRewardSegments())
        for (auto const& [step, price] : segment->PaidMilestones(offer.ProgressGrantingItemReference))
            if (price->Reference == purchase.Reference) return Grant(offer, *segment, step, true);
    return {};
}

Rewards GrantBought(StepUpOffer const& offer, Purchase const& purchase) {
    auto run = PlayerStepUpOfferStore::Get(offer);
    auto const step = run ? run->NextStep() : std::nullopt;
    auto const price = step ? run->PurchaseFor(*step) : nullptr;
    if (price && price->Reference == purchase.Reference) {
        ConvertItemToProgress(*run);
        return Claim(*run, *step, true);
    }
    TransactionData const reason("TODO", "TODO");
    std::string const& item = offer.ProgressGrantingItemReference;
    Quizora::User->Consume(item, &reason, Quizora::User->ItemCount(item));
    return GrantLate(offer, purchase);
}

}

Rewards ClaimFreeStep(StepUpOffer const& offer) {
    auto run = PlayerStepUpOfferStore::Get(offer);
    auto const step = run ? run->NextStep() : std::nullopt;
    if (!step || run->PurchaseFor(*step)) return {};
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = Claim(*run, *step, false);
    transaction.Commit();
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
    auto const rewards = GrantBought(*offer, grant.Purchase);
    grant.AfterCommit.push_back(EventManager::Action(EventKeys::LTOUpdate));
    grant.AfterReveal.push_back([rewards](Callback resume) { ShowRewards(rewards, std::move(resume)); });
}

void GrantWhatIsPaidFor(PlayerStepUpOffer run) {
    if (std::cmp_less_equal(run.RewardTrack.ProgressMade, run.RewardTrack.RewardTrack->InitialProgress)) return;
    for (auto step = run.NextStep();
         step && !run.PurchaseFor(*step) && std::cmp_less_equal(step->Milestone, run.RewardTrack.ProgressMade);
         step = run.NextStep())
        Claim(run, *step, false);
}

void ShowRewards(Rewards const& rewards, Callback onComplete) {
    ActionQueue queue;
    for (GrantedRewards const& granted : rewards)
        queue.Enqueue([granted](Callback resume) {
            EventManager::Trigger(EventKeys::ShowItemClaimModal,
                                  {.Title = TranslationStore::GetText("battle_pass.reward_claim.title"),
                                   .GrantedRewards = granted,
                                   .OnComplete = std::move(resume)});
        });
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}

}
