// A limited-time room by taps.
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "tests/lobby/LobbyFixture.h"

using namespace std::chrono_literals;

class RoomScreenTest : public LobbyFixture {
protected:
    // Adds finished matches straight to the stored criteria, so the room's conditions move on
    // without a match being played.
    static void CountMatches(int count) {
        Model::PlayerDynamicCriteriaStore::Instance().AddProgress(Model::DynamicCriteria::FulfillmentType::FinishGame,
                                                                  count);
    }
    // Three counted matches meet the opening condition, but the celebration shows only once the
    // lobby is entered anew, hence Return before the wait. ReachLobby then clears the way for the
    // test's own taps.
    void OpenRoom() {
        CountMatches(3);
        Return();
        Until("StageUnlock");
        Look("room-opens");
        game->ReachLobby();
    }
};

TEST_F(RoomScreenTest, ARoomOpensLiesBetweenTheStagesAndShuts) {
    Start("veteran", {}, "hi");
    OpenRoom();
    Look("home-room");
    game->Tap("play");
    game->Tap("carousel/next");
    Await("LockedStageView");
    Look("room");
    game->Tap("page/next");
    Await("StageMasteryView");
    game->Tap("carousel/previous");
    Await("LockedStageView");
    game->Back();
    game->WaitUntil([&] { return game->See().IsLobbyAtRest(); }, "home");

    game->Tap("roomBanner/button");
    // The day of the room runs out while its page is still on the screen. The tap on play must
    // therefore end in a dialog, and the banner must be gone afterwards.
    game->MoveClock(25h);
    game->Tap("page/play");
    Await("ConfirmationModal");
    game->ReachLobby();
    EXPECT_FALSE(game->See().Find("roomBanner/button"));
}

TEST_F(RoomScreenTest, ThePassKeepsTheRoomOpenForAMatchOnTheNextDay) {
    Start("veteran", {}, "ru");
    OpenRoom();
    // Three matches opened the room; four more bring up the offer of the pass.
    CountMatches(4);
    PlayerItemStore::SetQuantity("hard_currency", 100);
    Return();
    Until("LockedStagePremiumPurchaseModal");
    Look("room-pass");
    EarnRatingPrompt();
    game->Tap("buy");
    game->PlayOnUntil([](Sight const&) { return Owned("carnival_pass") > 0; }, "the pass");
    Until("RatingPromptModal");
    game->ReachLobby();
    // The pass costs 80 of the 100 gems set above, and it is charged once.
    EXPECT_EQ(Owned("hard_currency"), 20);

    // 25 hours are past the plain day but within the three days of the pass, so the banner has to
    // come back.
    game->MoveClock(25h);
    game->WaitUntil([&] { return game->See().Find("roomBanner/button"); }, "the room's banner");
    game->Tap("play");
    game->Wait(2);
    game->Tap("page/room/button");
    game->Tap("page/play");
    Until("Results");
    game->ReachLobby();
    EXPECT_GE(Model::PlayerLockedStageStore::Instance().All().front().RewardTrack.ProgressMade, 70u);
    game->Tap("roomBanner/button");
    Look("room-progress");
}
