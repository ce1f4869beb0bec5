/*
 * Works out how many questions of a match fall on each level. The constructor settles the range of
 * levels first: 1 to 15, or, when scaling is on, a range cut at one end after comparing the
 * player's average with a target from the settings. GetQuestionsAtDifficulty then only reads that
 * range, walks over the questions by index and counts the level that each one lands on. Settings
 * and player statistics are read just once, at construction, so a calculator doesn't follow later
 * changes.
 */
#include "match/questions/QuestionsDifficultiesCalculator.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "player/PlayerStats.h"

namespace {

constexpr float levelCount = Model::Question::MAX_DIFFICULTY;

// New players are meant to come further; over their first matches the aim sinks to that of everybody.
float GetCurvedTargetCorrectQuestions(float target) {
    using Model::Settings;
    // With an initial aim of 12, a target of 8, easy 2 and last 6, the aim is 12 at 3 games, 9 at
    // 6 games and 8 from 7 games on.
    int const games = PlayerStats::GetUserInstance()->GameCount;
    int const easy = SettingsStore::GetInt(Settings::QUESTION_DIFFICULTY_EASY_QUESTION_GAMES);
    int const last = SettingsStore::GetInt(Settings::QUESTION_DIFFICULTY_GAMES_TO_TARGET_CORRECT_QUESTIONS);
    if (games > last) return target;
    float const initial = SettingsStore::GetFloat(Settings::QUESTION_DIFFICULTY_INITIAL_TARGET_CORRECT_QUESTIONS);
    // Equal settings would make the divisor below zero.
    if (last == easy) return initial;
    return initial - (initial - target) / static_cast<float>(last - easy) * static_cast<float>(games - easy - 1);
}

}

QuestionsDifficultiesCalculator::QuestionsDifficultiesCalculator(int questions, bool scale)
    : totalQuestions(questions)
    , scaleDifficulty(scale) {
    // The member defaults, levels 1 and 15, are in place before this body runs, so scaling narrows
    // the full range.
    if (scale) ScaleQuestionDifficulties();
}

void QuestionsDifficultiesCalculator::ScaleQuestionDifficulties() {
    using Model::Settings;
    float target = SettingsStore::GetFloat(Settings::SCALE_DIFFICULTY_TARGET_CORRECT_QUESTIONS);
    if (ABTests::IsActive(ABTests::QUESTION_DIFFICULTY_CURVE)) target = GetCurvedTargetCorrectQuestions(target);
    // The target is a divisor below; without a positive one the full range stays.
    if (target <= 0) return;

    float const average = PlayerStats::GetUserInstance()->AverageCorrectQuestions();
    // An average of 5 against a target of 10 gives 15 - 7.5, so 7 levels go at the hard end. An
    // average of 12.5 gives -3.75, floored to -4: a negative number goes at the easy end.
    int const wanted = ToInteger<int>(std::floor(levelCount - average / target * levelCount));
    // The settings are named the other way round: "max" is the most that goes at the easy end.
    int const lowest = SettingsStore::GetInt(Settings::QUESTION_DIFFICULTY_MAX_REMOVE);
    int const highest = SettingsStore::GetInt(Settings::QUESTION_DIFFICULTY_MIN_REMOVE);
    // With limits of -3 and 5, the 7 becomes 5 and the top level 10, while the -4 becomes -3 and
    // the bottom level 4.
    int const removed = wanted < lowest ? lowest : std::min(wanted, highest);
    if (removed > 0)
        scaledMaxDifficulty -= removed;
    else
        scaledMinDifficulty -= removed;
}

QuestionsDifficultiesCalculator::Quotas QuestionsDifficultiesCalculator::GetQuestionsAtDifficulty() const {
    Quotas quotas{};
    // Each question adds one to exactly one place, so the quotas add up to totalQuestions. With no
    // questions the loop never runs, and UnscaledLevel never divides by zero.
    for (int index = 0; index < totalQuestions; ++index)
        ++quotas[std::clamp(scaleDifficulty ? ScaledLevel(index) : UnscaledLevel(index),
                            Model::Question::MIN_DIFFICULTY, Model::Question::MAX_DIFFICULTY)];
    return quotas;
}

int QuestionsDifficultiesCalculator::UnscaledLevel(int index) const {
    // Five questions give a step of 3 and the levels 3, 6, 9, 12 and 15. With forty the first
    // comes to 0.375 and rounds to 0, which the caller's clamp lifts to 1.
    float const step = levelCount / static_cast<float>(totalQuestions);
    return RoundToInt(step * static_cast<float>(index + 1));
}

int QuestionsDifficultiesCalculator::ScaledLevel(int index) const {
    // The first question sits at the bottom of the range and the last at the top; a single one
    // takes the bottom, which also avoids dividing by zero.
    float const way = totalQuestions > 1 ? static_cast<float>(index) / static_cast<float>(totalQuestions - 1) : 0;
    float const span = static_cast<float>(scaledMaxDifficulty - scaledMinDifficulty);
    // Rounds up: three questions over levels 1 to 10 get 1, 6 (from 5.5) and 10.
    return ToInteger<int>(std::ceil(static_cast<float>(scaledMinDifficulty) + span * way));
}
