// What a special shop event adds to a purchase. The share is drawn when the granter is made, so that what it names is
// what it grants.
#pragma once
#include "core/time/DateTime.h"
#include "rewards/records/ItemAmountWithData.h"

class GrantedRewards;
struct PurchaseGrant;
namespace Model {
struct Purchase;
class User;
}

class SpecialShopEventItemGranter {
public:
    // The bonus comes with the goods. The buyer's screen reveals it afterwards.
    static void OnPurchase(PurchaseGrant& grant);

    SpecialShopEventItemGranter(Model::User& user, Model::Purchase const& purchase, std::string location,
                                DateTime paidAt = {});

    float BonusMultiplier = 0; // 0.25 is 25 % more; 0 where no event has a bonus on this purchase
    Model::ItemAmountWithData const& ItemToBeGranted() const { return bonusReward; }
    GrantedRewards GrantItemsAndLogTransactions() const;

private:
    Model::User& user;
    Model::Purchase const& purchase;
    std::string location;
    Model::ItemAmountWithData bonusReward;
};
