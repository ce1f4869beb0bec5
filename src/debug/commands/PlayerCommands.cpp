// The player's region, friends, statistics, league, wardrobe and stored records.
#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "data/local/UserDataStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "debug/commands/CommandTables.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/rating/RatingPromptTracker.h"
#include "lobby/rating/RatingPromptTrigger.h"
#include "lobby/stages/records/Stage.h"
#include "match/versus/PvpData.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"
#include "services/language/LocaleManager.h"
#include "services/profiles/QzoUserProfileService.h"
#include "services/profiles/UserProfiles.h"
#include "services/social/FriendManager.h"

namespace ConsoleCommands {
namespace {

// Reports the friends that the manager holds at this moment and asks for no update. Without
// friends, the result is an empty array.
Json FriendReport() {
    auto friends = Json::Array();
    for (auto const& one : FriendManager::GetFriends())
        friends.Add(Json::Object().Set("id", one->Id).Set("name", one->DisplayName));
    return friends;
}

// Translates the friendly name into the league's own reference, makes that league the active one,
// and then clears what was kept about the player's registration and the season.
void LeaguesChangeActive(std::string const& overrideLeagueFriendlyRef) {
    auto const league = LeagueStore::GetByFriendlyReference(overrideLeagueFriendlyRef);
    // Comes before the first change, so a mistyped name leaves the override, the registration flag
    // and the end time as they were.
    if (!league) throw KeyNotFound("There is no league " + overrideLeagueFriendlyRef);
    LeaguesHelper::DebugOverrideActiveLeague(league->Reference);
    // The flag and the end time below are set apart from the override. Left alone, they would
    // still hold the values from the earlier league.
    UserDataStore::Set(LeaguesHelper::USER_REGISTERED, false);
    LeaguesHelper::SetCurSeasonEndTime(0);
}

std::map<std::string, float> WinRates() {
    std::map<std::string, float> rates;
    // Stages without a recorded rate are left out, so a rate of 0 in the result is a real one and
    // not a gap. The map sorts by stage reference, whatever order the keys arrive in.
    for (auto const& stage : StageStore::AllKeys())
        if (Model::PvpData::StageWinRateExist(stage)) rates[stage] = Model::PvpData::GetStageWinRate(stage);
    return rates;
}

// "player_goal:7", as the server knows it.
void DeleteItem(std::string const& reference) {
    // The row is built once and used for both the request and the local delete, so the two always
    // mean the same item.
    PlayerData::RowKeys const row{reference};
    // The local copy goes only when the callback runs, not when the request is sent, so the item
    // stays in place until then. The row is captured by value because the callback may run after
    // this function has returned. It takes whatever arguments it is given and ignores them.
    RemotePlayerDataManager::SendInventoryItemsToDelete(row, [row](auto const&...) { PlayerData::DeleteLocal(row); },
                                                        {});
}

}

ConsoleTable PlayerCommands() {
    // Static, so the table is built once and stays valid after the call. The handlers differ in
    // what they give back: some return nothing, while FriendReport, WinRates and the UserDataStore
    // lookup return a result.
    static ConsoleCommand const commands[]{
        {"ForceReinitailizeLocaleManager", "", "Force reinitialization of Locale manager", LocaleManager::Initialize},
        {"DeviceLocaleOverrideSet", "locale", "Set device locale override", LocaleManager::SetDeviceLocaleOverride},
        {"DeviceLocaleOverrideClear", "", "Clear device locale override", LocaleManager::ClearDeviceLocaleOverride},
        {"FacebookFakeFriends", "", "Add fake facebook friends",
         [] {
             // The first id appears again at the end, so the five entries stand for four different
             // friends, and the manager is handed a duplicate.
             FriendManager::AddFriendsFromService(FriendManager::FACEBOOK,
                                                  {"10000000000000001", "10000000000000002", "10000000000000003",
                                                   "10000000000000004", "10000000000000001"},
                                                  {});
         }},
        {"DisplayFriendInfo", "", "DisplayFriendInfo", FriendReport},

        {"PlayerStatsSetGameCount", "gameCount", "Sets Player Stats game count for current active user",
         [](int gameCount) { PlayerStats::GetUserInstance()->SetGameCount(gameCount); }},
        {"PlayerStatsSetRawAvgCorrectQuestions", "avgCorrectQuestions",
         "Sets the raw average correct questions for current active user. This value should always be in relation to a "
         "match having 15 questions.",
         [](float) {}},
        {"PlayerStatsSetAvgFinalTierPercent", "avgFinalTierPercent", "Sets Avg final tier for current active user",
         [](float) {}},
        {"PlayerStreaksSetLoginStreak", "loginStreak",
         "Sets the PlayerStreaksProgress current login streak for the current active user",
         [](int loginStreak) {
             auto const streaks = PlayerStreaksProgress::Instance();
             // The instance can be null until a player is loaded. Throwing tells the user of the
             // console why nothing was set, and keeps the next line from using a null pointer.
             if (!streaks) throw InvalidOperation("No player is loaded yet");
             streaks->DebugSetCurrentLoginStreak(loginStreak);
         }},
        {"LeaguesChangeActive", "overrideLeagueFriendlyRef",
         "Change the active league to a different entry in the `League` refdata for the remainder of the session. If "
         "this command is not active, the first entry in `League` refdata is used. There needs to be a matching league "
         "defined in Bridge. Can use this command plus a definiton on the backend to switch to a debug league with a "
         "quicker rollover time.",
         LeaguesChangeActive},
        {"RatingPromptResetAppearanceCount", "", "Resets rating prompt appearance count",
         RatingPromptTracker::ResetRatingPromptAppearanceCount},
        {"RatingPromptShow", "",
         "Show the rating prompt modal without taking into account any triggers or restrictions.",
         [] {
             using Utilities::RatingPrompt::RatingPromptTrigger;
             // Sends the event directly with a default-built trigger, so no condition is tested on
             // the way from this command.
             EventManager::Trigger(EventKeys::RatingPromptQualified, std::make_shared<RatingPromptTrigger>());
         }},
        {"PrintWinRateStatsByUnlockedStages", "",
         "Prints the references and win rates for stages currently in PlayerStageWinRateStore.winRatesByStage",
         WinRates},

        {"EquipItem", "item", "Equip an Item.",
         [](std::string const& item) { Model::EquippedItems::EquipItem(Existing<EquippableItemStore>(item)); }},
        {"UnEquipItem", "slot", "Unequip an Item.", Model::EquippedItems::UnEquipSlot},

        {"UserDataStoreSet", "key value", "Saves a value to the UserDataStore",
         [](std::string const& key, std::string const& value) { UserDataStore::Set(key, value); }},
        {"UserDataStoreGet", "key", "Prints a value from the UserDataStore",
         [](std::string const& key) {
             // Asking for the key first keeps two cases apart: a missing key gives no value, while
             // a key saved with an empty text gives that empty text.
             return UserDataStore::Exists(key) ? std::optional(UserDataStore::GetString(key)) : std::nullopt;
         }},
        {"SetUserProfileField", "fieldReference fieldValue", "Send POST request to set user profile field",
         [](std::string const& fieldReference, std::string const& fieldValue) {
             // The field and its value travel as a list with one pair, so each run of the command
             // changes a single field. The other two arguments stay empty.
             Services::UserProfile::QzoUserProfileService::UserProfileClient().UpdateUserProfileFields(
                 {{fieldReference, fieldValue}}, {}, {});
         }},
        {"DeleteItem", "reference", "Delete an item from the server side inventory", DeleteItem},
    };
    return commands;
}

}
