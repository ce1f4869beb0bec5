/*
 * Chooses how many questions the opponent gets right. The player's win rate over the target rate
 * gives a ratio, which scales the player's usual reach on the ladder; the streak and, in one test
 * group, the payback rate shift the result. The number is then drawn at random from a range around
 * it.
 */
#include "match/versus/PvpAi.h"

#include "core/chance/Random.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/records/Stage.h"
#include "match/versus/PvpData.h"
#include "player/PlayerStats.h"

namespace Game::PvpAi {

int GetNumberOfCorrectAiAnswers(int numQuestions, Model::Stage const& playingStage, Model::Stage const& hus) {
    float const target = GetTargetWinRate(playingStage, hus);
    // A target of 0 or less cannot be divided by; the ratio 1 then leaves the player's reach
    // unscaled.
    float const ratio = target > 0 ? GetCurrentWinRate(playingStage) / target : 1;
    float const playerReaches = Model::PvpData::PvpAvgCorrectQuestionsPercentage() * static_cast<float>(numQuestions);
    float const forStreak = SettingsStore::GetFloat(Model::Settings::PVP_AI_WINSTREAK_DIFFICULTY_MOD) *
                            static_cast<float>(Model::PvpData::PvpWinLoseStreak());
    // Take 12 questions, an average of 0.5 and no streak, so a reach of 6. A ratio of 1.5 expects
    // 9 and gives 9 to 14, cut to 12; a ratio of 0.5 expects 3 and gives 1 to 3. A losing streak
    // is negative and, with a positive setting, lowers the expectation.
    float const expected = ratio * playerReaches + forStreak;

    // At least that far against a player who wins too often, else at most.
    float const low = ratio > 1 ? std::ceil(expected) : std::floor(0.5f * std::floor(expected));
    float const high = ratio > 1 ? std::ceil(1.5f * low) : std::floor(expected);
    int const shift = ABTests::IsActive(ABTests::USE_GLOBAL_RTP_FOR_PVP_AI)
                          ? CalculateRtpTargetModifier(PlayerStats::GetUserInstance()->GlobalRtp)
                          : 0;
    auto const onLadder = [&](float answers) {
        return std::clamp(ToInteger<int>(answers + static_cast<float>(shift)), 0, numQuestions);
    };
    // The lower end stops one short of all questions, so a perfect opponent is possible but not
    // certain. The second max keeps the range from turning around.
    int const surely = std::min(onLadder(low), std::max(numQuestions - 1, 0));
    return Torvick::Rand().Next(surely, std::max(surely, onLadder(high)) + 1);
}

float GetCurrentWinRate(Model::Stage const& playingStage) {
    return ABTests::IsActive(ABTests::USE_EXPECTED_WIN_RATE_BY_STAGE)
               ? Model::PvpData::GetStageWinRate(playingStage.Reference)
               : Model::PvpData::PlayerLifetimeWinRate();
}

float GetTargetWinRate(Model::Stage const& playingStage, Model::Stage const& hus) {
    // Outside the campaign the stage's rate can be a factor: 0.5 on a highest unlocked stage of
    // 0.5 makes a target of 0.25.
    if (!playingStage.IsCampaignStage)
        return playingStage.WinRate * (playingStage.WinRateScaledByHus ? hus.WinRate : 1);
    return SettingsStore::GetBool(Model::Settings::USE_HUS_WIN_RATE_FOR_JOURNEY_MODE) ? hus.WinRate
                                                                                      : playingStage.WinRate;
}

int CalculateRtpTargetModifier(float globalRtp) {
    float const perAnswer = SettingsStore::GetFloat(Model::Settings::RTP_MODIFIER);
    // A setting of 0 turns the shift off. Otherwise 0.125 per answer turns a return 0.25 above
    // target into 2 more right answers, and one below target into fewer.
    if (perAnswer == 0) return 0;
    return ToInteger<int>((globalRtp - SettingsStore::GetFloat(Model::Settings::TARGET_STAGE_RTP)) / perAnswer);
}

}
