// The running game at the start of a match, and short ways to play it by taps.
#pragma once
#include "app/Quizora.h"
#include "engine/objects/Scene.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/results/ResultsData.h"
#include "match/screens/GameController.h"
#include "player/User.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

// Starts the real game through a Driver, gets past the guest's first match and the tutorial, and
// then loads the Game scene again with an opponent whose miss is known. Begin has to come first in
// a test, since the driver does not exist before it. The helpers read the live scene and tap their
// way from ladder to question to results. Calling Begin again starts over with a new driver.
class MatchScreenFixture : public testing::Test {
protected:
    using State = Game::Match::States;
    using Settings = std::map<std::string, std::string>;

    // A player past his tutorial meets an opponent who misses that question, counted from 1.
    void Begin(int opponentMisses, Settings settings = {}) {
        // Keys that are already there are left alone, so a test's own settings win over these
        // defaults.
        settings.insert({{"ftue.safe_zone_count_game_one", "0"},
                         {"ab_test.ftue_choose_categories_v2", "0"},
                         {"pvp_opponent_search_finish_seconds", "1"},
                         {"min_skip_animation_level", "1"},
                         {"progress_view_time", "0.2"}});
        game.reset();
        game.emplace(DriverOptions{.Language = language, .Shape = shape, .Settings = std::move(settings)});
        game->Tap("guest");
        // The guest is led into a match at once; it has to finish loading before it can be
        // replaced by the one below.
        game->WaitUntil([] { return Scenes::Running().Name() == "Game" && !Loading(); }, "the first match");
        // The steps are marked complete while the tutorial is stopped, so that it finds them done
        // when it starts again.
        FTUEManager::Abort();
        for (auto const& step : FTUEStore::All()) PlayerAchievementStore::MarkComplete(step->Reference);
        FTUEManager::Initialize();
        Set("soft_currency", 5000);
        Set("hard_currency", 500);

        Game::MatchOrder order{.Stage = StageStore::GetFirstCampaignStage(), .Source = "test"};
        // From counting by 1 to counting by 0: Begin(1) gives 0, the first question, and Begin(16)
        // gives 15, one past the last of 15, so that opponent misses none.
        order.OverrideAILosingQuestionIndex = opponentMisses - 1;
        auto const mode = Game::ModeFactory::GetPvPMode(*Quizora::User, order, 5);
        Quizora::Instance().SetGameParameters(std::make_shared<Game::Parameters>(mode));
        Quizora::Instance().TransitionToScene("Game", TransitionScene::PvPLoader);
        game->WaitUntil([] { return !Loading(); }, "the match");
        game->Wait(0.1);
    }

    // Works while the Game scene is up and holds an object of that name; the result of the search
    // is not checked.
    static SceneObject& Part(std::string_view name) { return *Scenes::FindObject("Game")->FindBelow(name); }
    static bool LadderShows() { return Part("ladder").ActiveInHierarchy(); }
    static bool Loading() { return Quizora::Instance().SceneLoadInProgress(); }
    static Game::Match const& Match() { return *Scenes::FindObject("Game")->Get<GameController>()->Match(); }
    static std::int64_t Count(std::string const& item) { return Quizora::User->ItemCount(item); }
    // Moves the count by the difference. With 500 owned, an amount of 100 makes -400, so 400 are
    // consumed; an equal amount changes nothing.
    static void Set(std::string const& item, int amount) {
        TransactionData data("debug_grant");
        int const more = amount - static_cast<int>(Count(item));
        if (more > 0) Quizora::User->UnsafeGrant(item, &data, more, true);
        if (more < 0) Quizora::User->Consume(Model::ItemAmounts{{item, -more}}, data);
    }

    void AnswerRight(int times) {
        for (int i = 0; i < times; ++i) game->Answer(true);
    }
    void AwaitQuestion() {
        game->WaitUntil(
            [&] {
                // Tapping skips the ladder's animation, so a test that wants to watch the ladder
                // must do so before it calls this.
                if (game->See().Find("ladder/anywhere")) game->Tap("ladder/anywhere");
                return game->CanAnswer();
            },
            "a question");
    }
    void AwaitLadder() { game->WaitUntil(LadderShows, "the ladder"); }
    ResultsData const& Finish() {
        game->WaitUntil(
            [&] {
                // The celebration stands in the way of the results until it is tapped.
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

    // Begin hands the language and the shape to the driver, so a change after it has no effect
    // until the next one.
    std::string language = "en";
    std::string shape = "phone";
    std::optional<Driver> game;
};
