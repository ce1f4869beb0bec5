// A guest's visit as the player meets it.
#include "events/guests/ExpertEventHelper.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "rewards/TransactionData.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

namespace {

struct GuestScreenTest : EventJourney {
    // The first visit after the workshop's first of March.
    void Start(std::map<std::string, std::string> settings = {}) {
        EventJourney::Start(std::move(settings));
        TransactionData data("test");
        Quizora::User->UnsafeGrant("xp", &data, LevelStore::XpRequired(14) - Quizora::User->TotalXp(), true);
        ComeBack(9 * 24h + 13h);
    }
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
    game->Wait(0.5);
    GoTo("Home");
    EXPECT_GT(Quizora::User->ItemCount("soft_currency"), coins);
    OpenVisit();
    game->Wait(1);
    game->WaitFor(TranslationStore::Format("expert_event.total_reward_collected", {1, 9}));
    game->Tap("header/back");
}

}
