// Dates in the player's records. One that makes no sense counts as never, so that it can't keep the game from starting.
#pragma once
#include "core/time/TimeTools.h"

// One that can't be read is reported once.
DateTime ReadStoredDate(std::string_view origin, std::string const& text,
                        DateTime (*parse)(std::string_view) = TimeTools::UTCDateFromString);

// For the moment at which something happened. One that lies ahead was stored while the clock was wrong, and counts as
// never; two days are allowed, for a clock that is set back for a while must end nothing.
DateTime PastOrNever(DateTime stored);

// For the beginning of what still runs: one that lies ahead is now. Whoever finds another beginning here than the
// stored one stores it.
DateTime BeginningOrNow(DateTime stored);

// For what is paid for by time. By a slow clock it would be over once the clock is right, so it begins at the latest
// moment that the game has seen: a clock that was ahead once makes it longer by 60 days at most.
DateTime BeginningOfPurchase();
// What has begun so stays as it was stored.
DateTime BeginningOfPurchase(DateTime stored);

// For the end of a wait. No wait is longer than its whole length, whatever the clock said when it began: whoever finds
// another end here than the stored one stores it, or the wait would begin anew at each look.
DateTime EndOfWait(DateTime stored, TimeSpan wholeLength);
