// How the player does against others: the share of matches won, in all and on each stage. The opponent is made by it.
#pragma once
#include "data/local/PlayerData.h"
#include "match/results/ResultTypes.h"
#include "rewards/ItemAmounts.h"

namespace Utilities::PvpDataUtility {

// A running average, in which the new value has that weight.
inline float CalculateUpdatedPvpStat(float oldValue, float newValue, float avgModifier) {
    return (1 - avgModifier) * oldValue + newValue * avgModifier;
}
// 1 for a win, 0 for a loss, a tie between. A match without a result raises InvalidArgument.
float GetScoreRatioFromResult(ResultTypes result);

}

namespace Model {

struct Stage;

struct PlayerPvpData : PlayerRecord<PlayerPvpData> {
    PlayerPvpData()
        : PlayerRecord("pvp_data") {}

    float LifetimePvpPlayerWinRate = 0;
    float RawPvpAvgCorrectQuestions = 0; // of 15
    int PvpWinLoseStreak = 0;            // wins in a row, or losses when it is negative
    int PvpGamesPlayed = 0;
};

namespace PvpData {

// Who has played no match yet starts with the rates that the settings name.
void Load(bool force = false);
void Unload();

float PlayerLifetimeWinRate();
int PvpWinLoseStreak();
float PvpAvgCorrectQuestionsPercentage(); // from 0 to 1
int PvpGamesPlayed();
// The weight of the next match in the averages; early ones weigh more.
float AvgModifier();

struct FinishedMatch {
    ResultTypes Result = ResultTypes::None;
    std::string StageReference;
    ItemAmounts StageCost;
    int UserLevel = 0;
    int CoinsWon = 0;
    int GemsUsedOnPowerups = 0;
    int QuestionsCorrect = 0;
};
void UpdateStatsWithGameResult(FinishedMatch const& match);

// A stage that is still locked has none; it is reported, and the default stands in.
float GetStageWinRate(std::string const& stageReference);
bool StageWinRateExist(std::string const& stageReference);
// Nothing for a stage that is locked at this level.
void SetStageWinRate(std::string const& stageReference, float winRate, int userLevel);

// It takes over the rate of the stage before it, or its own target where the settings say so.
void SetWinRateForNewUnlockedStage(Stage const& stage, std::string const& previousHusStageReference, int userLevel);

// Gives a rate to each open stage that lacks one.
void ValidateWinRateByStage();
// Older versions had a single rate for all stages.
void MigrateToPerStageWinRate(float playerWinRate);

void InitForFirstPlay();
// All but the number of matches goes back to what a new player has.
void ResetPvpStats();
void TestOverrideLifetimePvpWinRate(float winRate);
void TestOverridePvpWinLoseStreak(int streak);

}

}

template <> struct Describe<Model::PlayerPvpData> {
    using Record = Model::PlayerPvpData;
    static constexpr std::string_view model = "pvp_data";
    static constexpr FieldList fields{
        Field{"pvp_player_win_rate", &Record::LifetimePvpPlayerWinRate},
        Field{"pvp_player_avg_correct_questions", &Record::RawPvpAvgCorrectQuestions},
        Member<&Record::PvpWinLoseStreak>,
        Member<&Record::PvpGamesPlayed>,
    };
};
