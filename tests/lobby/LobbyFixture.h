// A player in the lobby, for journeys by taps.
#pragma once
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "lobby/rating/RatingPromptTrigger.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

// Holds one driven game per test. Start has to come first, since the other helpers use the game
// without checking that it exists.
class LobbyFixture : public testing::Test {
protected:
    void Start(std::string player, std::map<std::string, std::string> settings = {}, std::string language = "en") {
        // Existing keys are not overwritten by insert, so a test's own settings win over these.
        settings.insert({{"ab_test.ftue_choose_categories_v2", "0"},
                         {"pick_category.unlock_level", "999"},
                         {"replay_discount.discount_chance_initial", "0"}});
        game.emplace(DriverOptions{
            .Language = std::move(language), .Player = std::move(player), .Settings = std::move(settings)});
    }
    static std::int64_t Owned(std::string const& item) { return Quizora::User->ItemCount(item); }
    static void ReachLevel(int level) {
        TransactionData data("debug_grant");
        // Grants only the difference. With 40 xp owned and 100 required, that is 60.
        Quizora::User->UnsafeGrant("xp", &data, LevelStore::XpRequired(level) - Owned("xp"), true);
    }
    // Until the lobby has started anew.
    void Return() {
        game->Restart();
        Await("Lobby");
    }
    // A scene, a dialog or a component.
    bool Shows(std::string const& what) const {
        Sight const sight = game->See();
        return sight.Scene == what ||
               std::ranges::any_of(sight.Components, [&](auto name) { return name.ends_with(what); });
    }
    void Await(std::string const& what) {
        // Only lets time pass. What needs greetings closed or a match played on the way is for
        // Until.
        game->WaitUntil([&] { return Shows(what); }, what);
    }
    void Until(std::string const& what) {
        // Plays on through whatever comes up until it is shown.
        game->PlayOnUntil([&](Sight const&) { return Shows(what); }, what);
    }
    // The question comes only when the greetings are over and no reward is on show.
    static void EarnRatingPrompt() {
        EventManager::Trigger(EventKeys::RatingPromptQualified,
                              std::make_shared<Utilities::RatingPrompt::RatingPromptTrigger>());
    }
    void Look(std::string const& name) {
        // Lets the screen come to rest before the picture is taken.
        game->Wait(1.5);
        game->Picture("build/journeys/lobby-" + name + ".png");
    }

    // Empty until Start. A second call would replace the game with a new one.
    std::optional<Driver> game;
};
