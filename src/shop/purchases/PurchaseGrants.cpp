/*
 * Carries out a purchase as a fixed row of steps inside one database transaction. BuyWithCurrency
 * and Fulfill each build a PurchaseGrant and hand StoreTogether a function that runs purchaseSteps
 * on it; the steps share that grant and add rewards, sequels and events to it. Conclude then fires
 * the events and packs the rest into the outcome. A step can still be undone after it has run, so
 * what it wants to announce belongs in AfterCommit and not on the bus at once.
 */
#include "shop/purchases/PurchaseGrants.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/Transaction.h"
#include "events/battlepass/BattlePassRewardFlow.h"
#include "events/dice/DiceOfPurchases.h"
#include "events/piggybank/PiggyBankRewardFlow.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "events/specialshop/SpecialShopEventItemGranter.h"
#include "events/streaks/GiftBoxStreakRewards.h"
#include "lobby/rooms/LockedStagePass.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/deals/DailyDeals.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/offers/stepup/StepUpOfferSteps.h"
#include "shop/purchases/GrantedPurchases.h"
#include "shop/records/Purchase.h"
#include "shop/stamps/StampCardRewardFlow.h"
#include "shop/store/FirstPurchaseBonusEligibilityManager.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"

namespace {

void CountSpending(PurchaseGrant& grant) {
    if (!grant.Payment) return;
    auto const stats = PlayerStats::GetUserInstance();
    // Added in 64 bits, since the sum may not fit an int. A total of 2,147,483,000 plus 999 stays
    // at 2,147,483,647 instead of turning negative.
    stats->UpdatePurchaseStats(Clamped<int>(std::int64_t{stats->TotalSpent} + grant.Purchase.GetInputQuantity()));
}

void GrantGoods(PurchaseGrant& grant) {
    if (grant.Payment) {
        // The location has to be in the reason before the grant below uses it.
        if (grant.Purchase.IsLTO) grant.Reason.Data.SetLocation("offer_lobby_enter");
        grant.Rewards = Quizora::User->Grant(grant.Purchase.GetFinalOutput(), grant.Reason);
        return;
    }
    auto const output = grant.Purchase.SettleOutput();
    grant.Rewards = Quizora::User->Grant(output.WithoutVIPBonus, grant.Reason);
    if (output.VIPBonus.empty()) return;
    // The bonus is granted under a reason of its own, but joins the same rewards, so the buyer
    // sees one reveal.
    auto bonusReason = grant.Request.GetVipBonusRewardTransactionData();
    grant.Rewards.Append(Quizora::User->Grant(output.VIPBonus, bonusReason));
}

void SwitchOffAds(PurchaseGrant& grant) {
    if (!grant.Purchase.DisablesAds()) return;
    QzoAdsService::Instance().InterstitialAd().SetIsDisabled(true);
    grant.AfterCommit.push_back(EventManager::Action(EventKeys::LobbyStoreDisableAdsBanner));
}

// Its end makes room for an offer that follows it.
void EndOffer(PurchaseGrant& grant) {
    auto const running = PlayerOfferStore::GetForPurchase(grant.Purchase);
    // A purchase that belongs to no offer of this player has nothing to end.
    if (!running) return;
    running->End();
    OfferManager::QueueChainedLtoOfferIfAble(*running->Offer(), grant.Purchase.Reference);
    grant.AfterCommit.push_back(EventManager::Action(EventKeys::LTOUpdate));
}

void RecordFirstPurchase(PurchaseGrant& grant) {
    FirstPurchaseBonusEligibilityManager::Instance().RecordPurchased(grant.Purchase);
}

void RememberPayment(PurchaseGrant& grant) {
    if (grant.Payment) GrantedPurchases::Add(*grant.Payment);
}

// In this order. A feature that a purchase has to reach joins here.
constexpr void (*purchaseSteps[])(PurchaseGrant&){
    // GrantGoods assigns the rewards and doesn't append, so a step that adds to them has to stand
    // after it. RememberPayment is last, so the payment is listed only when no step before it has
    // postponed the purchase.
    CountSpending,
    GrantGoods,
    SwitchOffAds,
    BattlePassRewardFlow::UnlockPaidRewardTrack,
    GiftBoxStreakRewards::UnlockPremiumTrack,
    Model::LockedStagePass::OnPurchase,
    EndOffer,
    Model::StepUpOfferSteps::OnPurchase,
    Model::SetLtoProgressTracker::OnPurchase,
    DailyDeals::MarkAsSoldOut,
    VIPTargetedMessagingHelper::RecordCoinPurchaseMade,
    VIPTargetedMessagingHelper::GrantRetroactiveBonus,
    SpecialShopEventItemGranter::OnPurchase, // a share of all that came, so also of what is doubled the first time
    RecordFirstPurchase,
    DiceOfPurchases::OnPurchase,
    StampCardRewardFlow::OnPurchaseSuccess,
    PiggyBankRewardFlow::BreakPiggyBank,
    RememberPayment,
};

// False when it has to wait.
bool RunSteps(PurchaseGrant& grant) {
    // Stops at the first step that postpones. The false result keeps StoreTogether from
    // committing, which also takes back what the earlier steps did.
    return std::ranges::all_of(purchaseSteps, [&](auto const step) {
        step(grant);
        return !grant.Postponed;
    });
}

StorePurchaseSuccessData Conclude(PurchaseGrant const& grant) {
    // Each one is guarded by itself, so that a listener that fails doesn't stop the others or cost
    // the buyer the outcome.
    for (Callback const& announce : grant.AfterCommit) Guard("announcing a purchase", announce);
    return {grant.Request.Purchase, grant.Rewards, grant.AfterReveal, grant.Bonus};
}

// Memory follows a rollback at once, because the next purchase may be granted in the same callback.
bool StoreTogether(std::function<bool()> const& changes) {
    // Stays false when the changes decline, when they throw, or when the write fails.
    bool committed = false;
    Guard("granting a purchase", [&] {
        // What failed earlier is not this purchase's failure.
        if (!Com::Tarv::Sqlite::Database::Flush()) PlayerDataHelper::RestoreAfterRollback();
        Com::Tarv::Sqlite::Transaction transaction;
        if (!changes()) return;
        transaction.Commit();
        // The commit alone doesn't tell whether the data arrived. Flush waits for the writes and
        // reports a failure.
        committed = Com::Tarv::Sqlite::Database::Flush();
    });
    if (!committed) PlayerDataHelper::RestoreAfterRollback();
    return committed;
}

}

