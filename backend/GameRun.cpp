#include "backend/GameRun.h"

#include "app/Quizora.h"
#include "app/Shutdown.h"
#include "backend/LocalServer.h"
#include "core/web/BuildSettings.h"
#include "engine/graphics/Window.h"
#include "engine/objects/Scene.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Device.h"
#include "engine/services/Memory.h"

namespace BuildSettings = Com::Tarv::BuildScripts::BuildSettings;

GameRun::GameRun(Options const& options)
    : lock(DataFolder::Path()) {
    Memory::KeepCompact();
    LocalServer* services = options.Services;
    if (!services && BuildSettings::UsesLocalServices()) {
        ownServices = std::make_unique<LocalServer>(DataFolder::Place("services"));
        services = ownServices.get();
        Device::SetNetwork(Device::Network::Online);
    }
    if (services) BuildSettings::SetLocalServices(services->Address());
    try {
        Window::SetBackdrop("backgrounds/hall");
        Engine::Start(options.Window);
        Quizora::Initialize(SceneNames::Splash);
        Scenes::Load(SceneNames::Splash);
    } catch (...) {
        ForgetRunningGame();
        throw;
    }
}

GameRun::~GameRun() { ForgetRunningGame(); }

void GameRun::Quit() { Engine::Quit(); }
