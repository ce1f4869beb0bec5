#include "tools/workshop/FirstWeek.h"

#include "engine/audio/Audio.h"
#include "engine/layout/Screen.h"
#include "engine/objects/SceneObject.h"
#include "player/PlayerStats.h"
#include "tools/workshop/Errands.h"
#include "tools/workshop/SimulatedPlayer.h"

#include <gtest/gtest.h>

// The matches are played without a screen, so even what the lobby would have said after them waits for the return.
TEST(FirstWeek, AtMostThreeThingsGreetAPlayerWhoReturnsAndOneOfThemSells) {
    Driver game({.Player = "first-day"});
    SimulatedPlayer player(SimulatedPlayer::average, 1);
    std::map<std::string, int> timesMet;
    std::set<std::string> sellers;
    for (int day = 1; day <= 7; ++day)
        for (auto const away : FirstWeek::breaks) {
            player.Visit(3);
            // Before the night, or the new day pays them and says so.
            if (away > 12h) Errands::ClaimGoals(game);
            auto const arrival = FirstWeek::ComeBack(game, away);
            EXPECT_EQ(arrival.Complaint(), "") << "day " << day;
            for (auto const& cover : arrival.Covers) {
                ++timesMet[cover.Name];
                if (cover.Sells) sellers.insert(cover.Name);
            }
        }

    EXPECT_TRUE(sellers.contains("VipUpsellModal"));
    EXPECT_FALSE(sellers.contains("GoalsView"));

    // The goals tell of progress, and the calendar has a gift each day. Whatever else comes more often than every other
    // day is nagging.
    EXPECT_GT(timesMet["GoalsView"], 0);
    timesMet.erase("GoalsView");
    EXPECT_LE(timesMet["DailyCalendarModal"], 8);
    timesMet.erase("DailyCalendarModal");
    for (auto const& [greeting, times] : timesMet) EXPECT_LE(times, 4) << greeting;
}

// By taps alone, from the splash: the lessons lead through the first match, the first box and the second match.
TEST(FirstWeek, TheFirstVisitNeedsNoHelpAndNoTapIsSilent) {
    Driver game;
    Referable const listener;
    std::string unanswered;
    std::set<std::string> silent;
    game.Tapping.Add(listener, [&](Vector2 pixel) {
        if (!unanswered.empty()) silent.insert(unanswered);
        auto const* receiver = ReceiverOfTap(pixel);
        // A tap that only hurries an animation is answered by what comes next.
        unanswered = receiver && receiver->Name() != "anywhere" ? receiver->Path() : "";
    });
    Audio::Played().Add(listener, [&](std::string_view) { unanswered.clear(); });

    game.Tap("guest");
    game.ReachLobby();
    FirstWeek::DoTheRounds(game);
    auto const arrival = FirstWeek::PlayMatch(game, 4);
    EXPECT_TRUE(arrival.AfterDefeat);
    EXPECT_LE(arrival.Covers.size(), 1u) << arrival.Description();
    EXPECT_EQ(arrival.Complaint(), "");
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, 2);
    EXPECT_EQ(silent, std::set<std::string>());
}

TEST(FirstWeek, TheLobbyKeepsItsSidesInAWindowOfAnyWidth) {
    Driver game({.Player = "third-day"});
    game.ReachLobby();
    for (float const width : {400.f, 540.f, 562.f, 750.f}) {
        Screen::SetSize({width, 1000});
        game.Wait(0.5);
        auto const sight = game.See();
        auto const& button = sight.Find("settings")->Object->Transform();
        EXPECT_LT(Screen::FromWorld(button.ToWorld(button.Rectangle().Max())).x, width * 0.99f) << width;
    }
}
