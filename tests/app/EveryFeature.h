// A player who has everything running. He lives by the rules as the simulated players do, so a feature that they learn
// is held to what comes after, too: a clock that was wrong, days without a network, another device, weeks away.
#pragma once
#include "app/AccountJourney.h"
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Database.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "tools/workshop/RegularPlayer.h"

#include <regex>

// The parameter is the day of the calendar's twelve weeks on which he begins.
class EveryFeature : public testing::TestWithParam<int> {
protected:
    using Records = std::map<std::string, std::string>;

    EveryFeature() {
        TestFacebook::TrustedBy(game.Services());
        StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
        game.WaitFor("now safe");
    }

    // No scene may listen while he plays.
    void Arrive() {
        game.WaitFor("Lobby", 60);
        EventManager::Dispatcher().ClearUnAwoken();
        EventManager::Dispatcher().ClearAllOnSceneLoad();
        game.Wait(1.5);
    }
    void StartAnew() {
        game.Restart();
        Arrive();
    }
    void LiveOneDay() {
        for (TimeSpan const sinceLastVisit : {14h, 10h}) {
            game.MoveClock(sinceLastVisit);
            StartAnew();
            player.Arrive();
            for (int match = 0; match < 2; ++match) player.PlayNext();
            player.Collect();
            game.Wait(0.1); // so that his points reach the league
        }
    }
    // What can be had without playing or paying, by the reason that the game gives. He watches one ad for bingo at each
    // look, and a card may ask for three.
    std::set<std::string> Claim() {
        PlayerItemStore::SetQuantity(ItemStore::HARD_CURRENCY, 0);
        auto const claimed = std::make_shared<std::set<std::string>>();
        Quizora::User->OnItemUpdate.AddForGood(
            [claimed](std::string const&, std::int64_t change, std::int64_t, TransactionData const& reason) {
                if (change > 0) claimed->insert(reason.EventName);
            });
        for (int look = 0; look < 3; ++look) player.Collect();
        return *claimed;
    }
    // Some prizes bring points that reach the next prize, and some goals count the start of the game.
    void ClaimEverything() {
        for (int starts = 0; starts < 10; ++starts) {
            StartAnew();
            if (Claim().empty()) return;
        }
        FAIL() << "there is always more to claim";
    }
    void MoveTo(std::string const& device) {
        game.SetPaused(true);
        game.Wait(0.2);
        game.TakeDevice(device);
    }

    // All that the game remembers of the player, but for this device's own notes, the time of his last visit, and what
    // counts seconds.
    static Records EverythingStored() {
        static std::set<std::string> const passing{"user_data:inventory_token", "user_data:inventory_logins",
                                                   "user_data:last_leaderboard_check", "user_data:last_played_time"};
        static std::regex const lastLoginAndNulls(R"re(,"(last_login_time_string":"[^"]*"|\w+":null))re");
        Records records;
        auto rows =
            Com::Tarv::Sqlite::Database::RunReadCommand({"SELECT model || ':' || reference, json FROM player_data "
                                                         "WHERE deleted = 0 AND model != 'player_dynamic_criteria';"});
        while (rows.Next())
            if (auto const key = rows.Get<std::string>(0); !passing.contains(key))
                records[key] = std::regex_replace(rows.Get<std::string>(1), lastLoginAndNulls, "");
        return records;
    }
    static std::vector<std::string> Changes(Records const& before, Records const& now) {
        std::vector<std::string> changes;
        for (auto const& [key, json] : before)
            if (auto const found = now.find(key); found == now.end())
                changes.push_back("lost: " + key + " " + json);
            else if (found->second != json)
                changes.push_back(key + " was " + json + "\nand is " + found->second);
        for (auto const& [key, json] : now)
            if (!before.contains(key)) changes.push_back("new: " + key + " " + json);
        return changes;
    }

    Driver game{{.Player = "veteran", .Start = DateTime::Utc(2027, 3, 1, 9) + std::chrono::days(GetParam())}};
    TestFacebook facebook;
    RegularPlayer player{SimulatedPlayer::average, RegularPlayer::Ads::All, 1, RegularPlayer::Kind::Lavish};
};
