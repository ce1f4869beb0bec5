/*
 * Decides whether a box may offer one more card, reports that offer, and gives the card for an ad
 * or for hard currency. Both ways pass the same gate in IsOnOffer, and the hard currency way asks
 * the ad check as well. Reports and transactions take their facts from the last gift box
 * transaction that LoggingDataHelper holds, so another box recorded in between would change what
 * the card is reported under.
 */
#include "events/giftboxes/GiftboxExtraAdCardHelper.h"

#include "app/Quizora.h"
#include "core/chance/Random.h"
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/records/GiftBox.h"
#include "match/hooks/LoggingDataHelper.h"
#include "player/User.h"
#include "services/ads/records/AdPlacement.h"
#include "services/analytics/reports/LobbyReports.h"
#include "services/language/records/Translation.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/store/GoToStoreData.h"

namespace GiftboxExtraAdCardHelper {
namespace {

// The experiment, the switch of the particular way and the level must all agree. The level limit
// is inclusive: with a minimum of 5, level 5 passes.
bool IsOnOffer(Model::User const& user, std::string_view waySetting) {
    return ABTests::IsActive(ABTests::BOX_EXTRA_CARD) && SettingsStore::GetBool(waySetting) &&
           user.Level >= SettingsStore::GetInt(Model::Settings::BOX_EXTRA_CARD_MIN_LEVEL);
}

// The card is reported under the box that it came from.
TransactionData FromLastBox(std::string name) {
    // Where no box was recorded, an empty TransactionData takes its place, so the value is there
    // to read from.
    TransactionData const box = LoggingDataHelper::GetLastGiftBoxTransaction().value_or(TransactionData());
    EventData facts;
    facts.SetGiftbox(box.Data.SafeGetString("giftbox"))
        .SetMatchId(box.Data.SafeGetString("match_id"))
        .SetBoxId(box.Data.SafeGetString("box_id"))
        .SetLocation(box.Data.SafeGetString("location"))
        .SetStock(box.Data.SafeGetString("stock"))
        .SetEventClass(LoggingDataHelper::GetLastGiftBoxTransactionSourceEventClass())
        .SetEventReference(LoggingDataHelper::GetLastGiftBoxTransactionSourceEventReference());
    return TransactionData(std::move(name), box.Source, facts);
}

std::optional<GrantedRewards> Buy(int cost, Model::ItemsToGrant const& card) {
    // Checked first, so that a player who is short of gems causes neither a transaction nor a
    // spend record.
    if (!Quizora::User->CanAfford(ItemStore::HARD_CURRENCY, cost)) return std::nullopt;
    TransactionData spend = FromLastBox("gift_box_bonus_card_spend");
    Com::Tarv::Sqlite::Transaction transaction;
    // Leaving here skips Commit. The card is granted inside the same transaction as the payment,
    // so both are committed together.
    if (!Quizora::User->Consume(ItemStore::HARD_CURRENCY, &spend, cost)) return std::nullopt;
    GrantedRewards granted = GrantBonusCard(card);
    transaction.Commit();
    return granted;
}

}

bool RollForExtraCard(Model::GiftBox const* giftBox) {
    // A null box fails even when the debug switch is on. The comparison is strict: with a chance
    // of 0.25, a roll of 0.24 wins and 0.25 does not.
    return giftBox && (DebugAlwaysRollTrueForExtraCard || Torvick::Rand().NextDouble() < giftBox->BonusCardChance);
}

bool EligibleForBonusCardFromAd(Model::User const& user) {
    if (!IsOnOffer(user, Model::Settings::BOX_EXTRA_CARD_REWARDED_AD_ENABLED) || !QzoSystemTime::HasServerTime())
        return false;
    auto const placement = AdPlacementStore::Get(AD_PLACEMENT);
    return placement && placement->IsEligible() && QzoAdsService::Instance().RewardedAd().IsReady();
}

bool EligibleForBonusCardFromHardCurrencySpend(Model::User const& user) {
    // Normally gems are offered only where the ad could be watched too; the last setting lifts
    // that condition.
    return IsOnOffer(user, Model::Settings::BOX_EXTRA_CARD_IMPULSE_PURCHASE_ENABLED) &&
           (EligibleForBonusCardFromAd(user) ||
            SettingsStore::GetBool(Model::Settings::BOX_EXTRA_CARD_ALLOW_DRAWS_IF_INELIGIBLE_FOR_REWARDED_AD));
}

void LogOffer(std::string const& giftBoxReference) {
    // The name stays empty because only the source and the facts are used below.
    TransactionData const box = FromLastBox("");
    QuizoraLogger::GiftBoxBonusCardAppear(giftBoxReference, box.Source, box.Data.GetString("match_id"),
                                          box.Data.GetString("box_id"), box.Data.GetString("location"),
                                          box.Data.GetString("event_class"), box.Data.GetString("event_reference"),
                                          box.Data.GetString("stock"));
}

void AttemptToPurchaseBonusCardWithHardCurrency(int hardCurrencyCost, Model::ItemsToGrant const& card,
                                                std::function<void(std::optional<GrantedRewards>)> const& onComplete) {
    // None covers both a balance that is too low and a Consume that fails, and either leads to the
    // store. A purchase answers before this function returns.
    if (auto bought = Buy(hardCurrencyCost, card)) return onComplete(std::move(bought));
    auto const miniStore =
        std::make_shared<MiniStoreData>(ItemStore::HARD_CURRENCY, "extra_card",
                                        TranslationStore::GetText("giftbox_reveal.ad_card.mini_store.header_text"));
    miniStore->SetLoggingLocationShown("mystery_box");
    // Captured by copy, since the reference parameter may be gone when the store closes. The
    // answer is none even if gems were bought there; the purchase is not tried again here.
    miniStore->OnComplete = [onComplete] { onComplete(std::nullopt); };
    EventManager::Trigger(EventKeys::GoToStore, {.MiniStoreData = miniStore, .PreferMiniStore = true});
}

// Checks neither eligibility nor payment, which are the caller's part. Buy calls it inside its own
// transaction.
GrantedRewards GrantBonusCard(Model::ItemsToGrant const& card) {
    TransactionData receive = FromLastBox("gift_box_bonus_card_receive");
    return Quizora::User->Grant(card, receive);
}

}
