/*
 * Gives the player a piggy bank, keeps its expiration date up to date and replaces it when it has
 * expired. Update does the scheduling, ShowNewPiggyBank announces a new bank once, and Schedule
 * runs both in that order. Depending on a test, the date either follows the bank's own EndTime or
 * is set for each player when the bank's trigger is met. The state lies in
 * PiggyBankPlayerDataStore, with two further keys in UserDataStore for the announcement and the
 * reminder of a full bank.
 */
#include "events/piggybank/PiggyBankScheduler.h"

#include "app/Quizora.h"
#include "core/diagnostics/Log.h"
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "events/piggybank/PiggyBankReports.h"
#include "lobby/features/FeatureManager.h"
#include "player/PlayerStats.h"
#include "player/User.h"

namespace Model::PiggyBankScheduler {
namespace {

namespace Store = PiggyBankPlayerDataStore;
constexpr char const* NEW_PIGGY_BANK_KEY = "piggy_bank_to_announce";
constexpr char const* FULL_BANK_TIME_KEY = "piggy_bank_full_shown_at";

bool ExpiresForEachPlayer() { return ABTests::IsActive(ABTests::PIGGY_BANK_EXPIRE); }

// The bank belongs to the other way of scheduling.
bool PlayerMigratingToGlobalTimer() {
    // Once the bank's EndTime has been written as the player's date, the last condition fails and
    // the move is over.
    auto const current = Store::Current();
    return current && current->Bank->IsGloballyScheduledBank() == ExpiresForEachPlayer() &&
           current->Bank->EndTime != current->ExpirationDate;
}

DateTime LatestBankAvailableTime(PiggyBank const& bank) {
    if (bank.IsAvailableForeverOnceStarted()) return DateTime::MaxValue();
    // Never in the past: a bank whose EndTime has gone by counts as available until now.
    return std::max(QzoSystemTime::Now(), bank.EndTime);
}

DateTime LatestBankExpirationDate(PiggyBank const& bank) {
    if (bank.IsAvailableForeverOnceStarted()) return DateTime::MaxValue();
    DateTime const available = LatestBankAvailableTime(bank);
    // With 48 ExpirationHours, a bank that ends in 10 hours expires in 58, and one that has
    // already ended expires in 48. A migrating player gets no extra hours.
    return PlayerMigratingToGlobalTimer() ? available : available + std::chrono::hours(bank.ExpirationHours);
}

bool ScheduleCheckRequired() {
    // Without server time nothing is scheduled, as the dates are compared with the current time.
    if (FeatureManager::IsUnavailable(FeatureManager::PIGGY_BANK) || !QzoSystemTime::HasServerTime()) return false;
    auto const current = Store::Current();
    if (!current || PlayerMigratingToGlobalTimer()) return true;
    return ExpiresForEachPlayer() ? current->HasExpired()
                                  : LatestBankExpirationDate(*current->Bank) != current->ExpirationDate;
}

// Needs a player with a valid bank; both callers have made sure of that.
void UpdatePiggyBankExpiration() {
    auto data = Store::GetLastRecordedPiggyBankPlayerData();
    data.ExpirationDate = LatestBankExpirationDate(*data.Bank);
    Store::Write(data);
}

bool ShouldBeginPiggyBankTimer() {
    auto const current = Store::Current();
    // A timer that has been set counts as triggered, so it is not started a second time.
    if (!ExpiresForEachPlayer() || !current || current->TimerTriggered()) return false;
    User const& user = *Quizora::User;
    using enum PiggyBank::TriggerType;
    switch (current->Bank->TimerTrigger) {
    case None:
    case OnReceive: return true;
    case OnFirstPointCollection: return user.ItemCount(ItemStore::PIGGY_BANK_POINTS) > 0;
    case OnOpenablePoint: return current->Bank->PointStorage()->CanPurchase(user);
    case OnFullPoint: return current->Bank->PointStorage()->UserReachedMaxPoints(user);
    }
    // Reached only by a value outside the cases above; it is logged and no timer starts.
    Com::Tarv::Utilities::Log::Exception("PiggyBankScheduler",
                                         "There is no piggy bank trigger behaviour implemented for trigger: " +
                                             std::to_string(static_cast<int>(current->Bank->TimerTrigger)));
    return false;
}

void ConsumeLeftovers() {
    std::int64_t const points = Quizora::User->ItemCount(ItemStore::PIGGY_BANK_POINTS);
    if (points <= 0) return;
    auto const last = Store::Current();
    std::string const bank = last ? last->Bank->Reference : "";
    TransactionData const data("piggybank_event_leftovers", bank, EventData().SetEventReference(bank));
    Quizora::User->Consume(ItemStore::PIGGY_BANK_POINTS, &data, points);
}

void ScheduleNextPiggyBank(int expirationCount) {
    Com::Tarv::Sqlite::Transaction transaction;
    // Before the new bank is written, so that the points are booked on the old one. They go even
    // when no next bank is found.
    ConsumeLeftovers();
    auto const available = PiggyBankStore::All([](auto const& bank) { return bank.IsAvailable(); });
    auto const next = Segment::GetBestFittingSegment(
        available, [](auto const& bank) -> Segment const& { return bank->Segment; }, *PlayerStats::GetUserInstance());
    if (next) {
        // With a timer for each player the bank starts without a date, and BeginTimerIfDue sets
        // one if the trigger is already met.
        DateTime const expires = ExpiresForEachPlayer() ? DateTime::MaxValue() : LatestBankExpirationDate(*next);
        Store::Write({next, expires, expirationCount});
        BeginTimerIfDue();
        UserDataStore::Set(NEW_PIGGY_BANK_KEY, true);
        // Read back from the store, so that the report includes a timer that has just begun.
        QuizoraLogger::PiggyBankStart(Store::GetLastRecordedPiggyBankPlayerData());
    }
    transaction.Commit();
}

}

void Schedule(Callback onComplete) {
    Update();
    ShowNewPiggyBank(std::move(onComplete));
}

void Update() {
    if (!ScheduleCheckRequired()) return;
    auto const current = Store::Current();
    if (!current)
        ScheduleNextPiggyBank(0);
    else if (current->HasExpired())
        ScheduleNextPiggyBank(ExpiresForEachPlayer() ? current->ExpirationCount + 1 : 0);
    else
        UpdatePiggyBankExpiration();
}

void ShowNewPiggyBank(Callback onComplete) {
    if (!Store::HasValidPlayerData() || !UserDataStore::GetBool(NEW_PIGGY_BANK_KEY, false)) {
        SafeInvoke(onComplete);
        return;
    }
    // Cleared before the popup is triggered, so another call does not announce the same bank
    // again.
    UserDataStore::Set(NEW_PIGGY_BANK_KEY, false);
    EventManager::Trigger(EventKeys::ShowPiggyBankPopupModal, {std::move(onComplete)});
}

// A true answer also uses up the turn: asked again 95 hours later it says false, and after 96
// hours true.
bool TakeTurnOfFullBank() {
    constexpr auto rest = 96h;
    DateTime const now = QzoSystemTime::Now();
    TimeSpan const sinceLast = now - UserDataStore::GetDateTime(FULL_BANK_TIME_KEY, DateTime());
    // The clock may have been ahead.
    if (sinceLast >= TimeSpan::zero() && sinceLast < rest) return false;
    UserDataStore::Set(FULL_BANK_TIME_KEY, TimeTools::StringFromDate(now));
    return true;
}

void BeginTimerIfDue() {
    if (QzoSystemTime::HasServerTime() && ShouldBeginPiggyBankTimer()) UpdatePiggyBankExpiration();
}

}
