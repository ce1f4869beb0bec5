#include "shop/purchases/PurchaseGrants.h"

#include "app/Quizora.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/Transaction.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/purchases/GrantedPurchases.h"
#include "shop/records/Purchase.h"
#include "shop/store/FirstPurchaseBonusEligibilityManager.h"

namespace {

struct PaidPurchase {
    Com::Tarv::Iap::Purchase const& Payment;
    Model::Purchase const& Purchase;
    TransactionData Reason;
    GrantedRewards Rewards{};
};

void CountSpending(PaidPurchase& paid) {
    auto const stats = PlayerStats::GetUserInstance();
    stats->UpdatePurchaseStats(Clamped<int>(std::int64_t{stats->TotalSpent} + paid.Purchase.GetInputQuantity()));
}

void GrantGoods(PaidPurchase& paid) {
    if (paid.Purchase.IsLTO) paid.Reason.Data.SetLocation("offer_lobby_enter");
    paid.Rewards = Quizora::User->Grant(paid.Purchase.GetFinalOutput(), paid.Reason);
}

void SwitchOffAds(PaidPurchase& paid) {
    if (paid.Purchase.DisablesAds()) QzoAdsService::Instance().InterstitialAd().SetIsDisabled(true);
}

// A feature that pays for a purchase joins here: a purchase that is delivered after a restart raises no event.
constexpr void (*fulfilmentSteps[])(PaidPurchase&){
    CountSpending,
    GrantGoods,
    SwitchOffAds,
    // Not yet: offers. The player's offer for this purchase would end.
    [](PaidPurchase& paid) { FirstPurchaseBonusEligibilityManager::Instance().RecordPurchased(paid.Purchase); },
    [](PaidPurchase& paid) { GrantedPurchases::Add(paid.Payment); },
};

// Memory follows a rollback at once, because the next purchase may be granted in the same callback.
bool StoreTogether(std::function<bool()> const& changes) {
    bool committed = false;
    Guard("granting a purchase", [&] {
        // What failed earlier is not this purchase's failure.
        if (!Com::Tarv::Sqlite::Database::Flush()) PlayerDataHelper::RestoreAfterRollback();
        Com::Tarv::Sqlite::Transaction transaction;
        if (!changes()) return;
        transaction.Commit();
        committed = Com::Tarv::Sqlite::Database::Flush();
    });
    if (!committed) PlayerDataHelper::RestoreAfterRollback();
    return committed;
}

}

std::optional<GrantedRewards> PurchaseGrants::BuyWithCurrency(StorePurchaseData const& request) {
    Model::Purchase const& purchase = *request.Purchase;
    GrantedRewards rewards;
    bool const stored = StoreTogether([&] {
        auto const output = purchase.SettleOutput();
        auto reason = request.GetConvertToTransactionData();
        if (!Quizora::User->Consume(purchase.InputItem, &reason, purchase.GetInputQuantity())) return false;
        rewards = Quizora::User->Grant(output.WithoutVIPBonus, reason);
        if (!output.VIPBonus.empty()) {
            auto bonusReason = request.GetVipBonusRewardTransactionData();
            rewards.Append(Quizora::User->Grant(output.VIPBonus, bonusReason));
        }
        // Not yet: targeted messages. RecordCoinPurchaseMade would note a purchase of coins.
        FirstPurchaseBonusEligibilityManager::Instance().RecordPurchased(purchase);
        return true;
    });
    return stored ? std::optional(rewards) : std::nullopt;
}

std::optional<GrantedRewards> PurchaseGrants::Fulfill(Com::Tarv::Iap::Purchase const& payment,
                                                      StorePurchaseData const& request) {
    PaidPurchase paid{payment, *request.Purchase, request.GetConvertToTransactionData()};
    StoreTogether([&] {
        for (auto const step : fulfilmentSteps) step(paid);
        return true;
    });
    return GrantedPurchases::Contains(payment) ? std::optional(paid.Rewards) : std::nullopt;
}
