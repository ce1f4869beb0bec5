// Reporting one event, with the refresh of the player's context, takes less than 20 µs of the calling thread.
#include "engine/services/Memory.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/runtime/EventQueue.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "tests/data/LoadedGame.h"

#include <benchmark/benchmark.h>

static void ReportOneEvent(benchmark::State& state) {
    LoadedGame game;
    Memory::KeepCompact(); // as the engine does
    auto& analytics = Com::Tarv::Ondex::OndexAnalytics::Instance();
    std::size_t reported = 0;
    for (auto _ : state) {
        // The game never holds more events than that; a full queue would drop them.
        if (reported++ % Com::Tarv::Ondex::Constants::MAX_QUEUE_SIZE == 0) {
            state.PauseTiming();
            analytics.Init({});
            state.ResumeTiming();
        }
        QuizoraLogger::UIEvent("nudge_suggestion",
                               EventData().SetMatchId(QuizoraLogger::MatchId()).SetItem("powerup_crowd").SetTier(7));
    }
}
BENCHMARK(ReportOneEvent)->Iterations(20000)->Unit(benchmark::kMicrosecond);
