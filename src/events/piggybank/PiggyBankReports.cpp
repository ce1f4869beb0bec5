/*
 * Turns the state of a piggy bank into the plain values that the analytics events take. A bank
 * without an expiration date is reported with 0 seconds left, next to a flag that says whether it
 * expires at all.
 */
#include "events/piggybank/PiggyBankReports.h"

#include "core/numbers/Numbers.h"
#include "core/time/TimeTools.h"
#include "services/analytics/reports/ShopReports.h"
#include "shop/records/Purchase.h"

namespace QuizoraLogger {

static double SecondsLeft(Model::PiggyBankPlayerData const& bank) {
    return bank.Expires() ? TotalSeconds(bank.TimeRemaining()) : 0;
}

void PiggyBankStart(Model::PiggyBankPlayerData const& bank) {
    PiggyBankStart(bank.Bank->Reference, bank.Expires(), SecondsLeft(bank),
                   bank.Bank->PurchaseModel()->InputQuantityRaw, bank.Bank->PointStorage()->PointsRequiredToUse);
}

void PiggyBankLogStateTransition(Model::PiggyBankPlayerData const& bank, float currentPoints, float pointsBeforeGrant,
                                 float pointsGranted, Model::PiggyBankStorage const& storage) {
    float const after = pointsBeforeGrant + pointsGranted;
    auto const required = static_cast<float>(storage.PointsRequiredToUse);
    auto const full = static_cast<float>(storage.PointsTilOverflow);
    int const price = bank.Bank->PurchaseModel()->InputQuantityRaw;
    // Only crossing the threshold counts, so later matches do not report it again. With 50
    // required and 100 for full, a grant of 70 on top of 40 reports both states, and a further
    // grant on top of 110 reports neither.
    if (after >= required && pointsBeforeGrant < required)
        PiggyBankTransitionToPurchasableState(bank.Bank->Reference, bank.Expires(), SecondsLeft(bank), price,
                                              storage.PointsRequiredToUse, ToInteger<int>(full - currentPoints));
    if (pointsBeforeGrant < full && full <= after)
        PiggyBankTransitionToOverfillState(bank.Bank->Reference, bank.Expires(), SecondsLeft(bank), price,
                                           storage.PointsTilOverflow);
}

}
