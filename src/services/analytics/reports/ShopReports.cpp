#include "services/analytics/reports/ShopReports.h"

#include "core/numbers/Numbers.h"
#include "match/records/BetScale.h"
#include "rewards/records/Item.h"

namespace QuizoraLogger {
namespace {

// What the player wanted to pay for, and where that was.
EventData ShortageFacts(EventData::Text const& context, std::string const& reference, EventData::Text const& boxId) {
    EventData facts;
    if (context == "not_enough_currency.stage") return facts.SetStageReference(reference).SetLocation("carousel");
    if (context == "not_enough_currency.currency_purchase") return facts.SetItem(reference).SetLocation("shop");
    if (context == "not_enough_currency.giftbox_quick_complete")
        return facts.SetGiftbox(reference).SetLocation("giftbox_info");
    if (context == "not_enough_currency.giftbox_purchase")
        return facts.SetGiftbox(reference).SetBoxId(boxId).SetLocation("gacha_shop");
    return facts.SetExpertReference(reference).SetLocation("expert_info");
}

EventData PiggyBankFacts(std::string const& reference, bool willExpire, double secondsLeft, int price) {
    return EventData()
        .SetSource(reference)
        .SetDuration(willExpire ? ToInteger<int>(secondsLeft) : -1)
        .SetUsdPrice(price);
}

}

void LogIapLifeCycle(std::string const& transactionId, std::string const& eventName, std::string const& extraData) {
    Send("iap_lifecycle", eventName, EventData().SetTransactionId(transactionId).SetStatus(extraData));
}

void OutOfCurrencyStoreButton(std::string const& currency, EventData::Text const& context,
                              std::string const& contextReference, EventData::Text const& boxId,
                              Model::BetScale const* betScale) {
    EventData facts = ShortageFacts(context, contextReference, boxId);
    if (betScale && currency == ItemStore::SOFT_CURRENCY) facts.SetStock(NumberText(betScale->BetIndex));
    UIEvent("not_enough_" + currency + "_store_button_click", facts);
}

void OutOfCurrencyAdButton(std::string const& stageReference) {
    UIEvent("not_enough_energy_ad_button_click", EventData().SetStageReference(stageReference).SetLocation("carousel"));
}

void BankRewardedAdButton(int viewNumber) {
    UIEvent("bank_rewarded_button_click", EventData().SetQuantity(viewNumber));
}

void MoreOffersClick(std::string const& location) {
    UIEvent("more_offers_button_click", EventData().SetLocation(location));
}

void PiggyBankStart(std::string const& piggyBankReference, bool willExpire, double secondsLeft, int price,
                    int pointsToPurchase) {
    Send("application", "piggybank_start",
         PiggyBankFacts(piggyBankReference, willExpire, secondsLeft, price)
             .SetAmount(0)
             .SetAmountAvailable(pointsToPurchase));
}

void PiggyBankTransitionToPurchasableState(std::string const& piggyBankReference, bool willExpire, double secondsLeft,
                                           int price, int pointsToPurchase, int pointsTillFilled) {
    Send("application", "piggybank_purchasable",
         PiggyBankFacts(piggyBankReference, willExpire, secondsLeft, price)
             .SetAmount(pointsToPurchase)
             .SetAmountAvailable(pointsTillFilled));
}

void PiggyBankTransitionToOverfillState(std::string const& piggyBankReference, bool willExpire, double secondsLeft,
                                        int price, int pointsToOverFill) {
    Send("application", "piggybank_full",
         PiggyBankFacts(piggyBankReference, willExpire, secondsLeft, price)
             .SetAmount(pointsToOverFill)
             .SetAmountAvailable(0));
}

void PiggyBankHelpModalAppear() { UIEvent("piggybank_modal_appear"); }

void PiggyBankModalAppear() { UIEvent("piggybank_screen_enter"); }

void PiggyBankOpenClick(std::string const& ltoReference) {
    UIEvent("piggybank_open_click", EventData().SetName(ltoReference));
}

void PreWarmerModalAppear() { UIEvent("prewarmer_gift_modal_appear ", EventData().SetSource("piggy_prewarnmer")); }
}
