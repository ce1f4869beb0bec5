// What the player has done in all the time with the game: matches, winnings, purchases, and how well each subject goes.
// Question difficulty, offers and goals are measured by it.
#pragma once
#include "core/time/DateTime.h"
#include "data/local/PlayerData.h"
#include "match/questions/records/Question.h"
#include "rewards/records/Item.h"
#include "rewards/records/ItemAmount.h"

#include <array>

// The numbers that are stored as they stand. Change them through the operations of PlayerStats, or write the record.
struct LifetimeNumbers {
    float AverageFinalTierPercent = 0;
    float RawAverageCorrectQuestions = 0; // of 15
    int GameCount = 0;
    int TopPrizeWins = 0;
    std::int64_t TotalWinnings = 0;
    int TotalSpent = 0; // real money, in cents
    int LargestPurchase = 0;
    int UserValue = 0;
    int PurchasesCount = 0;
    std::string LastPurchaseTimeString;
    float GlobalRtp = 0; // what matches pay back of what they cost
    std::int64_t StageTotalCoinsSpent = 0;
    std::int64_t StageTotalCoinsWon = 0;
    int CollectedCommonExperts = 0;
    int CollectedUncommonExperts = 0;
    int CollectedRareExperts = 0;
    int CollectedEpicExperts = 0;
    int CollectedLegendaryExperts = 0;
    bool PlayerUsedExperts = false;
    std::string LastLoginTimeString;
    int DeprecatedCurrentTopPrizeWinStreak = 0;
    int DeprecatedCurrentLoginStreak = 0;
    std::string PredictedLto;
    std::string PredictedSegmentText;
    std::string PredictedSegment2Text;
};

class PlayerStats : public PlayerRecord<PlayerStats>, public LifetimeNumbers {
public:
    using Subject = Model::Question::SubjectType;

    // The signed-in player's, loaded when it is not yet.
    static std::shared_ptr<PlayerStats> GetUserInstance();
    static void Load(bool force = false);
    static void Unload();
    static bool Loaded();

    // A new player starts with the averages that the settings name.
    PlayerStats();

    // Each is written at once.
    void SetGameCount(int value);
    void SetTopPrizeWins(int value);
    void SetTotalWinnings(std::int64_t value);
    void SetTotalStageSpendings(std::int64_t value);
    void SetTotalStageWinnings(std::int64_t value);

    // Written with the next change.
    void MarkUsedExpert() { PlayerUsedExperts = true; }
    int TotalCollectedExperts() const;
    void UpdateCollectedExperts(std::vector<Model::Item::Rarities> const& ofEachExpert);

    // How much a single match moves an average.
    static float StatAverageModifier();
    // In a match against another player.
    float AverageCorrectQuestions() const;
    // On the ladder of that stage; 0 when there is no such stage.
    int AverageFinalTierIndex(std::string const& stageReference) const;
    void RecordFinalTierAndCorrectQuestions(int payoutTier, int totalQuestions, int correctQuestions);

    // Later questions of a match count for more, and so do recent ones.
    float GetCorrectRate(Subject subject) const;
    int GetQuestionCountForSubject(Subject subject) const;
    void UpdateQuestionCountForSubject(Subject subject, int questionIndex, bool correct);

    DateTime LastLoginTime() const;
    void SetLastLoginTime(DateTime time);
    DateTime LastPurchaseTime() const;
    void SetLastPurchaseTime(DateTime time);
    float AverageSpend() const;
    bool IsRecentSpenderForAds() const;
    std::optional<int> GetNumDaysSinceLastSpend(DateTime now) const;
    void UpdatePurchaseStats(int newTotalSpent);

    // What a match paid, and what it cost with the power-ups used in it.
    struct MatchReturn {
        std::int64_t SoftCurrencyWon = 0;
        float WonInHardCurrency = 0; // the same, at the price of the shop
        Model::ItemAmount Cost;
        int GemsSpentOnPowerUps = 0;
    };
    void UpdatePlayerRtp(MatchReturn const& match, float averageModifier);

    // What the server foresees of this player; a text that is no number stands for nothing.
    void SetPredictedLto(std::string offerReference);
    std::optional<int> PredictedSegment() const;
    void SetPredictedSegment(std::optional<int> segment);
    std::optional<int> PredictedSegment2() const;
    void SetPredictedSegment2(std::optional<int> segment);

    void MigrateSubjectStatsV11();
    void MigrateGlobalRtpV14();

private:
    friend struct JsonValue<PlayerStats>;
    struct SubjectStats {
        int Count = 0;
        float Points = 0;
        float PointsEarned = 0;
    };
    template <class T> void Store(T& number, T value) {
        number = std::move(value);
        Write();
    }
    SubjectStats* StatsOf(Subject subject);
    SubjectStats const* StatsOf(Subject subject) const { return const_cast<PlayerStats*>(this)->StatsOf(subject); }

    std::array<SubjectStats, 8> subjects;
};

template <> struct Describe<PlayerStats> { static constexpr std::string_view model = "player_stats"; };

template <> struct JsonValue<PlayerStats> {
    static Json Write(PlayerStats const& stats);
    static PlayerStats Read(Json const& json);
};
