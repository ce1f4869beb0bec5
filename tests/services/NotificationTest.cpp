// What the game says while it is out of sight, and the push messages it can be sent.
#include "backend/LocalServer.h"
#include "backend/analytics/IngestionService.h"
#include "backend/push/PushService.h"
#include "core/time/DeviceClock.h"
#include "core/time/QzoSystemTime.h"
#include "data/LoadedGame.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/languages/LanguageUpdater.h"
#include "services/notifications/DebugNotificationCreator.h"
#include "services/notifications/LocalNotificationManager.h"
#include "services/notifications/NativeNotifications.h"
#include "services/notifications/PlayerNotificationVariantTracker.h"
#include "services/notifications/QzoPushNotificationService.h"
#include "services/notifications/push/PushMessaging.h"
#include "tools/workshop/Driver.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

using Notice = NativeNotifications::Notice;

std::vector<Notice> Scheduled() { return NativeNotifications::Instance().Scheduled(); }

std::vector<std::string> Groups() {
    std::vector<std::string> groups;
    for (Notice const& notice : Scheduled()) groups.push_back(notice.GroupId);
    return groups;
}

// Returns the first notice of the group. When there is none the test is marked as failed but runs
// on with a default Notice, so the caller's later checks still execute.
Notice NoticeOf(std::string const& group) {
    for (Notice const& notice : Scheduled())
        if (notice.GroupId == group) return notice;
    ADD_FAILURE() << "Nothing is planned for " << group;
    return {};
}

TEST(NotificationTest, ABoxThatIsReadySaysSoWhileTheGameIsMinimised) {
    Driver game({.Player = "third-day"});
    auto const cells = GiftBoxCellStore::All();
    auto const waiting = std::ranges::find_if(
        cells, [](auto const& cell) { return cell->HasBox() && !cell->HasStarted && !cell->IsReadyToCollect(); });
    // ASSERT rather than EXPECT, because the next step dereferences the iterator and must not run
    // on end().
    ASSERT_NE(waiting, cells.end());
    (*waiting)->StartOpen();

    // The pause is what makes the plan, so the box has to be started before it for its completion
    // time to be included.
    game.SetPaused(true);
    Notice const ready = NoticeOf("gift_ready");
    EXPECT_EQ(ready.Id, 600003);
    EXPECT_LT(ready.Time - ((*waiting)->CompleteTime), 1s);
    game.MoveClock(16min);
    game.Wait(0.5);
    EXPECT_THAT(game.Notices(), ElementsAre("Bronze box: ready to open"));

    // Coming back empties the plan. The box's notice shown earlier stays in the list of what was
    // said, so ten days later the count is still 1 and not 0.
    game.SetPaused(false);
    EXPECT_THAT(Scheduled(), IsEmpty());
    game.MoveClock(240h);
    game.Wait(0.5);
    EXPECT_EQ(game.Notices().size(), 1) << "a player who is there is told nothing";
}

TEST(NotificationTest, OfWhatFellDueWhileTheComputerSleptOnlyTheNewestIsSaid) {
    Driver game({.Player = "third-day"});
    game.SetPaused(true);
    auto const planned = Scheduled();
    // At least three are needed, so that there are two or more older notices to be swallowed.
    ASSERT_GT(planned.size(), 2);
    // Jumps past the whole plan in one step. With notices due in 1, 5 and 24 hours the clock moves
    // 25 hours, all three are overdue at once, and only the last may be shown. This relies on the
    // plan being listed with the latest notice at its back.
    game.MoveClock(planned.back().Time - DeviceClock::UtcNow() + 1h);
    game.Wait(0.5);
    EXPECT_THAT(game.Notices(), ElementsAre(planned.back().Message));
}

TEST(NotificationTest, WhoeverSwitchesThemOffHearsNothing) {
    Driver game({.Player = "third-day"});
    game.Tap("settings");
    game.Tap("Reminders");
    game.SetPaused(true);
    EXPECT_THAT(Scheduled(), IsEmpty());
    game.SetPaused(false);
    // After the return the test waits until the server time is known, so that the second tap and
    // the pause after it do not run without it.
    game.WaitUntil(QzoSystemTime::HasServerTime, "the time");
    game.Tap("Reminders");
    game.SetPaused(true);
    // The counterpart to the empty plan above: it proves that this player does have something to
    // plan once the switch is on again.
    EXPECT_THAT(Groups(), Contains("player_inactive_1"));
}

