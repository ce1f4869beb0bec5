// Why items come or go: the name of the movement, where it comes from, and its facts. It travels with every grant and
// spend to the analytics.
#pragma once
#include "services/analytics/EventData.h"

struct TransactionData {
    // A side value of the match's grant: its XP multiplier in percent.
    static constexpr char const* AUX_DATA_XP_MULT = "xp_multiplier";

    TransactionData() = default;
    explicit TransactionData(std::string eventName, std::string source = "", EventData data = {})
        : EventName(std::move(eventName))
        , Source(std::move(source))
        , Data(std::move(data)) {}

    std::string EventName;
    std::string Source;
    EventData Data;
    OrderedMap<std::string, Json> AuxillaryData;
};
