/*
 * Keeps the state of the question in play. SetTier moves to a rung and passes its question to
 * SetQuestion, which can also be called alone to swap the question on the same rung. Places are
 * positions in the shuffled Answers, so they hold only until the next SetQuestion.
 */
#include "match/ActiveQuestion.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/MatchKeys.h"
#include "data/settings/SettingsStore.h"
#include "match/records/PowerUp.h"
#include "player/PlayerStats.h"

namespace Game {

void ActiveQuestion::SetTier(int index, Model::QuestionTierInfo const& tier) {
    Result = QuestionResult::None;
    Index = index;
    // Only the address is kept, so the rung has to outlive its use here.
    TierInfo = &tier;
    SetQuestion(tier.Question);
}

void ActiveQuestion::SetQuestion(Model::Question question) {
    Question = std::move(question);
    // A copy is shuffled; Question keeps its own order.
    Answers = Question.Answers;
    ListExtensions::Shuffle(Answers);
    SelectedAnswer.reset();
    DisabledAnswers.clear();
    // Raised last, so that listeners find the new answers and no leftovers of the old question.
    EventManager::Trigger(EventKeys::QuestionChanged);
}

void ActiveQuestion::SetAnswer(Model::Answer const& answer) {
    SelectedAnswer = answer;
    Result = answer.Correct ? QuestionResult::Correct : QuestionResult::Incorrect;
}

bool ActiveQuestion::AddDisabledAnswer(int place) {
    if (IsDisabled(place)) return false;
    DisabledAnswers.push_back(place);
    return true;
}

// A place given twice is reported once: 2, 2, 3 with 3 already disabled gives just 2.
std::vector<int> ActiveQuestion::AddDisabledAnswers(std::vector<int> const& places) {
    std::vector<int> added;
    for (int const place : places)
        if (AddDisabledAnswer(place)) added.push_back(place);
    return added;
}

bool ActiveQuestion::IsDisabled(int place) const { return ListExtensions::Contains(DisabledAnswers, place); }

std::vector<int> ActiveQuestion::GetWrongAnswerQuestionIndices() const {
    std::vector<int> wrong;
    for (int place = 0; place < std::ssize(Answers); ++place)
        if (!Answers[place].Correct && !IsDisabled(place)) wrong.push_back(place);
    return wrong;
}

int ActiveQuestion::CorrectAnswerIndex() const {
    return ListExtensions::FindIndex(Answers, [](Model::Answer const& answer) { return answer.Correct; });
}

std::optional<Model::Answer> ActiveQuestion::CorrectAnswer() const {
    int const place = CorrectAnswerIndex();
    return place < 0 ? std::nullopt : std::optional(Answers[place]);
}

bool ActiveQuestion::InSafeZone() const {
    // Index counts from 0, so a setting of 3 covers rungs 0, 1 and 2.
    switch (PlayerStats::GetUserInstance()->GameCount) {
    case 0: return Index < SettingsStore::GetInt(Model::Settings::FTUE_SAFE_ZONE_COUNT_GAME_ONE);
    case 1: return Index < SettingsStore::GetInt(Model::Settings::FTUE_SAFE_ZONE_COUNT_GAME_TWO);
    default: return false;
    }
}

}
