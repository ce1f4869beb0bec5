/*
 * Turns a purchase request into the records booked for its price, its goods and a member's extra,
 * and plays the steps that follow a revealed purchase. What the request carries decides the
 * wording: an override wins, then a mini store visit, a daily deal and a battle pass, and a plain
 * conversion is what remains. Nothing here alters the request. Purchase is followed without a null
 * check wherever it is read, so a request needs it set.
 */
#include "shop/store/StorePurchaseData.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/ActionQueue.h"
#include "core/numbers/Numbers.h"
#include "match/records/BetScale.h"
#include "rewards/ItemNames.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/records/MiniStoreData.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"

namespace {

// The first item of the final output names the record: if that item were "x", the name would be
// "mini_store_convert_to_x". The rest tells where in a match the currency ran out.
TransactionData MiniStoreConversion(Model::Purchase const& purchase, MiniStoreData const& visit) {
    std::string const item = ListExtensions::First(purchase.GetFinalOutput()).ItemReference;
    TransactionData data("mini_store_convert_to_" + item, purchase.LoggingReference());
    data.Data.SetMatchId(visit.LoggingMatchId)
        .SetStage(visit.LoggingCurrentStageRef)
        .SetLocation(visit.LoggingLocationShown)
        .SetItem(visit.LoggingTrigger)
        .SetRoundReference(visit.LoggingRound);
    if (visit.LoggingBetScale) data.Data.SetStock(NumberText(visit.LoggingBetScale->BetIndex));
    return data;
}

// The index counts from 0 and the tier from 1, so the deal at index 0 is booked as tier 1. When
// the first output is not in ItemStore, the record carries the tier alone.
TransactionData DailyDealSpend(Model::Purchase const& purchase, int index) {
    TransactionData data("daily_deal_spend", purchase.LoggingReference());
    data.Data.SetTier(index + 1);
    auto const item = ItemStore::Get(ListExtensions::First(purchase.Output).ItemReference);
    if (!item) return data;
    data.Data.SetItem(item->Reference);
    if (item->Type == Model::Item::Types::GiftBox) data.Data.SetGiftbox(item->Reference);
    if (item->Type == Model::Item::Types::Expert)
        data.Data.SetExpertName(ItemNameHelper::GetItemName(*item)).SetExpertRarity(static_cast<int>(item->Rarity));
    return data;
}

}

std::string StorePurchaseData::NameForLogging() const {
    if (!LoggingName.empty()) return LoggingName;
    // A running offer is asked before the membership test, so a membership sold through an offer
    // goes by the offer's name.
    if (auto const running = PlayerOfferStore::GetForPurchase(*Purchase))
        return running->Offer()->GetLoggingReference(Purchase->Reference);
    auto const isMembership = [](auto const& entry) { return !entry.VipProductReferenceIfApplicable.empty(); };
    return std::ranges::any_of(Purchase->Output, isMembership) ? "vip" : Purchase->LoggingReference();
}

TransactionData StorePurchaseData::GetConvertToTransactionData() const {
    if (OverrideTransactionData) return *OverrideTransactionData;
    if (MiniStoreLoggingContext) return MiniStoreConversion(*Purchase, *MiniStoreLoggingContext);
    // The test is for presence, not for the value: index 0 still makes a daily deal, and 0 points
    // still make a battle pass purchase below.
    if (HighlightedPurchaseIndex) return DailyDealSpend(*Purchase, *HighlightedPurchaseIndex);
    if (BattlePassProgress)
        return TransactionData(
            "battlepass_purchase_", Purchase->LoggingReference(),
            EventData().SetSource(LoggingName).SetLocation(LoggingLocation).SetAmount(*BattlePassProgress));
    TransactionData data("convert_to_", Purchase->LoggingReference());
    if (!Purchase->Output.empty()) data.Data.SetOutputItem(Purchase->Output[0].ItemReference);
    return data;
}

TransactionData StorePurchaseData::GetVipBonusRewardTransactionData() const {
    TransactionData data("vip_bonus_reward", Purchase->ProductName());
    data.Data.SetLocation(MiniStoreLoggingContext ? "mini_store" : "store");
    if (auto const& visit = MiniStoreLoggingContext)
        data.Data.SetMatchId(visit->LoggingMatchId).SetStage(visit->LoggingCurrentStageRef);
    return data;
}

// Each sequel gets a callback and the next waits for it, so two sequels give first, second,
// onComplete. The lambda holds its own copy of onComplete because the last step may run after this
// call has returned.
void StorePurchaseSuccessData::ShowWhatFollows(Callback onComplete) const {
    ActionQueue queue;
    for (PurchaseSequel const& sequel : AfterReveal) queue.Enqueue(sequel);
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}
