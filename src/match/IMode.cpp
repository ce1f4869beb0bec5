/*
 * Free functions over a mode's ladder, the question bank, the settings and the player's level,
 * which different kinds of match can share. None of them changes the mode.
 */
#include "match/IMode.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "match/questions/QuestionStore.h"
#include "player/User.h"

namespace IModeExtensions {

bool UnsafeQuestionReachedAfterMilestone(Game::IMode const& mode, int activeIndex) {
    auto const& ladder = mode.TierInfos();
    // In this version only the rung directly below counts, even if the active one is safe too.
    if (SettingsStore::GetInt(Model::Settings::TUTORIAL_VERSION) == 4)
        return activeIndex > 0 && ladder.at(activeIndex - 1).IsSafe;
    if (ladder.at(activeIndex).IsSafe) return false;
    // The step from safe to unsafe must lie wholly below the active rung: if only rung 4 is safe,
    // rung 5 gives false and rung 6 true.
    for (int index = 1; index < activeIndex; ++index)
        if (ladder[index - 1].IsSafe && !ladder[index].IsSafe) return true;
    return false;
}

std::optional<Model::Question> PickAnotherQuestion(Game::IMode const& mode, int difficulty,
                                                   std::vector<Model::Question> const& toAvoid) {
    QuestionStore::Data pick{.Difficulty = difficulty};
    for (auto const& question : toAvoid) pick.FilteredOutQuestions.push_back(question.Reference);
    // The whole ladder is barred, not just the active rung, or the player could meet the new
    // question again higher up.
    for (auto const& rung : mode.TierInfos()) pick.FilteredOutQuestions.push_back(rung.Question.Reference);
    return QuestionStore::PickOne(std::move(pick));
}

bool WithinExtraLifeLimits(int usesThisQuestion, std::string_view limitPerQuestion, int usesThisMatch,
                           std::string_view limitPerGame) {
    auto const within = [](int uses, std::string_view setting) {
        int const limit = SettingsStore::GetInt(setting);
        // Uses are those already spent: a limit of 2 lets 0 and 1 pass and stops at 2.
        return limit < 1 || uses < limit;
    };
    return within(usesThisQuestion, limitPerQuestion) && within(usesThisMatch, limitPerGame);
}

bool JumpQuestionUnlocked(Model::User const& user) {
    return ABTests::IsActive(ABTests::JUMP_QUESTION_LIFELINE) &&
           user.Level >= SettingsStore::GetInt(Model::Settings::JUMP_QUESTION_UNLOCK_LEVEL);
}

}
