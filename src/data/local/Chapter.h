// One event, one day, one season: its records make room when the next one begins. But the clock that says so may be
// wrong, and go back. So they are put aside as they stand, with all that they have paid marked as paid, and come back
// instead of being begun anew once their time runs again:
//
//     Chapter const streak("giftbox_streak", {"player_giftbox_streak_event"});
//     if (streak.Turn(former.EventReference, event.Reference)) return Load(true);
//     Write({event, now});
//
// The rows stay in the table until the next event writes its own. No clock clears what was put aside: each kind keeps
// the last few.
#pragma once
#include "core/collections/OrderedMap.h"
#include "core/time/DateTime.h"
#include "data/local/PlayerData.h"

class Chapter {
public:
    using Content = OrderedMap<std::string, Json>; // by the rows' keys

    // A model stands for all its records, "model:reference" for one.
    Chapter(std::string kind, std::vector<std::string> rows, int mostOfAKind = 10)
        : kind(std::move(kind))
        , rows(std::move(rows))
        , mostOfAKind(mostOfAKind) {}

    // Makes room for the next one. True when that one was put aside before, and has come back.
    bool Turn(std::string const& former, std::string const& next) const;

    void PutAside(std::string const& name) const;
    // False when nothing was put aside under that name. Else the table holds it again, and nothing else of these rows:
    // the stores must read them.
    bool TakeUp(std::string const& name) const;

    // For who knows better than the table what stands in it, and where it belongs.
    void PutAside(std::string const& name, Content const& content) const;
    std::optional<Content> Read(std::string const& name) const;
    std::optional<Content> Take(std::string const& name) const;

    // Where the names are dates, as TimeTools::StringFromDate writes them: the latest that is not later than that.
    std::optional<std::string> LatestBefore(DateTime date) const;
    std::optional<std::string> EarliestAfter(DateTime date) const;
    // For records that bear the date of what is newest in them. True when the clock has shown that others belong to
    // this moment, and they have come back: those here lie ahead, or are older.
    bool FollowClock(DateTime newest) const;

private:
    std::string kind;
    std::vector<std::string> rows;
    int mostOfAKind;
};
