/*
 * Hands the calls of the engine on to a list of controllers. `Awake` makes this the object that
 * `Instance` answers with, listens for pause and quit and has `Create` register the first
 * controller. Somebody else has to call `Initialize`; before that, frames, pauses and quitting
 * reach nobody. Most calls go through `CallEach`, which takes the controllers in the order they
 * were registered.
 */
#include "core/scheduling/TarvCore.h"

#include "core/collections/ListExtensions.h"
#include "engine/Engine.h"
#include "engine/frame/Guard.h"
#include "engine/frame/Time.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"
#include "engine/services/Device.h"
#include "engine/services/Log.h"

using namespace Tarv::Core;

static Ref<TarvCore> theCore;

TarvCore* TarvCore::Instance() {
    static bool errorShown = false;
    // `exchange` sets the flag on the first miss, so asking every frame doesn't fill the log.
    if (!theCore && !std::exchange(errorShown, true)) Log::Info("Error TarvCore has not been created yet!");
    return theCore.Get();
}

void TarvCore::Awake() {
    theCore = *this;
    Scenes::KeepForever(Owner());
    // The listeners hold `this`, so `OnDestroy` has to remove both before the object is gone.
    pauses = Engine::Paused().Add([this](bool paused) {
        if (initialized) OnGamePaused(paused);
    });
    end = Engine::Quitting().Add([this] {
        if (initialized) OnGameQuit();
    });
    Create();
}

void TarvCore::OnDestroy() {
    Engine::Paused().Remove(pauses);
    Engine::Quitting().Remove(end);
    Cleanup();
}

void TarvCore::Create() { RegisterController(std::make_shared<TarvSubroutineController>()); }

void TarvCore::RegisterController(std::shared_ptr<TarvController> controller) {
    if (ListExtensions::Contains(controllers, controller))
        Log::Info("Duplicate controller was not registered: " + ComponentType::PlainName(typeid(*controller)));
    else
        controllers.push_back(std::move(controller));
}

template <class Call> bool TarvCore::CallEach(Call call) {
    // `&=` still evaluates its right side after a failure, so the later controllers get their
    // turn.
    bool allWell = true;
    // By a copy, since a controller may register another one.
    for (auto const& controller : std::vector(controllers))
        allWell &= Guard("a controller", [&] { call(*controller); });
    return allWell;
}

bool TarvCore::Initialize() {
    CallEach([](TarvController& controller) { controller.Initialize(); });
    // True also when a controller failed, so the others are updated.
    return initialized = true;
}

bool TarvCore::LoadContent(Callback onLoadComplete) {
    bool const allWell = CallEach([](TarvController& controller) { controller.LoadContent(); });
    // Comes after every controller had its turn, whether or not one failed.
    SafeInvoke(onLoadComplete);
    return allWell;
}

bool TarvCore::UpdateGame(float deltaTime) {
    if (initialized) CallEach([&](TarvController& controller) { controller.Update(deltaTime); });
    return initialized;
}

void TarvCore::Update() { UpdateGame(Time::Delta()); }

void TarvCore::Cleanup() {
    CallEach([](TarvController& controller) { controller.Cleanup(); });
}

void TarvCore::OnDataUpdated() {
    for (auto const& controller : std::vector(controllers)) controller->OnDataUpdated();
}

bool TarvCore::IsOnline() { return Device::IsOnline(); }
