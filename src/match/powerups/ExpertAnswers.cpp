// What an expert says: the more stars in the subject and the lower the rung, the likelier the right answer.
#include "core/chance/DataStructureTools.h"
#include "data/settings/SettingsStore.h"
#include "lobby/experts/PlayerExpert.h"
#include "match/ActiveQuestion.h"
#include "match/powerups/PowerUps.h"
#include "player/PlayerStats.h"

namespace Game::PowerUps {

ExpertResponse GetExpertResponse(std::shared_ptr<Model::PlayerExpert> const& expert, ActiveQuestion const& question,
                                 int totalQuestions) {
    // As long as this flag is not set, the expert is right for certain, and neither stars nor rung
    // matter.
    if (!PlayerStats::GetUserInstance()->PlayerUsedExperts)
        return {expert, ExpertResponseType::CORRECT, ExpertResponseEmotion::HAPPY};
    int const stars = expert->GetSubjectStat(question.Question.Subject());
    auto const chances = GetExpertResponseChances(stars, question, totalQuestions);
    return {expert, GetExpertResponseType(chances), chances.Emotion};
}

// Shares out a total of 1 in order of rank: the right answer first, then ruling out two, then
// ruling out one, and no help gets what is left. Each share is capped by what remains, so none
// goes below zero. With 0.6 for the right answer, and 0.15 and 0.3 wanted for ruling out two and
// one, the last gets only 0.25 and no help gets 0.
ExpertChances GetExpertResponseChances(int subjectStars, ActiveQuestion const& question, int totalQuestions) {
    auto const byStars = [&](std::string_view setting) {
        // The added 1 keeps the base value for a subject without stars; two stars triple it.
        return SettingsStore::GetFloat(setting) * static_cast<float>(1 + subjectStars);
    };
    ExpertChances chances{.Correct = ExpertCorrectWeight(subjectStars, question.Index, totalQuestions)};
    float const rest = 1 - chances.Correct;
    chances.RemoveTwo = std::min(byStars(Model::Settings::EXPERT_BASE_REMOVE_TWO), rest);
    chances.RemoveOne = std::min(byStars(Model::Settings::EXPERT_BASE_REMOVE_ONE), rest - chances.RemoveTwo);
    chances.NoHelp = rest - chances.RemoveTwo - chances.RemoveOne;
    // Taken before the shifts below, so answers that are already disabled do not change the
    // expert's mood.
    chances.Emotion = CalculateExpertResponseEmotion(chances.Correct, chances.RemoveTwo, chances.RemoveOne);

    // Ruling out never leaves the right answer alone.
    if (question.DisabledAnswers.size() >= 1) chances.RemoveOne += std::exchange(chances.RemoveTwo, 0);
    // Runs after the line above on purpose: with two answers disabled, the weight for two has
    // already moved to one, and both end up as no help. In the example, 0.15 and 0.25 become 0.4
    // for no help.
    if (question.DisabledAnswers.size() >= 2) chances.NoHelp += std::exchange(chances.RemoveOne, 0);
    return chances;
}

ExpertResponseType GetExpertResponseType(ExpertChances const& chances) {
    using enum ExpertResponseType;
    return DataStructureTools::ChooseByWeight(OrderedMap<ExpertResponseType, float>{{NO_ANSWER, chances.NoHelp},
                                                                                    {CORRECT, chances.Correct},
                                                                                    {REMOVE1, chances.RemoveOne},
                                                                                    {REMOVE2, chances.RemoveTwo}});
}

// Skill grows by a fixed value for each star, and the multiplier slides in a straight line from
// the first question to the last. With a skill of 0.7 and multipliers of 1.2 and 0.5, the weight
// is 0.84 at the first question, 0.35 at the last and 0.595 halfway.
float ExpertCorrectWeight(int subjectStars, int questionIndex, int totalQuestions) {
    using Model::Settings;
    float const skill = SettingsStore::GetFloat(Settings::EXPERT_BASE_STAT) +
                        SettingsStore::GetFloat(Settings::EXPERT_STAR_VALUE) * static_cast<float>(subjectStars);
    float const atFirst = skill * SettingsStore::GetFloat(Settings::MIN_EXPERT_MULTIPLIER);
    float const atLast = skill * SettingsStore::GetFloat(Settings::MAX_EXPERT_MULTIPLIER);
    // Runs from 0 at the first question to 1 at the last. A single question counts as the first,
    // which also avoids a division by zero.
    float const way =
        totalQuestions > 1 ? static_cast<float>(questionIndex) / static_cast<float>(totalQuestions - 1) : 0;
    // Capped at 1, because the caller shares out what is left of 1 and would otherwise start with
    // a negative rest.
    return std::min(atFirst - way * (atFirst - atLast), 1.0f);
}

ExpertResponseEmotion CalculateExpertResponseEmotion(float correct, float removeTwo, float removeOne) {
    using enum ExpertResponseEmotion;
    // Ruling out two counts for half a right answer and ruling out one for a third: 0.6, 0.15 and
    // 0.25 score about 0.76.
    float const score = correct + removeTwo * 0.5f + removeOne / 3;
    if (score >= SettingsStore::GetFloat(Model::Settings::EXPERT_HAPPY_LOWER_BOUND)) return HAPPY;
    return score >= SettingsStore::GetFloat(Model::Settings::EXPERT_NEUTRAL_LOWER_BOUND) ? NEUTRAL : SAD;
}

}
