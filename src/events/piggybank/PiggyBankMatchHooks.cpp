/*
 * Counts piggy bank points while a match runs and pays them out when it ends. AddPiggyBankHooks
 * puts the calculators and then the granter into the match's list of subscribers, and the granter
 * holds the same calculator objects. Each calculator gathers its own total; at GameEnd the granter
 * adds them up, dampens and caps the sum, grants it and reports it. This needs GameEnd to reach
 * the subscribers in list order, since some calculators still change their totals there.
 */
#include "events/piggybank/PiggyBankMatchHooks.h"

#include "app/Quizora.h"
#include "core/numbers/Numbers.h"
#include "events/piggybank/PiggyBankReports.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

#include <cmath>

namespace Game {
namespace {

// A tie counts when the player has answered the last question.
bool CountsAsBeaten(Logic const& logic, ResultsData const& results) {
    if (results.Won()) return true;
    return results.ResultType == ResultTypes::Tie && logic.ActiveQuestion.ResultCorrect() &&
           logic.ActiveQuestion.Index + 1 >= std::ssize(logic.TierInfos());
}

float Power(float base, double exponent) { return static_cast<float>(std::pow(static_cast<double>(base), exponent)); }

}

PiggyBankProgressCalculator::PiggyBankProgressCalculator(std::shared_ptr<Model::PiggyBankSources const> sources,
                                                         IMode const& mode)
    : Sources(std::move(sources)) {
    int const best = StageUnlockHelper::GetMaxUnlockedStageIndexByLevel(Quizora::User->Level);
    int const played = StageStore::GetIndex(mode.Stage()->Reference);
    // With a base of 0.5 and a floor of 0.2, a match two stages below the best counts 0.25, and
    // one three below counts 0.2, because 0.125 is under the floor.
    StageScale =
        std::max(Sources->MinStageDifferentialScale, Power(Sources->StageDifferentialBaseScale, best - played));
}

void PiggyBankPowerUpProgressCalculator::PowerUpUsed(UsedPowerUpData const&, ActiveQuestion const&) {
    TotalProgressGranted += static_cast<float>(Sources->PowerUpUsed);
}

void PiggyBankQuestionCorrectProgressCalculator::QuestionComplete(Logic const& logic) {
    if (logic.ActiveQuestion.ResultCorrect())
        TotalProgressGranted += StageScale * static_cast<float>(Sources->QuestionAnsweredCorrectly);
}

void PiggyBankQuestionCorrectProgressCalculator::GameEnd(Logic const& logic, ResultsData& results) {
    // Until here the points for correct answers are provisional: a match that does not count as
    // beaten loses them all.
    if (!CountsAsBeaten(logic, results)) TotalProgressGranted = 0;
}

void PiggyBankWinGameProgressCalculator::GameEnd(Logic const& logic, ResultsData& results) {
    if (CountsAsBeaten(logic, results)) TotalProgressGranted += StageScale * static_cast<float>(Sources->BeatOpponent);
}

float PiggyBankProgressGranter::DampenOverflow(float points, std::int64_t held) const {
    // At least 1, because the exponent below divides by it.
    int const mark = std::max(piggyBank->PointStorage()->PointsTilOverflow, 1);
    auto const full = static_cast<float>(mark);
    float const sum = points + static_cast<float>(held);
    if (sum <= full) return points;
    // With a mark of 100, 90 held, 30 earned and a base of 0.5, the sum of 120 gives 0.5 to the
    // power 1.2, about 0.44. The 10 points that still fit count in full and the 20 above them at
    // 0.44, about 18.7 in all.
    float const scale = Power(piggyBank->PointSources()->BaseScaleAfterOverflow, static_cast<double>(sum) / mark);
    // Nothing fits any more, so all the points are scaled and not just an excess.
    if (held > mark) return points * scale;
    float const excess = sum - full;
    return (points - excess) + excess * scale;
}

void PiggyBankProgressGranter::GameEnd(Logic const& logic, ResultsData& results) {
    TotalProgressGranted = 0;
    for (auto const& calculator : progressCalculators) TotalProgressGranted += calculator->TotalProgressGranted;
    Model::User& user = *Quizora::User;
    // Read before the grant, since the dampening and the reports need the old count.
    std::int64_t const before = user.ItemCount(ItemStore::PIGGY_BANK_POINTS);
    // The cap comes after the dampening, so it limits what is really paid.
    TotalProgressGranted = std::min(DampenOverflow(TotalProgressGranted, before),
                                    static_cast<float>(piggyBank->PointSources()->MaxPointsEarnedPerGame));

    TransactionData reason("match_end_reward", logic.Mode().Stage()->Reference);
    reason.Data.SetMatchId(QuizoraLogger::MatchId())
        .SetAmountBeforeEvent(Clamped<int>(before))
        .SetEventReference(piggyBank->Reference);
    int const points = ToInteger<int>(TotalProgressGranted);
    user.Grant(Model::ItemAmountWithData(ItemStore::PIGGY_BANK_POINTS, points), reason, true);

    auto const storage = piggyBank->PointStorage();
    QuizoraLogger::PiggyBankLogStateTransition(Model::PiggyBankPlayerDataStore::GetLastRecordedPiggyBankPlayerData(),
                                               static_cast<float>(user.ItemCount(ItemStore::PIGGY_BANK_POINTS)),
                                               static_cast<float>(before), TotalProgressGranted, *storage);
    results.PiggyBankEquivalentHardCurrencyAdded = storage->PiggyBankPointsInEquivalentHardCurrencyValue(points);
    // Has to follow the grant, because a timer may start on the number of points now held.
    Model::PiggyBankScheduler::BeginTimerIfDue();
}

void AddPiggyBankHooks(IMode const& mode, LogicSubscribers& hooks, bool onlyForPowerUps) {
    auto const current = Model::PiggyBankPlayerDataStore::Current();
    if (!current || current->HasExpired()) return;
    auto const sources = current->Bank->PointSources();
    if (!sources || !current->Bank->PointStorage()) return;
    PiggyBankProgressGranter::Calculators calculators{
        std::make_shared<PiggyBankPowerUpProgressCalculator>(sources, mode)};
    if (!onlyForPowerUps) {
        calculators.push_back(std::make_shared<PiggyBankQuestionCorrectProgressCalculator>(sources, mode));
        calculators.push_back(std::make_shared<PiggyBankWinGameProgressCalculator>(sources, mode));
    }
    // Copied into the hooks before the next line moves the vector away.
    hooks.insert(hooks.end(), calculators.begin(), calculators.end());
    hooks.push_back(std::make_shared<PiggyBankProgressGranter>(std::move(calculators), current->Bank));
}

}
