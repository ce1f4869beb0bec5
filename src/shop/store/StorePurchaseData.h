// A request to buy something of the catalogue, and the good news that answers it:
//
//     EventManager::Trigger(EventKeys::StorePurchaseRequest, {.Purchase = purchase, .LoggingLocation = "store"});
#pragma once
#include "core/flow/keys/ShopKeys.h"
#include "rewards/GrantedRewards.h"
#include "rewards/TransactionData.h"

struct StorePurchaseData {
    std::shared_ptr<Model::Purchase const> Purchase{};
    std::optional<std::string> LoggingLocation{};
    // Empty: the name that the purchase has anyway.
    std::string LoggingName{};
    std::shared_ptr<MiniStoreData const> MiniStoreLoggingContext{};
    std::optional<std::string> OutOfCurrencyMiniStoreOptionalMessage{};
    // Its place among the daily deals.
    std::optional<int> HighlightedPurchaseIndex{};
    // Where the premium track of a battle pass is bought, the player's points in it.
    std::optional<int> BattlePassProgress{};
    std::optional<TransactionData> OverrideTransactionData{};

    std::string NameForLogging() const;
    // Why the price goes and the goods come; a member's extra comes for a reason of its own.
    TransactionData GetConvertToTransactionData() const;
    TransactionData GetVipBonusRewardTransactionData() const;
};

// A step that shows something and then resumes.
using PurchaseSequel = std::function<void(Callback)>;

// What a special shop event added to a purchase.
struct PurchaseBonus {
    Model::ItemAmountWithData Reward;
    float Multiplier = 0; // 0.25 is 25 % more than all that was bought
    GrantedRewards Granted;
};

struct StorePurchaseSuccessData {
    std::shared_ptr<Model::Purchase const> Purchase;
    ::GrantedRewards GrantedRewards;
    std::vector<PurchaseSequel> AfterReveal{};
    std::optional<PurchaseBonus> Bonus{}; // has a dialog of its own, when all else is over

    // For the screen that has revealed the rewards: what else the purchase brought. It goes on without that screen.
    void ShowWhatFollows(Callback onComplete) const;
};
