/*
 * Simulates an opponent and sets the score he is to reach. GetUpdatedProgress rebuilds his whole
 * schedule at each call from the seed, the stored start values and the settings: first the time
 * window, then the scores, then the times. The moment asked for only decides which posts count
 * already, so nothing has to be remembered between calls. GenerateTargetScore works the other way
 * round, from the player's form to a target, and draws from the shared generator, so its result
 * can't be computed again and has to be stored.
 */
#include "events/rivals/RivalAi.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "data/settings/SettingsStore.h"
#include "events/rivals/ActiveRivalry.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/Level.h"
#include "match/BetScaleUnlockPolicy.h"

#include <cmath>

namespace Game::RivalAi {
namespace {

using Model::Settings;
// Scores are rounded to this step. It is also the least that a won match brings, which makes the
// loop in DrawScores come to an end.
constexpr int scoreStep = 100;

// One match of somebody whose highest stage this is.
struct MatchPay {
    int Xp = 0;
    int Usual = 0;
    int Most = 0;
};

MatchPay PayOn(Model::Stage const& stage, bool withMaxBet, float avgCorrectQuestions) {
    // An average of 6.2 right answers is paid as rung 7, and an average of 0 as rung 1.
    int const rungs = std::max(ToInteger<int>(std::ceil(avgCorrectQuestions)), 1);
    // Without an unlocked bet the stage's own pay applies, even if the highest bet was asked for.
    if (auto const bet = withMaxBet ? BetScaleUnlockPolicy::GetMaxUnlockedBetWhenOnStage(stage) : nullptr)
        return {bet->Xp, bet->SoftCurrencyPayoutForRewardTier(rungs), bet->TotalSoftCurrencyPayout()};
    return {stage.XpReward, stage.SoftCurrencyPayoutForRewardTier(rungs), stage.TotalSoftCurrencyPayout()};
}

struct Range {
    float Low;
    float High;

