// When the player last got a mini challenge, so that some matches pass between two.
#pragma once
#include "core/diagnostics/Log.h"
#include "data/local/SinglePlayerRecord.h"

namespace Model {

// Remembers the game count at the last request for a mini challenge, which the selector subtracts
// from the games played to measure the cooldown. It starts at 0, so a new player has to play
// through one cooldown first. A negative count is logged and leaves the stored one as it was.
struct PlayerMiniChallengeTracker : SinglePlayerRecord<PlayerMiniChallengeTracker> {
    PlayerMiniChallengeTracker()
        : SinglePlayerRecord("mini_challenge_tracker") {}

    int GameCountWhenMiniChallengeLastSelected = 0;

    void UpdateGameCountWhenLastMiniChallengeSelected(int gameNumber) {
        if (gameNumber < 0)
            return Com::Tarv::Utilities::Log::Exception("PlayerMiniChallengeTracker", "Game Number can't be negative");
        GameCountWhenMiniChallengeLastSelected = gameNumber;
        Write();
    }
};

}

template <> struct Describe<Model::PlayerMiniChallengeTracker> {
    static constexpr std::string_view model = "mini_challenge_tracker";
    static constexpr FieldList fields{
        Member<&Model::PlayerMiniChallengeTracker::GameCountWhenMiniChallengeLastSelected>};
};
