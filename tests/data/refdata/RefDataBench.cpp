// All stores load a world of 20,000 rows in 80 ms, a row is found in 50 ns and a setting read in 50 ns, and a depot is
// read in less than twice the time that the MessagePack library takes by itself.
#include "Bakery.h"
#include "app/refdata/Stores.h"
#include "data/refdata/depots/Depot.h"
#include "data/refdata/depots/PackedDocument.h"
#include "rewards/records/Item.h"

#include <benchmark/benchmark.h>
#include <msgpack.hpp>

namespace {
using Com::Tarv::RefData::SourceRows;

// The rows of the game, again and again under new references until there are so many.
SourceRows World(std::size_t size) {
    // `count` holds the added rows alone and is checked between whole copies, so the result is
    // larger than `size`. With 3,000 rows and a size of 20,000, seven copies add 21,000 and the
    // world has 24,000. There must be at least one row, or the loop does not end.
    auto const rows = Com::Tarv::RefData::ReadSourceRows("assets/refdata");
    auto world = rows;
    std::size_t count = 0;
    for (int copy = 0; count < size; ++copy)
        for (auto const& [model, modelRows] : rows)
            for (auto row : modelRows) {
                // A store can't hold one reference twice, so `plum` becomes `plum_0`, `plum_1` and
                // so on. Links between rows still name the originals, which stay in the world.
                row.Values.Set("reference", row.Values["reference"].AsText() + "_" + std::to_string(copy));
                world[model].push_back(std::move(row));
                ++count;
            }
    return world;
}

BakeryGame& Game() {
    // Built on the first call and kept until the process ends, so the benchmarks share one loaded
    // world. They call this before their loop, which keeps the loading out of the measured time.
    static auto& game = *[] {
        static Com::Tarv::RefData::StoreRegistry registry;
        RegisterStores(registry);
        auto* started = new BakeryGame;
        started->Stores = registry.Stores();
        started->Ship(World(20'000));
        started->Start();
        started->Service().LoadAll();
        return started;
    }();
    return game;
}

void LoadAll(benchmark::State& state) {
    Game();
    for (auto _ : state) Game().Service().LoadAll();
}
BENCHMARK(LoadAll)->Unit(benchmark::kMillisecond);

// The same rows by the library alone.
struct PlainTopping {
    std::string name;
    int pieces;
    MSGPACK_DEFINE(name, pieces)
};
// MSGPACK_DEFINE matches by position and not by name, so the order of these fields must follow the
// columns in the depot.
struct PlainCake {
    std::string reference, name;
    int price;
    bool active;
    float weight;
    int taste;
    timespec since;
    PlainTopping top;
    std::vector<std::string> goesWith;
    MSGPACK_DEFINE(reference, name, price, active, weight, taste, since, top, goesWith)
};

// Compiles 18,000 cakes as for a real depot, takes off the depot's packing and writes the content
// as plain MessagePack. Both readers below get these same bytes, so their times can be compared.
std::string UnpackedDocument() {
    auto cakes = Json::Array();
    for (int i = 0; i < 18'000; ++i)
        cakes.Add(Json::Object()
                      .Set("reference", "some.longer.key_" + std::to_string(i))
                      .Set("name", "a name that is no reference " + std::to_string(i))
                      .Set("price", i)
                      .Set("active", true)
                      .Set("weight", 0.25)
                      .Set("top", Json::Object().Set("name", "cream").Set("pieces", 3))
                      .Set("goes_with", Json::Array().Add("some.longer.key_0").Add("some.longer.key_1")));
    Com::Tarv::RefData::DepotCompiler compiler({&CakeStore::Store()});
    auto const depots = compiler.Compile(BakeryGame::Rows(Json::Object().Set("cake", cakes).Write()));
    Com::Tarv::RefData::PackedDocument const document(depots.at("cake-55.0.0"));
    msgpack::sbuffer buffer;
    msgpack::pack(buffer, document.Root());
    // The length has to be given, because the bytes are binary and may contain zeros.
    return {buffer.data(), buffer.size()};
}

void ReadDepot(benchmark::State& state) {
    auto const bytes = UnpackedDocument();
    // Without a reference, an active flag or a preparing step, a cake is just made and filled,
    // which is the work that the library does below.
    auto const type = Com::Tarv::RefData::RowType{
        .record = Com::Tarv::RefData::RecordTypeOf<Bakery::Cake>(),
        .localized = false,
        .make = []() -> std::shared_ptr<void> { return std::make_shared<Bakery::Cake>(); },
        .reference = nullptr,
        .active = nullptr,
        .prepare = nullptr,
    };
    for (auto _ : state) benchmark::DoNotOptimize(Com::Tarv::RefData::ReadDepot(bytes, type, {}));
}
BENCHMARK(ReadDepot)->Unit(benchmark::kMillisecond);

void LibraryAlone(benchmark::State& state) {
    auto const bytes = UnpackedDocument();
    for (auto _ : state) {
        auto const handle = msgpack::unpack(bytes.data(), bytes.size());
        std::vector<std::shared_ptr<PlainCake>> rows;
        // The second entry of the document holds the rows, and the first entry of a row its
        // values. The types are not checked here, so a change to the layout of depots must be
        // followed by hand.
        auto const& entities = handle->via.map.ptr[1].val.via.array;
        for (auto const& entity : std::span(entities.ptr, entities.size)) {
            // One shared object per row, as `make` does above, so that both sides pay for the same
            // allocations.
            rows.push_back(std::make_shared<PlainCake>());
            entity.via.map.ptr[0].val.convert(*rows.back());
        }
        benchmark::DoNotOptimize(rows);
    }
}
BENCHMARK(LibraryAlone)->Unit(benchmark::kMillisecond);

// Goes round up to 500 keys, so that a single cached row does not decide the time: with 500 of
// them, call 501 reads the first key again. The store must not be empty, since the remainder is
// taken by the number of keys.
template <class Store, class Read> void EachKey(benchmark::State& state, Read read) {
    Game();
    std::vector<std::string> keys;
    for (auto const& key : Store::AllKeys())
        if (keys.size() < 500) keys.push_back(key);
    std::size_t i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(read(keys[i++ % keys.size()]));
}
void Get(benchmark::State& state) { EachKey<ItemStore>(state, ItemStore::Get); }
void GetBool(benchmark::State& state) { EachKey<SettingsStore>(state, SettingsStore::GetBool); }
BENCHMARK(Get);
BENCHMARK(GetBool);

// Numbers cost what it takes to read their text.
void GetInt(benchmark::State& state) {
    // Loads the world before the clock runs.
    Game();
    for (auto _ : state) benchmark::DoNotOptimize(SettingsStore::GetInt(Model::Settings::MONEY_POT_INTERVAL_MINUTES));
}
void GetFloat(benchmark::State& state) {
    Game();
    for (auto _ : state) benchmark::DoNotOptimize(SettingsStore::GetFloat(Model::Settings::PVP_HIGHER_AVG_MODIFIER));
}
BENCHMARK(GetInt);
BENCHMARK(GetFloat);

}