    static Range Of(std::string_view low, std::string_view high) {
        return {SettingsStore::GetFloat(low), SettingsStore::GetFloat(high)};
    }
    std::int64_t LowOf(double whole) const { return ToInteger<std::int64_t>(std::ceil(Low * whole)); }
    std::int64_t HighOf(double whole) const {
        // Settings that are the wrong way round give a range of one value instead of an inverted
        // one.
        return std::max(ToInteger<std::int64_t>(std::ceil(High * whole)), LowOf(whole));
    }
};

// Settings in minutes.
TimeSpan DrawSpan(Random& random, std::string_view shortest, std::string_view longest) {
    TimeSpan const least = std::chrono::minutes(SettingsStore::GetInt(shortest));
    TimeSpan const most = std::chrono::minutes(SettingsStore::GetInt(longest));
    return TimeSpan(RandomExtensions::Next(random, least.count(), std::max(least, most).count()));
}

// They add up to the target, with some lost matches between them.
std::vector<std::int64_t> DrawScores(Random& random, RivalOpponentData const& opponent, MatchPay const& pay) {
    std::vector<std::int64_t> scores;
    auto const size = Range::Of(Settings::RIVALS_EVENT_AI_SCORE_MIN_MOD, Settings::RIVALS_EVENT_AI_SCORE_MAX_MOD);
    std::int64_t const most = std::max(pay.Most, scoreStep);
    for (auto rest = NumericExtensions::RoundTo(opponent.TargetScore, scoreStep); rest > 0; rest -= scores.back()) {
        // The added 1 keeps the upper bound above the lower one when both come out equal.
        auto const drawn = random.Next(Clamped<int>(size.LowOf(pay.Usual)), Clamped<int>(size.HighOf(pay.Usual) + 1));
        auto const score = std::clamp<std::int64_t>(NumericExtensions::RoundTo(drawn, scoreStep), scoreStep, most);
        // The last score is cut to what is left, so that the sum meets the target. With a target
        // of 1000, draws of 300, 500 and 400 become 300, 500 and 200.
        scores.push_back(std::min(score, rest));
    }
    auto const lost =
        Range::Of(Settings::RIVALS_EVENT_AI_LOSS_RATE_MIN_MOD, Settings::RIVALS_EVENT_AI_LOSS_RATE_MAX_MOD);
    double const wins = static_cast<double>(scores.size()) * opponent.PlayerWinRateAtRivalryStart;
    // Resizing appends zeros, which stand for the lost matches. With 10 scores and a win rate of
    // 0.5, wins is 5; modifiers of 0.5 and 1 then draw between 3 and 5 zeros.
    scores.resize(scores.size() + random.Next(Clamped<int>(lost.LowOf(wins)), Clamped<int>(lost.HighOf(wins))));
    // Without this the zeros and the cut score would sit together at one end of the schedule.
    ListExtensions::Shuffle(scores, random);
    return scores;
}

// Gaps of uneven length, stretched from the first moment to the last one.
std::vector<DateTime> DrawTimes(Random& random, std::size_t count, DateTime first, DateTime last) {
    // A single post needs no gaps, and the division below would be by zero.
    if (count < 2) return std::vector<DateTime>(count, first);
    TimeSpan const window = last - first;
    auto const evenGap = static_cast<float>(window.count() / static_cast<std::int64_t>(count - 1));
    auto const gap =
        Range::Of(Settings::RIVALS_EVENT_AI_SCORE_POST_TIME_MIN_MOD, Settings::RIVALS_EVENT_AI_SCORE_POST_TIME_MAX_MOD);
    auto const shortest = ToInteger<std::int64_t>(gap.Low * evenGap);
    auto const longest = std::max(ToInteger<std::int64_t>(gap.High * evenGap), shortest);
    std::vector<std::int64_t> raw;
    // Adds up random gaps. Their total doesn't matter, as the mapping below fits them into the
    // window.
    for (std::int64_t time = 0; raw.size() < count; raw.push_back(time))
        time += RandomExtensions::Next(random, shortest, longest);
    // The latest one comes first.
    return ListExtensions::Map(raw, [&](std::int64_t time) {
        // Raw times of 10, 20 and 50 in a window of 60 become 60, 45 and 0 after the first moment.
        return first + TimeSpan(MathTools::LerpLong(0, window.count(),
                                                    MathTools::InverseLerpLong(raw.back(), raw.front(), time)));
    });
}

}

RivalProgress GetUpdatedProgress(DateTime now, RivalOpponentData const& opponent) {
    // All draws below share this generator, so their order is part of the result. Another draw in
    // between, or two swapped ones, would change the scores of rivalries that are already running.
    Random random(opponent.ScoreDistributionSeed);
    // The XP at the start, not the current one: otherwise the opponent could reach a new stage by
    // playing and his past scores would change.
    auto const stage = StageUnlockHelper::GetMaxUnlockedStageByLevel(LevelStore::GetLevel(opponent.InitialXp));
    auto const pay = PayOn(*stage, opponent.ScaleByMaxBet, opponent.PlayerAvgCorrectQsAtRivalryStart);
    DateTime const first =
        opponent.RivalryStartTime +
        DrawSpan(random,
                 Settings::RIVALS_EVENT_AI_SCORE_POST_TIME_EARLIEST_ALLOWABLE_MINS_AFTER_START_TIME_TO_POST_FIRST_SCORE,
                 Settings::RIVALS_EVENT_AI_SCORE_POST_TIME_LATEST_ALLOWABLE_MINS_AFTER_START_TIME_TO_POST_FIRST_SCORE);
    DateTime const last =
        opponent.RivalryEndTime -
        DrawSpan(random,
                 Settings::RIVALS_EVENT_AI_SCORE_POST_TIME_LATEST_ALLOWABLE_MINS_BEFORE_END_TIME_TO_POST_LAST_SCORE,
                 Settings::RIVALS_EVENT_AI_SCORE_POST_TIME_EARLIEST_ALLOWABLE_MINS_BEFORE_END_TIME_TO_POST_LAST_SCORE);
    auto const scores = DrawScores(random, opponent, pay);
    // In a rivalry too short for both margins the last moment would lie before the first; the
    // window then shrinks to nothing.
    auto const times = DrawTimes(random, scores.size(), first, std::max(first, last));

    RivalProgress progress{.Xp = opponent.InitialXp};
    for (std::size_t i = 0; i < scores.size(); ++i) {
        progress.ScorePostSchedule.emplace_back(times[i], scores[i]);
        // The times run backwards here, so a post in the future doesn't mean that the rest are,
        // too, and the loop has to go on.
        if (times[i] > now) continue;
        // Lost matches bring XP as well, though their score is 0.
        progress.Xp += pay.Xp;
        progress.CurrentScore += scores[i];
    }
    std::ranges::stable_sort(progress.ScorePostSchedule, {}, [](auto const& post) { return post.first; });
    return progress;
}

std::int64_t GenerateTargetScore(int targetGames, PlayerForm const& player, bool scaleByMaxBet) {
    std::int64_t xp = LevelStore::XpRequired(player.Level);
    double total = 0;
    auto stage = StageUnlockHelper::GetUserLastUnlockedStage();
    // Spreads the games over the stages. With 10 games, 50 XP a game and 120 XP missing to the
    // next stage, 3 games are played here and 7 are left for the next one. The 30 XP too many are
    // carried over.
    for (int games = targetGames; games >= 1;) {
        auto const pay = PayOn(*stage, scaleByMaxBet, player.AvgCorrectQuestions);
        auto const next = StageUnlockHelper::GetNextUnlockedStageByLevel(stage->UnlockLevel);
        // If there is no next stage, all remaining games are played on this one. That ends the
        // loop before the null stage would be used.
        int played = games;
        if (next && pay.Xp > 0) {
            double const missing = static_cast<double>(LevelStore::XpRequired(next->UnlockLevel) - xp);
            // A stage whose successor is already within reach of the XP gets 0 games and is passed
            // over.
            played = std::clamp(ToInteger<int>(std::ceil(missing / pay.Xp)), 0, games);
        }
        total += static_cast<double>(pay.Usual) * played;
        xp += std::int64_t{pay.Xp} * played;
        games -= played;
        stage = next;
    }
    // With an offset of 0.125 and two more wins than losses, modifiers of 0.75 and 1 become 1 and
    // 1.25. More losses than wins turn the effect around.
    float const harder =
        SettingsStore::GetFloat(Settings::RIVALS_EVENT_TARGET_SCORE_WIN_RATE_DELTA_OFFSET) * player.RivalryWinDelta;
    auto range =
        Range::Of(Settings::RIVALS_EVENT_TARGET_SCORE_MIN_MODIFIER, Settings::RIVALS_EVENT_TARGET_SCORE_MAX_MODIFIER);
    // The floor keeps the modifiers positive whatever the delta is.
    range = {std::max(0.01f, range.Low + harder), std::max(0.01f, range.High + harder)};
    auto const drawn = RandomExtensions::Next(Torvick::Rand(), range.LowOf(total), range.HighOf(total));
    // The total so far assumes that each game is won; the win rate brings it down. A draw of 12000
    // at a rate of 0.5 gives 6000.
    return NumericExtensions::RoundTo(ToInteger<std::int64_t>(static_cast<float>(drawn) * player.WinRate), scoreStep);
}

}
