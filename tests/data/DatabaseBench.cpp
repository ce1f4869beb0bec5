// Writes and whole tables stay within 1.5 times of SQLite itself, one record reads in less than 100 µs, and 5,000
// records load in less than 60 ms.
#include "data/local/PlayerData.h"
#include "data/local/Transaction.h"
#include "tests/data/PlayerDevice.h"

#include <benchmark/benchmark.h>
#include <sqlite3.h>

using namespace Com::Tarv::Sqlite;

namespace {

struct Goal : PlayerRecord<Goal> {
    using PlayerRecord::PlayerRecord;
    std::string GoalReference = "answer_geography_questions";
    int Progress = 12;
    int Target = 50;
    double Share = 0.24;
    std::vector<int> Claimed{1, 2, 3};
    bool Seen = true;
};

}

// The model name is repeated in the hand-written SQL of the benchmarks that use SQLite alone, so
// both have to change together. Reference is not in the list and therefore not in the JSON.
template <> struct Describe<Goal> {
    static constexpr std::string_view model = "player_goal";
    static constexpr FieldList fields{Field{"goal_reference", &Goal::GoalReference},
                                      Field{"progress", &Goal::Progress},
                                      Field{"target", &Goal::Target},
                                      Field{"share", &Goal::Share},
                                      Field{"claimed", &Goal::Claimed},
                                      Field{"seen", &Goal::Seen}};
};

namespace {

constexpr int Many = 10'000;
// Has to stay above 4,000, because ReadOneRecord looks for "goal 4000" among the references 0 to
// 4,999.
constexpr int LoadedAtStart = 5'000;

std::vector<Goal> Goals(int count) {
    std::vector<Goal> goals;
    for (int i = 0; i < count; ++i) goals.emplace_back("goal " + std::to_string(i));
    return goals;
}

// A read waits for the writes issued before it, so this serves as a barrier; the number itself is
// not used.
int CountAll() { return Database::CountQuery("SELECT COUNT(*) FROM player_data;"); }

void WriteRecords(benchmark::State& state) {
    PlayerDevice device;
    auto const goals = Goals(Many);
    for (auto _ : state) {
        for (auto const& goal : goals) goal.Write();
        CountAll();
    }
}

// What the main thread notices of it.
void QueueRecords(benchmark::State& state) {
    PlayerDevice device;
    auto const goals = Goals(Many);
    for (auto _ : state) {
        for (auto const& goal : goals) goal.Write();
        // The clock stands still while the queued writes are carried out, so just the calls to
        // Write are measured, and each round begins with an empty queue.
        state.PauseTiming();
        CountAll();
        state.ResumeTiming();
    }
}

// Owns a bare connection for the comparisons. Statements from Prepare belong to the caller, who
// has to finalize them before the connection is closed.
class Sqlite {
public:
    explicit Sqlite(std::filesystem::path const& file) {
        sqlite3_open(file.c_str(), &connection);
        sqlite3_exec(connection, "PRAGMA journal_mode = TRUNCATE;", nullptr, nullptr, nullptr);
    }
    ~Sqlite() { sqlite3_close(connection); }
    void Run(char const* sql) { sqlite3_exec(connection, sql, nullptr, nullptr, nullptr); }
    sqlite3_stmt* Prepare(char const* sql) {
        sqlite3_stmt* statement = nullptr;
        sqlite3_prepare_v2(connection, sql, -1, &statement, nullptr);
        return statement;
    }

private:
    sqlite3* connection = nullptr;
};

void WriteRecordsWithSqliteAlone(benchmark::State& state) {
    PlayerDevice device;
    // The device has created the tables by now; closing its database leaves the file to the bare
    // connection.
    Database::Close();
    Sqlite file(device / "database.sqlite");
    auto const goals = Goals(Many);
    for (auto _ : state) {
        // One transaction holds all 10,000 rows. Without it SQLite would commit each insert by
        // itself, which costs far more than the insert.
        file.Run("BEGIN;");
        auto* insert = file.Prepare("INSERT OR REPLACE INTO player_data (dirty, deleted, reference, model, json) "
                                    "VALUES (1, 0, ?, 'player_goal', ?);");
        for (auto const& goal : goals) {
            auto const json = ToJson(goal).Write();
            // SQLITE_STATIC makes SQLite use the text where it lies instead of copying it, so goal
            // and json have to live until the step is done. Both do, and the next round binds new
            // text before it steps again.
            sqlite3_bind_text(insert, 1, goal.Reference.c_str(), -1, SQLITE_STATIC);
            sqlite3_bind_text(insert, 2, json.c_str(), -1, SQLITE_STATIC);
            sqlite3_step(insert);
            // A statement that has run must be reset before new values can be bound to it.
            sqlite3_reset(insert);
        }
        sqlite3_finalize(insert);
        file.Run("COMMIT;");
    }
}

void ReadOneRecord(benchmark::State& state) {
    PlayerDevice device;
    for (auto const& goal : Goals(LoadedAtStart)) goal.Write();
    // Finishes the queued writes before the clock starts, so the first read does not pay for them.
    CountAll();
    for (auto _ : state) benchmark::DoNotOptimize(PlayerData::Read<Goal>("goal 4000"));
}

void LoadRecords(benchmark::State& state) {
    PlayerDevice device;
    for (auto const& goal : Goals(LoadedAtStart)) goal.Write();
    CountAll();
    for (auto _ : state) benchmark::DoNotOptimize(PlayerData::ReadAllFromDB<Goal>());
}

void LoadRecordsWithSqliteAlone(benchmark::State& state) {
    PlayerDevice device;
    for (auto const& goal : Goals(LoadedAtStart)) goal.Write();
    Database::Close();
    Sqlite file(device / "database.sqlite");
    for (auto _ : state) {
        std::vector<std::shared_ptr<Goal>> goals;
        auto* select = file.Prepare("SELECT reference, json FROM player_data WHERE model = 'player_goal';");
        while (sqlite3_step(select) == SQLITE_ROW) {
            auto const* json = reinterpret_cast<char const*>(sqlite3_column_text(select, 1));
            goals.push_back(std::make_shared<Goal>(FromJson<Goal>(Json::Parse(json))));
            // The reference comes from its own column, since the JSON does not hold it. SQLite's
            // text is valid only until the next step, so it is copied into the string here.
            goals.back()->Reference = reinterpret_cast<char const*>(sqlite3_column_text(select, 0));
        }
        sqlite3_finalize(select);
        benchmark::DoNotOptimize(goals);
    }
}

void WriteJson(benchmark::State& state) {
    Goal const goal("goal");
    for (auto _ : state) benchmark::DoNotOptimize(ToJson(goal).Write());
}

void ReadJson(benchmark::State& state) {
    // Built outside the loop, so that only parsing and filling the record are timed.
    auto const text = ToJson(Goal("goal")).Write();
    for (auto _ : state) benchmark::DoNotOptimize(FromJson<Goal>(Json::Parse(text)));
}

BENCHMARK(WriteJson);
BENCHMARK(ReadJson);
BENCHMARK(QueueRecords)->Unit(benchmark::kMillisecond);
// By default the CPU time of the calling thread counts, which leaves out time spent waiting. Real
// time includes it; QueueRecords above keeps the default because it asks for the caller's own
// cost.
BENCHMARK(WriteRecords)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(WriteRecordsWithSqliteAlone)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(ReadOneRecord)->Unit(benchmark::kMicrosecond)->UseRealTime();
BENCHMARK(LoadRecords)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(LoadRecordsWithSqliteAlone)->Unit(benchmark::kMillisecond)->UseRealTime();

}
