#include "services/analytics/reports/ProgressReports.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "engine/frame/RunState.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"

namespace QuizoraLogger {
namespace {

struct TutorialHints {
    int ftueUseLifelineCount = 0;
    int ftueUseExpertCount = 0;
};

EventData GoalFacts(std::string const& reference, std::string const& startDate, int requirement,
                    EventData::Text const& stage, std::string const& type, int rank) {
    return EventData()
        .SetName(reference)
        .SetStatus(startDate)
        .SetTier(requirement)
        .SetStage(stage)
        .SetType(type)
        .SetRank(rank);
}

EventData AchievementFacts(std::string const& reference, int tierIndex) {
    return EventData().SetName(reference).SetRank(tierIndex + 1);
}

}

void LevelUp(int newLevel) {
    // Not yet: consent. The data collection would hear of the step here.
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendLevelUpEvent(newLevel);
}

void AchievementReceive(std::string const& reference, int newTierIndex) {
    Send("achievement", "achievement_receive",
         AchievementFacts(reference, newTierIndex).SetStatus(TimeTools::StringFromDate(QzoSystemTime::Now())));
}

void AchievementProgress(std::string const& reference, int tierIndex, int amountProgressed, int initialProgress) {
    Send("achievement", "achievement_progress",
         AchievementFacts(reference, tierIndex).SetQuantity(amountProgressed).SetAmountBeforeEvent(initialProgress));
}

void AchievementComplete(std::string const& reference, int completedTierIndex) {
    Send("achievement", "achievement_complete", AchievementFacts(reference, completedTierIndex));
}

void GoalsLogger::Receive(std::string const& reference, std::string const& startDate, int requirement,
                          EventData::Text const& stage, std::string const& type, int rank, int amountBefore) {
    Send("goal", "goal_receive",
         GoalFacts(reference, startDate, requirement, stage, type, rank).SetAmountBeforeEvent(amountBefore));
}

void GoalsLogger::Progress(std::string const& reference, std::string const& startDate, int requirement, int progress,
                           int initialProgress, EventData::Text const& stage, std::string const& type, int rank) {
    Send("goal", "goal_progress",
         GoalFacts(reference, startDate, requirement, stage, type, rank)
             .SetQuantity(progress)
             .SetAmountBeforeEvent(initialProgress)
             .SetMatchId(MatchId()));
}

void GoalsLogger::Complete(std::string const& reference, std::string const& startDate, int requirement, int gamesPlayed,
                           EventData::Text const& stage, std::string const& type, int rank, int amountBefore) {
    Send("goal", "goal_complete",
         GoalFacts(reference, startDate, requirement, stage, type, rank)
             .SetQuantity(gamesPlayed)
             .SetAmountBeforeEvent(amountBefore));
}

void GoalsLogger::End(std::string const& reference, std::string const& startDate, int requirement, int progress,
                      EventData::Text const& stage, std::string const& type, int rank) {
    Send("goal", "goal_end", GoalFacts(reference, startDate, requirement, stage, type, rank).SetQuantity(progress));
}

void GoalsLogger::Discard(std::string const& reference, std::string const& startDate, int requirement, int progress,
                          EventData::Text const& stage, std::string const& type, int rank) {
    Send("goal", "goal_discard", GoalFacts(reference, startDate, requirement, stage, type, rank).SetQuantity(progress));
}

void FTUELogger::FTUEModalAppear(std::string const& reference, int parameter) {
    std::string const step = reference.ends_with("_v2") ? reference.substr(0, reference.size() - 3) : reference;
    auto& shown = RunState<TutorialHints>();
    EventData facts;
    if (step == "ftue_question_lifelines") facts.SetQuantity(++shown.ftueUseLifelineCount).SetQuestionNumber(parameter);
    if (step == "ftue_question_use_expert") facts.SetQuantity(++shown.ftueUseExpertCount).SetQuestionNumber(parameter);
    Send("ftue", step + "_modal_appear", facts);
}

void FTUELogger::FTUEButtonClick(std::string const& reference) { Send("ftue", reference + "_button_pressed"); }

void FTUELogger::FTUEIncorrectFreeContinue(int timesUsedThisQuestion, int timesUsedThisGame) {
    Send("ftue", "ftue_question_incorrect_free_continue",
         EventData().SetMatchId(MatchId()).SetStock(NumberText(timesUsedThisQuestion)).SetQuantity(timesUsedThisGame));
}

void FTUELogger::FTUEChooseCategoriesContinue(std::vector<Model::Question::SubjectType> const& categories) {
    auto const names = ListExtensions::Join(categories, ", ", Model::Question::SerializeSubjectType);
    Send("ftue", "ftue_choose_categories_modal_continue", EventData().SetName(names));
}
}
