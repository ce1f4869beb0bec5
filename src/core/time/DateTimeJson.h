// Dates in JSON: written in UTC, in the form in which they are stored.
#pragma once
#include "core/time/TimeTools.h"
#include "engine/values/JsonRecords.h"

template <> struct JsonValue<DateTime> {
    static Json Write(DateTime const& date) { return date.ToUniversalTime().ToString(TimeTools::DATETIME_FORMAT); }
    static DateTime Read(Json const& json) {
        try {
            return TimeTools::UTCDateFromString(json.AsText());
        } catch (Failure const& error) {
            throw JsonError(error.what());
        }
    }
};
