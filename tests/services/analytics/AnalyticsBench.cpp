// Reporting one event, with the refresh of the player's context, takes less than 20 µs of the calling thread.
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "tests/data/LoadedGame.h"

#include <benchmark/benchmark.h>

static void ReportOneEvent(benchmark::State& state) {
    constexpr int events = 20000;
    LoadedGame game;
    auto& analytics = Com::Tarv::Ondex::OndexAnalytics::Instance();
    analytics.Init({});
    analytics.SetMaxEventQueueSize(events);
    for (auto _ : state)
        QuizoraLogger::UIEvent("nudge_suggestion",
                               EventData().SetMatchId(QuizoraLogger::MatchId()).SetItem("powerup_crowd").SetTier(7));
}
BENCHMARK(ReportOneEvent)->Iterations(20000)->Unit(benchmark::kMicrosecond);
