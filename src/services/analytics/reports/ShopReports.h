// What is reported of the shop, its offers and the piggy bank. Reports that take a purchase or an offer stand with
// the shop.
#pragma once
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

void LogIapLifeCycle(std::string const& transactionId, std::string const& eventName, std::string const& extraData);
void OutOfCurrencyAdButton(std::string const& stageReference);
void BankRewardedAdButton(int viewNumber);
void MoreOffersClick(std::string const& location);

void PiggyBankStart(std::string const& piggyBankReference, bool willExpire, double secondsLeft, int price,
                    int pointsToPurchase);
void PiggyBankTransitionToPurchasableState(std::string const& piggyBankReference, bool willExpire, double secondsLeft,
                                           int price, int pointsToPurchase, int pointsTillFilled);
void PiggyBankTransitionToOverfillState(std::string const& piggyBankReference, bool willExpire, double secondsLeft,
                                        int price, int pointsToOverFill);
void PiggyBankHelpModalAppear();
void PiggyBankModalAppear();
void PiggyBankOpenClick(std::string const& ltoReference);
// The service knows this one by a name that ends in a blank, and by a misspelt source.
void PreWarmerModalAppear();
}
