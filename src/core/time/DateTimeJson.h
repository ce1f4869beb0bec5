// Dates in JSON: written in UTC, in the form in which they are stored. One without a kind is UTC already.
#pragma once
#include "core/time/TimeTools.h"
#include "engine/values/JsonRecords.h"

template <> struct JsonValue<DateTime> {
    static Json Write(DateTime const& date) {
        return TimeTools::StringFromDate(date.Kind() == DateTimeKind::Local ? date.ToUniversalTime() : date);
    }
    static DateTime Read(Json const& json) {
        try {
            DateTime const date = TimeTools::UTCDateFromString(json.AsText());
            // "Never" was once stored as local time, which lies some hours into year 1 west of Greenwich.
            return date < DateTime() + std::chrono::days(1) ? TimeTools::UTCDateFromString("") : date;
        } catch (Failure const& error) {
            throw JsonError(error.what());
        }
    }
};
