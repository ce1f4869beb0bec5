// One question on the screen: its texts, its timer, power-ups and the second chance.
#include "MatchScreenFixture.h"
#include "backend/LocalServer.h"
#include "backend/analytics/IngestionService.h"
#include "core/time/QzoSystemTime.h"
#include "engine/input/Input.h"
#include "engine/services/CrashReporter.h"
#include "engine/text/RichText.h"
#include "engine/text/Text.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "match/records/CommunityReportButtonOptions.h"
#include "match/screens/question/Answer.h"
#include "match/screens/question/QuestionTimer.h"
#include "match/screens/question/QuestionView.h"
#include "services/language/records/Translation.h"
#include "services/login/Models.h"
#include "services/login/ServerTimeAdjusterWithCallbacks.h"

#include <gmock/gmock.h>

namespace {

using QuestionScreenTest = MatchScreenFixture;

// The question bank allows 110 letters for a question and 28 for an answer.
TEST_F(QuestionScreenTest, TheLongestTextsFitTheirPlaces) {
    Begin(9);
    AwaitQuestion();
    // Three scripts are tried because word widths and line heights differ between them, and the
    // blank at the end of each word gives the text a place to wrap.
    for (std::string const word : {"Weltmeisterschaft ", "Широкомасштабный ", "विश्वविद्यालय "})
        for (auto const& [text, letters] : {std::pair{Part("card").FindBelow("text")->Get<Text>(), 110},
                                            std::pair{Part("answers").FindBelow("label")->Get<Text>(), 28}}) {
            // Whole words are added until the limit is reached, so the text ends at it or a little
            // above: seven of the German words for the 110 letters of a question, two for the 28
            // of an answer.
            std::string words;
            while (RichText::VisibleLength(words) < letters) words += word;
            text->SetText(words);
            game->Frame();
            // Both checks are needed. The height alone could be met by shrinking the letters until
            // nobody can read them, so the size they are shown at has a floor of 20.
            EXPECT_LE(text->TextBounds().Size().y, text->Transform().Size().y) << words;
            EXPECT_GE(text->ShownSize(), 20) << words;
        }
}

TEST_F(QuestionScreenTest, ANewPlayerIsLedThroughTheFirstMatchAndTriesAgainForFree) {
    game.emplace();
    game->Tap("guest");
    game->Tap("favourites/view/continue");
    // Plays the listener during a wait: every look at the screen leads to one tap at most. A place
    // that takes a tap anywhere comes first; otherwise a tutorial is followed when exactly one
    // target is left. With several targets nothing is tapped, so the helper makes no choice for
    // the player.
    auto const listenUntil = [&](std::string const& what, std::function<bool()> const& holds) {
        game->WaitUntil(
            [&] {
                Sight const sight = game->See();
                if (auto const* const anywhere = sight.Find("anywhere"))
                    Input::Tap(anywhere->Pixel);
                else if (FTUEManager::IsActive() && sight.Targets.size() == 1)
                    Input::Tap(sight.Targets.front().Pixel); // what the tutorial points at
                // Asked after the tap, so the condition is judged on the state that the tap may
                // already have changed.
                return holds();
            },
            what);
    };
    listenUntil("a question", [&] { return game->CanAnswer(); });
    // Noted before the miss, so that the comparison at the end covers the second chance and all
    // questions after it.
    std::int64_t const gems = Count("hard_currency"), lives = Count("powerup_extra_life");
    game->Answer(false);
    game->WaitFor("life/buy");
    Picture("free", 3);
    // The free chance has to be taken: there is no button to refuse it.
    EXPECT_FALSE(game->See().Find("decline"));
    game->Tap("life/buy");
    // The first round repeats the missed question at index 0, so six right answers end on index 5.
    for (int question = 0; question < 6; ++question) {
        listenUntil("a question", [&] { return game->CanAnswer(); });
        game->Answer(true);
    }
    EXPECT_EQ(Match().Question().Index, 5);
    EXPECT_EQ(Count("hard_currency"), gems);
    EXPECT_EQ(Count("powerup_extra_life"), lives);
}

TEST_F(QuestionScreenTest, AnExpertIsPaidWhenPicked) {
    Begin(9);
    Set("powerup_expert_item", 3);
    Set(ExpertStore::All().front()->Reference, 1);
    AwaitQuestion();
    game->Tap("powerups/expert");
    Picture("experts", 1);
    // Opening the list of experts costs nothing yet; the count falls from 3 to 2 once a row has
    // been tapped.
    EXPECT_EQ(Count("powerup_expert_item"), 3);
    game->Tap("PickerRow");
    game->WaitFor("ExpertAnswerModal");
    Picture("expert-answer", 1);
    game->Tap("ok");
    Picture("expert-advice", 0.5);
    EXPECT_EQ(Count("powerup_expert_item"), 2);
}

TEST_F(QuestionScreenTest, PowerUpsHelpOnceAQuestionAndArePaidOnce) {
    language = "de";
    Begin(1);
    Set("powerup_fifty_fifty", 2);
    // With none in stock, asking the crowd has to be paid in hard currency, which the check after
    // its dialog relies on.
    Set("powerup_crowd", 0);
    Set("powerup_question_swap", 1);
    AwaitQuestion();
    game->Tap("halve");
    EXPECT_EQ(Match().Question().DisabledAnswers.size(), 2u);
    EXPECT_FALSE(game->See().Find("powerups/halve"));
    EXPECT_EQ(Count("powerup_fifty_fifty"), 1);

    game->Tap("crowd");
    game->WaitFor("AskCrowdModal");
    Picture("crowd", 1);
    EXPECT_LT(Count("hard_currency"), 500);
    game->Tap("ok");
    Picture("helped", 0.6);

    // A copy, because the swap puts another question in the same place.
    std::string const before = Match().Question().Question.Text;
    game->Tap("swap");
    EXPECT_FALSE(game->CanAnswer()) << "the new answers don't show yet";
    AwaitQuestion();
    EXPECT_FALSE(game->See().Shows(before));
    EXPECT_TRUE(game->See().Shows(Match().Question().Question.Text));
    // The two answers that were removed belonged to the old question, so the new one starts with
    // all of its answers.
    EXPECT_TRUE(Match().Question().DisabledAnswers.empty());
}

TEST_F(QuestionScreenTest, ASecondChanceAfterATimeOutUnderTheReportDialogCanBeUsed) {
    language = "hi";
    Begin(9);
    Set("powerup_extra_life", 2);
    AwaitQuestion();
    game->Tap("halve");
    Picture("hurry", 12);
    game->MoveClock(-1h); // wins no time
    game->Tap("report");
    Picture("report", 0.5);
    game->WaitFor("TryAgainLifelineModal");
    Picture("second-chance", 0.6);
    game->WaitFor("life/use");
    // The place is kept because the button may be gone after the first tap. The second tap then
    // lands on the same pixel without looking for the button, and still one life of the two must
    // be left.
    Vector2 const use = game->See().Find("life/use")->Pixel;
    for (int taps = 0; taps < 2; ++taps) {
        Input::Tap(use);
        game->Frame();
    }
    EXPECT_EQ(Count("powerup_extra_life"), 1);

    AwaitQuestion();
    // More than ten seconds went by before the time-out, so ten more would exceed the 15 or so of
    // one question if the time had merely gone on.
    game->Wait(10);
    EXPECT_EQ(Match().State(), State::Asking) << "the full time again";
    // The second chance renews the time but doesn't bring back the answers that were halved away.
    EXPECT_EQ(Match().Question().DisabledAnswers.size(), 2u);
    AnswerRight(1);
    AwaitLadder();
    EXPECT_EQ(Match().State(), State::OnLadder);
}

TEST_F(QuestionScreenTest, AnExpertWhoIsPickedAfterTheTimeIsUpCostsNothing) {
    // One extra life per question means that the coming time-out decides the match instead of
    // offering another chance.
    Begin(9, {{"extra_lives_per_question", "1"}, {"ab_test.jump_question_lifeline", "0"}});
    Set("powerup_expert_item", 3);
    Set("powerup_extra_life", 1);
    Set(ExpertStore::All().front()->Reference, 1);
    game->Answer(false);
    game->Tap("life/use");
    game->Tap("powerups/expert");
    // The list of experts stays open while the time runs out, so the tap on its row comes when the
    // match is already decided.
    game->WaitUntil([] { return Match().State() == State::Decided; }, "the time-out");
    game->Tap("PickerRow");
    EXPECT_EQ(Finish().ResultType, ResultTypes::Lost);
    EXPECT_EQ(Count("powerup_expert_item"), 3);
    EXPECT_TRUE(PlayerExpertStore::All().front()->CanUseForPowerUp());
}

TEST_F(QuestionScreenTest, APauseWhileTheRingRefillsKeepsTheFullTime) {
    Begin(9, {{"ab_test.streamlined_money_ladder", "1"}});
    AwaitQuestion();
    // Uses up a good part of the time, so that the ring has something to refill for the next
    // question.
    game->Wait(10);
    AnswerRight(1);
    while (Match().Question().Index == 0) game->Frame();
    // The index has changed in this very frame, so the pause begins while the ring is still on its
    // way to full.
    QuestionTimer& timer = *Part("timer").Get<QuestionTimer>();
    timer.PauseTimer();
    // Longer than a whole question, so a timer that ran on through the pause would be up by now.
    game->Wait(16);
    timer.ResumeTimer();
    // The two waits put the end of the time between 14.5 and 15.5 seconds after the pause.
    game->Wait(14.5);
    EXPECT_EQ(Match().State(), State::Asking);
    game->Wait(1);
    EXPECT_EQ(Match().State(), State::TryAgain);
}

TEST_F(QuestionScreenTest, CorrectionsOfTheClockLeaveTheTimeAsItIs) {
    using namespace Com::Tarv::Pelm;
    // Poses as a login answer of the server whose time is off by the given span from the present
    // one. The timestamp travels as text, in milliseconds since the epoch.
    auto const correct = [](TimeSpan by) {
        auto const time = QzoSystemTime::Now() + by - Com::Tarv::Utilities::SystemTime::Epoch();
        TarvAuthResponse response;
        response.Timestamp = std::to_string(std::chrono::duration_cast<std::chrono::milliseconds>(time).count());
        ServerTimeAdjusterWithCallbacks::UpdateServerTime(response, true);
    };
    Begin(9);
    AwaitLadder();
    correct(-1min); // before the timer has ever run
    AwaitQuestion();
    game->Wait(5);
    correct(1min);
    ServerTimeAdjusterWithCallbacks::RemoveSystemTime();
    // 5 and 9 make 14 seconds, just inside the time of a question; the 2 that follow make 16, just
    // past it. A minute gained or lost by a correction would break one of the two checks.
    game->Wait(9);
    EXPECT_EQ(Match().State(), State::Asking);
    game->Wait(2);
    EXPECT_EQ(Match().State(), State::TryAgain);
}

TEST_F(QuestionScreenTest, ANewPlayerMayQuitInTheMiddleOfALesson) {
    game.emplace();
    game->Tap("guest");
    game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
    game->Answer(false);
    game->WaitFor("FTUEModal");
    // Lets the lesson get under way, so that the back key meets it in the middle.
    game->Wait(3);
    game->Back();
    game->Tap("Leave");
    game->WaitFor("Lobby");
}

TEST_F(QuestionScreenTest, AReportNamesTheQuestionAndItsReasonAndLeavesRemovedAnswersOff) {
    Begin(9);
    AwaitQuestion();
    std::string const question = Match().Question().Question.Reference;
    // The reference is what the report carries, while the button shows its translation, hence the
    // lookup at the tap below.
    std::string const reason = CommunityReportButtonOptionsStore::GetAllEnabledOptions().front()->TranslationReference;
    game->Tap("halve");
    game->Tap("report");
    game->Tap(TranslationStore::GetText(reason));
    game->Tap("Send");
    game->Tap("report");
    // Gives the dialog time to appear, as otherwise a missing button would prove nothing.
    game->Wait(0.5);
    EXPECT_FALSE(game->See().Find("Send")) << "the reason is forgotten";
    game->Back();
    AwaitQuestion();
    // Two of the four answers still take taps after both report dialogs have come and gone.
    EXPECT_EQ(std::ranges::count_if(Part("answers").GetAllBelow<View::Answer>(), &View::Answer::TakesTaps), 2);

    auto const reports = [&] {
        std::vector<std::string> found;
        // The events are searched as written text, so the test doesn't depend on where in them a
        // value stands.
        for (Json const& event : game->Services().Get<IngestionService>().Events())
            if (event.Write().find("report_question") != std::string::npos) found.push_back(event.Write());
        return found;
    };
    game->WaitUntil([&] { return reports().size() == 2; }, "both reports", 120);
    using namespace testing;
    // The report that was sent carries the reason and "continue"; the one left by the back key
    // carries "dismiss" and no trace of the earlier reason.
    EXPECT_THAT(reports()[0], AllOf(HasSubstr(question), HasSubstr(reason), HasSubstr("\"continue\"")));
    EXPECT_THAT(reports()[1], AllOf(Not(HasSubstr(reason)), HasSubstr("\"dismiss\"")));
}

TEST_F(QuestionScreenTest, AQuestionWithThreeAnswersHasThreeButtonsAndThreeBars) {
    Begin(9);
    game->WaitUntil(LadderShows, "the ladder");
    // The match hands out its question as const. It is changed while the ladder still shows,
    // before the answers are on the screen.
    auto& answers = const_cast<Game::ActiveQuestion&>(Match().Question()).Answers;
    // Removes the first wrong answer, so the right one stays and the question can still be won.
    answers.erase(std::ranges::find(answers, false, &Model::Answer::Correct));
    game->Tap("ladder/anywhere");
    game->Tap("powerups/crowd");
    game->WaitFor("AskCrowdModal");
    auto const isShare = [](Text const* text) { return text->Content().ends_with('%'); };
    EXPECT_EQ(std::ranges::count_if(Part("AskCrowdModal").GetAllBelow<Text>(), isShare), 3);
    game->Tap("ok");
    AwaitQuestion();
    EXPECT_EQ(Part("answers").GetAllBelow<View::Answer>().size(), 3u);
    AnswerRight(1);
    AwaitLadder();
}

TEST_F(QuestionScreenTest, AnUnknownSubjectAndAnExpertsAnswerOffTheListSpoilNoQuestion) {
    Begin(9);
    // One subject is a word and one a number in text form. Each is written into the tier after the
    // current one, and the right answer then moves the match on to it.
    for (std::string const subject : {"Cooking", "42"}) {
        AwaitLadder();
        auto& next = const_cast<Game::IMode&>(Match().Mode()).TierInfos()[Match().Question().Index + 1];
        next.Question.SubjectString = subject;
        AnswerRight(1);
    }
    AwaitLadder();
    AwaitQuestion();
    int reports = 0;
    Referable const ears;
    CrashReporter::Reports().Add(ears, [&](CrashReport const&) { ++reports; });
    Complaints::Expect("out of bounds index");
    // The nearest indices outside the four answers, which run from 0 to 3. Each has to be reported
    // and must leave the question playable.
    for (int const index : {-1, 4})
        Part("asking").Get<QuestionView>()->ShowExpertOnAnswer(ExpertStore::All().front(), index);
    EXPECT_EQ(reports, 2);
    AnswerRight(1);
    AwaitLadder();
}

}
