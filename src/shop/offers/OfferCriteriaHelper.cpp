/*
 * Judges the criteria of an offer by the player's stored figures and by signals gathered while the
 * game runs. Listeners write what happens into one shared OfferSignals, and CheckCriterion
 * compares a criterion with either source. IsOfferCriteriaMet chooses which criteria count and
 * asks IsCriterionMet for each of those, which turns an unreadable value into a plain no. The
 * update functions then remove signals, some when the lobby is entered, others when an offer has
 * answered them.
 */
#include "shop/offers/OfferCriteriaHelper.h"

#include "app/Quizora.h"
#include "core/Failures.h"
#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/flow/EventListeningBehaviour.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/texts/Format.h"
#include "core/texts/StringExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/ABTests.h"
#include "engine/frame/RunState.h"
#include "events/EventService.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/features/records/Feature.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/PvPMode.h"
#include "match/powerups/PowerUpUse.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/records/MiniStoreData.h"
#include "shop/records/Offer.h"
#include "shop/records/OfferCriteria.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "shop/store/StorePurchaseData.h"
#include "shop/vip/VIPHelper.h"

namespace OfferCriteriaHelper {
namespace {

using Criterion = Model::OfferCriteria;
using Happened = std::set<std::string>;

// The first four sets are emptied once offers have been checked on entering the lobby. New events
// and the league result outlast that and wait for an offer that answers them. As these are sets,
// the same thing happening twice counts once.
struct OfferSignals {
    Happened powerupsDesired;
    Happened powerupsImpulsed;
    Happened speedupDesired;
    Happened bottomedOutPowerups;
    Happened newEvents;               // by feature
    std::string leagueRolloverResult; // of the last season, until an offer answers it
};

struct OfferEars {
    HiddenListener listener{"OfferCriteriaHelperBehaviour"};
};

OfferSignals& Signals() { return RunState<OfferSignals>(); }

void OnMiniStoreQueued(MiniStoreData const& visit) {
    if (ItemStore::TypeOf(visit.ContextData) == Model::Item::Types::PowerUp)
        Signals().powerupsDesired.insert(visit.ContextData);
}

void OnPowerUpUsed(Game::UsedPowerUpData const& used) {
    std::string const& item = used.PowerUp->Reference;
    if (used.UsedPowerUpItem) {
        // The stock is read when the event arrives, so the use must have been taken off by then
        // for the last one to count.
        if (Quizora::User->ItemCount(item) == 0) Signals().bottomedOutPowerups.insert(item);
    } else if (used.PriceIfCharged >= 1 && !used.FreePowerUp)
        Signals().powerupsImpulsed.insert(item);
}

void OnShowOutOfCurrencyModal(OutOfCurrencyModalData const& data) {
    // These words are what a SpeedUpDesired criterion has to carry as its SpecificValue, unless it
    // says "any". Other contexts leave no signal.
    if (data.Context == OutOfCurrencyContext::BoxComplete) Signals().speedupDesired.insert("GiftBox");
    if (data.Context == OutOfCurrencyContext::ExpertCooldown) Signals().speedupDesired.insert("Expert");
}

void OnStorePurchaseSuccess(StorePurchaseSuccessData const& success) {
    // A purchase without hard currency leaves the wishes standing. One that brings some clears
    // both kinds of wish, while lifelines that ran out or were paid for on the spot stay noted.
    if (success.GrantedRewards.AllItemsGranted().Amount(ItemStore::HARD_CURRENCY) <= 0) return;
    Signals().powerupsDesired.clear();
    Signals().speedupDesired.clear();
}

void ProcessLeagueRollover(LeagueSeasonRolloverData const& season) {
    // Data that is not valid leaves the former result in place. The three words are compared with
    // the criterion's SpecificValue, so they must match the stored data letter for letter.
    if (season.IsValid())
        Signals().leagueRolloverResult = season.WasPromoted() ? "Success" : season.WasDemoted() ? "Demote" : "Stay";
}

// Values are text, and anybody may have mistyped one.

template <class T> T Sound(std::optional<T> const& value, std::string const& text) {
    // The exception ends in IsCriterionMet, so a mistyped value fails its own criterion and the
    // check of other offers goes on.
    if (!value) throw InvalidFormat("\"" + text + "\" makes no sense here");
    return *value;
}
int Number(std::string const& text) { return Sound(ReadNumber<int>(text), text); }
bool Is(bool fact, Criterion const& criterion) {
    // The criterion states which answer it wants: with "false" it holds when the fact does not.
    return fact == Sound(StringExtensions::ReadBool(criterion.SpecificValue), criterion.SpecificValue);
}
bool InRange(double value, Criterion const& criterion) {
    // Both ends belong to the range: from 5 to 10, the values 5 and 10 hold and 10.5 does not.
    return Number(criterion.MinValue) <= value && value <= Number(criterion.MaxValue);
}
bool InRange(DateTime date, Criterion const& criterion) {
    return TimeTools::UTCDateFromString(criterion.MinValue) <= date &&
           date <= TimeTools::UTCDateFromString(criterion.MaxValue);
}
bool Matches(std::string const& value, Criterion const& criterion) {
    return value == criterion.SpecificValue || (!value.empty() && criterion.SpecificValue == "any");
}
bool Holds(Happened const& happened, Criterion const& criterion) {
    // With "any", one entry of whatever name is enough, but an empty set does not hold.
    return happened.contains(criterion.SpecificValue) || (!happened.empty() && criterion.SpecificValue == "any");
}
bool MinutesUntilInRange(std::optional<DateTime> end, Criterion const& criterion) {
    // Without an end the criterion does not hold. Fractions of a minute count: 90 seconds are 1.5,
    // which lies within 1 to 2 but not within 0 to 1. Once the end has passed the value is
    // negative.
    return end &&
           InRange(std::chrono::duration<double, std::ratio<60>>(*end - QzoSystemTime::Now()).count(), criterion);
}

bool CannotAffordHighestStage() {
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    auto const stage = StageUnlockHelper::GetUserLastUnlockedStage();
    return !Quizora::User->CanAfford(Game::PvPMode::GetCost(stage->BaseCost, *stage, bet.get()).TotalCost);
}

std::optional<DateTime> LeagueSeasonEnd() {
    if (!LeaguesHelper::UserRegistered()) return std::nullopt;
    return TimeTools::DateTimeUtcFromSecondsSinceEpoch(LeaguesHelper::CurSeasonEndTime());
}

bool CheckCriterion(Criterion const& criterion) {
    using enum Criterion::Criteria;
    auto const& user = *Quizora::User;
    auto const& stats = *PlayerStats::GetUserInstance();
    auto const event = [&] { return EventService::GetActiveEventByFeatureReference(criterion.SpecificValue); };
    switch (criterion.Criterion) {
    // An offer that carries such a criterion cannot start by its criteria.
    case None: return false;
    case Level: return InRange(user.Level, criterion);
    case LifetimeSpend: return InRange(stats.TotalSpent, criterion);
    case Criterion::Criteria::CannotAffordHighestStage:
        // The enumerator brought in by "using enum" hides the function of the same name, so the
        // call has to be qualified.
        return Is(OfferCriteriaHelper::CannotAffordHighestStage(), criterion);
    case Date: return InRange(QzoSystemTime::Now(), criterion);
    case LargestIAPPurchase: return InRange(stats.LargestPurchase, criterion);
    case UserValue: return InRange(stats.UserValue, criterion);
    case LeagueRollover: return Matches(Signals().leagueRolloverResult, criterion);
    case MinutesToLeagueRollover: return MinutesUntilInRange(LeagueSeasonEnd(), criterion);
    case PowerUpBottomedOut: return Holds(Signals().bottomedOutPowerups, criterion);
    case PowerUpImpulsed: return Holds(Signals().powerupsImpulsed, criterion);
    case PowerUpDesired: return Holds(Signals().powerupsDesired, criterion);
    case SpeedUpDesired: return Holds(Signals().speedupDesired, criterion);
    case VIPActive: return Is(VIPHelper::CheckIfVipIsActiveAndUpdateExpiryTracking(), criterion);
    case MinutesToVIPExpired: return MinutesUntilInRange(VIPHelper::GetVipEndTime(), criterion);
    case EventStart: return Holds(Signals().newEvents, criterion);
    case EventActive: return event() && event()->IsActive();
    case MinutesToEventEnd:
        return MinutesUntilInRange(event() ? std::optional(event()->EndTime()) : std::nullopt, criterion);
    case LtoPrediction: return Matches(stats.PredictedLto, criterion);
    case DaysSinceInstall: return InRange(user.DaysSinceInstall(), criterion);
    case DaysSinceLastSpend: {
        auto const days = stats.GetNumDaysSinceLastSpend(QzoSystemTime::Now());
        // Where there is no number of days, the criterion does not hold, however wide its range.
        return days && InRange(*days, criterion);
    }
    }
    return false;
}

bool HasCriterion(Model::Offer const& offer, Criterion::Criteria kind) {
    return std::ranges::any_of(offer.GetCriteria(),
                               [&](auto const& criterion) { return criterion->Criterion == kind; });
}

}

void MakeListener() {
    auto& ears = RunState<OfferEars>().listener.Get();
    ears.Listen(EventKeys::QueueShowMiniStore, [](auto const& visit) { OnMiniStoreQueued(*visit); });
    ears.Listen(EventKeys::PowerupUsed, OnPowerUpUsed);
    ears.Listen(EventKeys::ShowOutOfCurrencyModal, [](auto const& data) { OnShowOutOfCurrencyModal(*data); });
    ears.Listen(EventKeys::StorePurchaseSuccess, OnStorePurchaseSuccess);
    ears.Listen(EventKeys::LeagueSeasonRollover, [](auto const& season) { ProcessLeagueRollover(*season); });
}

void RegisterNewEvent(IEvent const& event) {
    if (auto const feature = event.Feature()) Signals().newEvents.insert(feature->Reference);
}

// Where the server foresees an offer for the player, that counts in the place of what he has spent.
bool IsOfferCriteriaMet(Model::Offer const& offer) {
    using enum Criterion::Criteria;
    bool const foreseen = ABTests::IsActive(ABTests::LTO_PREDICTION) &&
                          !PlayerStats::GetUserInstance()->PredictedLto.empty() && HasCriterion(offer, LtoPrediction);
    // Take an offer with Level, LargestIAPPurchase and LtoPrediction. If foreseen, level and
    // prediction must hold and the purchase is passed over; otherwise level and purchase must
    // hold. A prediction that names something else fails the offer and does not fall back on the
    // purchase. An offer without criteria is met.
    return std::ranges::all_of(offer.GetCriteria(), [&](auto const& criterion) {
        return criterion->Criterion == (foreseen ? LargestIAPPurchase : LtoPrediction) || IsCriterionMet(*criterion);
    });
}

bool IsCriterionMet(Criterion const& criterion) {
    try {
        bool const met = CheckCriterion(criterion);
        if (VerboseLogging) ::Log::Info("The criterion " + criterion.Reference + (met ? " is met" : " is not met"));
        return met;
    } catch (InvalidFormat const& error) {
        Com::Tarv::Utilities::Log::Exception("OfferCriteria",
                                             Format("Failed to properly parse offer criteria's value.\nOffer "
                                                    "Criteria:\t{0}\nOffer Value:\t{1}\t{2}\t{3}\n{4}",
                                                    {NameOf(criterion.Criterion), criterion.MinValue,
                                                     criterion.MaxValue, criterion.SpecificValue, error.what()}));
        return false;
    }
}

void UpdateValuesBeforeCheckingOffers() {
    // Drops events that have ended since they were noted, or EventStart would still hold for them.
    std::erase_if(Signals().newEvents, [](std::string const& feature) {
        auto const event = EventService::GetActiveEventByFeatureReference(feature);
        return !event || !event->IsActive();
    });
}

void UpdateValuesAfterCheckingOffers(Model::OfferGroup::Trigger trigger) {
    if (trigger != Model::OfferGroup::Trigger::EnterLobby) return;
    // Whatever is not named here goes back to empty. A new field of OfferSignals that should
    // survive entering the lobby has to be added to this list.
    Signals() = {.newEvents = Signals().newEvents, .leagueRolloverResult = Signals().leagueRolloverResult};
}

void UpdateValuesBasedOnTriggeredOffer(Model::Offer const& offer) {
    if (HasCriterion(offer, Criterion::Criteria::LeagueRollover)) Signals().leagueRolloverResult.clear();
    // Empties the whole set, not just the event that this offer was about. Offers picked in the
    // same round are not affected, as the manager calls this after it has picked.
    if (HasCriterion(offer, Criterion::Criteria::EventStart)) Signals().newEvents.clear();
}

void Reset() { Signals() = {}; }

}
