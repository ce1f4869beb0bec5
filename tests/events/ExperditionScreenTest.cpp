// An expedition by taps.
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "events/EventService.h"
#include "events/experditions/ExperditionLogicInstance.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "rewards/PlayerItemStore.h"
#include "tests/lobby/LobbyFixture.h"

using namespace std::chrono_literals;

namespace {

// Sends experts on a mission by taps and checks in the stores what came of it: tickets are the
// event's Progress, and whoever is away is counted by IsOnMission. ChooseExperts leads to the
// dialog where the team is chosen but not yet sent, and from there the tests send, hurry and
// claim, or let the time run out. Open is the way back in after a kill. What is compared after it
// must have been stored at the tap, not when a dialog closed.
class ExperditionScreenTest : public LobbyFixture {
protected:
    static std::shared_ptr<LiveCollectionEvent> Event() {
        return EventService::GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types::Experdition)
            .at(0);
    }
    static int Tickets() { return Event()->Progress()->Progress; }
    static std::ptrdiff_t Away() {
        return std::ranges::count_if(PlayerExpertStore::All(),
                                     [](auto const& expert) { return expert->IsOnMission(); });
    }
    void Open() {
        game->ReachLobby();
        EventManager::Trigger(EventKeys::GoToPanel, "Events");
        game->Tap(Event()->Name());
        // Either button proves that the missions are laid out, so a button missing after this is
        // really absent and not just late.
        game->WaitUntil([this] { return game->See().Find("content/send") || game->See().Find("content/get"); },
                        "the missions");
    }
    // For the first mission of the event's first day.
    void ChooseExperts() {
        Start("veteran");
        game->MoveClock(31 * 24h);
        game->Restart();
        game->ReachLobby();
        // Granted only once the lobby is reached, because Event() throws while no expedition is
        // active.
        Event()->GrantPoints(40);
        Open();
        game->Tap("content/send");
        game->Tap("Choose for me");
        game->Wait(0.5);
    }
};

}

TEST_F(ExperditionScreenTest, WhatWasSentHurriedAndClaimedHoldsAfterAKill) {
    ChooseExperts();

    // Sent once, however often the button is tapped.
    int const before = Tickets();
    Sight const dialog = game->See();
    auto const start = dialog.Find("content/start");
    ASSERT_TRUE(start);
    // Both taps go to the place found beforehand. Looking the button up again could fail, since
    // the first tap may already have closed the dialog.
    game->Tap(*start);
    game->Tap(*start);
    game->Wait(1);
    // The price is measured instead of assumed, so the check after the kill holds whatever the
    // mission costs.
    int const paid = before - Tickets();
    auto const away = Away();
    EXPECT_GT(paid, 0);
    EXPECT_GT(away, 0);
    game->Kill();
    Open();
    EXPECT_EQ(Tickets(), before - paid);
    EXPECT_EQ(Away(), away);

    // Hurried for what the dialog said, though the player thought it over.
    PlayerItemStore::SetQuantity("hard_currency", 500);
    game->Tap("content/about");
    game->Wait(1);
    // A second instance for the same event and player, used to learn the price before the button
    // is tapped.
    auto const trek = ExperditionLogicInstance::CreateLogicInstanceForExperditionEvent(Event(), *Quizora::User);
    auto const missions = trek->GetMissions();
    auto const running =
        std::ranges::find(missions, ExperditionMissionViewData::States::InProgress, &ExperditionMissionViewData::State);
    // Stops here if no mission is under way, since the next line reads through the iterator.
    ASSERT_NE(running, missions.end());
    int const price = trek->HardCurrencyCostToSpeedUpMission(running->PlayerMissionReference);
    game->Tap("hurry");
    game->WaitUntil([this] { return game->See().Find("content/claim"); }, "the claim");
    EXPECT_EQ(Owned("hard_currency"), 500 - price);
    EXPECT_EQ(Away(), 0);

    // The prize is there before its dialog is closed, and only once.
    auto const count = missions.size();
    game->Tap("content/claim");
    // The kill comes half a second after the tap, before anyone has closed the prize dialog.
    game->Wait(0.5);
    game->Kill();
    Open();
    EXPECT_FALSE(game->See().Find("content/claim"));
    auto const again = ExperditionLogicInstance::CreateLogicInstanceForExperditionEvent(Event(), *Quizora::User);
    // The claimed mission still counted in the earlier list, so one fewer means that it is gone
    // for good.
    EXPECT_EQ(again->GetMissions().size(), count - 1);
}

TEST_F(ExperditionScreenTest, WhoChoosesForTooLongHearsSoAndKeepsHisTickets) {
    ChooseExperts();
    int const before = Tickets();
    auto const event = Event();
    // Moves to half an hour before the end, while the dialog stays open with its team: with five
    // days left, the clock jumps four days and 23.5 hours.
    game->MoveClock(event->EndTime() - QzoSystemTime::Now() - 30min);
    game->Wait(2);
    game->Tap("content/start");
    game->WaitFor("Too late to set out");
    // The refusal comes before anything is paid, so the tickets are untouched and no expert is
    // marked as away.
    EXPECT_EQ(event->Progress()->Progress, before);
    EXPECT_EQ(Away(), 0);
    game->Tap("OK");
    game->WaitFor("No missions left");
}

TEST_F(ExperditionScreenTest, OnceNobodyCanSetOutItsPageSendsNobodyForTickets) {
    ChooseExperts();
    game->Tap("content/start");
    // The team has to be gone before the clock moves, or the start would be refused as too late.
    game->WaitUntil([] { return Away() > 0; }, "the experts to leave");
    game->Wait(1);
    game->MoveClock(Event()->EndTime() - QzoSystemTime::Now() - 30min);
    game->Wait(2);
    // The mission that was sent has finished in the meantime and can still be claimed, even though
    // no new one can begin.
    EXPECT_TRUE(game->See().Find("content/claim"));
    EXPECT_FALSE(game->See().Shows("Play"));
}
