// What runs by the day or the hour: the daily calendar, prize wheels and the piggy bank.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/UserDataStore.h"
#include "debug/commands/CommandTables.h"
#include "events/calendar/DailyCalendarHelper.h"
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "events/piggybank/PiggyBankPreWarmerScheduler.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "events/piggybank/records/PiggyBank.h"
#include "events/spinners/PlayerHighlightedSpinner.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/topbar/TopBar.h"

namespace ConsoleCommands {
namespace {

namespace PiggyBanks = Model::PiggyBankPlayerDataStore;

// Reads and changes the player's daily calendar, piggy bank and highlighted spinners. The piggy
// bank commands that alter a bank take the current record, do their work and write it back, and do
// nothing when there is no bank; PiggyBankForceStart instead writes a new record. The points of
// the bank are not in that record but are an item the player holds. Views are opened by triggering
// events rather than by calling them.
Json CalendarInfo() {
    auto const data = DailyCalendarHelper::GetDisplayData();
    auto const day = data.GetDayByNumber(data.CurrentDay);
    return Json::Object()
        .Set("calendar", data.CalendarReference)
        .Set("day", day.Day)
        .Set("claimed", day.IsClaimed)
        .Set("reward", ToJson(day.Reward));
}

// Claiming and granting are a single call, and its result decides about the view: when nothing was
// granted, no event is sent and nothing opens.
void ClaimCurrentDay() {
    if (auto const granted = DailyCalendarHelper::ClaimAndGrantCurrentDayReward())
        EventManager::Trigger(EventKeys::ShowObtainRewardsView, {*granted});
}

// The result stays empty when the player has no bank. The points come from the player's items, the
// other values from the bank's record.
Json PiggyBankReport() {
    auto const current = PiggyBanks::Current();
    if (!current) return {};
    return Json::Object()
        .Set("bank", current->Bank->Reference)
        .Set("expires", ToJson(current->ExpirationDate))
        .Set("expired_in_a_row", current->ExpirationCount)
        .Set("points", Quizora::User->ItemCount(ItemStore::PIGGY_BANK_POINTS));
}

void PiggyBankForceStart(std::string const& piggyBankReference, float endsInDays) {
    // Throws KeyNotFound for an unknown bank before anything is written, so a typing error leaves
    // the present bank in place.
    auto const bank = Existing<PiggyBankStore>(piggyBankReference);
    // A day of 86400 seconds counted in double, so that parts of a day are kept: 1.5 becomes
    // 129600 seconds. The cast in the next statement then cuts it to the ticks of TimeSpan.
    auto const days = std::chrono::duration<double, std::ratio<86400>>(endsInDays);
    PiggyBanks::Write({bank, Com::Tarv::Utilities::SystemTime::Now() + std::chrono::duration_cast<TimeSpan>(days), 0});
    // Triggered after the write, so whoever handles the event finds the new bank already stored.
    EventManager::Trigger(EventKeys::ShowPiggyBankPopupModal, {});
}

// The value is an amount of hard currency, not of points; the exchange rate of the bank's point
// storage turns it into points.
void PiggyBankApplyProgress(int value) {
    auto const current = PiggyBanks::Current();
    if (!current) return;
    // Widened to 64 bits before the multiplication, which could overflow an int. With a rate of
    // 10, a value of 2000000000 gives 20000000000 points, and Clamped brings that back into the
    // range of an int for the grant.
    auto const points = std::int64_t{value} * current->Bank->PointStorage()->PointsToHardCurrencyExchangeRate;
    auto data = transactionData;
    Quizora::User->Grant({ItemStore::PIGGY_BANK_POINTS, Clamped<int>(points)}, data, true);
    PiggyBanks::Write(*current);
    // Comes last, so the scheduler judges whether the timer is due with the new points already
    // granted.
    Model::PiggyBankScheduler::BeginTimerIfDue();
}

}

ConsoleTable CalendarCommands() {
    static ConsoleCommand const commands[]{
        {"CalendarPrintEligibility", "", "Check the user's current eligibility for the daily calendar feature.",
         [] {
             // The place in the array is the numeric value of the answer: 0 gives "not eligible",
             // 1 "eligible, but offline" and 2 "eligible". The texts must stay in the order of the
             // enum, and a value added there needs a text here.
             constexpr char const* answers[]{"not eligible", "eligible, but offline", "eligible"};
             return answers[static_cast<int>(DailyCalendarHelper::EligibleForCalendar(*Quizora::User))];
         }},
        {"CalendarPrintInfo", "", "Print some info about the current calendar and the user's progress.", CalendarInfo},
        {"CalendarResetClaims", "", "Reset any claims of the daily calendar.",
         [] {
             // The day number and both dates belong together, so all three are put back. The keys
             // are not removed: the dates get the text of a default DateTime.
             UserDataStore::Set(DailyCalendarHelper::LAST_CLAIM_DAY_NUM_KEY, 0);
             for (auto const* key : {DailyCalendarHelper::LAST_CLAIM_KEY, DailyCalendarHelper::CLAIM_BEFORE_KEY})
                 UserDataStore::Set(key, TimeTools::StringFromDate(DateTime()));
         }},
        {"CalendarClaimCurrentDay", "",
         "Mark the current day claimed and grant rewards. Will show the obtain rewards view if it's possible to do so.",
         ClaimCurrentDay},

        {"PiggyBankLog", "", "Piggy Bank Info", PiggyBankReport},
        {"PiggyBankShowModal", "", "Opens Piggy Bank Modal",
         [] {
             EventManager::Trigger(EventKeys::ShowPiggyBankModal, {TopBar::CurrentPiggyBankViewState(), {}});
         }},
        {"PiggyBankShowPreWarmer", "", "Forces Piggy Bank Pre Warmer Modal Open If Criteria Met",
         PiggyBankPreWarmerScheduler::ForceShowPreWarmerIfOtherCriteriaMet},
        {"PiggyBankForceStart", "piggyBankReference endsInDays=2", "Forces Piggy Bank to start", PiggyBankForceStart},
        {"PiggyBankExpire", "seconds=0", "Expires Current Piggy Bank",
         [](int seconds) {
             // A copy is changed, so the new date counts only once it has been written.
             auto current = PiggyBanks::Current();
             if (!current) return;
             // Only the date moves; nothing here carries out the expiry. With 0 the bank ends now,
             // with 60 in a minute, and a negative number puts the end in the past.
             current->ExpirationDate = QzoSystemTime::Now() + std::chrono::seconds(seconds);
             PiggyBanks::Write(*current);
         }},
        {"PiggyBankApplyProgress", "value=0", "Applies Hard Currency to current Piggy Bank progress",
         PiggyBankApplyProgress},

        {"DailySpinnerClear", "spinnerReference", "Clears any spin history on said Daily Spinner",
         [](std::string const& spinnerReference) {
             // An unknown spinner is passed over without an error, unlike a lookup through
             // Existing.
             if (auto const spinner = HighlightedSpinnerStore::Get(spinnerReference))
                 Model::PlayerHighlightedSpinnerStore::Delete(*spinner);
         }},
        {"PrintStoredHighlightedSpinnerReference", "",
         "Prints the user's highlighted spinner information stored in playerdata",
         [] {
             auto spins = Json::Object();
             // One entry for each stored spinner, with its reference as the name and the spins
             // made during its timer as the value.
             for (auto const& wheel : Model::PlayerHighlightedSpinnerStore::AllPlayerHighlightedSpinners())
                 spins.Set(wheel.Spinner->Reference, wheel.NumOfSpinsDuringTimer);
             return spins;
         }},
        {"HighlightedSpinMaxSpinsOverride", "spinnerRewardReference maxSpins",
         "Change max number of spin for a highlighted spinner reward",
         [](std::string const& spinnerRewardReference, int maxSpins) {
             // The row itself is not edited: ChangeRow puts a changed copy in its place. An
             // unknown reference changes nothing.
             ChangeRow<HighlightedSpinnerRewardsStore>(spinnerRewardReference,
                                                       [&](auto& rewards) { rewards.MaxPurchases = maxSpins; });
         }},
    };
    return commands;
}

}
