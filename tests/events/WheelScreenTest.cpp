// The prize wheels as a player meets them, by taps.
#include "app/Quizora.h"
#include "engine/assets/Template.h"
#include "engine/objects/Scene.h"
#include "events/spinners/PlayerHighlightedSpinner.h"
#include "events/spinners/screens/HighlightedSpinnerWheelView.h"
#include "player/User.h"
#include "rewards/screens/topbar/TopBar.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

// Plays the prize wheels in a driven game: free and paid spins, landing on a given prize, and taps
// elsewhere while the wheel turns. The cases rest on one rule: a spin is settled in the player's
// account soon after the tap, and the turning wheel only shows it. So balances are read half a
// second into a spin, a kill must not change them, and the screen is expected to agree once the
// wheel has stopped.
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
    game.Wait(8);
    game.ReachLobby();

    auto const gems = Quizora::User->ItemCount("hard_currency");
    game.Tap("wheel/buy");
    game.Tap("lower/buy");
    game.Wait(0.5);
    EXPECT_EQ(Quizora::User->ItemCount("golden_spin_ticket"), 0);
    auto const after = Quizora::User->ItemCount("hard_currency");
    // A lower bound, not an equality, so a prize that itself adds gems passes too.
    EXPECT_GE(after, gems - 20);
    // Killed while the wheel still turns. The balance and the spin count below must both come back
    // from what was saved by then.
    game.Kill();
    game.ReachLobby();
    EXPECT_EQ(Quizora::User->ItemCount("hard_currency"), after);
    auto const golden = Model::PlayerHighlightedSpinnerStore::Get(*HighlightedSpinnerStore::Get("golden"));
    EXPECT_EQ(golden.NumOfSpinsDuringTimer, 1);
}

TEST(WheelScreenTest, TheArrowRestsOnThePrizeWhereverTheWheelWas) {
    Driver game({.Player = "veteran"});
    game.ReachLobby();
    auto const row = HighlightedSpinnerStore::Get("daily");
    auto const daily = Model::PlayerHighlightedSpinnerStore::Get(*row);
    auto& object = Template::Get("spinners/Wheel")->Instantiate(Scenes::FindObject("Lobby"));
    auto* const wheel = object.Get<HighlightedSpinnerWheelView>();
    wheel->Initialize(*daily.Rewards, row->Langs);
    int stops = 0;
    wheel->StoppedSpinningEvent.AddForGood([&] { ++stops; });
    for (int spin = 0; spin < 64; ++spin) {
        int const slicesFurther = 1 + spin / 8; // from each prize to each other one
        // Spins 0 to 7 move on by one slice, 8 to 15 by two and so on, so spin 9 picks 9 * 2 % 8 =
        // 2. The last eight step by 8 and ask for slice 0 every time.
        auto const& prize = daily.Rewards->Rewards[static_cast<std::size_t>(spin * slicesFurther % 8)].Rewards;
        wheel->LandOn(prize);
        // After spin n there have been n + 1 stops, so spin 0 waits for the first.
        game.WaitUntil([&] { return stops > spin; }, "the wheel to stop");
        float const turned = object.FindBelow("disc")->Transform().Rotation();
        int const top = wheel->IndexOfTopSliceAtWheelRotation(turned);
        // Rewards are compared, not indices, so two slices with equal rewards count as the same.
        ASSERT_EQ(daily.Rewards->Rewards[static_cast<std::size_t>(top)].Rewards, prize) << spin;
    }
}

TEST(WheelScreenTest, WhoTapsTheTopBarWhileAWheelTurnsStaysForThePrize) {
    Driver game({.Player = "veteran"});
    auto const coins = [] { return Quizora::User->ItemCount("soft_currency"); };
    bool won = false;
    for (int day = 0; day < 10 && !won; ++day) { // until it lands on coins
        game.MoveClock(std::chrono::hours(24));
        game.Restart();
        game.ReachLobby();
        game.Tap("freeBox/collect");
        game.ReachLobby();
        game.Tap("wheel/spin");
        // Read after the free box is collected and before the spin, so that only the wheel's prize
        // can raise it.
        auto const before = coins();
        game.Tap("lower/spin");
        game.Wait(0.6);
        won = coins() > before;
        game.Tap("coins/store");
        game.Tap("piggyBank/open");
        game.Wait(1);
        EXPECT_TRUE(game.See().Dialogs.empty()) << "it would open behind the wheel";
        game.Wait(5);
        EXPECT_FALSE(game.See().Find("NavigationBarCell")) << "he would be in the shop";
        EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), coins());
    }
    EXPECT_TRUE(won);
}
