// The prize wheels as a player meets them, by taps.
#include "app/Quizora.h"
#include "events/spinners/PlayerHighlightedSpinner.h"
#include "player/User.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

TEST(WheelScreenTest, AWheelStopsOnWhatItPaysAndAKillCostsNothing) {
    Driver game({.Player = "veteran"});
    game.ReachLobby();
    game.Tap("freeBox/collect");
    game.ReachLobby();
    game.Tap("wheel/spin");
    game.Tap("lower/spin");
    game.Wait(0.5);
    game.Back(); // a wheel that turns is not left
    EXPECT_TRUE(game.See().Shows("Free"));
    game.WaitFor("Tap to continue", 20);
    game.ReachLobby();

    auto const gems = Quizora::User->ItemCount("hard_currency");
    game.Tap("wheel/buy");
    game.Tap("lower/buy");
    game.Wait(0.5);
    EXPECT_EQ(Quizora::User->ItemCount("golden_spin_ticket"), 0);
    auto const after = Quizora::User->ItemCount("hard_currency");
    EXPECT_GE(after, gems - 20);
    game.Kill();
    game.ReachLobby();
    EXPECT_EQ(Quizora::User->ItemCount("hard_currency"), after);
    auto const golden = Model::PlayerHighlightedSpinnerStore::Get(*HighlightedSpinnerStore::Get("golden"));
    EXPECT_EQ(golden.NumOfSpinsDuringTimer, 1);
}