TEST(NotificationTest, EventsAndLeaguesCallAPlayerWhoStaysAway) {
    Driver game({.Player = "veteran"});
    game.SetPaused(true);
    EXPECT_THAT(Groups(), Contains("league_ending_"));
    EXPECT_THAT(Groups(), Contains("event_ending_"));
    EXPECT_THAT(NoticeOf("player_inactive_1").Message, HasSubstr("calendar gift"));
    EXPECT_THAT(Groups(), Not(Contains("event_starting"))) << "the next event is a week away";

    // The next one is announced in the same words by every pause, and the one after it in others.
    std::vector<std::string> said;
    // The steps add up to 96, 120 and 264 hours after the first pause. With the next event about
    // 168 hours away, it is still 72 and then 48 hours ahead in the first two rounds, which must
    // use the same wording. In the third it has begun, and the notice is about its successor.
    // Restarting each time means that the choice of wording has to come from stored data.
    for (TimeSpan const time : {96h, 24h, 144h}) {
        game.MoveClock(time);
        game.Restart();
        game.ReachLobby();
        game.SetPaused(true);
        said.push_back(NoticeOf("event_starting").TranslationKey);
    }
    EXPECT_EQ(said[0], "local_notification.event_starting.variant_1");
    EXPECT_EQ(said[1], said[0]);
    EXPECT_EQ(said[2], "local_notification.event_starting.variant_2");
}

TEST(NotificationTest, OneThatFailsOrComesLateDisturbsNoOther) {
    using namespace Com::Tarv::LocalNotifications;
    // Throws in the middle of planning. It is registered ahead of the working creator, so the
    // second one gets its turn only if the manager catches the exception.
    struct Broken : ILocalNotificationCreator {
        void Create(INotificationScheduler&) override { throw std::runtime_error("A text is missing"); }
    };
    Driver game({.Player = "third-day"});
    auto& manager = LocalNotificationManager::Instance();
    // Replaces the creators that the game itself set up, which is why exactly one notice can be
    // expected further down.
    manager.Initialize({{1, std::make_shared<Broken>()}, {2, std::make_shared<DebugNotificationCreator>()}}, 1,
                       [] { return true; });
    DebugNotificationCreator::Message = "Hello";
    DebugNotificationCreator::TimeScheduled = QzoSystemTime::Now() + 1s;
    // Announced before the pause, since the complaint is raised while the pause makes the plan.
    Complaints::Expect("A text is missing");
    game.SetPaused(true);
    // The creator asked for a moment 1 second ahead, yet the notice is planned about 29 seconds
    // ahead: one that is due too soon is pushed back, not dropped.
    EXPECT_NEAR(TotalSeconds(NoticeOf("debug").Time - DeviceClock::UtcNow()), 29, 1) << "nobody is called back at once";
    manager.UpdateScheduledNotifications(true);
    EXPECT_EQ(Scheduled().size(), 1) << "a second pause says nothing twice";
    // The requested moment is now 9 seconds in the past, while the pushed back one would still be
    // ahead. The empty plan therefore shows that each update asks the creators anew and judges by
    // the time they requested.
    game.MoveClock(10s);
    manager.UpdateScheduledNotifications(true);
    EXPECT_THAT(Scheduled(), IsEmpty()) << "its moment has passed";
    // The field is static and outlives this test, so it is cleared for those that follow.
    DebugNotificationCreator::TimeScheduled = {};
}

TEST(NotificationTest, WordingsTakeTurnsFromEventToEvent) {
    using namespace Model::PlayerNotificationVariantTracker;
    LoadedGame game;
    Model::NotificationWithVariants const notice{"party", "party", 2};
    DateTime const first = game.now + 24h;
    // Each call both picks the wording and records the start it was picked for, so the order of
    // the calls below matters.
    auto const next = [&](DateTime start) { return GetVariantKeyAndRecordScheduled(notice, start, 0); };
    EXPECT_EQ(GetVariantKey(notice), "party.variant_1");
    EXPECT_EQ(next(first), "party.variant_1");
    // A start that differs by a fraction of a second, or lies before the recorded one, does not
    // count as a new event and keeps its wording.
    EXPECT_EQ(next(first + 400ms), "party.variant_1");
    EXPECT_EQ(next(first - 1h), "party.variant_1");
    EXPECT_EQ(next(first + 48h), "party.variant_2");
    game.Restart();
    // The same start after a restart repeats variant_2, so the record was saved. Had it been lost,
    // the answer would be variant_1.
    EXPECT_EQ(next(first + 48h), "party.variant_2");
    EXPECT_EQ(next(first + 96h), "party.variant_1");
    // Six calls but three usages: only the starts at first, first + 48h and first + 96h moved the
    // rotation on. The time listed is that of the last one, 120 hours after game.now.
    EXPECT_THAT(DebugGetListOfAllNotificationUsages(),
                ElementsAre("party: NumUsages: 3, ScheduleTime: 2027-03-06T12:00:00.000Z"));
    DebugReset();
    EXPECT_EQ(next(first), "party.variant_1");
}

