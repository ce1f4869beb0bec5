/*
 * Builds the question list of one match. Pick goes up the levels and draws each quota, tops up
 * what is still missing without regard to level, joins the levels into one ladder and lastly puts
 * the tutorial's question in its place. The steps share pickedQuestions, which is both the result
 * and the record of what is taken. Nothing empties it, so a second Pick on the same object would
 * start from the first one's questions. CustomQuestionPicker hooks in at PickQuestions, before the
 * top-up.
 */
#include "match/questions/QuestionPicker.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"
#include "match/questions/QuestionStore.h"
#include "match/questions/records/FtueQuestions.h"
#include "player/PlayerStats.h"
#include "services/language/LocaleManager.h"

namespace {

// The tutorial of the second match talks about one certain question.
void AddQuillbyFTUEQuestion(QuestionPicker::Questions& questions) {
    using Model::Settings;
    if (SettingsStore::GetInt(Settings::TUTORIAL_VERSION) != 4 || PlayerStats::GetUserInstance()->GameCount != 1)
        return;
    int const number = SettingsStore::GetInt(Settings::FTUE_V4_GAME_2_QUILLBY_QUESTION_NUMBER);
    // In English it is called as the setting says, elsewhere "quillby_de".
    auto const name = SettingsStore::GetString(Settings::QUESTION_PICKER_QUILLBY_QUESTION).value_or("");
    auto const translated = QuestionStore::GetQuestion(name + "_" + LocaleManager::LangKey());
    auto const fixed = translated ? translated : QuestionStore::GetQuestion(name);
    // The number counts from 1, so a ladder of 12 accepts 1 to 12. Anything else, or an empty
    // ladder, leaves the questions as they are.
    if (!fixed || number < 1 || number > std::ssize(questions)) return;

    // A question that is on the ladder already trades places, as overwriting would show it twice.
    // With number 3 and the question at index 7, indexes 2 and 7 swap.
    auto const elsewhere = std::ranges::find(questions, fixed->Reference, &Model::Question::Reference);
    if (elsewhere != questions.end())
        std::swap(*elsewhere, questions[number - 1]);
    else
        questions[number - 1] = *fixed;
}

}

// The quotas read the member easyFtue, which works because the header declares it before them:
// members are initialised in that order.
QuestionPicker::QuestionPicker(int questions, bool allowEasyFtue, bool allowScaleDifficulty,
                               std::optional<CategorySelection> selection)
    : easyFtue(allowEasyFtue && FtueQuestionStore::PlayerIsWithinStarterQuestionRange())
    , questionsAtDifficulty(
          QuestionsDifficultiesCalculator(questions, allowScaleDifficulty && !easyFtue).GetQuestionsAtDifficulty())
    , totalQuestions(questions)
    , categorySelection(selection) {}

QuestionPicker::Questions QuestionPicker::Pick() {
    PickQuestions();
    FillInMissingQuestions();
    Questions ladder;
    // Level 0 comes first, so the top-up questions stand below the easiest rung.
    for (auto const& level : pickedQuestions) ladder.insert(ladder.end(), level.begin(), level.end());
    AddQuillbyFTUEQuestion(ladder);
    return ladder;
}

std::vector<std::string> QuestionPicker::PickedReferences() const {
    std::vector<std::string> references;
    for (auto const& level : pickedQuestions)
        for (auto const& question : level) references.push_back(question.Reference);
    return references;
}

void QuestionPicker::PickQuestions() {
    for (int level = Model::Question::MIN_DIFFICULTY; level <= Model::Question::MAX_DIFFICULTY; ++level)
        PickQuestionsAtDifficulty(level);
}

