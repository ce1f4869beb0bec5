/*
 * Tells whether a post's id is new for this player and notes it at once, so ask once per post: a
 * second call says no. The table keeps at most the 5001 newest rows, of all players together.
 */
#include "backend/leagues/CountedPosts.h"

#include "events/leagues/LeaderboardService.h"

CountedPosts::CountedPosts(Com::Tarv::Sqlite::Connection& database)
    : data(database) {
    data.Execute(
        "CREATE TABLE IF NOT EXISTS posts (player TEXT NOT NULL, id TEXT NOT NULL, PRIMARY KEY (player, id));");
}

bool CountedPosts::IsNew(std::string const& player, httplib::Request const& post) {
    std::string const id = post.get_header_value(LeaderboardService::POST_ID_HEADER);
    if (id.empty()) return true;
    // Ids count per player, so two players may send the same one.
    if (data.Number({"SELECT COUNT(*) FROM posts WHERE player = @0 AND id = @1;", {player, id}}) > 0) return false;
    data.Execute({"INSERT INTO posts (player, id) VALUES (@0, @1);", {player, id}});
    // Nobody sends one again after so many others.
    data.Execute("DELETE FROM posts WHERE rowid < (SELECT MAX(rowid) FROM posts) - 5000;");
    return true;
}
