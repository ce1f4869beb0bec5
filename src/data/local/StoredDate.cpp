/*
 * Reads dates from the player's records and bounds them by the device's clock or the latest time
 * seen, so that a wrong clock does limited harm.
 */
#include "data/local/StoredDate.h"

#include "core/diagnostics/Log.h"
#include "core/time/LatestTime.h"
#include "core/time/QzoSystemTime.h"
#include "engine/frame/RunState.h"

DateTime ReadStoredDate(std::string_view origin, std::string const& text, DateTime (*parse)(std::string_view)) {
    struct Reported : std::set<std::string> {};
    try {
        return parse(text);
    } catch (Failure const&) {
        // The set is keyed by the text alone: the same bad text from another origin isn't logged
        // again.
        if (RunState<Reported>().insert(text).second)
            Com::Tarv::Utilities::Log::Exception(origin, "A stored date can't be read: " + text);
        return {};
    }
}

DateTime PastOrNever(DateTime stored) {
    return stored > QzoSystemTime::Now() + std::chrono::days(2) ? DateTime() : stored;
}

DateTime BeginningOrNow(DateTime stored) { return PastOrNever(stored) == stored ? stored : QzoSystemTime::Now(); }

DateTime BeginningOfPurchase() { return std::min(LatestTime::Get(), QzoSystemTime::Now() + std::chrono::days(60)); }

DateTime BeginningOfPurchase(DateTime stored) { return stored <= LatestTime::Get() ? stored : BeginningOrNow(stored); }

DateTime EndOfWait(DateTime stored, TimeSpan wholeLength) {
    // With a whole length of 8 hours, an end stored 20 hours ahead becomes 8 hours from now; one 3
    // hours ahead stays.
    return std::min(stored, QzoSystemTime::Now() + wholeLength);
}
