// The clock, the settings and the player's records.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "debug/commands/CommandTables.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "player/PlayerDataReviser.h"
#include "player/PlayerStats.h"
#include "player/User.h"

namespace ConsoleCommands {
namespace {

// Moves the game's clock, reads and writes settings and user data, and changes the player's
// purchase records. Hours, minutes and seconds typed at the console become one span in SpanOf;
// MoveClock and ReturnClock change the clock and then announce it, so that whatever depends on the
// time can catch up. The other commands go straight to the store concerned. This parameter text is
// shared by the three commands that travel, which go one hour ahead when no argument is given.
constexpr std::string_view oneHour = "hours=1 minutes=0 seconds=0";

// The parts are simply added, so none has to stay within its usual range: 0, 90, 0 is an hour and
// a half, and 1, -30, 0 is half an hour. A negative sum travels back.
TimeSpan SpanOf(int hours, int minutes, int seconds) {
    return std::chrono::hours(hours) + std::chrono::minutes(minutes) + std::chrono::seconds(seconds);
}

// The clock function is a template argument, so each use is a plain function with three int
// parameters that a table row can hold as it is.
template <void (*move)(TimeSpan)> void MoveClock(int hours, int minutes, int seconds) {
    move(SpanOf(hours, minutes, seconds));
    // Sent after the move, so that listeners who ask for the time get the new one.
    EventManager::Trigger(UtilitiesEventKeys::ServerTimeStateChange, TimeSpan::zero());
}

// The counterpart of MoveClock for functions that need no span. It sends the same event, since
// going back changes the time as much as leaving did.
template <void (*giveBack)()> void ReturnClock() {
    giveBack();
    EventManager::Trigger(UtilitiesEventKeys::ServerTimeStateChange, TimeSpan::zero());
}

// The letter of a friend who has joined, as if the server had sent it.
void FakeInviteReward(bool fbLinked) {
    // Value is made of three parts divided by "::". With fbLinked the middle part is empty and the
    // last is filled; without it the middle holds the encoded name and the last is empty. Both
    // forms keep both dividers, so the parts stay in their places.
    std::string const inviter = fbLinked ? "::10000000000000001" : StringExtensions::EncodeToBase64("Friend") + "::";
    RemotePlayerDataManager::InventoryRevision revision;
    revision.Value = "user_id_not_important::" + inviter;
    revision.Reason = 2;
    PlayerDataReviser::Revisions revisions;
    revisions["fake key"] = revision;
    PlayerDataReviser::ApplyRevisions(revisions, *Quizora::User);
    // It has no id to be remembered by, so it can come again.
    PlayerDataReviser::ClearAppliedRevisions({revision.Id});
}

}

ConsoleTable DataCommands() {
    static ConsoleCommand const commands[]{
        {"ServerTimeAdjustPermanent", oneHour,
         "Travel through time, lasts through reopening of app. WARNING: Might not play well across different languages",
         MoveClock<QzoSystemTime::TravelPermanent>},
        {"ServerTimeAdjustPermanentNextRun", oneHour,
         "Setup a travel through time the next time the app is opened. WARNING: Might not play well across different "
         "languages",
         [](int hours, int minutes, int seconds) {
             // No event is sent, because the clock of this run stays as it is; the travel waits
             // for the next start.
             QzoSystemTime::TravelPermanentNextRun(SpanOf(hours, minutes, seconds));
         }},
        {"ServerTimeAdjust", oneHour, "Travel through time", MoveClock<QzoSystemTime::Travel>},
        {"ServerTimeFreeze", "", "Freezes time", QzoSystemTime::Freeze},
        {"ServerTimeReturnPermanent", "", "Returns time, lasts through reopening of app",
         ReturnClock<QzoSystemTime::ReturnPermanent>},
        {"ServerTimeReturnPermanentNextRun", "", "Returns permanent time that was setup to be applied next run",
         QzoSystemTime::ResetPermanentNextRun},
        {"ServerTimeReturn", "", "Return time to the real present", ReturnClock<QzoSystemTime::Return>},
        {"ServerTimeDisplay", "", "Displays system time",
         [] { return TimeTools::StringFromDate(QzoSystemTime::Now()); }},
        {"ServerTimeForget", "", "Forget server time", [] { QzoSystemTime::RemoveServerTime(); }},
        {"ServerTimeSet", "deltaHours=0 deltaMinutes=0 deltaSeconds=0", "Sets the server time",
         [](int deltaHours, int deltaMinutes, int deltaSeconds) {
             // The numbers are added to the time the game shows now; they are not a time of day.
             // "2 0 0" puts the server two hours ahead, and all zeros set it to the present game
             // time.
             QzoSystemTime::SetServerTime(QzoSystemTime::Now() + SpanOf(deltaHours, deltaMinutes, deltaSeconds));
         }},

        {"SetSetting", "key val", "Modify a setting value in SettingsStore at runtime.", SetSetting},
        {"GetSetting", "key", "Get setting value in SettingsStore",
         [](std::string const& key) { return SettingsStore::GetString(key); }},
        {"GetSettingAsFloat", "key", "Get setting value in SettingsStore as a float",
         [](std::string const& key) { return SettingsStore::GetFloat(key); }},
        {"EnableFeature", "key val", "Enable a feature in FeatureStore at runtime.", EnableFeature},

        {"SetUserData", "reference value", "Set a user data value",
         [](std::string const& reference, std::string const& value) { UserDataStore::Set(reference, value); }},
        {"SetUserDataCreatedAt", "year month day hour", "Set user data for when user was created at",
         [](int year, int month, int day, int hour) {
             // The date is stored as text, in a format that whoever reads this key must be able to
             // parse. Minutes and seconds are zero: 2020 5 4 13 is stored as a text that begins
             // with 2020-05-04T13:00:00.
             UserDataStore::Set(Model::User::START_DATE_KEY,
                                DateTime(year, month, day, hour).ToString("yyyy-MM-ddTHH:mm:ss.fffffffK"));
         }},
        {"SetTotalSpent", "value", "Sets the value of total spent to the purchase stats",
         [](int value) { PlayerStats::GetUserInstance()->UpdatePurchaseStats(value); }},
        {"AddPurchaseToPurchaseStats", "value", "Adds a purchase of price value to the purchase stats",
         [](int value) {
             auto const stats = PlayerStats::GetUserInstance();
             // UpdatePurchaseStats takes the new total, not the amount added, so the old total has
             // to be included: with 30 spent, a value of 5 passes 35.
             stats->UpdatePurchaseStats(stats->TotalSpent + value);
         }},
        {"MoneyPotReady", "", "MoneyPotReady", [] { Model::MoneyPot::SetReadyTime(QzoSystemTime::Now()); }},
        {"FakeInviteReward", "fbLinked", "Fake Invite Reward.", FakeInviteReward},
    };
    return commands;
}

}
