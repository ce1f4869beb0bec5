/*
 * Holds the player's lifetime statistics as one stored record, shared by all callers through
 * GetUserInstance(). The plain numbers are stored by the field list of LifetimeNumbers, and the
 * statistics per subject are added next to them under keys built from the subject's name. Matches
 * and purchases flow into running averages, where a weight decides how far the latest value moves
 * the old one. The settings must be loaded before a PlayerStats is created, because its
 * constructor takes the starting averages from them; Load() keeps that order.
 */
#include "player/PlayerStats.h"

#include "core/numbers/Numbers.h"
#include "core/texts/Utf8.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/values/Geometry.h"
#include "lobby/stages/records/Stage.h"
#include "match/PvPModeUtilities.h"
#include "rewards/RewardScaler.h"

template <> struct Describe<LifetimeNumbers> {
    using Numbers = LifetimeNumbers;
    // The texts given here are keys of the stored record. With a changed key, the numbers saved
    // under the old one would no longer be found.
    static constexpr FieldList fields{
        Field{"avg_final_tier", &Numbers::AverageFinalTierPercent},
        Field{"avg_correct_questions", &Numbers::RawAverageCorrectQuestions},
        Member<&Numbers::GameCount>,
        Member<&Numbers::TopPrizeWins>,
        Member<&Numbers::TotalWinnings>,
        Member<&Numbers::TotalSpent>,
        Member<&Numbers::LargestPurchase>,
        Member<&Numbers::UserValue>,
        Member<&Numbers::PurchasesCount>,
        Member<&Numbers::LastPurchaseTimeString>,
        Member<&Numbers::GlobalRtp>,
        Member<&Numbers::StageTotalCoinsSpent>,
        Member<&Numbers::StageTotalCoinsWon>,
        Field{"collected_experts.common", &Numbers::CollectedCommonExperts},
        Field{"collected_experts.uncommon", &Numbers::CollectedUncommonExperts},
        Field{"collected_experts.rare", &Numbers::CollectedRareExperts},
        Field{"collected_experts.epic", &Numbers::CollectedEpicExperts},
        Field{"collected_experts.legendary", &Numbers::CollectedLegendaryExperts},
        Field{"experts.ever_used", &Numbers::PlayerUsedExperts},
        Member<&Numbers::LastLoginTimeString>,
        Field{"current_top_prize_win_streak", &Numbers::DeprecatedCurrentTopPrizeWinStreak},
        Field{"current_login_streak", &Numbers::DeprecatedCurrentLoginStreak},
        Member<&Numbers::PredictedLto>,
        Field{"predicted_segment", &Numbers::PredictedSegmentText},
        Field{"predicted_segment_2", &Numbers::PredictedSegment2Text},
    };
};

namespace {

// The raw average is kept on a scale of 0 to 15, whatever number of questions a match has.
constexpr float AVG_CORRECT_QUESTIONS_DENOMINATOR = 15;
constexpr int MOST_GAMES = 1'000'000'000;

std::shared_ptr<PlayerStats> userInstance;
// Unload() lowers only this flag. The object stays in userInstance until the next Load() replaces
// it, so whoever switches players has to call Load() and not rely on GetUserInstance() alone.
bool loaded = false;

// Both sides become float before the division, so that integers keep their fraction. The caller
// must rule out a whole of 0.
float Ratio(auto part, auto whole) { return static_cast<float>(part) / static_cast<float>(whole); }

// "category.count_sportsandhobbies"
std::string SubjectKey(std::string_view what, std::size_t place) {
    // Entry 0 of the names has no statistics, so place 0 belongs to entry 1. StatsOf() shifts by
    // one in the same way, and the two must agree.
    return "category." + std::string(what) + "_" +
           Utf8::ToLower(Names<PlayerStats::Subject>::entries[place + 1].second);
}

// What a match of the player's level costs in gems, so that both currencies of a match can be added up.
float GemsForOneMatch() {
    float const gems = SettingsStore::GetFloat(Model::Settings::FLAT_GEM_COST_PER_HUS_GAME);
    if (ABTests::IsActive(ABTests::SCALE_PURCHASE_SOFT_CURRENCY)) return gems;
    // Index 2 is the base, where the factor is 1. A flat cost of 10 gems becomes 10 * 1.5 * 1.5 =
    // 22.5 at index 4, and less than 10 below index 2.
    return gems * std::pow(1.5f, static_cast<float>(RewardScaler::GetDefaultCurrencyScalingIndex() - 2));
}

std::string SegmentText(std::optional<int> segment) { return segment ? NumberText(*segment) : ""; }

}

