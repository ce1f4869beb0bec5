// From the start of the game to the first scene that a player can use, with the local services and a real disk. The
// counters are milliseconds, and say what took how long. Without a graphics card much of "scene" is the driver's.
#include <benchmark/benchmark.h>

#include "app/Quizora.h"
#include "backend/GameRun.h"
#include "backend/LocalServer.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/refdata/RefDataService.h"
#include "engine/objects/Scene.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "engine/services/Preferences.h"
#include "player/PlayerStats.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/LocaleManager.h"
#include "support/Support.h"

namespace {

using Clock = std::chrono::steady_clock;

void FramesUntil(std::function<bool()> const& holds) {
    for (int frame = 0; !holds(); ++frame) {
        // Gives up after 1001 frames, about 17 seconds of game time, so a start that hangs ends
        // the benchmark with an error.
        if (frame > 1000) throw std::runtime_error("The game does not start");
        // Waits for pending answers before each frame, so the number of frames doesn't depend on
        // how quickly the services reply.
        Http::WaitForAnswers();
        Engine::Frame(1. / 60);
    }
}

// Returns the seconds that it took.
double StartGame(TempFolder const& folder, std::string const& destination, benchmark::UserCounters& counters) {
    auto const begin = Clock::now();
    auto last = begin;
    auto const note = [&](char const* step) {
        auto const now = Clock::now();
        // Takes the time since the previous note and moves the mark in one step. The intervals
        // therefore join without gaps, and their sum is the returned total.
        counters[step] = std::chrono::duration<double, std::milli>(now - std::exchange(last, now)).count();
    };
    DataFolder::Set(folder.Path());
    Preferences::Reload();
    Device::SetNetwork(Device::Network::Online);
    LocalServer services(folder / "services");
    note("1 services");
    GameRun run({.Window = {.hidden = true}, .Services = &services});
    note("2 window, database, splash");
    Engine::Frame(0);
    // A new player has to choose the guest sign-in. On a later start the stored credential does it
    // without a tap.
    if (destination == SceneNames::Game) EventManager::Trigger(EventKeys::GuestAuthButton);
    FramesUntil([] { return QzoAuthService::Instance().AuthStatus() == QzoAuthService::Status::Authenticated; });
    note("3 sign-in");
    FramesUntil(PlayerDataHelper::AllLoaded);
    note("4 depots, stores");
    FramesUntil([&] { return Scenes::Running().Name() == destination && !Quizora::Instance().SceneLoadInProgress(); });
    note("5 scene");
    // Comes after the last note, so it isn't measured. With one game on record, the next start in
    // this folder leads to the lobby.
    PlayerStats::GetUserInstance()->SetGameCount(1);
    run.Quit();
    return std::chrono::duration<double>(last - begin).count();
}

void FirstStart(benchmark::State& state) {
    // Each run gets a fresh folder, which lives until the start has been measured.
    for (auto _ : state) state.SetIterationTime(StartGame(TempFolder(), SceneNames::Game, state.counters));
}

void SecondStart(benchmark::State& state) {
    TempFolder const folder;
    // Prepares the folder and isn't timed. Its counters have the same names and are overwritten by
    // the measured start.
    StartGame(folder, SceneNames::Game, state.counters);
    for (auto _ : state) state.SetIterationTime(StartGame(folder, SceneNames::Lobby, state.counters));
}

}

// The time comes from SetIterationTime, so setting up and quitting don't count.
BENCHMARK(FirstStart)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(SecondStart)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
