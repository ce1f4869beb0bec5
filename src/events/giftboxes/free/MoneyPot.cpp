/*
 * Runs the cycle of the free box: when it is ready, which box comes next and what a claim changes.
 * ClaimNext chooses the box and advances either the initial boxes or the streak, while Claim
 * stores the new ready time and grants. The length of a wait depends on whether an initial box is
 * due, so the order of steps inside a claim matters.
 */
#include "events/giftboxes/free/MoneyPot.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/free/FreeGiftboxStreak.h"
#include "events/giftboxes/free/PlayerFreeGiftboxInitialBoxes.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/vip/VIPBenefitsHelper.h"

namespace Model::MoneyPot {
namespace {

constexpr char const* READY_TIME_KEY = "money_pot_ready_time";
constexpr char const* DEPRECATED_LAST_CLAIM_KEY = "money_pot_last_claim";

bool InitialBoxIsDue() {
    auto const initial = PlayerFreeGiftboxInitialBoxes::Instance();
    return initial && initial->EligibleForInitialFreeGiftBox();
}

bool StreaksCount() { return ABTests::IsActive(ABTests::FREE_BOX_STREAK); }

}

DateTime ReadyTime() {
    auto const stored = UserDataStore::GetDateTime(READY_TIME_KEY);
    // The longer interval counts: if the current one is 180 minutes and the plain setting 240,
    // EndOfWait gets 240.
    auto const whole = std::max(IntervalInMinutes(), IntervalInMinutesNotIncludingAnySpeedUps());
    auto const ready = EndOfWait(stored, std::chrono::minutes(whole));
    // Reading can therefore write, but only when EndOfWait changed the time.
    if (ready != stored) SetReadyTime(ready);
    return ready;
}
void SetReadyTime(DateTime time) { UserDataStore::Set(READY_TIME_KEY, TimeTools::StringFromDate(time)); }
TimeSpan TimeRemaining() { return ReadyTime() - QzoSystemTime::Now(); }
// Strict: at the exact moment, with TimeRemaining at zero, the box is not ready yet.
bool IsReady() { return ReadyTime() < QzoSystemTime::Now(); }
int RewardAmount() { return SettingsStore::GetInt(Settings::MONEY_POT_AMOUNT); }

bool IsVisible() {
    return SettingsStore::GetInt(Settings::TUTORIAL_VERSION) == 4 || PlayerStats::GetUserInstance()->GameCount > 2;
}

int IntervalInMinutesNotIncludingAnySpeedUps() { return SettingsStore::GetInt(Settings::MONEY_POT_INTERVAL_MINUTES); }

int IntervalInMinutes() {
    int const usual = VIPBenefitsHelper::GetFreeBoxInterval();
    // An initial box can shorten the wait but not lengthen it: with a usual 240, an initial 5
    // gives 5 and an initial 300 gives 240.
    return InitialBoxIsDue() ? std::min(usual, PlayerFreeGiftboxInitialBoxes::Instance()->CurrentInterval()) : usual;
}

TimeSpan Interval() { return std::chrono::minutes(IntervalInMinutes()); }

std::string NextBoxReference() {
    // Initial boxes go before the streak, and ClaimNext does not count them towards it.
    if (InitialBoxIsDue()) return PlayerFreeGiftboxInitialBoxes::Instance()->GiftBoxReference();
    return StreaksCount() ? FreeGiftboxStreak::Instance()->CurrentBoxReference() : GIFTBOX_REFERENCE;
}

std::optional<GrantedRewards> ClaimNext(User& user, std::string const& location) {
    if (!IsReady()) return std::nullopt;
    Com::Tarv::Sqlite::Transaction transaction;
    // Chosen before anything advances, because IncrementIndex would make this name the box after
    // it.
    std::string const box = NextBoxReference();
    std::optional<GrantedRewards> rewards;
    if (InitialBoxIsDue()) {
        // The index moves first, so that the wait is that of the box to come.
        auto const initial = PlayerFreeGiftboxInitialBoxes::Instance();
        // Also read before the index moves; past the last row there would be no current one to
        // ask.
        std::string const source = initial->CurrentInitialGiftBoxReference();
        initial->IncrementIndex();
        rewards = Claim(user, box, location, source);
    } else {
        rewards = Claim(user, box, location);
        // Counted after the claim, because Claim reports Streak() + 1 as the tier. With 2 claims
        // counted it reports 3, and only then does the counter move.
        if (rewards && StreaksCount()) rewards->GiftBoxStreakBonus = FreeGiftboxStreak::Instance()->IncrementProgress();
    }
    if (rewards) transaction.Commit();
    return rewards;
}

std::optional<GrantedRewards> Claim(User& user, std::string const& boxReference, std::string const& location,
                                    std::string const& source) {
    if (!IsReady()) return std::nullopt;
    // Claim can be called without ClaimNext, so it opens a transaction of its own.
    Com::Tarv::Sqlite::Transaction transaction;
    // The wait runs from the claim, not from when the box became ready, so boxes do not pile up.
    SetReadyTime(QzoSystemTime::Now() + Interval());
    PlayerAchievementStore::MarkComplete("ftue_lobby_collect_bank");
    TransactionData data("free_giftbox_collect", source);
    if (!location.empty()) data.Data.SetLocation(location);
    if (StreaksCount()) data.Data.SetTier(FreeGiftboxStreak::Instance()->Streak() + 1);
    GrantedRewards rewards = user.UnsafeGrant(boxReference, &data, 1, true);
    transaction.Commit();
    return rewards;
}

DateTime DeprecatedLastClaimTime() { return UserDataStore::GetDateTime(DEPRECATED_LAST_CLAIM_KEY); }

}
