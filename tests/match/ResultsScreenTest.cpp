// The results of matches that were played by the rules, watched and tapped through.
#include "app/Quizora.h"
#include "engine/objects/Scene.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/Match.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

namespace {

using Settings = std::map<std::string, std::string>;

class ResultsScreenTest : public testing::Test {
protected:
    void Start(Settings settings = {}, std::string player = "third-day") {
        settings.insert({{"replay_discount.discount_chance_initial", "0"}, {"giftbox_upgrade_min_level", "999"}});
        game.emplace(DriverOptions{.Language = language, .Player = std::move(player), .Settings = std::move(settings)});
        for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
        SetXp(LevelStore::XpRequired(Quizora::User->Level));
        PlayerItemStore::SetQuantity("soft_currency", 5000);
    }
    static void SetXp(std::int64_t xp) { PlayerItemStore::SetQuantity("xp", xp); }

    // The player gets so many right, and then walks away or misses.
    ResultsData const& Finish(int opponentMisses, int right) {
        Game::MatchOrder order{.Stage = StageUnlockHelper::GetUserLastUnlockedStage(), .Source = "test"};
        order.OverrideAILosingQuestionIndex = opponentMisses - 1;
        return Finish(Game::ModeFactory::GetPvPMode(*Quizora::User, order, 20), right);
    }
    ResultsData const& Finish(std::shared_ptr<Game::IMode> const& mode, int right) {
        Game::Match match(mode);
        while (match.NextQuestion()) {
            auto const& question = match.Question();
            if (question.Index < right)
                match.Answer(question.CorrectAnswerIndex());
            else if (!match.WalkAway())
                match.Answer(question.GetWrongAnswerQuestionIndices().front());
            match.DeclineLifelines();
            match.CompleteQuestion();
        }
        match.TransitionToResults();
        Quizora::Instance().SetGameParameters(std::make_shared<Game::Parameters>(mode));
        Quizora::Instance().TransitionToScene("Results", TransitionScene::Loader);
        AwaitScene("Results");
        return *match.Results();
    }

    void AwaitScene(std::string const& name) {
        game->WaitUntil([&] { return Scenes::Running().Name() == name && !Quizora::Instance().SceneLoadInProgress(); },
                        name);
        game->Frame();
    }
    // Taps wherever that hurries things, and notes the dialogs on the way.
    std::vector<std::string> TapThrough() {
        std::vector<std::string> dialogs;
        game->WaitUntil(
            [&] {
                auto const sight = game->See();
                if (!sight.Dialogs.empty() && (dialogs.empty() || dialogs.back() != sight.Dialogs.back()))
                    dialogs.push_back(sight.Dialogs.back());
                for (auto const* button : {"content/continue", "anywhere"})
                    if (sight.Find(button)) return game->Tap(button), false;
                return sight.Find("playAgain") || sight.Find("exits/continue");
            },
            "the buttons of the results");
        return dialogs;
    }
    static std::int64_t Owned(std::string const& item) { return Quizora::User->ItemCount(item); }
    void ExpectTrueCounters() {
        game->Wait(2);
        for (auto const* item : {"soft_currency", "hard_currency"})
            EXPECT_EQ(TopBar::DisplayedAmount(item), Owned(item)) << item;
    }
    void Picture(std::string const& name, double after = 0) {
        game->Wait(after);
        game->Picture("build/journeys/results-" + name + ".png");
    }

    std::string language = "en";
    std::optional<Driver> game;
};

TEST_F(ResultsScreenTest, AWinIsPaidInStepByStepAndPlayedAgainAtItsDiscount) {
    Start({{"replay_discount.discount_chance_initial", "1"}});
    auto const& results = Finish(4, 12);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), Owned("soft_currency") - results.TotalSoftCurrency());
    for (int shot = 0; shot < 12 && game->See().Dialogs.empty(); ++shot) Picture("won-" + std::to_string(shot), 1.1);
    game->WaitFor("ReplayDiscountCelebrateDiscountModal");
    Picture("discount", 1);
    game->Tap("Great!");
    ExpectTrueCounters();
    Picture("won");

    game->Tap("home");
    Picture("forfeit", 1);
    game->Tap("stay");
    auto const coins = Owned("soft_currency");
    int const price = results.Stage->BaseCost.Amount;
    game->Tap("playAgain");
    AwaitScene("Game");
    game->WaitUntil([&] { return Owned("soft_currency") != coins; }, "the charge");
    EXPECT_EQ(Owned("soft_currency"), coins - price * 9 / 10);
}

}
