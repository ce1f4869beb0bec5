/*
 * Updates the player's lifetime statistics, streaks and tutorial steps from the events of a match.
 * Questions are counted as they complete, and the rest is settled at the end of the match. Modes
 * without a money ladder still count as games played but leave winnings and top prizes alone.
 */
#include "match/hooks/StatsUpdater.h"

#include "lobby/goals/PlayerAchievementStore.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/results/ResultsData.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"

namespace Game {
namespace {

// Who has played these matches needs nobody to lead the way into them.
void PassTutorialSteps(int gamesFinished) {
    // The number includes the match that is just ending, so these two steps pass with the second
    // one.
    if (gamesFinished >= 2)
        for (auto const* step : {"ftue_lobby_game_2_play", "ftue_lobby_game_2_play_forced"})
            PlayerAchievementStore::MarkComplete(step);
    for (auto const* step : {"ftue_lobby_introduction", "ftue_money_ladder_rules", "ftue_stage_carousel"})
        PlayerAchievementStore::MarkComplete(step);
}

}

// The lesson would ask for a lifeline that is spent by now, or for an expert who rests.
void StatsUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    if (data.PowerUp->Reference == ItemStore::POWERUP_FIFTY_FIFTY)
        PlayerAchievementStore::MarkComplete("ftue_question_lifelines");
    if (data.Expert) PlayerAchievementStore::MarkComplete("ftue_question_use_expert_v2");
}

void StatsUpdater::QuestionComplete(Logic const& logic) {
    auto const& question = logic.ActiveQuestion;
    PlayerStats::GetUserInstance()->UpdateQuestionCountForSubject(question.Question.Subject(), question.Index,
                                                                  question.ResultCorrect());
}

void StatsUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    auto const stats = PlayerStats::GetUserInstance();
    auto const streaks = PlayerStreaksProgress::Instance();
    bool const prizes = logic.Mode().HasMoneyLadder();
    int const rungs = static_cast<int>(logic.TierInfos().size());
    int const rungsKept = logic.GetFinalSafeIndex() + 1;

    if (prizes) stats->RecordFinalTierAndCorrectQuestions(rungsKept, rungs, logic.NumberOfQuestionsAnsweredCorrectly());
    // The count is raised on the next line, so one is added here: a stored count of 1 makes this
    // the second game.
    PassTutorialSteps(stats->GameCount + 1);
    stats->SetGameCount(stats->GameCount + 1);
    streaks->UpdateLastGamePlayedTimeAndStreakAfterPlayingGame();
    // What follows concerns prizes, which a mode without a ladder does not have.
    if (!prizes) return;

    stats->SetTotalWinnings(stats->TotalWinnings + results.FinalTierCash);
    // On a ladder of 15 rungs, a safe index of 14 keeps all 15 and wins the top prize.
    bool const topPrize = rungsKept >= rungs;
    // Told of a missed top prize as well, since a streak has to learn when it is broken.
    streaks->UpdateTopPrizeWinStreak(topPrize);
    if (topPrize) stats->SetTopPrizeWins(stats->TopPrizeWins + 1);
}

}
