// The points that the player has won and of which nobody has said yet that a league or a scoreboard has them.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/SinglePlayerRecord.h"
#include "events/leagues/LeaderboardService.h"

namespace Model {

struct PlayerScorePosts : SinglePlayerRecord<PlayerScorePosts> {
    // The server counts each id once, whichever device sends it, and however often a backup brings it back.
    struct Post {
        std::string Id;
        std::int64_t Points = 0;
        std::vector<LeaderboardService::Leaderboard> Boards; // none: the points are for a league
        std::string Team;                                    // on these boards; else they are the player's own
        std::string PointType;                               // of an event's league
        std::optional<DateTime> End;                         // of that event: the next one must not get its points
    };

    PlayerScorePosts()
        : SinglePlayerRecord("player_score_posts") {}

    std::vector<Post> Waiting;
};

}

template <> struct Describe<Model::PlayerScorePosts::Post> {
    using Record = Model::PlayerScorePosts::Post;
    static constexpr FieldList fields{Member<&Record::Id>,   Member<&Record::Points>,    Member<&Record::Boards>,
                                      Member<&Record::Team>, Member<&Record::PointType>, Member<&Record::End>};
};

template <> struct Describe<Model::PlayerScorePosts> {
    static constexpr std::string_view model = "player_score_posts";
    static constexpr FieldList fields{Member<&Model::PlayerScorePosts::Waiting>};
};
