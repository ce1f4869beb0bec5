// The standings of the player's league as the game shows them. They are values: who keeps a copy keeps what it showed.
#pragma once
#include "core/time/DateTime.h"
#include "events/leagues/records/League.h"

#include <cstdint>
#include <limits>
#include <memory>

namespace LeaguesHelper {

inline constexpr std::int64_t NO_RANK_SEEN = std::numeric_limits<std::int64_t>::max();

using Tier = std::shared_ptr<Model::LeagueTier const>;

// The player's place when he last looked, and now.
struct RankChangeData {
    std::int64_t PrevRank = 0;
    std::int64_t NewRank = 0;
    std::int64_t PrevScore = 0;
    std::int64_t NewScore = 0;

    std::int64_t RankChange() const { return PrevRank - NewRank; }
    std::int64_t ScoreChange() const { return NewScore - PrevScore; }
    // Who stands nowhere has neither climbed nor fallen.
    bool RankIncreased() const { return NewRank > 0 && PrevRank > NewRank; }
    bool RankDecreased() const { return NewRank > 0 && PrevRank < NewRank; }
};

struct LeagueDisplayDataEntry {
    std::string UserName;
    std::string UserFbId;
    bool IsSelf = false;
    std::int64_t Score = 0;
    int Rank = 0;
    std::string Hat;
    std::string Frame;
    std::string Stamp;
    std::string EntityId;
    std::vector<Model::ItemAmountWithData> PossibleRewards; // if the season ended now
    LeaguesHelper::Tier Tier;
};

struct LeagueDisplayData {
    std::vector<LeagueDisplayDataEntry> Entries; // the player always among them
    LeagueStore::Row League;
    Tier LeagueTier;
    Tier NextTier; // none when nobody moves there
    Tier PrevTier;
    LeaguesHelper::RankChangeData RankChangeData;
    DateTime SeasonEndTime;
    float PercentPromote = 0;
    float PercentDemote = 0;
    std::int64_t BucketIndex = 0;
    bool LeagueSaverUtilized = false; // fetched right after the player bought his tier back

    int NumPromote() const;
    int NumDemote() const;
};

}
