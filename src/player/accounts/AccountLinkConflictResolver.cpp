/*
 * Settles which account is kept when two profiles compete for one credential. Both are condensed
 * into summaries inside one shared conflict object, this device's data is uploaded if that is
 * possible, and the two inventories are then fetched side by side to correct the summaries. When
 * both fetches have ended, the choice is made at once or put to the player through an event.
 * OnChosen logs the answer, notes in the run state whether the other account won, and passes it
 * on; OnError passes on that nothing was chosen.
 */
#include "player/accounts/AccountLinkConflictResolver.h"

#include "core/collections/JsonPayload.h"
#include "core/diagnostics/Log.h"
#include "core/flow/EventManager.h"
#include "core/numbers/Numbers.h"
#include "core/scheduling/GroupLock.h"
#include "core/time/TimeTools.h"
#include "data/settings/SettingsStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "engine/frame/RunState.h"
#include "player/RemoteDataUpdater.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/LanguageService.h"

namespace {

struct LastChoice {
    bool otherAccount = false;
};

// The try spans the whole body, so a date that can't be converted costs only the date and not the
// summary. A missing last_online arrives as 0, which is the start of 1970 in UTC.
std::string ShortDate(std::int64_t millisecondsSinceEpoch) try {
    return Services::Language::LanguageService::ShortDate(
        TimeTools::DateTimeUtcFromMillisecondsSinceEpoch(millisecondsSinceEpoch).ToLocalTime());
} catch (std::exception const& error) {
    Com::Tarv::Utilities::Log::Exception("AccountConflictResolver:UserDataInit", error.what());
    return "???";
}

// A first draft from the profile: numbers that are missing or unreadable become 0, and Winnings
// stays 0 until the inventory fills it in.
AccountSummary Summarize(Com::Tarv::Userprofiles::Profile const& profile) {
    auto const text = [&](char const* field) { return profile.contains(field) ? *profile.get_if(field) : ""; };
    auto const number = [&](char const* field) { return ReadNumber<std::int64_t>(text(field)).value_or(0); };
    return {.Xp = number("xp"),
            .SoftCurrency = number("soft_currency"),
            .HardCurrency = number("hard_currency"),
            .NumPurchases = ReadNumber<int>(text("num_purchases")).value_or(0),
            .LastOnline = ShortDate(number("last_online")),
            .LeagueTier = text("league_tier"),
            .UserId = text("user_id")};
}

void CompleteFromInventory(AccountSummary& account, std::vector<Json> const& items) {
    for (Json const& item : items) {
        if (!item.IsObject() || !item["reference"].IsText()) continue;
        // An unreadable number leaves the profile's figure standing: with 900 XP in the profile, a
        // quantity of 1200 replaces it, while a missing one keeps 900.
        auto const read = [&]<class Number>(char const* field, Number& into) {
            into = ReadNumber<Number>(item[field].Write()).value_or(into);
        };
        std::string const& reference = item["reference"].AsText();
        if (reference == "player_item:xp") read("quantity", account.Xp);
        if (reference == "player_item:soft_currency") read("quantity", account.SoftCurrency);
        if (reference == "player_item:hard_currency") read("quantity", account.HardCurrency);
        if (reference == "user_data:leagues.most_recent_tier_ref" && item.Find("value"))
            account.LeagueTier = item["value"].IsText() ? item["value"].AsText() : "";
        if (reference == "player_stats:player_stats") {
            read("total_winnings", account.Winnings);
            read("purchases_count", account.NumPurchases);
        }
    }
    // Says that the inventory has arrived, not that each figure was found in it.
    account.Complete = true;
}

}

// One purchase is enough to count. With a threshold of 500, an account with 499 XP and no purchase
// is passed over; one with 10 XP and a purchase is not.
bool AccountSummary::IsNotWorthConsidering() const {
    return Xp < SettingsStore::GetInt(Model::Settings::CONFLICT_RESOLVER_LOW_XP_THRESHOLD) && NumPurchases == 0;
}

std::vector<std::string> AccountLinkConflictResolver::FieldsToFetch() const {
    return {"level", "last_online", "league_tier", "soft_currency", "hard_currency", "xp"};
}

void AccountLinkConflictResolver::SelectUserProfile(Profile const& first, Profile const& second, OnChosen callback) {
    if (QzoAuthService::Instance().GuestLinkInProgress()) return callback(std::nullopt);
    auto const conflict = std::make_shared<AccountConflictData>();
    conflict->User1 = Summarize(first);
    conflict->User2 = Summarize(second);
    conflict->OnError = [callback] { callback(std::nullopt); };
    // Copies the two ids instead of capturing conflict, which would then own itself and never be
    // freed.
    conflict->OnChosen = [callback, own = conflict->User1.UserId,
                          other = conflict->User2.UserId](std::string const& chosen) {
        QuizoraLogger::ConflictResolution(own, other, chosen);
        // Set before the callback, because the code that receives the link's result asks
        // ConflictingAccountChosen.
        RunState<LastChoice>().otherAccount = chosen == other;
        callback(chosen);
    };

    auto const compare = [conflict] {
        GroupLock bothArrived([conflict] { SelectUserProfileOnceDataIsAvailable(conflict); });
        // Both keys are taken before the first fetch, so one that answers at once can't complete
        // the group alone.
        auto const keys = bothArrived.GetNewKeys(2);
        auto const fetch = [](AccountSummary& account, Callback const& done) {
            auto const complete = [&account, done](RemotePlayerDataManager::Copy const& copy) {
                // A missing copy leaves Complete false but still uses the key, so the comparison
                // ends in OnError instead of waiting forever.
                if (copy && copy->Items) CompleteFromInventory(account, *copy->Items);
                done();
            };
            RemotePlayerDataManager::GetPlayerStats(account.UserId, complete, done);
        };
        fetch(conflict->User1, keys[0]);
        fetch(conflict->User2, keys[1]);
    };
    // The choice is made by what the server knows, which must be all that was earned here.
    if (RemoteDataUpdater::IsReadyForUpdate())
        RemoteDataUpdater::UploadPlayerData(compare, conflict->OnError);
    else
        compare();
}

void AccountLinkConflictResolver::SelectUserProfileOnceDataIsAvailable(
    std::shared_ptr<AccountConflictData> const& conflict) {
    if (!conflict->User1.Complete || !conflict->User2.Complete) return conflict->OnError();
    // The other account is tested first, so when both hold next to nothing the one that plays is
    // kept.
    if (conflict->User2.IsNotWorthConsidering()) return conflict->OnChosen(conflict->User1.UserId);
    if (conflict->User1.IsNotWorthConsidering()) return conflict->OnChosen(conflict->User2.UserId);
    EventManager::Trigger(EventKeys::ShowAccountConflictModal, conflict);
}

bool AccountLinkConflictResolver::ConflictingAccountChosen() { return RunState<LastChoice>().otherAccount; }
void AccountLinkConflictResolver::ForgetChoice() { RunState<LastChoice>() = {}; }
