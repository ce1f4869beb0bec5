// The whole game on a disk that takes no more.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/Database.h"
#include "engine/services/CrashReporter.h"
#include "lobby/experts/ExpertUnlockAnimationData.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "match/questions/QuestionStore.h"
#include "player/User.h"
#include "tools/workshop/Driver.h"
#include "ui/dialogs/ConfirmationModalData.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>

using namespace std::chrono_literals;

namespace {

// While it lives, no file of this process grows beyond that size.
class FullDisk {
public:
    // RLIMIT_FSIZE limits the size of each file, not their sum: 200 kilobytes become 204800 bytes.
    // The hard limit stays as it was, because an unprivileged process could not raise it again
    // afterwards.
    explicit FullDisk(rlim_t kilobytes) {
        getrlimit(RLIMIT_FSIZE, &before);
        rlimit const limit{kilobytes * 1024, before.rlim_max};
        // By default SIGXFSZ ends the process when a write goes over the limit. Once it is
        // ignored, the write fails with an error, which the game can then handle.
        std::signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }

private:
    rlimit before{};
};

TEST(FullDiskTest, AFirstStartSaysSoAndTheNextOneWithRoomIsLikeAnyOther) {
    Complaints::Expect("disk I/O error");
    // Held in an optional so that the test can end the shortage midway with reset(). It must exist
    // before the Driver, whose very first writes are meant to meet the limit.
    std::optional<FullDisk> full(200);
    Driver game;
    game.WaitFor("Can’t save");

    full.reset();
    game.Restart();
    game.Tap("guest");
    game.PlayOnUntil([&](Sight const&) { return game.CanAnswer(); }, "the first question");
    EXPECT_EQ(Quizora::User->ItemCount("hard_currency"), 25);
}

TEST(FullDiskTest, TheWarningWaitsForOtherMessagesOutlivesItsSceneAndIsReadOnce) {
    Complaints::Expect("readonly database");
    // Without first steps and membership, whose reminders would greet the player first.
    Driver game({.Player = "third-day", .Settings = {{"ab_test.early_engagement_event", "0"}, {"ab_test.vip", "0"}}});
    game.ReachLobby();
    bool answered = false;
    // This question is open before the first write fails, so the warning has to queue behind it,
    // and the question's own answer must still arrive.
    EventManager::Trigger(EventKeys::ShowConfirmationModal, {.Title = "A question", .OnOk = [&] { answered = true; }});
    // With query_only SQLite refuses every change on this connection but still reads, so the
    // running game meets failing writes at a moment the test chooses.
    Com::Tarv::Sqlite::Database::NonQuery("PRAGMA query_only = 1;");
    auto const earn = [&] {
        TransactionData data("debug_grant");
        Quizora::User->UnsafeGrant("hard_currency", &data, 500, true);
        game.Wait(1);
    };
    earn();
    game.Tap("ok");
    game.WaitFor("Can’t save");
    EXPECT_TRUE(answered);

    // The scene changes while the warning is still unread, so it has to appear again in the new
    // lobby. Only the tap on "ok" counts as reading it, and the next failed grant then shows
    // nothing.
    Quizora::Instance().TransitionToScene("Lobby", TransitionScene::Loader);
    game.Wait(2);
    game.WaitFor("Can’t save");
    game.Tap("ok");
    earn();
    EXPECT_FALSE(game.See().Shows("Can’t save"));
}

struct Counter : Referable {
    Counter() {
        // The listener is registered with this object as its owner and captures it, since it
        // counts into its field.
        CrashReporter::Reports().Add(*this, [this](CrashReport const&) { ++count; });
    }
    int count = 0;
};

// A themed stage opens, whose questions have no room any more.
TEST(FullDiskTest, OneThatFillsUpLaterIsNotAskedAgainAndAgainAndWhatItTakesBackSpoilsNoReveal) {
    Complaints::Expect("readonly database");
    Driver game({.Player = "veteran"});
    game.MoveClock(24h * 9);
    game.Restart();
    game.ReachLobby();
    game.WaitUntil([] { return QuestionStore::IsPackReady("snowflake_summit"); }, "the stage's questions");
    // The questions are deleted before query_only is set, because the deletion is itself a write.
    // Afterwards the game lacks the pack and can't store it again.
    Com::Tarv::Sqlite::Database::NonQuery("DELETE FROM question_packs WHERE reference = 'snowflake_summit';");
    Com::Tarv::Sqlite::Database::NonQuery("PRAGMA query_only = 1;");
    Counter const reports;
    TransactionData data("debug_grant");
    Quizora::User->UnsafeGrant("hard_currency", &data, 500, true);
    game.Wait(10);
    // Some reports prove that the failure was noticed. Fewer than 200 in ten seconds, so under 20
    // a second on average, prove that the game doesn't retry without pause.
    EXPECT_GT(reports.count, 0);
    EXPECT_LT(reports.count, 200);

    bool closed = false;
    // Picks an expert the player doesn't own, the state that remains when a new expert could not
    // be saved. The reveal must still call its closing callback, or whatever waits for it would
    // hang.
    auto const stranger = ExpertStore::Find(
        [](Model::Expert const& expert) { return !PlayerExpertStore::IsExpertOwned(expert.Reference); });
    EventManager::Trigger(EventKeys::ShowExpertUnlockAnimation,
                          {PlayerExpertStore::Get(stranger->Reference), [&] { closed = true; }});
    game.Wait(1);
    EXPECT_TRUE(closed);
}

}
