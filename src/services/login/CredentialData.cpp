/*
 * Reads a remembered credential from its JSON text and writes it back, with the default DateTime
 * standing for no time.
 */
#include "services/login/CredentialData.h"

#include "core/Failures.h"
#include "core/diagnostics/Log.h"
#include "core/time/TimeTools.h"
#include "engine/values/Json.h"

namespace Com::Tarv::Pelm {

// The time stands twice, as a date and as milliseconds; older records have only the second.
static DateTime TimeAddedIn(Json const& record) try {
    DateTime const date = record["TimeAdded"].IsText() ? DateTime::ParseIso(record["TimeAdded"].AsText()) : DateTime();
    // The date wins when there is one. Without either of the two the default date goes back, and
    // Parse refuses the record.
    if (date != DateTime() || record["time_added"].IsNull()) return date;
    return TimeTools::DateTimeUtcFromMillisecondsSinceEpoch(ParseNumber<std::int64_t>(record["time_added"].AsText()));
} catch (Failure const& error) {
    // A Failure ends as the default date as well, which makes Parse answer none.
    Utilities::Log::Exception("CredentialData", error.what());
    return {};
}

std::optional<CredentialData> CredentialData::Parse(std::string_view text) try {
    Json const record = Json::Parse(text);
    Json const& name = record["player_name"];
    CredentialData data{record["id"].AsText(), TimeAddedIn(record), name.IsNull() ? "" : name.AsText()};
    if (data.Id.empty() || data.TimeAdded == DateTime()) return std::nullopt;
    return data;
} catch (JsonError const&) {
    return std::nullopt;
}

// Both times come from TimeAdded, but the milliseconds drop the finer fractions that the date
// keeps.
std::string CredentialData::Write() const {
    return Json::Object()
        .Set("TimeAdded", TimeAdded.ToString("yyyy-MM-ddTHH:mm:ss.fffffffK"))
        .Set("id", Id)
        .Set("player_name", PlayerName)
        .Set("time_added", NumberText(::DateTimeExtensions::MillisecondsSinceEpoch(TimeAdded)))
        .Write();
}

}