Json JsonValue<PlayerStats>::Write(PlayerStats const& stats) {
    Json json = ToJson(static_cast<LifetimeNumbers const&>(stats));
    for (std::size_t i = 0; i < stats.subjects.size(); ++i) {
        json.Set(SubjectKey("count", i), stats.subjects[i].Count);
        json.Set(SubjectKey("points", i), stats.subjects[i].Points);
        // Despite its key this is no count of right answers but the weighted points earned by
        // them.
        json.Set(SubjectKey("correct", i), stats.subjects[i].PointsEarned);
    }
    return json;
}

PlayerStats JsonValue<PlayerStats>::Read(Json const& json) {
    PlayerStats stats;
    ReadJson(json, static_cast<LifetimeNumbers&>(stats));
    // Below zero, also by counting past the largest number, he would get a beginner's coins without end.
    stats.GameCount = std::clamp(stats.GameCount, 0, MOST_GAMES);
    for (std::size_t i = 0; i < stats.subjects.size(); ++i) {
        ReadJson(json[SubjectKey("count", i)], stats.subjects[i].Count);
        ReadJson(json[SubjectKey("points", i)], stats.subjects[i].Points);
        ReadJson(json[SubjectKey("correct", i)], stats.subjects[i].PointsEarned);
    }
    return stats;
}

std::shared_ptr<PlayerStats> PlayerStats::GetUserInstance() {
    if (!userInstance) Load();
    return userInstance;
}

void PlayerStats::Load(bool force) {
    if (loaded && !force) return;
    // Must come first: the default record in the next statement is built by the constructor, which
    // reads the settings.
    SettingsStore::Load(force);
    userInstance = PlayerData::Read("player_stats", std::make_shared<PlayerStats>());
    loaded = true;
}

void PlayerStats::Unload() { loaded = false; }

bool PlayerStats::Loaded() { return loaded; }

PlayerStats::PlayerStats()
    : PlayerRecord("player_stats") {
    AverageFinalTierPercent = SettingsStore::GetFloat(Model::Settings::INITIAL_AVG_FINAL_TIER_PERCENT);
    // The setting is a share from 0 to 1 and is brought to the scale of 15: 0.6 becomes 9.
    RawAverageCorrectQuestions =
        std::clamp(SettingsStore::GetFloat(Model::Settings::INITIAL_AVG_CORRECT_QUESTIONS_PERCENT), 0.0f, 1.0f) *
        AVG_CORRECT_QUESTIONS_DENOMINATOR;
    GlobalRtp = SettingsStore::GetFloat(Model::Settings::PLAYER_STATS_GLOBAL_RTP_DEFAULT);
}

void PlayerStats::SetGameCount(int value) { Store(GameCount, value); }
void PlayerStats::SetTopPrizeWins(int value) { Store(TopPrizeWins, value); }
void PlayerStats::SetTotalWinnings(std::int64_t value) { Store(TotalWinnings, value); }
void PlayerStats::SetTotalStageSpendings(std::int64_t value) { Store(StageTotalCoinsSpent, value); }
void PlayerStats::SetTotalStageWinnings(std::int64_t value) { Store(StageTotalCoinsWon, value); }

int PlayerStats::TotalCollectedExperts() const {
    return CollectedCommonExperts + CollectedUncommonExperts + CollectedRareExperts + CollectedEpicExperts +
           CollectedLegendaryExperts;
}

// Takes one rarity for each expert the player has and replaces the counts instead of adding to
// them. Common, Common, Rare gives 2, 0, 1, 0, 0; an empty list sets them all to 0.
void PlayerStats::UpdateCollectedExperts(std::vector<Model::Item::Rarities> const& ofEachExpert) {
    using enum Model::Item::Rarities;
    auto const count = [&](auto rarity) { return static_cast<int>(std::ranges::count(ofEachExpert, rarity)); };
    CollectedCommonExperts = count(Common);
    CollectedUncommonExperts = count(Uncommon);
    CollectedRareExperts = count(Rare);
    CollectedEpicExperts = count(Epic);
    CollectedLegendaryExperts = count(Legendary);
    Write();
}

float PlayerStats::StatAverageModifier() { return SettingsStore::GetFloat(Model::Settings::STAT_AVG_MODIFIER); }