// Push messages.

struct TestPush : PushMessaging {
    // Takes the place of the real messaging for as long as the object lives. The tests declare it
    // before the Driver, so it is there when the game starts and is still there when the game is
    // torn down.
    TestPush() { Replace(this); }
    ~TestPush() override { Replace(nullptr); }
    void FetchToken(std::function<void(std::optional<std::string> const&)> fetched) override {
        // The answer comes on another thread, as a caller must be ready for, but join makes it
        // arrive before FetchToken returns. A callback that waits for the calling thread would
        // never finish.
        std::thread([=, this] { fetched(Token); }).join();
    }
    std::optional<LaunchMessage> LaunchedBy() const override { return Message; }

    std::optional<std::string> Token = "t1";
    std::optional<LaunchMessage> Message;
};

std::vector<std::string> Topics(Driver& game) {
    std::vector<std::string> topics;
    for (auto const& [token, wanted] : game.Services().Get<PushService>().Subscriptions())
        topics.push_back(token + " " + wanted.Topic);
    return topics;
}

TEST(PushTest, ThePlayerGetsTheMessagesInHisLanguage) {
    TestPush push;
    Driver game({.Player = "third-day"});
    EXPECT_THAT(Topics(game), ElementsAre("t1 global"));
    LanguageUpdater::SetLanguage("de");
    game.Wait(1);
    // The match is exact, so the subscription to the former language has to be gone as well.
    EXPECT_THAT(Topics(game), ElementsAre("t1 global_de"));
    Complaints::Expect("unsupported lang xx");
    QzoPushNotificationService::Instance().SubscribeToTopic("xx");
    game.Wait(1);
    EXPECT_THAT(Topics(game), ElementsAre("t1 global_de"));
}

TEST(PushTest, WithoutAPermissionOrATokenTheSubscriptionFailsAtOnce) {
    TestPush push;
    push.Token.reset();
    Driver game;
    Com::Tarv::Push::Push library(std::make_unique<ServiceConfig>("/push"), {});
    std::vector<bool> heard;
    auto const subscribe = [&] {
        // Every answer is appended, so the lists below also show that each call is answered
        // exactly once.
        library.SubscribeToTopics(true, {"global"}, [&](bool success) { heard.push_back(success); });
        game.Wait(0.2);
    };
    subscribe();
    EXPECT_THAT(heard, ElementsAre(false));
    // From here the permission is no longer what is missing; the token still is, so the second
    // answer is false too.
    library.RequestPermission();
    subscribe();
    EXPECT_THAT(heard, ElementsAre(false, false));
    game.Tap("guest");
    game.WaitFor("Game");
    push.Token = "t2";
    subscribe();
    EXPECT_THAT(heard, ElementsAre(false, false, true));
}

TEST(PushTest, AMessageThatOpensTheGameIsReportedOnce) {
    TestPush push;
    Driver game({.Player = "third-day"});
    auto const reported = [&] {
        std::vector<std::string> ids;
        for (Json const& event : game.Services().Get<IngestionService>().Events("push", "notification_interacted"))
            ids.push_back(event["event_info"]["data"]["message_id"].AsText());
        return ids;
    };
    auto const openBy = [&](std::string const& origin, std::string const& uid) {
        push.Message = {origin, uid};
        game.SetPaused(true);
        game.SetPaused(false);
    };
    Complaints::Expect("Trying to send an invalid event type"); // the service knows no protobuf events yet
    openBy("somebody", "m1");
    openBy("tarv", "m2");
    openBy("tarv", "m2");
    openBy("tarv", "m3");
    // m3 is opened last. Had m1 from a foreign origin or the second m2 been reported, it would
    // stand before m3 and the exact list would not match.
    game.WaitUntil([&] { return reported().size() >= 2; }, "the reports", 120);
    EXPECT_THAT(reported(), ElementsAre("m2", "m3"));
}

}
