// Matches played by taps, from matchmaking to the door of the results.
#include <gtest/gtest.h>

#include "app/Quizora.h"
#include "engine/input/Input.h"
#include "engine/objects/Scene.h"
#include "engine/text/RichText.h"
#include "engine/text/Text.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/results/ResultsData.h"
#include "match/screens/GameController.h"
#include "match/screens/ladder/ProgressViewAvatarContainer.h"
#include "match/screens/ladder/PvPProgressViewTier.h"
#include "player/User.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/screens/MiniStoreController.h"
#include "tools/workshop/Driver.h"

namespace {

using State = Game::Match::States;
using Settings = std::map<std::string, std::string>;

class MatchScreenTest : public testing::Test {
protected:
    // A player past his tutorial meets an opponent who misses that question, counted from 1.
    void Begin(int opponentMisses, Settings settings = {}) {
        settings.insert({{"ftue.safe_zone_count_game_one", "0"},
                         {"ab_test.ftue_choose_categories_v2", "0"},
                         {"pvp_opponent_search_finish_seconds", "1"},
                         {"progress_view_time", "0.2"}});
        game.reset();
        game.emplace(DriverOptions{.Language = language, .Shape = shape, .Settings = std::move(settings)});
        game->Tap("guest");
        game->WaitUntil([] { return Scenes::Running().Name() == "Game" && !Loading(); }, "the first match");
        FTUEManager::Abort();
        for (auto const& step : FTUEStore::All()) PlayerAchievementStore::MarkComplete(step->Reference);
        FTUEManager::Initialize();
        Set("soft_currency", 5000);
        Set("hard_currency", 500);

        Game::MatchOrder order{.Stage = StageStore::GetFirstCampaignStage(), .Source = "test"};
        order.OverrideAILosingQuestionIndex = opponentMisses - 1;
        auto const mode = Game::ModeFactory::GetPvPMode(*Quizora::User, order, 5);
        Quizora::Instance().SetGameParameters(std::make_shared<Game::Parameters>(mode));
        Quizora::Instance().TransitionToScene("Game", TransitionScene::PvPLoader);
        game->WaitUntil([] { return !Loading(); }, "the match");
        game->Wait(0.1);
    }

    static SceneObject& Part(std::string_view name) { return *Scenes::FindObject("Game")->FindBelow(name); }
    static bool LadderShows() { return Part("ladder").ActiveInHierarchy(); }
    static bool Loading() { return Quizora::Instance().SceneLoadInProgress(); }
    static Game::Match const& Match() { return *Scenes::FindObject("Game")->Get<GameController>()->Match(); }
    static std::int64_t Count(std::string const& item) { return Quizora::User->ItemCount(item); }
    static void Set(std::string const& item, int amount) {
        TransactionData data("debug_grant");
        int const more = amount - static_cast<int>(Count(item));
        if (more > 0) Quizora::User->UnsafeGrant(item, &data, more, true);
        if (more < 0) Quizora::User->Consume(Model::ItemAmounts{{item, -more}}, data);
    }

    // Where boxes stand: "player", "opponent" and the numbers of rungs.
    static std::set<std::string> Boxes() {
        std::set<std::string> places;
        SceneObject& ladder = Part("ladder");
        for (auto* const avatar : ladder.GetAllBelow<View::ProgressViewAvatarContainer>())
            if (avatar->GiftBoxHolder().GiftBox()) places.insert(avatar->Owner().Name());
        int rung = Match().TotalQuestions();
        for (auto* const tier : ladder.GetAllBelow<PvPProgressViewTier>()) {
            if (tier->GiftBoxHolder().GiftBox()) places.insert(std::to_string(rung));
            --rung;
        }
        return places;
    }

    void AnswerRight(int times) {
        for (int i = 0; i < times; ++i) game->Answer(true);
    }
    void AwaitQuestion() {
        game->WaitUntil(
            [&] {
                if (game->See().Find("ladder/anywhere")) game->Tap("ladder/anywhere");
                return game->CanAnswer();
            },
            "a question");
    }
    void AwaitLadder() { game->WaitUntil(LadderShows, "the ladder"); }
    ResultsData const& Finish() {
        game->WaitUntil(
            [&] {
                if (game->See().Shows("CelebrationModal")) game->TapAt({0.5f, 0.9f});
                return Loading();
            },
            "the way to the results");
        return *Quizora::Instance().ResultsData();
    }
    void Picture(std::string const& name, double after = 0) {
        game->Wait(after);
        game->Picture("build/journeys/match-" + name + ".png");
    }

