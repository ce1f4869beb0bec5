// A guest's visit as the player meets it.
#include "events/guests/ExpertEventHelper.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "rewards/TransactionData.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/authentication/AuthUserData.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

namespace {

struct GuestScreenTest : EventJourney {
    // The first visit after the workshop's first of March.
    void Start(std::map<std::string, std::string> settings = {{"ab_test.expert_event_leaderboard", "0"}}) {
        EventJourney::Start(std::move(settings));
        TransactionData data("test");
        // Grants just what is missing to level 14, whatever the player has: with 300 of 1000
        // points it would grant 700. It happens before the days pass, so the player has the level
        // when the visit begins.
        Quizora::User->UnsafeGrant("xp", &data, LevelStore::XpRequired(14) - Quizora::User->TotalXp(), true);
        ComeBack(9 * 24h + 13h);
    }
    // Throws when no visit is running. A test that outlasts the visit must keep its Reference and
    // look the event up by that.
    static std::shared_ptr<LiveCollectionEvent> Visit() {
        return EventService::GetAllActiveCampaignCollectionEventsOfType(LiveCollectionEvent::Types::Expert).at(0);
    }
    void OpenVisit() {
        GoTo("Events");
        game->Tap(Visit()->Name());
    }
};

TEST_F(GuestScreenTest, PointsFillTheBarUntilTheGuestArrives) {
    Start();
    auto const guest = ExpertEventHelper::GetExpert(*Visit());
    GoTo("Experts");
    game->Tap("Section/go");
    game->WaitFor(guest->Bio());

    // The highest reward of bucket 0 marks the end of the bar. Five points more check that the
    // guest also arrives when the bar is overfilled.
    int const length = ExpertEventHelper::GetMaxRewardForBucket(*Visit(), 0)->BasePoints;
    game->Tap("header/back");
    EventService::GrantCollectionPoints(*Quizora::User, *Visit(), length + 5);
    OpenVisit();
    TapOnUntil("ExpertUpgradeView");
    Picture("guest-arrives");
    EXPECT_TRUE(PlayerExpertStore::IsExpertOwned(guest->Reference));
    game->ReachLobby();
    OpenVisit();
    Picture("guest-arrived");
    game->Tap("expert/open");
    game->WaitFor("ExpertModal");
}

// The rewards are the player's before anything moves.
TEST_F(GuestScreenTest, WhoLeavesMidwayFindsThePageInOrder) {
    Start();
    auto const coins = Quizora::User->ItemCount("soft_currency");
    EventService::GrantCollectionPoints(*Quizora::User, *Visit(), 60);
    OpenVisit();
    // Half a second is enough for the page to start moving but leaves it midway. The coins must be
    // there all the same, and the second look must show the final state.
    game->Wait(0.5);
    GoTo("Home");
    EXPECT_GT(Quizora::User->ItemCount("soft_currency"), coins);
    OpenVisit();
    game->Wait(1);
    game->WaitFor(TranslationStore::Format("expert_event.total_reward_collected", {1, 9}));
    game->Tap("header/back");
}

TEST_F(GuestScreenTest, TheRankingPaysTheFinalPlaceOnceByMail) {
    using namespace ExpertEventLeaderboardService;
    // The empty settings drop the default that switches the ranking off.
    Start({});
    auto const visit = Visit()->Reference();
    // An unknown rank reads as 0, which is neither 50 nor 1, so the waits below go on until an
    // answer is there.
    auto const rank = [&] { return GetLastKnownRank(visit).value_or(0); };
    OpenVisit();
    game->WaitUntil([&] { return rank() == 50; }, "the last place, without points");
    EXPECT_EQ(GetMostRecentLeaderboardData(visit)->Entries.size(), 50u);
    EventService::GrantCollectionPoints(*Quizora::User, *Visit(), 5000);
    game->WaitUntil([&] { return rank() == 1; }, "the first place");
    EXPECT_EQ(GetMostRecentLeaderboardData(visit)->Entries.front().UserName, AuthUserData::UserName());
    Picture("guest-ranking");

    // Counts the letters about this visit alone, so other mail can't disturb the number.
    auto const letters = [&] {
        return ListExtensions::CountWhere(MailboxMessageStore::All(), [&](auto const& message) {
            return message->MessageType == Model::MailboxMessage::EXPERT_EVENT_LEADERBOARD &&
                   message->SourceName == visit;
        });
    };
    ComeBack(4 * 24h);
    game->WaitUntil([&] { return letters() == 3; }, "the mail");
    // Coming back, checking for the rollover and late points are each a chance to pay again. Two
    // rounds must leave the three letters as they are.
    for (int again = 0; again < 2; ++again) {
        ComeBack(2h);
        CheckForLeaderboardRolloverAndDispatchRewardIfNecessary();
        // The match that was still running when the event ended.
        EventService::GrantCollectionPoints(*Quizora::User, *EventService::GetCollectionEvent(visit), 10);
        game->Wait(2);
        EXPECT_EQ(letters(), 3);
    }
    GoTo("Home");
    game->Tap("mailbox/button");
    Picture("guest-mail");
    auto const gems = Gems();
    game->Tap("RankingEntry/letter/open");
    TapOnUntil("MailboxView");
    game->Wait(1);
    // Opening a letter takes its prize but keeps the letter in the store, so the count stays at
    // three.
    EXPECT_EQ(letters(), 3);
    EXPECT_GE(Gems(), gems);
}

}
