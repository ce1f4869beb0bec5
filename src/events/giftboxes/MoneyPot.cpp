/*
 * Keeps the moment of the next free box in UserDataStore, written as text through TimeTools, and
 * reads the wait between boxes from the settings in minutes. Nothing is cached here: each call
 * goes to its store.
 */
#include "events/giftboxes/MoneyPot.h"

#include "core/time/TimeTools.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"

namespace Model::MoneyPot {
namespace {

constexpr char const* READY_TIME_KEY = "money_pot_ready_time";
constexpr char const* DEPRECATED_LAST_CLAIM_KEY = "money_pot_last_claim";

}

DateTime ReadyTime() { return UserDataStore::GetDateTime(READY_TIME_KEY); }
void SetReadyTime(DateTime time) { UserDataStore::Set(READY_TIME_KEY, TimeTools::StringFromDate(time)); }
TimeSpan Interval() { return std::chrono::minutes(SettingsStore::GetInt(Settings::MONEY_POT_INTERVAL_MINUTES)); }
DateTime DeprecatedLastClaimTime() { return UserDataStore::GetDateTime(DEPRECATED_LAST_CLAIM_KEY); }

}
