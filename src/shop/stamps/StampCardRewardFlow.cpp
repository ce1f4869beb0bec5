/*
 * Stamps the cards that accept a purchase, pays the milestones this reaches, and lines up what the
 * player sees afterwards. OnPurchaseSuccess clears full cards away first, then Stamp stores each
 * card with its rewards claimed and returns a snapshot from before the claim. The snapshots are
 * queued for after the reveal, and the renewal of full cards is queued behind them.
 */
#include "shop/stamps/StampCardRewardFlow.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/stamps/StampCardScheduler.h"

PaidMilestones Model::StampCardRewardGranter::ClaimAllUnclaimedStampCardRewards(PlayerStampCard card) {
    PaidMilestones paid;
    // The grants and the raised claim mark are committed together. The mark moves up only after
    // the loop that pays what is still unclaimed.
    Com::Tarv::Sqlite::Transaction transaction;
    auto reason = card.LoggingData("loyalty_card_reward_receive", "stamp_card_complete", "credit");
    for (auto const& [milestone, item] : card.UnclaimedStampCardReplacedRewards()) {
        paid.emplace_back(milestone, Quizora::User->Grant(item, reason, true));
        CosmeticItemSources::RememberSource(paid.back().second.GrantedItems, card.StampCard->Reference);
    }
    card.Rewards.RewardsClaimed = card.Rewards.ProgressMade;
    PlayerStampCardStore::Write(card);
    transaction.Commit();
    return paid;
}

namespace StampCardRewardFlow {
namespace {

using Progression = View::StampCardProgressionViewData;

Progression Stamp(Model::PlayerStampCard const& before, Model::Purchase const& purchase) {
    auto card = before;
    // The first stamp starts the card's time, counted from the beginning of the purchase. With 48
    // hours, a purchase begun on Monday at 10:00 ends the card on Wednesday at 10:00, and later
    // stamps leave that date alone.
    if (!card.IsExpiring())
        card.CardEndDate = BeginningOfPurchase() + std::chrono::hours(card.StampCard->ExpirationInHours);
    card.Rewards.ProgressMade += card.Rewards.PointsEarnableAfterLimit(1);
    if (purchase.InAppPurchase()) card.AddIAPToPurchaseTracking(purchase);
    Progression const shown{card,
                            before.HardCurrencyRewardFromPurchases().Amount(),
                            {},
                            Model::StampCardRewardGranter::ClaimAllUnclaimedStampCardRewards(card)};

    // The claim worked on its own copy, so this card must catch up before it is written, or the
    // old claim mark would be stored again. If 3 stamps were observed and a fourth is added, the
    // snapshot keeps 3 observed of 4 while the store gets 4 of 4.
    card.Rewards.ProgressObserved = card.Rewards.RewardsClaimed = card.Rewards.ProgressMade;
    Model::PlayerStampCardStore::Write(card);

    auto reason = before.LoggingData("loyalty_card_stamp_receive", purchase.LoggingReference(), "credit");
    // Only the growth is logged: savings that go from 50 to 70 gems give 20.
    reason.Data.SetAmount(card.HardCurrencyRewardFromPurchases().Amount() - shown.InitialBonusReward);
    QuizoraLogger::Transaction("stamp", 1, before.Rewards.ProgressMade, reason);
    return shown;
}

}

void OnPurchaseSuccess(PurchaseGrant& grant) {
    // Nobody has seen a late payment fill its card, so that one may still wait for its successor.
    Model::StampCardScheduler::ReplaceFullCards();
    std::vector<Progression> progressions;
    for (auto const& card : Model::PlayerStampCardStore::All())
        if (card.Accepts(grant.Purchase)) progressions.push_back(Stamp(card, grant.Purchase));
    if (progressions.empty()) return;

    grant.AfterCommit.push_back(EventManager::Action(EventKeys::StampCardUpdated));
    for (Progression const& progression : progressions)
        grant.AfterReveal.push_back([progression](Callback resume) {
            // The captured copy is const, so another copy takes the callback. The screen calls it
            // when it is done.
            Progression shown = progression;
            shown.OnComplete = std::move(resume);
            EventManager::Trigger(EventKeys::ShowStampCardProgression, shown);
        });
    grant.AfterReveal.push_back([](Callback resume) {
        Guard("renewing stamp cards", Model::StampCardScheduler::RenewAllMaxProgress);
        SafeInvoke(resume);
    });
}

}
