// A themed room by taps: from its page to its stage, through a match, and up the mountain.
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/stages/records/Stage.h"
#include "match/versus/PvpData.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

// Points earned in a match wait in a wallet as unapplied progress until the room's page is opened
// and the climb applies them. The tests follow them along that way, and read the stored progress
// as well as the screen. OpenRoom needs an active room, since Room() gives null without one.
class ThemedRoomScreenTest : public EventJourney {
protected:
    ThemedRoomScreenTest() {
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran"});
        ComeBack(8 * 24h + 5h);
    }
    static std::shared_ptr<LiveCollectionEvent> Room() {
        for (auto const& event : EventService::GetActiveCollectionEvents())
            if (event->Type() == LiveCollectionEvent::Types::ThemedRoom) return event;
        return nullptr;
    }
    void OpenRoom() {
        GoTo("Events");
        game->Tap(Room()->Name());
        game->Wait(1);
    }
    // The page shows its back button only when it has nothing left to play out, so the button also
    // serves as the sign that a climb is over.
    bool MayLeave() { return game->See().Find("header/back") != nullptr; }
};

TEST_F(ThemedRoomScreenTest, AMatchAtADearerBetEarnsPointsThatClimbTheMountain) {
    OpenRoom();
    game->Tap("OK");
    game->WaitUntil([&] { return MayLeave(); }, "an empty wallet to let the player go", 10);
    game->Tap("body/go");
    game->Tap("roomBets/more");
    game->Tap("lower/play");
    game->PlayOnUntil([](Sight const& sight) { return sight.Scene == "Results"; }, "the results");
    // Read before the room is opened again, because the climb moves these points from unapplied to
    // applied progress.
    int const earned = Room()->Progress()->UnAppliedProgress();
    EXPECT_GT(earned, 20);
    game->ReachLobby();

    // Taken after the match is settled, so that its own rewards do not count towards the 200 coins
    // of the climb.
    auto const coins = Quizora::User->ItemCount("soft_currency");
    OpenRoom();
    Picture("room-climb");
    TapOnUntil("header/back");
    EXPECT_EQ(Room()->Progress()->AppliedProgress, earned);
    EXPECT_GE(Quizora::User->ItemCount("soft_currency"), coins + 200) << "the first prize";
}

TEST_F(ThemedRoomScreenTest, TheSummitLeadsToTheNextRoundAndLeavingHalfWayLosesNothing) {
    // The first round takes 450 points, and the 30 beyond it must turn up as applied progress in
    // the next one.
    Room()->GrantPoints(450 + 30);
    OpenRoom();
    game->Tap("OK");
    game->Wait(1.5);
    // The game is stopped while the climb is on the screen. The new round and the hat must already
    // be stored by then, and not wait for the end of the animation.
    game->Restart();
    game->ReachLobby();
    EXPECT_EQ(Room()->Progress()->CurrentTierLoop, 1);
    EXPECT_EQ(Quizora::User->ItemCount("hat_winter"), 1);

    OpenRoom();
    TapOnUntil("header/back");
    EXPECT_EQ(Room()->Progress()->AppliedProgress, 30);
    Picture("room-next-round");
    // Together with the 30 already applied, this is enough to finish the second round with some
    // points left over.
    Room()->GrantPoints(600);
    OpenRoom();
    TapOnUntil("CollectionEventCompletedModal");
    game->Tap("OK");
    TapOnUntil("header/back");
    EXPECT_EQ(Room()->Progress()->CurrentTierLoop, 2);
    EXPECT_GT(Room()->Progress()->AppliedProgress, 0) << "what was left went on into the last round";
    // Gives the counter in the top bar time to arrive at the stored amount.
    game->Wait(3);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), Quizora::User->ItemCount("soft_currency"));
}

TEST_F(ThemedRoomScreenTest, AReturnLeavesTheWinRateOfTheRoomAlone) {
    std::string const stage = Room()->AffectedStages().front().Stage()->Reference;
    // One eighth has an exact value as a float, so the plain comparison below is sound.
    Model::PvpData::SetStageWinRate(stage, 0.125f, Quizora::User->Level);
    game->SetPaused(true);
    game->Wait(3);
    game->SetPaused(false);
    game->Wait(5);
    ASSERT_TRUE(Room());
    EXPECT_EQ(Model::PvpData::GetStageWinRate(stage), 0.125f);
}