float PlayerStats::AverageCorrectQuestions() const {
    // Goes from the scale of 15 to the length of a match: a raw 9 is a share of 0.6, which makes 6
    // in a match of 10 questions.
    return std::clamp(RawAverageCorrectQuestions / AVG_CORRECT_QUESTIONS_DENOMINATOR, 0.0f, 1.0f) *
           static_cast<float>(PvPModeUtilities::GetNumQuestionsInPvPMode());
}

int PlayerStats::AverageFinalTierIndex(std::string const& stageReference) const {
    auto const stage = StageStore::Get(stageReference);
    auto const ladder = stage ? QuestionTierValuesStore::Get(stage->QuestionTierValuesReference) : nullptr;
    // Rounded up: a share of 0.42 on a ladder of 10 tiers is 4.2 and gives 5. A missing ladder
    // gives 0, just like a missing stage.
    return ladder ? ToInteger<int>(std::ceil(AverageFinalTierPercent * static_cast<float>(ladder->TierCount()))) : 0;
}

void PlayerStats::RecordFinalTierAndCorrectQuestions(int payoutTier, int totalQuestions, int correctQuestions) {
    // A match without questions would divide by zero; it changes nothing and isn't written.
    if (totalQuestions <= 0) return;
    float const weight = StatAverageModifier();
    // The match is first brought to the scale of 15, so that short and long matches weigh the
    // same. With a raw 9, a weight of 0.1 and 8 right of 10, the match counts as 12 and the
    // average moves to 9.3.
    RawAverageCorrectQuestions =
        LerpClamped(RawAverageCorrectQuestions,
                    Ratio(correctQuestions, totalQuestions) * AVG_CORRECT_QUESTIONS_DENOMINATOR, weight);
    AverageFinalTierPercent = LerpClamped(AverageFinalTierPercent, Ratio(payoutTier, totalQuestions), weight);
    Write();
}

PlayerStats::SubjectStats* PlayerStats::StatsOf(Subject subject) {
    // Subject 1 has place 0 and subject 8 has place 7. A value of 0 wraps around to the largest
    // size_t, so the one comparison below turns it away together with those above 8.
    auto const place = static_cast<std::size_t>(subject) - 1;
    return place < subjects.size() ? &subjects[place] : nullptr;
}

float PlayerStats::GetCorrectRate(Subject subject) const {
    auto const* stats = StatsOf(subject);
    // Gives 0 both for a subject never asked and for one never answered right;
    // GetQuestionCountForSubject() tells them apart.
    return stats && stats->PointsEarned != 0 ? stats->PointsEarned / stats->Points : 0;
}

int PlayerStats::GetQuestionCountForSubject(Subject subject) const {
    auto const* stats = StatsOf(subject);
    return stats ? stats->Count : 0;
}

void PlayerStats::UpdateQuestionCountForSubject(Subject subject, int questionIndex, bool correct) {
    if (auto* stats = StatsOf(subject)) {
        float const fading = SettingsStore::GetFloat(Model::Settings::PLAYER_STATS_CATEGORY_POINT_MODIFIER);
        // The index counts from 0, so the first question is worth 1 point and the third 3.
        float const rung = static_cast<float>(questionIndex + 1);
        ++stats->Count;
        // Both sums fade by the same factor, which keeps their quotient a rate between 0 and 1.
        // With a fading of 0.9, 4 points and 2 earned, a right third question gives 6.6 and 4.8, a
        // rate of about 0.73; a wrong one gives 6.6 and 1.8, about 0.27.
        stats->Points = rung + fading * stats->Points;
        stats->PointsEarned = (correct ? rung : 0) + fading * stats->PointsEarned;
    }
    Write();
}

DateTime PlayerStats::LastLoginTime() const { return ReadStoredDate("PlayerStats", LastLoginTimeString); }

void PlayerStats::SetLastLoginTime(DateTime time) {
    LastLoginTimeString = TimeTools::StringFromDate(time);
    Write();
}

DateTime PlayerStats::LastPurchaseTime() const { return ReadStoredDate("PlayerStats", LastPurchaseTimeString); }

void PlayerStats::SetLastPurchaseTime(DateTime time) {
    LastPurchaseTimeString = TimeTools::StringFromDate(time);
    Write();
}

// Without any purchase the divisor is 1, not 0.
float PlayerStats::AverageSpend() const { return Ratio(TotalSpent, std::max(PurchasesCount, 1)); }

bool PlayerStats::IsRecentSpenderForAds() const {
    return TotalDays(QzoSystemTime::Now() - LastPurchaseTime()) <
           SettingsStore::GetInt(Model::Settings::AD_DAYS_CONSIDERED_SPENDER);
}

