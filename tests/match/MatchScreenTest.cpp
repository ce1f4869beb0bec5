// Matches played by taps, from matchmaking to the door of the results.
#include "MatchScreenFixture.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/input/SystemEvents.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "match/screens/ladder/ProgressViewAvatarContainer.h"
#include "match/screens/ladder/PvPProgressViewTier.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"
#include "services/ads/network/HouseAds.h"
#include "services/authentication/QzoAuthService.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/screens/MiniStoreController.h"

#include <SDL2/SDL_events.h>

namespace {

// Plays whole matches by taps and checks what a player would see and own: boxes on the ladder,
// scores, coins and the way out. Tests start with Begin, answer questions, and wait for texts or
// objects before they look, as the game runs in frames between the steps. Boxes reads the ladder
// into a set of places, which the races compare with the places expected. The later tests break
// the flow by pausing, closing, quitting or killing the game, and then check what was charged and
// paid.
class MatchScreenTest : public MatchScreenFixture {
protected:
    // Where boxes stand: "player", "opponent" and the numbers of rungs.
    static std::set<std::string> Boxes() {
        std::set<std::string> places;
        SceneObject& ladder = Part("ladder");
        for (auto* const avatar : ladder.GetAllBelow<View::ProgressViewAvatarContainer>())
            if (avatar->GiftBoxHolder().GiftBox()) places.insert(avatar->Owner().Name());
        // The tiers are taken from the top down: in a match of 15 questions the first one found is
        // rung 15 and the last is rung 1.
        int rung = Match().TotalQuestions();
        for (auto* const tier : ladder.GetAllBelow<PvPProgressViewTier>()) {
            if (tier->GiftBoxHolder().GiftBox()) places.insert(std::to_string(rung));
            --rung;
        }
        return places;
    }
};

TEST_F(MatchScreenTest, BeatsTheOpponentAndClimbsToTheTop) {
    Begin(3);
    Picture("search", 1);
    EXPECT_EQ(Count("soft_currency"), 5000) << "nothing is charged before the countdown ends";
    AwaitQuestion();
    EXPECT_EQ(Count("soft_currency"), 4900);
    Picture("question", 1);
    EXPECT_FALSE(game->See().Shows("Walk away"));
    // Two right answers leave the race open, as the opponent misses the third question; the next
    // one wins it.
    AnswerRight(2);
    Picture("right", 0.9);
    Picture("both-right", 0.8);
    AnswerRight(1);
    game->WaitFor("Victory!");
    Picture("victory", 0.9);
    Picture("better-boxes", 2.5);
    Picture("climb", 3.5);
    // Won on rung 3, the race leaves boxes on rungs 9 and 15.
    EXPECT_EQ(Boxes(), (std::set<std::string>{"player", "9", "15"}));

    // From rung 3 six answers lead to rung 9, where the player takes its box; six more lead to 15.
    AnswerRight(6);
    game->WaitFor("Yours now");
    Picture("silver", 1);
    game->Wait(2);
    EXPECT_EQ(Boxes(), (std::set<std::string>{"player", "15"}));
    AnswerRight(6);
    Picture("top", 2.6);
    game->WaitFor("CelebrationModal");
    EXPECT_EQ(Boxes(), std::set<std::string>{"player"});
    ResultsData const& results = Finish();
    EXPECT_EQ(results.ResultType, ResultTypes::Won);
    EXPECT_EQ(results.NumberOfQuestionsAnsweredCorrectly, 15);
}

TEST_F(MatchScreenTest, EveryEndOfTheRaceLeavesTheSameBoxesPlayedSkippedOrPlain) {
    struct Case {
        int opponentMisses;
        bool right;
        std::set<std::string> boxes;
        std::vector<std::string> ways;
    };
    // The three outcomes of the first question: the player alone is right and wins, both miss and
    // tie, or the player alone misses and loses.
    for (Case const& race : {Case{1, true, {"player", "8", "15"}, {"skipped at once", "skipped in flight", "plain"}},
                             Case{1, false, {"player", "opponent"}, {"skipped in flight", "plain"}},
                             Case{5, false, {"opponent"}, {"played", "skipped at once", "plain"}}})
        for (std::string const& way : race.ways) {
            SCOPED_TRACE(testing::Message() << race.opponentMisses << race.right << way);
            Begin(race.opponentMisses,
                  {{"ab_test.ux_polished_beat_opponent", way == "plain" ? "0" : "1"}, {"ab_test.mini_store", "1"}});
            game->Answer(race.right);
            // After a miss an extra life is on offer, and the match goes on to its end once that
            // is declined.
            if (!race.right) game->Tap("decline");
            AwaitLadder();
            // Long enough for the boxes to be on their way, so that the tap interrupts them
            // between two places.
            if (way == "skipped in flight") game->Wait(race.right ? 3 : 2.1);
            if (way.starts_with("skipped")) game->Tap("ladder/anywhere");
            if (way == "plain") {
                game->WaitFor("panel/close");
                Picture("plain");
                game->Tap("panel/close");
            }
            // After a skip the boxes must stand in place almost at once, while the other ways get
            // time for the animation.
            game->WaitUntil([&] { return Boxes() == race.boxes; }, "the boxes in their places",
                            way.starts_with("skipped") ? 0.1 : 10);
            if (race.right) {
                AwaitQuestion();
                // Questions count from 0, so this is the second one: a won race leads on into the
                // climb.
                EXPECT_EQ(Match().Question().Index, 1);
            } else {
                EXPECT_EQ(Finish().ResultType, race.opponentMisses == 1 ? ResultTypes::Tie : ResultTypes::Lost);
            }
        }
}

TEST_F(MatchScreenTest, ARaceDecidedAtTheTopPutsEveryBoxInItsPlace) {
    struct Case {
        int opponentMisses;
        std::set<std::string> boxes;
        ResultTypes result;
    };
    // Has to be set before Begin, which starts the driver with it.
    shape = "tablet";
    // The opponent misses the question before the last, the last, or none at all. In the third
    // case both answer 15 questions right, which makes a tie.
    for (Case const& race :
         {Case{14, {"player", "13", "15"}, ResultTypes::Won}, Case{15, {"player", "13", "14"}, ResultTypes::Won},
          Case{16, {"player", "opponent"}, ResultTypes::Tie}}) {
        SCOPED_TRACE(race.opponentMisses);
        Begin(race.opponentMisses, {{"ab_test.streamlined_money_ladder", "1"}});
        // 16 stands for an opponent without a miss, but there are just 15 questions to answer.
        AnswerRight(std::min(race.opponentMisses, 15));
        game->WaitUntil([&] { return Boxes() == race.boxes; }, "the boxes in their places", 10);
        // With the race won on question 14, one question is still open; in the other cases the
        // match is already over.
        if (race.opponentMisses == 14) {
            Picture("tablet", 2);
            AnswerRight(1);
        }
        EXPECT_EQ(Finish().ResultType, race.result);
    }
}

TEST_F(MatchScreenTest, ARungMadeSafeIsKeptAfterAMiss) {
    Begin(1, {{"ab_test.mini_store", "1"}});
    AnswerRight(3);
    // Makes rung 3 safe. The player then climbs to rung 4 and misses the fifth question, so the
    // score falls back to the 300 of rung 3.
    game->Tap("ladder/net");
    Picture("made-safe", 1.4);
    AnswerRight(1);
    game->Answer(false);
    Picture("wrong", 0.8);
    game->Tap("decline");
    game->WaitFor("Your score: 300");
    EXPECT_EQ(Finish().FinalTierCash, 300);
}

TEST_F(MatchScreenTest, TheMiniStoreAlwaysLeadsBackToWhereTheMatchStood) {
    Begin(1, {{"ab_test.mini_store", "1"}});
    // With no power-ups in stock and nothing to pay with, each purchase below has to lead to the
    // store.
    for (std::string const item : {"hard_currency", "powerup_crowd", "powerup_extra_life", "powerup_milestone_maker"})
        Set(item, 0);
    auto const visitStore = [&] {
        game->WaitUntil([] { return Part("miniStore").Get<MiniStoreController>()->Showing(); }, "the mini store");
        EventManager::Trigger(EventKeys::GoToStore,
                              {.MiniStoreData = std::make_shared<MiniStoreData>("hard_currency")});
        game->Wait(20);
        // The match must stand still behind the store, however long the player stays: no ladder
        // and no open question.
        EXPECT_FALSE(LadderShows() || game->CanAnswer());
        game->Back();
    };

    // A power-up that is too dear: the store waits for the ladder.
    AwaitQuestion();
    game->Tap("powerups/crowd");
    AnswerRight(1);
    visitStore();
    game->WaitFor("Victory!");

    // Before the rung with the next box, while that box bounces.
    AnswerRight(6);
    game->Tap("ladder/net");
    visitStore();
    AwaitQuestion();
    // Seven right answers, so the eighth question is next. A race won on rung 1 has its next box
    // on rung 8.
    EXPECT_EQ(Match().Question().Index, 7);

    game->Answer(false);
    game->Tap("life/buy");
    Picture("store", 1);
    // Granted while the player is still short, so the second tap on the same button can pay for
    // the life.
    Set("hard_currency", 100);
    visitStore();
    game->Tap("life/buy");
    // The life bought puts the eighth question within reach again, and with it the box on rung 8.
    AnswerRight(1);
    game->WaitFor("Yours now");
    // Less than the 100 just granted, so the life was paid for and not given away.
    EXPECT_LT(Count("hard_currency"), 100);
}

TEST_F(MatchScreenTest, TheStreamlinedLadderLeadsFromQuestionToQuestionUntilThePlayerWalksAway) {
    language = "ru";
    Begin(2, {{"ab_test.streamlined_money_ladder", "1"}});
    AnswerRight(1);
    // Looks at each frame up to the second question, since a ladder that shows for a moment would
    // slip past a single check at the end.
    while (Match().Question().Index == 0) {
        ASSERT_FALSE(LadderShows());
        game->Frame();
    }
    AnswerRight(2);
    AwaitQuestion();
    Picture("streamlined", 1);
    // Three answers were right and the opponent missed the second, so the player leaves as the
    // winner with the 300 of rung 3.
    game->Tap("walk/away");
    ResultsData const& results = Finish();
    EXPECT_EQ(results.ResultType, ResultTypes::Won);
    EXPECT_EQ(results.FinalTierCash, 300);
}

TEST_F(MatchScreenTest, AMatchLeftMinimisedAfterTheLastAnswerEndsOnceThePlayerIsBack) {
    Begin(9);
    game->Answer(false);
    game->Tap("decline");
    game->SetPaused(true);
    game->Wait(15);
    // The pause outlasts the end of the match on purpose: the scene must not move on while the
    // game is minimised.
    ASSERT_EQ(Scenes::Running().Name(), "Game") << "no event runs, so the end would count for none";
    game->SetPaused(false);
    Finish();
    // The streak has taken note of the match, so its end was handled after the return and not
    // lost.
    EXPECT_EQ(PlayerStreaksProgress::Instance()->LastGameFinishedTime().Date(), QzoSystemTime::Now().Date());
}

TEST_F(MatchScreenTest, QuittingLeadsToTheLobbyAndCostsTheEntry) {
    Begin(9);
    game->Back();
    game->WaitFor("You keep all you have won");
    // Back also closes the question it opened, and the match goes on as if nothing had been asked.
    game->Back();
    AwaitQuestion();
    game->Back();
    EXPECT_TRUE(game->See().Shows("lose this match"));
    game->Tap("Leave");
    game->WaitFor("Lobby");
    // 5000 less the entry of 100, which was charged by the time the first question came up.
    EXPECT_EQ(Count("soft_currency"), 4900);
}

TEST_F(MatchScreenTest, WhoClosesTheWindowIsAskedOnce) {
    Begin(9);
    AwaitQuestion();
    // Sends the event the window system would send, then runs a frame so that the game can respond
    // to it.
    auto const close = [&] {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = SDL_WINDOWEVENT_CLOSE;
        SystemEvents::Handle(event);
        game->Frame();
    };
    // An ad stops the game's time, and closes by the back key, too.
    HouseAds::Show("experts", true, {});
    close();
    EXPECT_TRUE(game->See().Shows("You’ll lose this match."));
    // Back takes away the topmost thing first: the question about leaving goes, and the ad beneath
    // it is still there. The next one closes the ad.
    game->Back();
    game->Frame();
    EXPECT_TRUE(game->See().Shows("Your reward in"));
    game->Back();
    game->Frame();
    EXPECT_FALSE(game->See().Shows("Your reward in"));
    close();
    // An answer of Stay clears the request, so the next close asks again instead of quitting.
    game->Tap("Stay");
    close();
    EXPECT_TRUE(game->See().Shows("You’ll lose this match."));
    EXPECT_FALSE(game->HasQuit());
    // The question is still open, so this second close counts as the answer and quits.
    close();
    EXPECT_TRUE(game->HasQuit());
}

TEST_F(MatchScreenTest, LeavingWhileAnOpponentIsSoughtCostsNothingHoweverSlowTheServerIs) {
    Begin(9);
    // Signed out, the player has to sign in again on the way to the lobby, which is what the
    // silent server holds up.
    QzoAuthService::Instance().Unauthenticate();
    game->Fault("/pelm", "silence", 9); // the way to the lobby waits four seconds for the sign-in
    game->Back();
    game->Tap("Leave");
    game->WaitFor("Lobby");
    // The entry is charged at the end of the countdown, and the player left before that.
    EXPECT_EQ(Count("soft_currency"), 5000);
}

TEST_F(MatchScreenTest, AKillAtAnyMomentChargesOnceAtMostAndKeepsWhatTheResultsShowed) {
    // The steps build on one another: `reach` goes on from the step before it, while `coins` and
    // `paid` tell what the player must own after a kill at this point.
    struct Moment {
        std::string name;
        std::function<void()> reach; // from the one before
        int coins;
        bool paid;
    };
    // The entry costs 100, and two rungs pay 20 each.
    std::vector<Moment> const moments{
        {"matchmaking", [] {}, 5000, false},
        {"a question", [&] { AwaitQuestion(); }, 4900, false},
        {"the victory", [&] { AnswerRight(1), game->WaitFor("Victory!"); }, 4900, false},
        {"walking away", [&] { AnswerRight(1), AwaitQuestion(), game->Tap("walk/away"); }, 4900, false},
        {"the last ladder", [&] { AwaitLadder(); }, 4940, true},
        {"the flying coins", [&] { Finish(), game->WaitFor("Results"), game->Wait(1); }, 4940, true},
    };
    // Each round starts a new match and repeats the steps up to its own, so round 2 goes through
    // matchmaking, a question and the victory before the kill.
    for (std::size_t last = 0; last < moments.size(); ++last) {
        SCOPED_TRACE(moments[last].name);
        Begin(1);
        for (auto const& moment : moments | std::views::take(last + 1)) moment.reach();
        game->Kill();
        game->WaitUntil([] { return Quizora::User && PlayerDataHelper::AllLoaded(); }, "the player's data");
        // 5000 - 100 = 4900 until the match is paid out, then 4900 + 2 * 20 = 4940.
        EXPECT_EQ(Count("soft_currency"), moments[last].coins);
        // XP and the box must come together with the coins or not at all.
        EXPECT_EQ(Count("xp") > 0, moments[last].paid);
        EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), moments[last].paid ? 1 : 0);
    }
}

