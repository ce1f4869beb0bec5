// A tug of war by taps: points pull the rope, and the result comes by mail and is claimed once.
#include "events/leagues/PlayerScorePosts.h"
#include "events/tugofwar/TugOfWar.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

namespace {

// Points are granted directly and travel to the boards as posts. The screens then show what was
// fetched back, and a jump of six days brings the result as a letter. Letters() reads the stored
// mailbox, so a test can tell a claimed letter from one that was merely opened.
struct TugOfWarScreenTest : EventJourney {
    TugOfWarScreenTest() {
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran"});
        ComeBack(30 * 24h);
    }
    static std::shared_ptr<LiveCollectionEvent> Tug() {
        return EventService::GetMostRecentEventWithPointType("cats_vs_dogs_point");
    }
    void Pull(int points) {
        Tug()->GrantPoints(points);
        // The posts must be gone before the return, or the scores read afterwards could still lack
        // these points.
        game->WaitUntil([] { return Model::PlayerScorePosts::Instance()->Waiting.empty(); }, "the posts");
        ComeBack({});
    }
    void OpenTug() {
        GoTo("Events");
        game->Tap(Tug()->Name());
        // Both boards arrive over the network. Waiting here lets a test dereference the team board
        // straight after OpenTug.
        game->WaitUntil([] { return TugOfWar::TeamBoardScore(*Tug()) && TugOfWar::VsBoardScore(*Tug()); },
                        "the scores");
    }
    static std::vector<MailboxMessageStore::Message> Letters() {
        return ListExtensions::Filter(MailboxMessageStore::AllValid(), [](auto const& letter) {
            return letter->MessageType == Model::MailboxMessage::TUG_OF_WAR;
        });
    }
};

TEST_F(TugOfWarScreenTest, WhoPullsMostLeadsHisTeamAndIsPaidOnce) {
    OpenTug();
    Picture("tug-before");
    // A copy of the share before the pull, since the same call gives the new share once the scores
    // have changed.
    float const before = TugOfWar::CurrentTeamPercentage(*Tug());
    Pull(20'000);
    OpenTug();
    EXPECT_GT(TugOfWar::CurrentTeamPercentage(*Tug()), before);
    EXPECT_EQ(TugOfWar::TeamBoardScore(*Tug())->SelfEntity->Rank, 1);
    Picture("tug-leads");
    game->Tap("Prizes");
    Picture("tug-prizes");

    ComeBack(6 * 24h);
    game->WaitUntil([] { return !Letters().empty(); }, "the mail");
    GoTo("Home");
    game->Tap("mailbox/button");
    game->Tap("TugOfWarEntry/letter/open");
    game->WaitFor("Your team won!");
    Picture("tug-won");
    game->Tap("details");
    game->WaitFor("TugOfWarResultDetailsModal");
    Picture("tug-final");
    game->Tap("TugOfWarResultDetailsModal/frame/panel/close");
    game->Wait(1);

    // Read just before the claim, so that gems from elsewhere in the six days stay out of the
    // difference.
    auto const gems = Gems();
    game->Tap("claim");
    TapOnUntil("Bring a friend");
    EXPECT_GE(Gems(), gems + 18);
    EXPECT_TRUE(Letters().empty());
    // A later return gives the result a chance to come in again, and a claimed one must not bring
    // back its letter.
    ComeBack(2h);
    game->Wait(2);
    EXPECT_TRUE(Letters().empty()) << "the same result makes no second letter";
}

// Whoever is stopped before he claims finds the letter again; without a network there is just no final table.
TEST_F(TugOfWarScreenTest, TheLetterWaitsUntilItIsClaimed) {
    Pull(10);
    ComeBack(6 * 24h);
    game->WaitUntil([] { return !Letters().empty(); }, "the mail");
    auto const open = [&] {
        GoTo("Home");
        game->Tap("mailbox/button");
        game->Tap("TugOfWarEntry/letter/open");
        game->WaitFor("TugOfWarRewardsModal");
    };
    open();
    // The letter was opened but not claimed, so it must still be in the mailbox after this return.
    ComeBack({});
    // Switched off only after the return, so the second opening has to manage with what is stored
    // on the device.
    game->SetNetwork(false);
    open();
    EXPECT_FALSE(game->See().Find("details"));
    Picture("tug-offline");
    // The claim has to work without the network as well, and it removes the letter there and then.
    game->Tap("claim");
    game->WaitUntil([] { return Letters().empty(); }, "the claim");
}

}
