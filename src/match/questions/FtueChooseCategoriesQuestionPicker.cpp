/*
 * Fills each difficulty level of a match with hand-picked questions and turns to the general
 * question bank when those run short. A level may open with a question meant for the player's
 * current game; further tries then weigh the chosen subjects against all subjects. Every question
 * taken is remembered by reference for the life of the picker, and both sources leave out what is
 * remembered, so no question comes twice across levels.
 */
#include "match/questions/FtueChooseCategoriesQuestionPicker.h"

#include "core/chance/DataStructureTools.h"
#include "data/settings/SettingsStore.h"
#include "match/questions/QuestionStore.h"
#include "match/questions/records/FtueQuestions.h"
#include "player/PlayerStats.h"

QuestionPicker::Questions FtueChooseCategoriesQuestionPicker::CustomPickQuestionsAtDifficulty(int level) {
    Questions taken;
    auto const take = [&](Found const& question) {
        if (!question) return false;
        questionsPickedSoFar.push_back(question->Reference);
        taken.push_back(*question);
        return true;
    };
    int const quota = questionsAtDifficulty[level];
    if (quota > 0 && easyFtue) take(FindFtueQuestion(PlayerStats::GetUserInstance()->GameCount, level));

    // After twice as many tries as there are places left, the bank fills them.
    float const percent = FtueChooseCategoriesQuestionStore::PercentageProbabilityForRandomCategory();
    // The limit is worked out anew before each try and shrinks as places fill. With 3 places and
    // every try a success, tries 0 and 1 run (below 6 and 4), try 2 meets a limit of 2, and the
    // bank supplies the third.
    for (int tries = 0; tries < 2 * (quota - std::ssize(taken)); ++tries)
        take(FindCannedQuestionWithProbability(level, percent));
    // Stops as soon as the bank has nothing to give, so the result can be shorter than the quota.
    while (std::ssize(taken) < quota && take(PickRandomPvPQuestion({}, level))) {
    }
    return taken;
}

auto FtueChooseCategoriesQuestionPicker::FindFtueQuestion(int game, int level) const -> Found {
    auto const rows = FtueChooseCategoriesQuestionStore::All(
        [&](auto const& row) { return row.IsValid() && row.Game == game && row.Difficulty == level; });
    // The game and level hold for both list searches; the subject is given up first. The bank,
    // asked last, is held to the chosen subjects again.
    if (auto question = ChooseRandomUnseenQuestionFromList(OfChosenSubjects(rows))) return question;
    if (auto question = ChooseRandomUnseenQuestionFromList(rows)) return question;
    return PickRandomPvPQuestion(chosenCategories, level);
}

auto FtueChooseCategoriesQuestionPicker::FindCannedQuestionWithProbability(int level, float percentOfAnySubject) const
    -> Found {
    auto const rows = FtueChooseCategoriesQuestionStore::All(
        [&](auto const& row) { return row.IsValid() && row.Difficulty == level; });
    auto const chosenRows = OfChosenSubjects(rows);
    // All rows stand in only when the level has no row of a chosen subject. If there are such rows
    // but all are used up, this stays empty and the draw below is skipped.
    auto const ofChosen = ChooseRandomUnseenQuestionFromList(chosenRows.empty() ? rows : chosenRows);
    auto const ofAny = ChooseRandomUnseenQuestionFromList(rows);
    // At 30 percent, a draw of 0.25 goes to any subject and one of 0.3 or more to a chosen one.
    // The question of any subject may still happen to be of a chosen one.
    if (ofChosen && Torvick::Rand().NextDouble() * 100 >= percentOfAnySubject) return ofChosen;
    if (ofAny) return ofAny;
    // Here the difficulty is given up too: any valid question of the store will do before the bank
    // is asked.
    if (auto question = ChooseRandomUnseenQuestionFromList(FtueChooseCategoriesQuestionStore::AllValidQuestions()))
        return question;
    return PickRandomPvPQuestion({}, level);
}

auto FtueChooseCategoriesQuestionPicker::ChooseRandomUnseenQuestionFromList(Rows const& rows) const -> Found {
    auto candidates = FtueChooseCategoriesQuestionStore::GetQuestionsFromStore(rows);
    std::erase_if(candidates, [&](Model::Question const& question) {
        return question.Seen || question.Inactive || ListExtensions::Contains(questionsPickedSoFar, question.Reference);
    });
    return candidates.empty() ? Found() : ListExtensions::Pop(candidates);
}

auto FtueChooseCategoriesQuestionPicker::PickRandomPvPQuestion(Subjects const& subjects, int level) const -> Found {
    return QuestionStore::PickOne({.Difficulty = level,
                                   .PreferLocal = SettingsStore::GetBool(Model::Settings::PRIORITIZE_LOCAL_CONTENT),
                                   .CategoriesFilter = subjects,
                                   .FilteredOutQuestions = questionsPickedSoFar});
}

auto FtueChooseCategoriesQuestionPicker::OfChosenSubjects(Rows const& rows) const -> Rows {
    return ListExtensions::Filter(rows, [&](auto const& row) {
        // Rows hold their subject as text, so it is compared by name; a text that names no chosen
        // subject drops the row. With nothing chosen, no row passes.
        return std::ranges::any_of(chosenCategories,
                                   [&](auto subject) { return NameOf(subject) == row->RawSubjectType; });
    });
}