TEST_F(MatchScreenTest, AKillBetweenTheGrantsAndTheirCommitPaysNothingByHalves) {
    // Stops the game from inside the end of the match, when the rewards are granted but not yet
    // committed.
    struct Killer : Game::DefaultLogicSubscriber {
        void GameEnd(Game::Logic const&, ResultsData&) override { kill(); }
        Callback kill;
    };
    Begin(1);
    auto const killer = std::make_shared<Killer>();
    killer->kill = [&] {
        // The entry of 100 is gone and one rung has paid 20. This is the count in the running
        // game, which the kill must undo.
        EXPECT_EQ(Count("soft_currency"), 4920) << "every hook has run";
        game->Freeze();
    };
    // Match() gives a const view for reading, but a subscriber has to be added to the live match.
    const_cast<Game::Match&>(Match()).Logic().AddSubscribers({killer});
    AnswerRight(1);
    AwaitLadder();
    AwaitQuestion();
    game->Tap("walk/away");
    AwaitLadder();
    game->Kill();
    game->WaitUntil([] { return Quizora::User && PlayerDataHelper::AllLoaded(); }, "the player's data");
    // The entry was stored long before and stays charged, while the 20 coins, the XP, the box and
    // the count of games are all gone together.
    EXPECT_EQ(Count("soft_currency"), 4900);
    EXPECT_EQ(Count("xp"), 0);
    EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), 0);
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, 0);
}

TEST_F(MatchScreenTest, WithoutQuestionsForTheFirstMatchThePlayerIsToldAndLedToTheLobby) {
    Begin(1);
    Com::Tarv::Sqlite::Database::NonQuery("DELETE FROM questions;");
    // Announced before the scene loads, because the complaint comes up during the load.
    Complaints::Expect("No match could be made");
    // Drops the match that Begin prepared, so that the scene has to make one itself from a bank
    // without questions.
    Quizora::Instance().SetGameParameters(nullptr);
    Quizora::Instance().TransitionToScene("Game", TransitionScene::Loader);
    game->WaitFor("No match right now");
    game->Tap("ok");
    game->WaitFor("Lobby");
    // A match that could not be made costs no entry.
    EXPECT_EQ(Count("soft_currency"), 5000);
}

}
