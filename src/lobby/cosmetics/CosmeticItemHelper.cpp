/*
 * Buys one cosmetic for the player of this device: after the checks, payment and grant share one
 * local transaction, and the caller gets what was granted or an empty result.
 */
#include "lobby/cosmetics/CosmeticItemHelper.h"

#include "app/Quizora.h"
#include "data/local/Transaction.h"
#include "player/User.h"

GrantedRewards CosmeticItemHelper::MakePurchase(Model::EquippableItem const& item) {
    auto const user = Quizora::User;
    if (item.IsOwned() || !item.IsPurchasable() || !user->CanAfford(item.PurchaseType, item.PurchaseCost)) return {};

    TransactionData grant("convert_to_customization", item.Reference, EventData().SetLocation("customization_tab"));
    TransactionData spend = grant;
    spend.Data.SetItem(item.SlotReference()).SetName(item.Reference);

    Com::Tarv::Sqlite::Transaction transaction;
    // A payment that fails returns before the grant and before Commit.
    if (!user->Consume(item.PurchaseType, &spend, item.PurchaseCost)) return {};
    auto granted = user->UnsafeGrant(item.Reference, &grant, 1, true);
    transaction.Commit();
    return granted;
}
