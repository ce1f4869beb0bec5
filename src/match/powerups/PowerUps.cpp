/*
 * Charges the player for a power-up and draws the random outcomes of the fifty-fifty and the
 * crowd. Payment takes an owned item first and falls back on gems, and each path fills its
 * transaction with the same description of the use. The crowd is built in three stages: a correct
 * rate looked up by how far the match has come, weights for the answers still open, and then
 * single votes drawn from those weights. Nothing drawn is kept here, so a caller that needs the
 * same result twice must hold on to it.
 */
#include "match/powerups/PowerUps.h"

#include "core/chance/DataStructureTools.h"
#include "core/numbers/MathTools.h"
#include "data/settings/SettingsStore.h"
#include "lobby/experts/PlayerExpert.h"
#include "match/Logic.h"
#include "match/bets/BetFacts.h"
#include "match/powerups/PowerUpTracker.h"
#include "match/records/AskCrowdCorrectRate.h"
#include "match/records/PowerUpNudging.h"
#include "player/User.h"

namespace Game::PowerUps {
namespace {

void DescribeUse(EventData& data, PowerupUsageLogInfo const& info) {
    BetFacts::Add(data, info.SoftCurrencyBet.get(), info.HardCurrencyBet.get());
    // The index counts from 0, the logged question number from 1.
    data.SetQuestionNumber(info.ActiveQuestionIndex + 1).SetMatchId(std::nullopt).SetRoundReference(info.Round);
    if (auto const& expert = info.PlayerExpert)
        data.SetExpertName(expert->Reference)
            .SetExpertLevel(expert->GetTotalStars())
            .SetExpertRarity(static_cast<int>(expert->Rarity()));
    if (info.CrowdPowerupResult) data.SetCorrect(*info.CrowdPowerupResult);
    // The gift box goes before a nudge: when both are set, the nudge's reference isn't logged.
    if (info.TryAgainModalType == PowerupUsageLogInfo::TryAgainModalTypes::GiftBox)
        data.SetPrompt("win_streak_modal");
    else if (info.Nudge)
        data.SetCriteria(info.Nudge->Reference).SetPrompt("nudge_suggestion");
    else
        data.SetPrompt(std::nullopt);
}

void PayInGems(Model::PowerUp const& powerUp, Model::PowerUpTracker& tracker, Model::User& user, int price,
               PowerupUsageLogInfo const& info) {
    bool const extraLife = powerUp.Reference == ItemStore::POWERUP_EXTRA_LIFE;
    TransactionData spend(extraLife ? "extra_life_spend" : "powerup_impulse_spend", info.StageRef);
    spend.Data.SetItem(powerUp.Reference);
    if (auto const modifier = tracker.StageModifier(powerUp)) spend.Data.SetLocation(NumberText(*modifier));
    DescribeUse(spend.Data, info);
    // The price is the one the caller worked out beforehand. A refused payment throws here, so the
    // count below, which may raise the next price, grows only for purchases that were paid.
    if (!user.Consume(ItemStore::HARD_CURRENCY, &spend, price))
        throw InvalidOperation("Consume Powerup in game called when not enough item amount or hard currency");
    tracker.IncrementImpulsePurchaseCountForPowerup(powerUp);
}

float Between(float low, float high) {
    return static_cast<float>(RandomExtensions::NextDouble(Torvick::Rand(), low, high));
}

// Each wrong answer takes a random part of what is left, and the last of them all the rest. Where answers are ruled
// out, that rest goes to nobody, so the crowd gets surer.
OrderedMap<int, float> CrowdLeanings(ActiveQuestion const& question, float correctWeight) {
    // Counts all wrong answers, ruled out or not. With four answers it starts at 3; if only two
    // wrong ones are open it never gets to 0, and the weights may add up to less than 1. A correct
    // weight of 0.4 and two draws of 0.5 give 0.3 and 0.15, together 0.85.
    auto wrongToWeigh = std::ssize(question.Answers) - 1;
    if (question.GetWrongAnswerQuestionIndices().size() <= 1) {
        // With a single wrong answer left, the correct one first gains a quarter to three quarters
        // of the rest: 0.5 with a draw of 0.5 becomes 0.75. Setting the counter to 1 then gives
        // the wrong answer the whole remaining 0.25.
        correctWeight += Between(0.25f, 0.75f) * (1 - correctWeight);
        wrongToWeigh = 1;
    }
    float const least = SettingsStore::GetFloat(Model::Settings::MIN_CROWD_REMAINING_WEIGHT_MULTIPLIER);
    float const most = SettingsStore::GetFloat(Model::Settings::MAX_CROWD_REMAINING_WEIGHT_MULTIPLIER);

    OrderedMap<int, float> weights;
    float total = weights[question.CorrectAnswerIndex()] = correctWeight;
    for (int const place : question.GetWrongAnswerQuestionIndices()) {
        // A correct weight of 1 leaves nothing to share, so the wrong answers get no entry at all.
        if (total >= 1 || wrongToWeigh == 0) break;
        weights[place] = (1 - total) * (--wrongToWeigh == 0 ? 1 : Between(least, most));
        total += weights[place];
    }
    return weights;
}

}

bool CanConsumePowerupItem(Model::PowerUp const& powerUp, Model::User const& user, int priceIfCharged) {
    return user.ItemCount(powerUp.Reference) >= 1 || user.CanAfford(ItemStore::HARD_CURRENCY, priceIfCharged);
}

bool ConsumePowerupItemInGame(Model::PowerUp const& powerUp, Model::PowerUpTracker& tracker, Model::User& user,
                              int priceIfCharged, PowerupUsageLogInfo const& info, bool free) {
    // Gems are touched only when the use isn't free and no item is owned. A free use returns true
    // as well, though no owned item was needed for it.
    if (!free && user.ItemCount(powerUp.Reference) < 1) {
        PayInGems(powerUp, tracker, user, priceIfCharged, info);
        return false;
    }
    TransactionData spend(free ? "powerup_spend_ftue" : "powerup_spend", info.StageRef);
    DescribeUse(spend.Data, info);
    if (free)
        user.ConsumeFreeItem(powerUp.Reference, spend);
    else
        user.Consume(powerUp.Reference, &spend, 1);
    return true;
}

std::vector<int> GetFiftyFiftyAnswerIndices(ActiveQuestion const& question) {
    auto const wrong = question.GetWrongAnswerQuestionIndices();
    auto const gone = std::ssize(question.DisabledAnswers);
    // The setting takes half of the answers still open, rounded down: of four with one gone, 3 / 2
    // = 1, and with two gone still 1. Without it, answers already gone count towards the usual
    // two, so two gone leave 0 to remove. The clamp catches a negative count when three are gone.
    auto const count = SettingsStore::GetBool(Model::Settings::POWERUP_FIFTY_FIFTY_ALWAYS_ENABLE)
                           ? (std::ssize(question.Answers) - gone) / 2
                           : 2 - gone;
    return ListExtensions::Pick(wrong, static_cast<int>(std::clamp<std::ptrdiff_t>(count, 0, std::ssize(wrong))));
}

std::vector<float> GetCrowdData(ActiveQuestion const& question, int totalQuestions) {
    return GetAnswerWeights(question, CrowdCorrectWeight(question.Index, totalQuestions));
}

float CrowdCorrectWeight(int questionIndex, int totalQuestions) {
    auto const rates = AskCrowdCorrectRateStore::All();
    // Without this return, max_element below would yield the end iterator, which must not be
    // dereferenced.
    if (rates.empty()) return 1;
    float const way = static_cast<float>(questionIndex + 1) / static_cast<float>(totalQuestions);
    // Stretches the match over the rows there are: question index 4 of 15 with 10 rows gives 5 /
    // 15 * 10 = 3.33, so row 4. The tolerance is there for products that float arithmetic puts a
    // hair above a whole number. A number without a row falls back on the row with the highest
    // one.
    int const number = MathTools::CorrectFloatingPointImprecisionCeil(way * static_cast<float>(rates.size()), 0.0001f);
    auto const byNumber = &Model::AskCrowdCorrectRate::QuestionNumber;
    auto const exact = std::ranges::find(rates, number, byNumber);
    return (*(exact != rates.end() ? exact : std::ranges::max_element(rates, {}, byNumber)))->CrowdCorrectRate;
}

std::vector<float> GetAnswerWeights(ActiveQuestion const& question, float correctWeight) {
    auto const leanings = CrowdLeanings(question, correctWeight);
    std::vector<int> votes(question.Answers.size());
    // Each voter is drawn separately, so the shares scatter around the weights and are whole
    // hundredths. Answers without a weight keep 0 votes, and the result has a place for every
    // answer, in their order.
    for (int voter = 0; voter < AUDIENCE_SIZE; ++voter) ++votes.at(DataStructureTools::ChooseByWeight(leanings));
    return ListExtensions::Map(votes, [](int count) { return static_cast<float>(count) / AUDIENCE_SIZE; });
}

int Percent(float share) { return RoundToInt(share * 100); }

int PerformMilestoneMakerPowerupEffect(Logic& logic) {
    logic.LastCompletedTierInfo().IsSafe = true;
    return logic.ActiveQuestion.Index;
}

}
