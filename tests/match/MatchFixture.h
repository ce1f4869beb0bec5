// A loaded game whose player is past the first matches, and a short way to play one.
#pragma once
#include "data/settings/SettingsStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/Match.h"
#include "match/ModeFactory.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpData.h"
#include "player/PlayerStats.h"
#include "rewards/PlayerItemStore.h"
#include "support/Support.h"
#include "tests/data/LoadedGame.h"

#include <gmock/gmock.h>

// Sets up a rich player on a loaded game and drives a match by direct calls to its logic, without
// screens. Begin replaces the current match, and Play then takes it through its questions, one
// letter at a time. The reference that Begin returns dies with the next Begin. Settings changed by
// a test outlive the fixture's members, so the destructor clears them.
class MatchFixture : public testing::Test {
protected:
    // As the opponent's losing question: rungs count from 0, so a match of 15 questions ends at 14
    // and 15 is not reached.
    static constexpr int never = 15;

    // Rows for some models in place of the shipped ones.
    explicit MatchFixture(std::string_view rows = "{}")
        : game(rows) {
        PlayerStats::GetUserInstance()->SetGameCount(10);
        Model::PlayerChooseQuestionCategories::Instance()->DisableChooseCategoriesForPlayer();
        Own("soft_currency", 10'000);
        Own("hard_currency", 1000);
    }
    ~MatchFixture() override { SettingsStore::Override({}); }

    static void Set(std::string const& setting, std::string value) {
        SettingsStore::SetValue(setting, std::move(value));
    }
    static void Own(std::string const& item, std::int64_t count) { PlayerItemStore::SetQuantity(item, count); }
    static std::int64_t Owned(std::string const& item) { return Quizora::User->ItemCount(item); }
    // The order matters: the level is worked out from the XP just stored, and the stage from the
    // level.
    static void ReachLevel(int level) {
        Own("xp", LevelStore::XpRequired(level));
        Quizora::User->UpdateCurrentLevel(Owned("xp"));
        StageUnlockHelper::UpdateLastUnlockedStageToStageReference(
            StageUnlockHelper::GetMaxUnlockedStageByLevel(level)->Reference);
        Model::PvpData::ValidateWinRateByStage();
    }

    // On the highest open stage, unless the order names one. Rungs count from 0.
    Game::Match& Begin(int opponentMisses, Game::MatchOrder order = {}) {
        if (!order.Stage) order.Stage = StageUnlockHelper::GetUserLastUnlockedStage();
        // Replaces whatever losing question the order came with.
        order.OverrideAILosingQuestionIndex = opponentMisses;
        // The old match goes before the mode it was built on is replaced below.
        match.reset();
        mode = Game::ModeFactory::GetPvPMode(*Quizora::User, std::move(order), 10);
        return match.emplace(mode);
    }
    // A letter for each question: right, wrong, time-out or away.
    void Play(std::string_view moves) {
        for (char const move : moves) {
            // A failed assertion leaves Play but not the test that called it. More letters than
            // there are questions fail here.
            ASSERT_TRUE(match->NextQuestion());
            ASSERT_TRUE(move == 'r'   ? match->Answer(match->Question().CorrectAnswerIndex())
                        : move == 'w' ? AnswerWrong()
                        : move == 't' ? match->TimeOut()
                                      : match->WalkAway());
            match->DeclineLifelines();
            match->CompleteQuestion();
        }
    }
    bool AnswerWrong() { return match->Answer(match->Question().GetWrongAnswerQuestionIndices().front()); }

    // Members are destroyed from the last to the first: the match, then its mode, then the game
    // under both.
    LoadedGame game;
    std::shared_ptr<Game::PvPMode> mode;
    std::optional<Game::Match> match;
};
