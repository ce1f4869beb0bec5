// The program that players open, with its own services and in real time. Nobody steps its frames, so whoever plays here
// does it from within.
#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

#include "app/Quizora.h"
#include "backend/GameRun.h"
#include "backend/LocalServer.h"
#include "backend/inventory/InventoryService.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/services/DataFolder.h"
#include "engine/services/MainThread.h"
#include "engine/services/Preferences.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"
#include "rewards/PlayerItemStore.h"
#include "services/authentication/QzoAuthService.h"
#include "support/Support.h"
#include "tests/tools/Workshop.h"
#include "tools/workshop/Sight.h"

#include <future>

namespace {

std::int64_t Coins() { return PlayerItemStore::GetQuantity(ItemStore::SOFT_CURRENCY); }

void CloseWindow() {
    // Takes the same way as a player closing the window: the quit event goes into SDL's queue and
    // is handled when the game reads it.
    SDL_Event end{.type = SDL_QUIT};
    SDL_PushEvent(&end);
}

// Looks at the screen in every frame, and closes the window when there is nothing left to do.
void EachFrame(std::function<bool(Sight const&)> const& isDone, double patience = 60) {
    // Looks once and posts itself again with less patience, so it goes on without blocking the
    // game. The function is copied into each post, but what it captured by reference must live
    // until PlayUntilClosed returns. When the patience of 60 real seconds is used up, the test
    // fails and the window closes, so it can't hang.
    MainThread::Post([=] {
        Sight const sight = Sight::Take();
        if (patience < 0) ADD_FAILURE() << "It takes too long\n" << sight.Description();
        isDone(sight) || patience < 0 ? CloseWindow() : EachFrame(isDone, patience - Time::RealDelta());
    });
}

void Tap(Sight const& sight, std::string_view what) {
    auto const* const target = sight.Find(what);
    // Does nothing while the target is absent or the screen is still moving, so callers can simply
    // try again in every frame.
    if (target && !sight.Settling) Input::Tap(target->Pixel);
}

class PlayTest : public testing::Test {
protected:
    // Points the proxies at a local port where no one listens, so a request to the outside fails
    // at once instead of reaching the network.
    PlayTest() {
        // Nothing answers there. The game's own services need no proxy.
        for (char const* const name : {"http_proxy", "ALL_PROXY"}) setenv(name, "http://127.0.0.1:9", 1);
        DataFolder::Set(folder.Path());
        Preferences::Reload();
    }
    // A new player who has the tutorial behind him.
    void GetToKnowTheGame() {
        EachFrame([](Sight const& sight) {
            Tap(sight, "guest");
            if (sight.Scene != "Game") return false;
            // Ends the lessons once the first match is open, then marks their achievements and one
            // played game, so the next start leads to the lobby.
            FTUEManager::Abort();
            for (auto const& step : FTUEStore::All())
                if (step->MarkComplete) PlayerAchievementStore::MarkComplete(step->Reference);
            PlayerStats::GetUserInstance()->SetGameCount(1);
            return true;
        });
        PlayUntilClosed();
    }
    std::int64_t CoinsOnServer(std::string const& player) {
        // Opens the services' own folder a second time, so it may be called only after the game
        // has closed and released it.
        LocalServer const services(folder / "services");
        return services.Get<InventoryService>().Record(player, "player_item:soft_currency")["quantity"].AsInteger();
    }

    TempFolder folder;
};

TEST_F(PlayTest, AGiftThatWasTakenJustBeforeTheWindowClosedIsThereLaterAndOnTheServer) {
    GetToKnowTheGame();

    std::string player;
    std::int64_t coins = 0;
    EachFrame([&](Sight const& sight) {
        // Compares with the balance of an earlier frame, so it must come before the update below.
        // If 100 was noted and the gift brings 20, this frame sees 120 > 100, notes 120 and closes
        // the window at once.
        bool const taken = !player.empty() && Coins() > coins;
        if (sight.Scene == "Lobby") coins = Coins(), player = AuthUserData::UserId();
        if (sight.IsLobbyAtRest()) Tap(sight, "freeBox/collect");
        return taken;
    });
    PlayUntilClosed();
    EXPECT_EQ(CoinsOnServer(player), coins);

    // Art that came from an address which is gone.
    std::filesystem::path const old = folder / "bundles/old";
    std::filesystem::create_directories(old);
    EachFrame([&](Sight const& sight) {
        if (sight.Scene != "Lobby") return false;
        // The second start must show the balance noted just before closing, neither without the
        // gift nor with it counted twice.
        EXPECT_EQ(Coins(), coins);
        return true;
    });
    PlayUntilClosed();
    EXPECT_FALSE(std::filesystem::exists(old));
}

TEST_F(PlayTest, WhoeverOpensItAgainAsItClosesGetsTheFolderAfterIt) {
    std::future<void> next;
    EachFrame([&](Sight const& sight) {
        if (sight.Scene != "Splash") return false;
        // Asks for the folder from another thread while the game still holds it, so the lock has
        // to wait there.
        next = std::async(std::launch::async, [&] { FolderLock const second(folder.Path()); });
        Engine::Quitting().Add(Quizora::Owner(), [&] {
            // Holds up the quitting for a second. If the second owner got the folder in that time,
            // both would be using it at once.
            EXPECT_EQ(next.wait_for(std::chrono::seconds(1)), std::future_status::timeout) << "the disk is slow";
        });
        return true;
    });
    PlayUntilClosed();
    EXPECT_NO_THROW(next.get());
}

TEST_F(PlayTest, WithoutAHomeFolderItPlaysInATemporaryOneOfThePlayersOwn) {
    Workshop computer;
    // The game is expected beside the test's own executable, wherever that was built.
    auto const game = std::filesystem::read_symlink("/proc/self/exe").replace_filename("game").string();
    auto const start = [&](std::string const& temporary) { // without a window it ends by itself
        return computer.Output("env", "XDG_DATA_HOME=/dev/null SDL_VIDEODRIVER=none TMPDIR=" + temporary + " " + game +
                                          " 2>&1");
    };
    auto const place = folder / ("Quizora-" + std::to_string(getuid()));

    std::filesystem::create_directories(folder / "letters/bundles");
    // A link already stands where the temporary folder would go. The game must refuse it and leave
    // the folder behind it untouched, including its bundles.
    std::filesystem::create_directory_symlink(folder / "letters", place);
    EXPECT_THAT(start(folder.Path()), testing::HasSubstr("no folder of yours"));
    EXPECT_TRUE(std::filesystem::exists(folder / "letters/bundles"));

    std::filesystem::remove(place);
    EXPECT_THAT(start(folder.Path()), testing::HasSubstr("can't draw"));
    // A folder of the player's own with wider permissions is accepted, but narrowed to 0700 so
    // that others can't look inside.
    std::filesystem::permissions(place, std::filesystem::perms(0755)); // as it once was
    EXPECT_THAT(start(folder.Path()), testing::HasSubstr("can't draw"));
    EXPECT_EQ(std::filesystem::status(place).permissions(), std::filesystem::perms(0700));

    if (!std::filesystem::exists("/sys/kernel")) return; // only the kernel keeps root from writing
    for (auto const& said : {start("/sys"), computer.Run("game", "--data /sys/quizora")})
        EXPECT_THAT(said, testing::HasSubstr("allow writing to its folder"));
}

}
