// How a match has changed the player's place in the ranking of an expert event.
#pragma once

namespace ExpertEventLeaderboardService {

struct RankChangeData {
    int PreviousRank = 0; // that he last saw
    int NewRank = 0;

    bool Improved() const { return NewRank < PreviousRank; }
};

}