std::optional<int> PlayerStats::GetNumDaysSinceLastSpend(DateTime now) const {
    // No purchase is reported as no value, since 0 would mean that the last one was less than a
    // day ago.
    if (LastPurchaseTime() == DateTime() || TotalSpent == 0) return std::nullopt;
    // Only full days count: 2.9 days give 2.
    return ToInteger<int>(std::floor(TotalDays(now - LastPurchaseTime())));
}

// The average of the first ten purchases, from then on one that follows the latest.
void PlayerStats::UpdatePurchaseStats(int newTotalSpent) {
    // The caller passes the new total, not the price; the price is the difference. It has to be
    // taken before TotalSpent is overwritten below.
    int const increase = newTotalSpent - TotalSpent;
    ++PurchasesCount;
    LargestPurchase = std::max(LargestPurchase, increase);
    // The count already includes this purchase, so the first has the weight 1 and sets the value
    // alone. Purchases of 500, 1000 and 300 give 500, then 750, then 600. From the tenth on the
    // weight stays at 0.1.
    float const weight = 1.0f / static_cast<float>(std::min(PurchasesCount, 10));
    UserValue = ToInteger<int>(LerpClamped(static_cast<float>(UserValue), static_cast<float>(increase), weight));
    TotalSpent = newTotalSpent;
    // This also writes the record, and with it all the changes above.
    SetLastPurchaseTime(QzoSystemTime::Now());
}

void PlayerStats::UpdatePlayerRtp(MatchReturn const& match, float averageModifier) {
    // Free matches and those paid with something other than a currency leave the ratio alone.
    if (match.Cost.Amount < 1 || !match.Cost.IsCurrency()) return;
    float const cost = static_cast<float>(match.Cost.Amount);
    float const gems = SettingsStore::GetFloat(Model::Settings::POWERUP_IMPULSE_GEM_PERCENTAGE_TO_RTP) *
                       static_cast<float>(match.GemsSpentOnPowerUps);
    // For soft currency the gems are first turned into a share of a match's price. With a cost of
    // 100, 5 gems after weighting and 10 gems for a match, the cost is 100 + 0.5 * 100 = 150, so
    // winning 150 gives 1.0. For other currencies the gems are simply added to the cost.
    float const matchRtp = match.Cost.ItemReference == ItemStore::SOFT_CURRENCY
                               ? static_cast<float>(match.SoftCurrencyWon) / (cost + gems / GemsForOneMatch() * cost)
                               : match.WonInHardCurrency / (gems + cost);
    if (!std::isfinite(matchRtp)) return; // the settings may say that a match is worth no gems
    // With a modifier of 0.1, a ratio of 0.9 and a match of 1.9, the new ratio is 0.19 + 0.81 =
    // 1.0.
    GlobalRtp = matchRtp * averageModifier + (1 - averageModifier) * GlobalRtp;
    Write();
}

void PlayerStats::SetPredictedLto(std::string offerReference) { Store(PredictedLto, std::move(offerReference)); }
std::optional<int> PlayerStats::PredictedSegment() const { return ReadNumber<int>(PredictedSegmentText); }
void PlayerStats::SetPredictedSegment(std::optional<int> segment) { Store(PredictedSegmentText, SegmentText(segment)); }
std::optional<int> PlayerStats::PredictedSegment2() const { return ReadNumber<int>(PredictedSegment2Text); }
void PlayerStats::SetPredictedSegment2(std::optional<int> segment) {
    Store(PredictedSegment2Text, SegmentText(segment));
}

void PlayerStats::MigrateSubjectStatsV11() {
    for (auto& stats : subjects) {
        // Both sums get the same factor, so the rate becomes the old PointsEarned divided by
        // Count. With a share of 0.6, 20 questions and 14 earned, they become 6 and 4.2, a rate of
        // 0.7. PointsEarned is scaled from its own old value, so a second run would shrink it
        // again.
        stats.Points = AverageFinalTierPercent * static_cast<float>(stats.Count) * 0.5f;
        stats.PointsEarned = AverageFinalTierPercent * 0.5f * stats.PointsEarned;
    }
    Write();
}

// Who never spent anything keeps the ratio that new players start with.
void PlayerStats::MigrateGlobalRtpV14() {
    // Coins won 800 and spent 1000 give 0.8. The test also keeps the division from a zero.
    if (StageTotalCoinsSpent > 0) GlobalRtp = Ratio(StageTotalCoinsWon, StageTotalCoinsSpent);
    Write();
}
