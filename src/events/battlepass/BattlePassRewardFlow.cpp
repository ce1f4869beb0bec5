/*
 * Pays out the milestones a player has reached and opens the premium track once it is bought.
 * CollectRewards grants from the free track and, if unlocked, the paid one, then stores the pass
 * in the same transaction. The two attempts only send a request to the shop; the purchase is
 * honoured in UnlockPaidRewardTrack, which looks for a running pass that sells it. Passes are
 * changed as copies, so a change counts only after a write to PlayerBattlePassStore.
 */
#include "events/battlepass/BattlePassRewardFlow.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassReports.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"

namespace BattlePassRewardFlow {
namespace {

using Model::BattlePassEventPurchases;

// A milestone that lists the same item twice pays it once.
void Collect(Model::PlayerRewardTrack& track, TransactionData& reason, Model::User& user,
             std::vector<GrantedRewards>& prizes) {
    decltype(track.UnclaimedRewards()) collected;
    // UnclaimedRewards returns a list of its own, so raising RewardsClaimed inside the loop
    // doesn't disturb the walk through it.
    for (auto const& reward : track.UnclaimedRewards()) {
        if (ListExtensions::Contains(collected, reward)) continue;
        collected.push_back(reward);
        auto const& [milestone, item] = reward;
        // Only ever moves up, whatever order the rewards come in: with 5 claimed, milestones 8 and
        // 6 leave it at 8.
        track.RewardsClaimed = std::max(track.RewardsClaimed, Clamped<std::uint32_t>(milestone.Milestone));
        reason.Data.SetAmount(milestone.Milestone).SetTier(static_cast<int>(track.RewardTrack->IndexOf(milestone)));
        prizes.push_back(user.Grant(item, reason, true));
        Model::CosmeticItemSources::RememberSource(prizes.back().GrantedItems, reason.Source);
    }
}

void AttemptPremiumPurchase(Model::BattlePassEvent const& event, std::shared_ptr<Model::Purchase const> purchase) {
    auto const pass = Model::PlayerBattlePassStore::Find(event);
    if (!pass) return;
    QuizoraLogger::BattlePassIAPAttempt(*pass);
    // Also when the season has ended behind the dialog: the money would wait for the next one.
    auto const season = pass->DynamicEvent();
    // With nothing left to sell, BattlePassUpdated goes out in place of the shop request.
    if (pass->HasUnlockedPaidRewardTrack || !season || season->IsExpired())
        return EventManager::Trigger(EventKeys::BattlePassUpdated);
    EventManager::Trigger(EventKeys::StorePurchaseRequest,
                          {.Purchase = std::move(purchase),
                           .LoggingLocation = "event_page",
                           .LoggingName = event.Reference,
                           .BattlePassProgress = Clamped<int>(pass->MaxProgressMade())});
}

bool IsSoldBy(std::string const& purchase, BattlePassEventPurchases const& offered) {
    return purchase == offered.PurchaseToUnlockPaidRewardsReference ||
           purchase == offered.PurchaseToUnlockPaidRewardsWithProgressReference;
}

// The player may have moved to another tier since the payment, so all tiers of a pass count.
std::shared_ptr<BattlePassEventPurchases const> OfferWith(std::string const& purchase,
                                                          Model::BattlePassEvent const& pass) {
    // A tier's rewards or purchases row may be missing; the search then goes on with the next
    // tier.
    for (auto const& tier : BattlePassEvents::Segments(pass))
        if (auto const rewards = BattlePassEventRewardsStore::Get(tier->RewardsReference))
            if (auto offered = BattlePassEventPurchasesStore::Get(rewards->PurchasesReference);
                offered && IsSoldBy(purchase, *offered))
                return offered;
    return nullptr;
}

}

std::vector<GrantedRewards> CollectRewards(Model::BattlePassEvent const& event, Model::User& user) {
    std::vector<GrantedRewards> prizes;
    auto pass = Model::PlayerBattlePassStore::Find(event);
    if (!pass || !pass->HasUnclaimedRewards()) return prizes;
    TransactionData reason("battlepass_reward_receive", event.Reference);
    reason.Data.SetSegment(BattlePassEvents::CurrentSegmentReference(event));

    Com::Tarv::Sqlite::Transaction transaction;
    reason.Data.SetLocation("free");
    Collect(pass->FreeRewardTrack, reason, user, prizes);
    reason.Data.SetLocation("paid");
    // While the track is locked its milestones stay unclaimed, so they can still be collected
    // after a later purchase.
    if (pass->HasUnlockedPaidRewardTrack) Collect(pass->PaidRewardTrack, reason, user, prizes);
    // Grants and RewardsClaimed must be stored together, or a stop in between could pay the same
    // prizes again.
    Model::PlayerBattlePassStore::Write(*pass);
    transaction.Commit();
    return prizes;
}

void AttemptPurchasePremiumRewards(Model::BattlePassEvent const& pass) {
    AttemptPremiumPurchase(pass, BattlePassEvents::PurchaseToUnlockPaidRewards(pass));
}

void AttemptPurchasePremiumRewardsWithProgress(Model::BattlePassEvent const& pass) {
    AttemptPremiumPurchase(pass, BattlePassEvents::PurchaseToUnlockPaidRewardsWithProgress(pass));
}

void UnlockPaidRewardTrack(PurchaseGrant& grant) {
    std::string const& purchase = grant.Purchase.Reference;
    // Purchases that no pass sells must leave here, or they would reach the end and be marked as
    // postponed.
    if (!BattlePassEventPurchasesStore::Find([&](auto const& offered) { return IsSoldBy(purchase, offered); })) return;
    for (auto pass : Model::PlayerBattlePassStore::All()) {
        auto const offered = OfferWith(purchase, *pass.BattlePassEvent);
        // A pass that is already unlocked is skipped, so a second payment isn't spent on it but
        // goes to another pass or waits.
        if (!offered || pass.HasUnlockedPaidRewardTrack || !BattlePassEvents::IsWithinDates(*pass.BattlePassEvent))
            continue;
        pass.HasUnlockedPaidRewardTrack = true;
        // These crowns are added without asking PointsEarnableAfterLimit first, unlike those in
        // BattlePassPoints::Add.
        if (purchase == offered->PurchaseToUnlockPaidRewardsWithProgressReference)
            pass.AddPointsWithinPeriod(QzoSystemTime::Now(), Clamped<std::uint32_t>(offered->NumOfCrownsWithPurchase),
                                       Model::BattlePassEvent::PointSource::PurchaseWithProgress, *Quizora::User);
        Model::PlayerBattlePassStore::Write(pass);
        for (auto const& cell : GiftBoxCellStore::All()) cell->ApplyBattlePassPerkTimeDiscount();
        // Queued rather than triggered, so that screens hear of the change only once the grant is
        // committed.
        grant.AfterCommit.push_back(EventManager::Action(EventKeys::GiftBoxCellCountUpdated));
        grant.AfterCommit.push_back(EventManager::Action(EventKeys::BattlePassUpdated));
        // One payment unlocks one pass, even if several would fit.
        return;
    }
    grant.Postponed = true;
}

}
