/*
 * Turns moments in the shop, ad buttons and the piggy bank into analytics events, which go
 * straight to Send or UIEvent with their facts, if any, in an EventData. No state is kept, so the
 * caller decides when a report is due and in what order. The three piggy bank stages share one
 * builder for source, duration and price, and each adds its own pair of amounts.
 */
#include "services/analytics/reports/ShopReports.h"

#include "core/numbers/Numbers.h"

namespace QuizoraLogger {
namespace {

// A bank that does not expire goes out with a duration of -1 whatever secondsLeft holds, which
// keeps 0 free for an expiring one whose time is up.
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

void OutOfCurrencyAdButton(std::string const& stageReference) {
    UIEvent("not_enough_energy_ad_button_click", EventData().SetStageReference(stageReference).SetLocation("carousel"));
}

void BankRewardedAdButton(int viewNumber) {
    UIEvent("bank_rewarded_button_click", EventData().SetQuantity(viewNumber));
}

void MoreOffersClick(std::string const& location) {
    UIEvent("more_offers_button_click", EventData().SetLocation(location));
}

// The amount starts at 0 and all the points to purchase are still available: with pointsToPurchase
// 100 the pair is 0 and 100.
void PiggyBankStart(std::string const& piggyBankReference, bool willExpire, double secondsLeft, int price,
                    int pointsToPurchase) {
    Send("application", "piggybank_start",
         PiggyBankFacts(piggyBankReference, willExpire, secondsLeft, price)
             .SetAmount(0)
             .SetAmountAvailable(pointsToPurchase));
}

// What was available at the start is now the amount, and the points still missing until the bank
// is full become available.
void PiggyBankTransitionToPurchasableState(std::string const& piggyBankReference, bool willExpire, double secondsLeft,
                                           int price, int pointsToPurchase, int pointsTillFilled) {
    Send("application", "piggybank_purchasable",
         PiggyBankFacts(piggyBankReference, willExpire, secondsLeft, price)
             .SetAmount(pointsToPurchase)
             .SetAmountAvailable(pointsTillFilled));
}

// A full bank takes no more, hence 0 available.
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

// The service knows it by this name, blank and all.
void PreWarmerModalAppear() { UIEvent("prewarmer_gift_modal_appear ", EventData().SetSource("piggy_prewarnmer")); }
}
