/*
 * Decides whether a player is offered the one-time gift and pays it out. One stored flag carries
 * the state: the first call to ShowPreWarmerIfQualified creates it, and GrantOnce sets it once the
 * gift is paid. Showing the dialog does not set it, so a player who has not received the gift can
 * be asked again.
 */
#include "events/piggybank/PiggyBankPreWarmerScheduler.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/piggybank/PiggyBankPayloads.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "services/analytics/reports/ShopReports.h"

namespace PiggyBankPreWarmerScheduler {
namespace {

using Model::Settings;
constexpr char const* ALREADY_SHOWN_PRE_WARMER = "already_shown_pre_warmer";

bool HasPlayedEnough() {
    return PlayerStats::GetUserInstance()->GameCount >=
           SettingsStore::GetInt(Settings::PIGGY_BANK_PRE_WARMER_NUM_MATCHES);
}

// Runs before the check, because the flag's first value sorts the players. With a threshold of 3,
// someone first seen after 10 matches is marked as served, while someone first seen after 1
// qualifies from the third match on.
void SetupUserDataForFirstShow() {
    if (!UserDataStore::Exists(ALREADY_SHOWN_PRE_WARMER))
        UserDataStore::Set(ALREADY_SHOWN_PRE_WARMER, HasPlayedEnough());
}

bool QualifyToShowPreWarmer() {
    return ABTests::IsActive(ABTests::PIGGY_TUNING) &&
           SettingsStore::GetBool(Settings::PIGGY_BANK_PRE_WARMER_ENABLED) &&
           !UserDataStore::GetBool(ALREADY_SHOWN_PRE_WARMER) && HasPlayedEnough();
}

}

void ShowPreWarmerIfQualified(Callback onComplete) {
    SetupUserDataForFirstShow();
    if (!QualifyToShowPreWarmer()) {
        SafeInvoke(onComplete);
        return;
    }
    QuizoraLogger::PreWarmerModalAppear();
    EventManager::Trigger(
        EventKeys::ShowPiggyBankPreWarmerModal,
        {{ItemStore::HARD_CURRENCY, SettingsStore::GetInt(Settings::PIGGY_BANK_PRE_WARMER_HC_AMOUNT)}, onComplete});
}

void ForceShowPreWarmerIfOtherCriteriaMet() {
    // The flag now exists, so the setup leaves it false; the test, the setting and the number of
    // matches still have to agree.
    UserDataStore::Set(ALREADY_SHOWN_PRE_WARMER, false);
    ShowPreWarmerIfQualified({});
}

std::optional<GrantedRewards> GrantOnce(Model::ItemAmountWithData const& reward) {
    if (UserDataStore::GetBool(ALREADY_SHOWN_PRE_WARMER)) return std::nullopt;
    // The reports know the source by this name.
    TransactionData data("prewarmer_gift_reward_receive", "piggy_prewarnmer",
                         EventData().SetType("credit").SetQuantity(reward.Amount()));
    // The gift and the flag are committed together, so that neither is saved without the other.
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = Quizora::User->Grant(reward, data, true);
    UserDataStore::Set(ALREADY_SHOWN_PRE_WARMER, true);
    transaction.Commit();
    return granted;
}

}
