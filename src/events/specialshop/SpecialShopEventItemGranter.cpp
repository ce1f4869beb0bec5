/*
 * Draws a special shop event's bonus for a purchase and grants it. The constructor fixes both the
 * multiplier and the rounded reward, and OnPurchase stops there if the amount is not positive.
 * Otherwise it grants the reward and leaves item, share and granted rewards in the PurchaseGrant.
 * The granter holds user and purchase by reference, so both must outlive it.
 */
#include "events/specialshop/SpecialShopEventItemGranter.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "core/numbers/Numbers.h"
#include "data/local/Transaction.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "player/User.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"

// Gems are too few to be rounded to tens.
static int RoundedBonus(std::string const& item, float bonus) {
    // 25 % of 10 gems is 2.5, which becomes 3.
    if (item == ItemStore::HARD_CURRENCY) return ToInteger<int>(std::round(bonus));
    return NumericExtensions::RoundTo(ToInteger<int>(bonus), 10);
}

SpecialShopEventItemGranter::SpecialShopEventItemGranter(Model::User& user, Model::Purchase const& purchase,
                                                         std::string location, DateTime paidAt)
    : user(user)
    , purchase(purchase)
    , location(std::move(location)) {
    // The event is looked up for the time of payment, not for now. Without one the multiplier
    // stays 0, and so does the reward's amount.
    if (auto const player = PlayerSpecialShopEventStore::RunningFor(purchase, paidAt))
        BonusMultiplier = player->Bonus()->GenerateRandomBonusMultiplier();
    auto const output = ListExtensions::First(purchase.GetFinalOutputWithoutVIPBonus());
    bonusReward =
        output.WithNewAmount(RoundedBonus(output.ItemReference, BonusMultiplier * static_cast<float>(output.Amount())));
}

GrantedRewards SpecialShopEventItemGranter::GrantItemsAndLogTransactions() const {
    Com::Tarv::Sqlite::Transaction transaction;
    TransactionData reason("mystery_bag_bonus_reward_receive", purchase.ProductName());
    reason.Data.SetLocation(location);
    auto const granted = user.Grant(bonusReward, reason, true);
    transaction.Commit();
    return granted;
}

void SpecialShopEventItemGranter::OnPurchase(PurchaseGrant& grant) {
    SpecialShopEventItemGranter const granter(*Quizora::User, grant.Purchase,
                                              grant.Request.LoggingLocation.value_or(""),
                                              grant.Payment ? DateTime(grant.Payment->PurchasedAt) : DateTime());
    if (granter.ItemToBeGranted().BaseAmount <= 0) return;
    // The multiplier is told as a part of the whole purchase: 0.25 on goods of which 0.8 are not
    // VIP bonus gives 0.2.
    grant.Bonus = {granter.ItemToBeGranted(), granter.BonusMultiplier * grant.Purchase.ShareWithoutVIPBonus(),
                   granter.GrantItemsAndLogTransactions()};
}
