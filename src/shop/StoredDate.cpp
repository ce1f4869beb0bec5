/*
 * Reads a stored date as UTC and turns a Failure into a default DateTime.
 */
#include "shop/StoredDate.h"

#include "core/diagnostics/Log.h"
#include "core/time/TimeTools.h"
#include "engine/frame/RunState.h"

DateTime ReadStoredDate(std::string_view origin, std::string const& text) {
    struct Reported : std::set<std::string> {};
    try {
        return TimeTools::UTCDateFromString(text);
    } catch (Failure const&) {
        // insert tells whether the text is new to the set, which keeps repeats quiet.
        if (RunState<Reported>().insert(text).second)
            Com::Tarv::Utilities::Log::Exception(origin, "A stored date can't be read: " + text);
        return {};
    }
}
