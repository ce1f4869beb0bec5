// How the player does against others: the share of matches won, in all and on each stage. The opponent is made by it.
#pragma once
#include "data/local/PlayerData.h"

namespace Model {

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
// A stage that is still locked has none; it is reported, and the default stands in.
float GetStageWinRate(std::string const& stageReference);
bool StageWinRateExist(std::string const& stageReference);
// Nothing for a stage that is locked at this level.
void SetStageWinRate(std::string const& stageReference, float winRate, int userLevel);

// Gives a rate to each open stage that lacks one.
void ValidateWinRateByStage();
// Older versions had a single rate for all stages.
void MigrateToPerStageWinRate(float playerWinRate);

}

}

template <> struct Describe<Model::PlayerPvpData> {
    using Record = Model::PlayerPvpData;
    static constexpr std::string_view model = "pvp_data";
    static constexpr std::tuple fields{
        Field{"pvp_player_win_rate", &Record::LifetimePvpPlayerWinRate},
        Field{"pvp_player_avg_correct_questions", &Record::RawPvpAvgCorrectQuestions},
        Field{"pvp_win_lose_streak", &Record::PvpWinLoseStreak},
        Field{"pvp_games_played", &Record::PvpGamesPlayed},
    };
};
