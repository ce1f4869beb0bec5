/*
 * Chooses among the hand-picked rows for a player's first matches and turns them into questions of
 * the bank. The rows hold only references, so QuestionStore has to know a question before it can
 * be used. The number of matches played beyond the starter games decides both whether the player
 * still counts as a starter and how likely a random subject is.
 */
#include "match/questions/records/FtueQuestions.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/questions/QuestionStore.h"
#include "player/PlayerStats.h"

namespace {

// Negative while starter games are left: 3 played of 5 gives -2. Zero means that the last of them
// is done.
int GamesPastStarters() {
    return PlayerStats::GetUserInstance()->GameCount - SettingsStore::GetInt(Model::Settings::STARTER_GAMES_COUNT);
}

}

std::vector<FtueQuestionStore::Row> FtueQuestionStore::AllValidQuestions() {
    return All(std::mem_fn(&Model::FtueQuestion::IsValid));
}

bool FtueQuestionStore::PlayerIsWithinStarterQuestionRange() { return GamesPastStarters() < 0; }

std::optional<Model::Question> FtueQuestionStore::PickStarterQuestions(int difficulty, int gameNumber) {
    auto const rows = All([&](Model::FtueQuestion const& row) {
        return row.IsValid() && row.Difficulty == difficulty && row.Game <= gameNumber;
    });
    // Goes from the back, so of several fitting rows the last listed wins. Nothing sorts by Game
    // here; the order of the rows decides. A question that is unknown to the bank, seen or
    // inactive gives way to the row before it.
    for (auto row = rows.rbegin(); row != rows.rend(); ++row)
        if (auto question = QuestionStore::GetQuestion((*row)->QuestionReference))
            if (!question->Seen && !question->Inactive) return question;
    return std::nullopt;
}

std::vector<FtueChooseCategoriesQuestionStore::Row> FtueChooseCategoriesQuestionStore::AllValidQuestions() {
    return All(std::mem_fn(&Model::FtueChooseCategoriesQuestion::IsValid));
}

// The test must be active and the kill switch off; either one alone can shut this out.
bool FtueChooseCategoriesQuestionStore::EligibleForFtueQuestions() {
    return ABTests::IsActive(ABTests::FTUE_CHOOSE_CATEGORIES_V2) &&
           !Model::PlayerChooseQuestionCategories::Instance()->CheckKillSwitchState();
}

std::vector<Model::Question> FtueChooseCategoriesQuestionStore::GetQuestionsFromStore(std::vector<Row> const& rows) {
    return QuestionStore::GetQuestions(
        ListExtensions::Map(rows, [](Row const& row) { return row->QuestionReference; }));
}

float FtueChooseCategoriesQuestionStore::PercentageProbabilityForRandomCategory() {
    using Model::Settings;
    int const games = GamesPastStarters();
    if (games <= 0) return SettingsStore::GetFloat(Settings::FTUE_CHOOSE_CATEGORIES_MIN_PERCENT_RANDOM_CATEGORY_PROB);
    float const perGame = SettingsStore::GetFloat(Settings::FTUE_CHOOSE_CATEGORIES_PERCENT_INCREASE_PER_GAME);
    // At 15 percent a game, 3 games give 45 and 7 games give 100 instead of 105.
    return std::min(100.0f, perGame * static_cast<float>(games));
}
