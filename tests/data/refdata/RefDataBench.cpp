// A world of 20,000 rows loads in 80 ms, a row is found in 50 ns and a setting read in 50 ns, and a depot is read in
// less than twice the time that the MessagePack library takes by itself.
#include "Bakery.h"
#include "data/refdata/depots/Depot.h"
#include "data/refdata/depots/PackedDocument.h"

#include <benchmark/benchmark.h>
#include <msgpack.hpp>

namespace {

constexpr int cakes = 18'000;
constexpr int settings = 2'000;

std::string Name(int i) { return "some.longer.key_" + std::to_string(i); }

std::string Rows() {
    auto cakeRows = Json::Array(), settingRows = Json::Array();
    for (int i = 0; i < cakes; ++i)
        cakeRows.Add(Json::Object()
                         .Set("reference", Name(i))
                         .Set("name", "a name that is no reference " + std::to_string(i))
                         .Set("price", i)
                         .Set("active", true)
                         .Set("weight", 0.25)
                         .Set("top", Json::Object().Set("name", "cream").Set("pieces", 3))
                         .Set("goes_with", Json::Array().Add(Name(0)).Add(Name(1))));
    for (int i = 0; i < settings; ++i)
        settingRows.Add(Json::Object().Set("reference", Name(i)).Set("value", i % 2 ? "1" : "0.75"));
    return Json::Object().Set("cake", cakeRows).Set("settings", settingRows).Write();
}

BakeryGame& Game() {
    static auto& game = *[] {
        auto* started = new BakeryGame;
        started->Ship(Rows());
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

std::string CakeDepot() {
    std::string largest;
    for (auto const& [name, content] : Game().Cache())
        if (content.size() > largest.size()) largest = content;
    return largest;
}

std::string UnpackedDocument() {
    Com::Tarv::RefData::PackedDocument const document(CakeDepot());
    msgpack::sbuffer buffer;
    msgpack::pack(buffer, document.Root());
    return {buffer.data(), buffer.size()};
}

void ReadDepot(benchmark::State& state) {
    auto const bytes = UnpackedDocument();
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
        auto const& entities = handle->via.map.ptr[1].val.via.array;
        for (auto const& entity : std::span(entities.ptr, entities.size)) {
            rows.push_back(std::make_shared<PlainCake>());
            entity.via.map.ptr[0].val.convert(*rows.back());
        }
        benchmark::DoNotOptimize(rows);
    }
}
BENCHMARK(LibraryAlone)->Unit(benchmark::kMillisecond);

template <class Read> void EachKey(benchmark::State& state, int count, Read read) {
    Game();
    std::vector<std::string> keys;
    for (int i = 1; i < count; i += 2) keys.push_back(Name(i));
    std::size_t i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(read(keys[i++ % keys.size()]));
}
void Get(benchmark::State& state) {
    EachKey(state, 1000, [](auto const& key) { return CakeStore::Get(key); });
}
void GetBool(benchmark::State& state) { EachKey(state, 1000, SettingsStore::GetBool); }
void GetInt(benchmark::State& state) { EachKey(state, 1000, SettingsStore::GetInt); }
void GetFloat(benchmark::State& state) { EachKey(state, 1000, SettingsStore::GetFloat); }
BENCHMARK(Get);
BENCHMARK(GetBool);
BENCHMARK(GetInt);
BENCHMARK(GetFloat);

}