    std::string language = "en";
    std::string shape = "phone";
    std::optional<Driver> game;
};

TEST_F(MatchScreenTest, BeatsTheOpponentAndClimbsToTheTop) {
    Begin(3);
    Picture("search", 1);
    EXPECT_EQ(Count("soft_currency"), 5000) << "nothing is charged before the countdown ends";
    AwaitQuestion();
    EXPECT_EQ(Count("soft_currency"), 4900);
    Picture("question", 1);
    EXPECT_FALSE(game->See().Shows("Walk away"));
    AnswerRight(2);
    Picture("right", 0.9);
    Picture("both-right", 0.8);
    AnswerRight(1);
    game->WaitFor("Victory!");
    Picture("victory", 0.9);
    Picture("better-boxes", 2.5);
    Picture("climb", 3.5);
    EXPECT_EQ(Boxes(), (std::set<std::string>{"player", "9", "15"}));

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
    for (Case const& race : {Case{1, true, {"player", "8", "15"}, {"skipped at once", "skipped in flight", "plain"}},
                             Case{1, false, {"player", "opponent"}, {"skipped in flight", "plain"}},
                             Case{5, false, {"opponent"}, {"played", "skipped at once", "plain"}}})
        for (std::string const& way : race.ways) {
            SCOPED_TRACE(testing::Message() << race.opponentMisses << race.right << way);
            Begin(race.opponentMisses,
                  {{"ab_test.ux_polished_beat_opponent", way == "plain" ? "0" : "1"}, {"ab_test.mini_store", "1"}});
            game->Answer(race.right);
            if (!race.right) game->Tap("decline");
            AwaitLadder();
            if (way == "skipped in flight") game->Wait(race.right ? 3 : 2.1);
            if (way.starts_with("skipped")) game->Tap("ladder/anywhere");
            if (way == "plain") {
                game->WaitFor("panel/close");
                Picture("plain");
                game->Tap("panel/close");
            }
            game->WaitUntil([&] { return Boxes() == race.boxes; }, "the boxes in their places",
                            way.starts_with("skipped") ? 0.1 : 10);
            if (race.right) {
                AwaitQuestion();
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
    shape = "tablet";
    for (Case const& race :
         {Case{14, {"player", "13", "15"}, ResultTypes::Won}, Case{15, {"player", "13", "14"}, ResultTypes::Won},
          Case{16, {"player", "opponent"}, ResultTypes::Tie}}) {
        SCOPED_TRACE(race.opponentMisses);
        Begin(race.opponentMisses, {{"ab_test.streamlined_money_ladder", "1"}});
        AnswerRight(std::min(race.opponentMisses, 15));
        game->WaitUntil([&] { return Boxes() == race.boxes; }, "the boxes in their places", 10);
        if (race.opponentMisses == 14) {
            Picture("tablet", 2);
            AnswerRight(1);
        }
        EXPECT_EQ(Finish().ResultType, race.result);
    }
}

// The question bank allows 110 letters for a question and 28 for an answer.
TEST_F(MatchScreenTest, TheLongestTextsFitTheirPlaces) {
    Begin(9);
    AwaitQuestion();
    for (std::string const word : {"Weltmeisterschaft ", "Широкомасштабный ", "विश्वविद्यालय "})
        for (auto const& [text, letters] : {std::pair{Part("card").FindBelow("text")->Get<Text>(), 110},
                                            std::pair{Part("answers").FindBelow("label")->Get<Text>(), 28}}) {
            std::string words;
            while (RichText::VisibleLength(words) < letters) words += word;
            text->SetText(words);
            game->Frame();
            EXPECT_LE(text->TextBounds().Size().y, text->Transform().Size().y) << words;
            EXPECT_GE(text->ShownSize(), 20) << words;
        }
}

TEST_F(MatchScreenTest, ANewPlayerIsLedThroughTheFirstMatchAndTriesAgainForFree) {
    game.emplace();
    game->Tap("guest");
    game->Tap("favourites/view/continue");
    auto const listenUntil = [&](std::string const& what, std::function<bool()> const& holds) {
        game->WaitUntil(
            [&] {
                Sight const sight = game->See();
                if (auto const* const anywhere = sight.Find("anywhere"))
                    Input::Tap(anywhere->Pixel);
                else if (FTUEManager::IsActive() && sight.Targets.size() == 1)
                    Input::Tap(sight.Targets.front().Pixel); // what the tutorial points at
                return holds();
            },
            what);
    };
    listenUntil("a question", [&] { return game->CanAnswer(); });
    std::int64_t const gems = Count("hard_currency"), lives = Count("powerup_extra_life");
    game->Answer(false);
    listenUntil("the second chance", [&] { return game->See().Find("life/buy") != nullptr; });
    Picture("free", 1);
    listenUntil("the second chance", [&] { return game->See().Find("life/buy") != nullptr; });
    EXPECT_FALSE(game->See().Find("decline"));
    game->Tap("life/buy");
    for (int question = 0; question < 6; ++question) {
        listenUntil("a question", [&] { return game->CanAnswer(); });
        game->Answer(true);
    }
    EXPECT_EQ(Match().Question().Index, 5);
    EXPECT_EQ(Count("hard_currency"), gems);
    EXPECT_EQ(Count("powerup_extra_life"), lives);
}

TEST_F(MatchScreenTest, AnExpertIsPaidWhenPicked) {
    Begin(9);
    Set("powerup_expert_item", 3);
    Set(ExpertStore::All().front()->Reference, 1);
    AwaitQuestion();
    game->Tap("powerups/expert");
    Picture("experts", 1);
    EXPECT_EQ(Count("powerup_expert_item"), 3);
    game->Tap("PickerRow");
    game->WaitFor("ExpertAnswerModal");
    Picture("expert-answer", 1);
    game->Tap("ok");
    Picture("expert-advice", 0.5);
    EXPECT_EQ(Count("powerup_expert_item"), 2);
}

TEST_F(MatchScreenTest, PowerUpsHelpOnceAQuestionAndArePaidOnce) {
    language = "de";
    Begin(1);
    Set("powerup_fifty_fifty", 2);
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

    std::string const before = Match().Question().Question.Text;
    game->Tap("swap");
    EXPECT_FALSE(game->CanAnswer()) << "the new answers don't show yet";
    AwaitQuestion();
    EXPECT_FALSE(game->See().Shows(before));
    EXPECT_TRUE(game->See().Shows(Match().Question().Question.Text));
    EXPECT_TRUE(Match().Question().DisabledAnswers.empty());
}

TEST_F(MatchScreenTest, ASecondChanceAfterATimeOutUnderTheReportDialogCanBeUsed) {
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
    Vector2 const use = game->See().Find("life/use")->Pixel;
    for (int taps = 0; taps < 2; ++taps) {
        Input::Tap(use);
        game->Frame();
    }
    EXPECT_EQ(Count("powerup_extra_life"), 1);

    AwaitQuestion();
    game->Wait(10);
    EXPECT_EQ(Match().State(), State::Asking) << "the full time again";
    EXPECT_EQ(Match().Question().DisabledAnswers.size(), 2u);
    AnswerRight(1);
    AwaitLadder();
    EXPECT_EQ(Match().State(), State::OnLadder);
}

TEST_F(MatchScreenTest, ARungMadeSafeIsKeptAfterAMiss) {
    Begin(1, {{"ab_test.mini_store", "1"}});
    AnswerRight(3);
    game->Tap("ladder/net");
    Picture("made-safe", 1.4);
    AnswerRight(1);
    game->Answer(false);
    Picture("wrong", 0.8);
    game->Tap("decline");
    EXPECT_EQ(Finish().FinalTierCash, 300);
}

TEST_F(MatchScreenTest, TheMiniStoreAlwaysLeadsBackToWhereTheMatchStood) {
    Begin(1, {{"ab_test.mini_store", "1"}});
    for (std::string const item : {"hard_currency", "powerup_crowd", "powerup_extra_life", "powerup_milestone_maker"})
        Set(item, 0);
    auto const visitStore = [&] {
        game->WaitUntil([] { return Part("miniStore").Get<MiniStoreController>()->Showing(); }, "the mini store");
        EventManager::Trigger(EventKeys::GoToStore,
                              {.MiniStoreData = std::make_shared<MiniStoreData>("hard_currency")});
        game->Wait(20);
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
    EXPECT_EQ(Match().Question().Index, 7);

    game->Answer(false);
    game->Tap("life/buy");
    Picture("store", 1);
    Set("hard_currency", 100);
    visitStore();
    game->Tap("life/buy");
    AnswerRight(1);
    game->WaitFor("Yours now");
    EXPECT_LT(Count("hard_currency"), 100);
}

TEST_F(MatchScreenTest, TheStreamlinedLadderLeadsFromQuestionToQuestionUntilThePlayerWalksAway) {
    language = "ru";
    Begin(2, {{"ab_test.streamlined_money_ladder", "1"}});
    AnswerRight(1);
    while (Match().Question().Index == 0) {
        ASSERT_FALSE(LadderShows());
        game->Frame();
    }
    AnswerRight(2);
    AwaitQuestion();
    Picture("streamlined", 1);
    game->Tap("walk/away");
    ResultsData const& results = Finish();
    EXPECT_EQ(results.ResultType, ResultTypes::Won);
    EXPECT_EQ(results.FinalTierCash, 300);
}

TEST_F(MatchScreenTest, QuittingLeadsToTheLobbyAndCostsTheEntry) {
    Begin(9);
    AwaitQuestion();
    game->Back();
    game->Tap("Leave");
    game->WaitFor("Lobby");
    EXPECT_EQ(Count("soft_currency"), 4900);
}
}
