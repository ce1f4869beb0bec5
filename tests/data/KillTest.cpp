/*
 * Kills a playing process 25 times at varying moments and checks the file it leaves behind. The
 * child adds a price and a prize in one transaction per round and sends the confirmed row count
 * through a pipe. The parent waits for a first count, kills the child, reads the last count and
 * compares it with the file, which carries over to the next child.
 */
#include "data/local/Transaction.h"
#include "tests/data/PlayerDevice.h"

#include <csignal>
#include <random>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace Com::Tarv::Sqlite;

namespace {

// Pays and grants again and again, and says each time when a read has confirmed it.
[[noreturn]] void PlayUntilKilled(std::filesystem::path const& folder, int tell) {
    DataFolder::Set(folder);
    MigrationManager::AddMigrations(MigrationList::MigrationsDict());
    Database::Load();
    // Each round adds two rows, so 6 rows mean that play goes on with round 3.
    for (int round = Database::CountQuery("SELECT COUNT(*) FROM player_data;") / 2;; ++round) {
        Transaction purchase;
        for (auto const* half : {"price", "prize"})
            Database::NonQuery("INSERT INTO player_data (model, reference, json) VALUES (@0, @1, '{}');",
                               {half, round});
        purchase.Commit();
        if (round % 3 != 0) continue;
        int const confirmed = Database::CountQuery("SELECT COUNT(*) FROM player_data;");
        if (write(tell, &confirmed, sizeof confirmed) < 0) _exit(1);
    }
}

TEST(KillTest, WhatWasConfirmedIsThereAndNothingIsHalf) {
    TempFolder folder;
    std::mt19937 chance(4);
    int confirmed = 0;
    for (int kill = 0; kill < 25; ++kill) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        pid_t const game = fork();
        if (game == 0) PlayUntilKilled(folder.Path(), ends[1]);
        // The parent has to give up its writing end, or the reading loop below would never see the
        // pipe end.
        close(ends[1]);
        ASSERT_EQ(read(ends[0], &confirmed, sizeof confirmed), static_cast<ssize_t>(sizeof confirmed));
        std::this_thread::sleep_for(std::chrono::microseconds(chance() % 30'000));
        ::kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        while (read(ends[0], &confirmed, sizeof confirmed) > 0) {
        }
        close(ends[0]);

        Connection file(folder / "database.sqlite");
        // May be more than was confirmed, since only every third round reports.
        EXPECT_GE(file.Number({"SELECT COUNT(*) FROM player_data;"}), confirmed);
        EXPECT_EQ(file.Number({"SELECT COUNT(*) FROM player_data WHERE model = 'price';"}),
                  file.Number({"SELECT COUNT(*) FROM player_data WHERE model = 'prize';"}));
    }
    EXPECT_GT(confirmed, 50);
}

}
