// Dates in the player's records. One that makes no sense counts as never, so that it can't keep the game from starting.
#pragma once
#include "core/time/TimeTools.h"

// One that can't be read is reported once.
DateTime ReadStoredDate(std::string_view origin, std::string const& text,
                        DateTime (*parse)(std::string_view) = TimeTools::UTCDateFromString);

// For the moment at which something happened. A wrong clock may have put it ahead, but not by centuries.
DateTime PastOrNever(DateTime stored);
