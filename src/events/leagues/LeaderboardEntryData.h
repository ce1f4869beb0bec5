// One row of a standings list: a player, or the line between those who move up, stay and move down.
#pragma once
#include "events/leagues/LeagueDisplayData.h"

namespace LeaderboardService {
struct Entity;
}

namespace View {

struct PlayerProfileViewData;

// What a list ranks. The name is reported when a profile is opened from it.
enum class LeaderboardType : std::int32_t {
    Default,
    ReplacedByLeague, // only for players who can't have leagues
    Friends,
    League,
    AllTime
};

}

template <> struct Names<View::LeaderboardType> {
    using enum View::LeaderboardType;
    static constexpr std::pair<View::LeaderboardType, std::string_view> entries[]{
        {Default, "Default"}, {ReplacedByLeague, "ReplacedByLeague"}, {Friends, "Friends"}, {League, "League"},
        {AllTime, "AllTime"},
    };
};

struct LeaderboardEntryData {
    enum class EntryType { Default, Leagues };

    struct EntryData {
        EntryType Type = EntryType::Default;
        bool IsSelf = false;
        std::string Name;
        std::string FbId;
        std::int64_t Score = 0;
        std::int64_t Rank = 0; // below 1: none
        int DeltaRank = 0;
        std::string EntityId;
        LeaguesHelper::Tier LeagueTier;
        std::string Hat;
        std::string Frame;
        std::string Stamp;
        bool ShowProfile = false; // when it is tapped
        std::vector<Model::ItemAmountWithData> PossibleRewards;

        // What a tap in such a list shows.
        View::PlayerProfileViewData Profile(View::LeaderboardType list) const;
        bool operator==(EntryData const&) const = default;
    };

    // One of the two counts at most; without either it only tells what the places above it win.
    struct DividerData {
        std::optional<int> NumPromote;
        std::optional<int> NumDemote;
        LeaguesHelper::Tier PromoteToTier;
        LeaguesHelper::Tier DemoteToTier;
        std::optional<Model::ItemAmountWithData> Reward;

        bool operator==(DividerData const&) const = default;
    };

    std::optional<EntryData> Entry;
    std::optional<DividerData> Divider;

    static LeaderboardEntryData FromLeaderboardEntity(LeaderboardService::Entity const& entity);
    static LeaderboardEntryData FromLeagueDisplayEntry(LeaguesHelper::LeagueDisplayDataEntry const& entry,
                                                       bool showRewards);
    static LeaderboardEntryData FromDividerParams(std::optional<int> numPromote, std::optional<int> numDemote,
                                                  LeaguesHelper::Tier promoteToTier, LeaguesHelper::Tier demoteToTier,
                                                  std::optional<Model::ItemAmountWithData> reward);

    bool IsSelf() const { return Entry && Entry->IsSelf; }
    bool operator==(LeaderboardEntryData const&) const = default;
};