std::optional<StorePurchaseSuccessData> PurchaseGrants::BuyWithCurrency(StorePurchaseData const& request) {
    PurchaseGrant grant{*request.Purchase, request, request.GetConvertToTransactionData()};
    bool const stored = StoreTogether([&] {
        // The price goes first and in the same transaction. If the player can't pay, no step runs;
        // if a later step fails, the price comes back with the rollback.
        if (!Quizora::User->Consume(grant.Purchase.InputItem, &grant.Reason, grant.Purchase.GetInputQuantity()))
            return false;
        return RunSteps(grant);
    });
    return stored ? std::optional(Conclude(grant)) : std::nullopt;
}

// Doesn't look for an earlier grant of this payment, so a repeated delivery has to be caught
// before the call.
std::optional<StorePurchaseSuccessData> PurchaseGrants::Fulfill(Com::Tarv::Iap::Purchase const& payment,
                                                                StorePurchaseData const& request) {
    PurchaseGrant grant{*request.Purchase, request, request.GetConvertToTransactionData(), &payment};
    StoreTogether([&] { return RunSteps(grant); });
    // The list decides, not the result of StoreTogether. The payment is entered together with its
    // goods, so finding it means that they are stored. After a postponed step it is missing, and
    // the payment goes on waiting.
    return GrantedPurchases::Contains(payment) ? std::optional(Conclude(grant)) : std::nullopt;
}