void QuestionPicker::PickQuestionsAtDifficulty(int level) {
    int missing = questionsAtDifficulty[level];
    if (easyFtue && missing > 0) {
        // GameCount holds the matches so far, so the one being prepared is one more: after two it
        // asks for the starter of match 3.
        auto starter = FtueQuestionStore::PickStarterQuestions(level, PlayerStats::GetUserInstance()->GameCount + 1);
        if (starter && !ListExtensions::Contains(PickedReferences(), starter->Reference)) {
            pickedQuestions[level].push_back(*std::move(starter));
            --missing;
        }
    }

    auto const none = Model::Question::SubjectType::None;
    auto const subject = categorySelection ? categorySelection->ChosenSubject.value_or(none) : none;
    // Counts down even when the bank gives nothing, so the loop ends and the gap is left to
    // FillInMissingQuestions.
    for (; missing > 0; --missing) {
        QuestionStore::Data pick{.Difficulty = level,
                                 .PreferLocal = SettingsStore::GetBool(Model::Settings::PRIORITIZE_LOCAL_CONTENT),
                                 .AlreadyTaken = PickedReferences()};
        // Counts what is taken on all levels, starter questions included. With 3 affected, the
        // draws made at 0, 1 and 2 taken are filtered. A draw that finds nothing doesn't raise the
        // count, so the next one is filtered too.
        if (subject != none && std::ssize(pick.AlreadyTaken) < categorySelection->NumQuestionsAffected)
            pick.CategoriesFilter = {subject};
        if (auto question = QuestionStore::PickOne(std::move(pick)))
            pickedQuestions[level].push_back(*std::move(question));
    }
}

void QuestionPicker::FillInMissingQuestions() {
    // Bounds the attempts, since a bank that has run dry would never bring the number missing to
    // zero. A setting of 0 skips the top-up.
    for (int tries = SettingsStore::GetInt(Model::Settings::QUESTION_PICKER_QUESTION_CHECK_RETRIES); tries > 0;
         --tries) {
        auto const taken = PickedReferences();
        int const missing = totalQuestions - static_cast<int>(taken.size());
        if (missing <= 0) return;
        for (auto& question : QuestionStore::Pick({.Quantity = missing, .FilteredOutQuestions = taken}))
            pickedQuestions[0].push_back(std::move(question));
    }
}

void CustomQuestionPicker::PickQuestions() {
    // The regular questions must be there first, because the custom ones replace some of them.
    QuestionPicker::PickQuestions();
    if (customQuantity == 0) return;
    for (auto const& [level, custom] : SelectCustomQuestions()) ApplyCustomQuestions(level, custom);
}

std::map<int, QuestionPicker::Questions> CustomQuestionPicker::SelectCustomQuestions() {
    std::vector<std::pair<int, Questions>> candidates;
    for (int level = Model::Question::MIN_DIFFICULTY; level <= Model::Question::MAX_DIFFICULTY; ++level)
        if (auto questions = CustomPickQuestionsAtDifficulty(level); !questions.empty())
            candidates.emplace_back(level, std::move(questions));

    std::map<int, Questions> selected;
    for (int count = 0; count < customQuantity && !candidates.empty(); ++count) {
        // Each level that still has candidates is equally likely, however many it holds.
        auto const drawn = candidates.begin() + Torvick::Rand().Next(static_cast<int>(candidates.size()));
        selected[drawn->first].push_back(ListExtensions::Pop(drawn->second));
        // No empty level may stay, or a later round could pop from it.
        if (drawn->second.empty()) candidates.erase(drawn);
    }
    return selected;
}

// They take the places of the level's first questions. One that the bank has picked as well keeps its place.
void CustomQuestionPicker::ApplyCustomQuestions(int level, Questions const& custom) {
    auto const isCustom = [&](Model::Question const& question) {
        return std::ranges::find(custom, question.Reference, &Model::Question::Reference) != custom.end();
    };
    auto& regular = pickedQuestions[level];
    for (auto const& question : custom) {
        if (ListExtensions::Contains(PickedReferences(), question.Reference)) continue;
        // Erases from the front and appends at the end, which keeps the level's count. From A, B,
        // C with custom X and B, X pushes out A, then B is skipped as picked already: B, C, X
        // remain. When no regular question is left to give way, the level grows.
        if (auto const replaced = std::ranges::find_if_not(regular, isCustom); replaced != regular.end())
            regular.erase(replaced);
        regular.push_back(question);
    }
}
