// A table of scores: what it counts, how long it runs, and what the first places win.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

#include <cstdint>
#include <optional>

namespace LeaderboardService {
struct Leaderboard;
}

namespace Model {

struct Leaderboard {
    enum class FetchGroups : std::int32_t {
        None,
        Regular, // with the scores of friends
        TopPrizeWinners
    };

    std::string Reference;
    bool Active = false;
    std::string Type;                        // "TIME" ends by the clock, others at a value
    std::string Objective;                   // what counts
    DateTime EndTime;                        // of the first interval, if it repeats
    int Interval = 0;                        // minutes; 0 or less: it does not repeat
    std::vector<ItemAmountWithData> Rewards; // of the first place, the second, ...
    std::string Name;
    bool EntityIsUserId = false;
    FetchGroups FetchGroup = FetchGroups::None;

    bool Repeats() const { return Interval > 0; }
    // What a final place wins.
    std::optional<ItemAmountWithData> RewardForRank(int rank) const;
    // As the scoreboard service knows it: a board that repeats has a new name for each interval.
    LeaderboardService::Leaderboard GetSendableLeaderboard(std::string const& shardId) const;
};

}

template <> struct Names<Model::Leaderboard::FetchGroups> {
    using FetchGroups = Model::Leaderboard::FetchGroups;
    static constexpr std::pair<FetchGroups, std::string_view> entries[]{
        {FetchGroups::None, "None"},
        {FetchGroups::Regular, "Regular"},
        {FetchGroups::TopPrizeWinners, "TopPrizeWinners"},
    };
};

template <> struct Describe<Model::Leaderboard> {
    static constexpr std::string_view name = "Leaderboard";
    static constexpr FieldList fields{
        Member<&Model::Leaderboard::Reference>,      Member<&Model::Leaderboard::Active>,
        Member<&Model::Leaderboard::Type>,           Member<&Model::Leaderboard::Objective>,
        Member<&Model::Leaderboard::EndTime>,        Member<&Model::Leaderboard::Interval>,
        Member<&Model::Leaderboard::Rewards>,        Member<&Model::Leaderboard::Name, To<Model::Translation>>,
        Member<&Model::Leaderboard::EntityIsUserId>, Member<&Model::Leaderboard::FetchGroup>,
    };
};

struct LeaderboardStore : ReferenceStore<Model::Leaderboard> {};
