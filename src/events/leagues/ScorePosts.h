// The way of a player's points to the leagues and scoreboards. They are stored with the match that won them, leave once
// it is stored, and are sent again until they arrive. What comes after a season's end counts for the next one.
#pragma once
#include "core/Callback.h"
#include "events/leagues/PlayerScorePosts.h"

namespace ScorePosts {

// The id is given here. The callback is lost when the game ends before they arrive.
void Add(Model::PlayerScorePosts::Post post, Callback onArrived = {});
// After a match, and once a second.
void Deliver();
// Who asks for the results of boards waits for points that had not arrived when they ended, for they count, too. The
// callback is dropped when some still don't arrive; a day after the end it waits for none any more.
void DeliverLate(Callback onComplete);

// The player's points on that board of which the scores that were fetched last can't know.
std::int64_t PointsAfterScores(std::string_view boardName);

}
