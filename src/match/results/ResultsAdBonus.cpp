/*
 * Works out and grants what a watched ad adds to a finished match. OnAdViewed counts the ad, picks
 * the bonus by placement and returns either one amount or points per event. Amounts come from the
 * shared ResultsData, so its base and bonus fields must be filled first; until then they are 0 and
 * so is the bonus. Each grant carries a transaction that names the stage, round, event and bet.
 */
#include "match/results/ResultsAdBonus.h"

#include "app/Quizora.h"
#include "core/numbers/Numbers.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "match/bets/BetFacts.h"
#include "match/hooks/EventLoggingHelper.h"
#include "player/User.h"
#include "shop/ads/AdTracker.h"

// The multiplier includes what the match already paid, so 1 is taken off and the rest rounded up:
// 101 coins at 1.5 give 0.5 * 101 = 50.5, hence 51 more. A multiplier of 1 adds nothing.
static int AdBonusOn(int amount, std::string_view placement) {
    return ToInteger<int>(std::ceil((ResultsAdBonus::Multiplier(placement) - 1) * static_cast<float>(amount)));
}

bool ResultsAdBonus::OnOffer() {
    auto const placement = AdPlacementStore::Get(GLOBAL);
    return placement && placement->IsEligible();
}

float ResultsAdBonus::Multiplier(std::string_view placement) {
    if (placement == COINS) return SettingsStore::GetFloat(Model::Settings::REWARDED_AD_RESULTS_COIN_MULTIPLIER);
    if (placement == XP) return SettingsStore::GetFloat(Model::Settings::REWARDED_AD_RESULTS_XP_MULTIPLIER);
    // Any name other than COINS and XP ends up here, not just EVENT_POINTS.
    return SettingsStore::GetFloat(Model::Settings::REWARDED_AD_RESULTS_EVENT_MULTIPLIER);
}

Model::ItemAmount ResultsAdBonus::ReplaceInterstitialReward() {
    return {
        SettingsStore::GetString(Model::Settings::REWARDED_REPLACE_INTERSTITIALS_REWARD_ITEM_REFERENCE).value_or(""),
        ToInteger<int>(
            std::ceil(SettingsStore::GetFloat(Model::Settings::REWARDED_REPLACE_INTERSTITIALS_REWARD_QUANTITY)))};
}

ResultsAdBonus::Granted ResultsAdBonus::OnAdViewed(std::string_view placement) {
    if (auto const global = AdPlacementStore::Get(GLOBAL)) Model::AdTracker::RecordAdWatched(*global);
    if (placement == COINS) return {.Amount = GrantBonusSoftCurrency()};
    if (placement == XP) return {.Amount = GrantBonusXp()};
    if (placement == EVENT_POINTS) return {.EventPoints = GrantBonusCollectionEventPoints()};
    if (placement == REPLACE_INTERSTITIAL) return {.Amount = Grant(ReplaceInterstitialReward())};
    return {};
}

int ResultsAdBonus::GrantBonusSoftCurrency() {
    return Grant(
        {ItemStore::SOFT_CURRENCY, AdBonusOn(results.BaseSoftCurrencyReward + results.BonusSoftCurrencyReward, COINS)});
}

int ResultsAdBonus::GrantBonusXp() {
    // The level is read before the grant, since the comparison below needs the old value.
    int const levelBefore = Quizora::User->Level;
    int const amount = Grant({ItemStore::XP, AdBonusOn(results.BaseXpReward + results.BonusXpReward, XP)});
    // Overwrites the flag instead of adding to it: from here on it tells whether the ad's XP
    // raised the level, and TotalHardCurrency follows it.
    results.JustLevelled = Quizora::User->Level > levelBefore;
    return amount;
}

ResultsData::EventPoints ResultsAdBonus::GrantBonusCollectionEventPoints() {
    ResultsData::EventPoints granted;
    for (auto const& [event, points] : results.EventsWithPoints()) {
        // Each event gets its own transaction and its own rounding: 5 and 3 points at 1.5 give 3
        // and 2, not 4 for the sum of 8. The match's own points in results stay unchanged.
        auto transaction = GetBaseTransactionDataForRewardedAdBonus(event);
        int const bonus = granted[event->Reference()] = AdBonusOn(points, EVENT_POINTS);
        Quizora::User->UnsafeGrant(event->CollectionPointReference(), &transaction, bonus, false);
    }
    return granted;
}

int ResultsAdBonus::Grant(Model::ItemAmount const& bonus) {
    auto const& events = results.AffectingCollectionEvents;
    // One grant can name one event, so the helper chooses among those that affected the match.
    auto transaction = GetBaseTransactionDataForRewardedAdBonus(
        EventLoggingHelper::ChooseSingleEventToLogFor(Game::LiveEvents(events.begin(), events.end())));
    Quizora::User->UnsafeGrant(bonus.ItemReference, &transaction, bonus.Amount, true);
    return bonus.Amount;
}

// Dereferences results.Stage, which must therefore be set before a bonus is granted.
TransactionData ResultsAdBonus::GetBaseTransactionDataForRewardedAdBonus(std::shared_ptr<IEvent> const& event) const {
    TransactionData transaction("match_end_reward_bonus", "rewarded_ads");
    transaction.Data.SetMatchId(std::nullopt).SetStage(results.Stage->Reference);
    transaction.Data.SetRoundReference(mode.LoggingRoundReference());
    EventLoggingHelper::NameEvent(transaction.Data, event);
    BetFacts::Add(transaction.Data, results.Bet.get(), nullptr);
    return transaction;
}
