/*
 * Starts the whole game and takes it down again. The constructor locks the data folder, settles
 * which services to use, starts the engine and loads the splash scene. `PlayUntilClosed` then lets
 * the engine run, calls `Quit` and leaves the rest to the destructor.
 */
#include "backend/GameRun.h"

#include "app/Quizora.h"
#include "app/Shutdown.h"
#include "backend/LocalServer.h"
#include "core/web/BuildSettings.h"
#include "engine/frame/Waiting.h"
#include "engine/graphics/Window.h"
#include "engine/objects/Scene.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Device.h"
#include "engine/services/Memory.h"
#include "player/RemoteDataUpdater.h"

namespace BuildSettings = Com::Tarv::BuildScripts::BuildSettings;

GameRun::GameRun(Options const& options)
    : lock(DataFolder::Path()) {
    Memory::KeepCompact();
    LocalServer* services = options.Services;
    if (!services && BuildSettings::UsesLocalServices()) {
        // Services of one's own have a new address each time, under which nobody asks for the old copies of the art.
        std::error_code ignored;
        // With an error code passed in, a folder that can't be removed does not throw, and the
        // start goes on.
        std::filesystem::remove_all(DataFolder::Place("bundles"), ignored);
        ownServices = std::make_unique<LocalServer>(DataFolder::Place("services"));
        services = ownServices.get();
        Device::SetNetwork(Device::Network::Online);
    }
    if (services) BuildSettings::SetLocalServices(services->Address());
    try {
        Window::SetBackdrop("backgrounds/hall");
        Engine::Start(options.Window);
        // The first to hear of the end, since all others save.
        Engine::Quitting().Add(Quizora::Owner(), [this] { lock.SendVisitorsToTheQueue(); });
        Quizora::Initialize(SceneNames::Splash);
        Scenes::Load(SceneNames::Splash);
        Waiting::Every(Quizora::Owner(), 0.2, [this] {
            // Asked five times a second, so the window answers a visitor within about 0.2 seconds.
            if (lock.HadVisitor()) Window::ComeForward();
        });
    } catch (...) {
        // The destructor does not run for a constructor that throws, so the cleaning is done here,
        // while the lock is still held.
        ForgetRunningGame();
        throw;
    }
}

void PlayUntilClosed() {
    GameRun run({});
    Engine::Run();
    run.Quit();
}

GameRun::~GameRun() { ForgetRunningGame(); }

void GameRun::Quit() {
    constexpr double patience = 5;
    Engine::Quit();
    Engine::Linger(RemoteDataUpdater::UploadInProgress, patience);
}
