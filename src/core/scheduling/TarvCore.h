// Carries controllers through the life of the application: set up, content, every frame, the end. One that fails is
// reported and doesn't stop the others.
#pragma once
#include "core/scheduling/Subroutines.h"
#include "engine/frame/Event.h"
#include "engine/objects/Component.h"

namespace Tarv::Core {

class TarvCore : public Component {
public:
    // None, with one line in the log, when nobody made it.
    static TarvCore* Instance();

    virtual void RegisterController(std::shared_ptr<TarvController> controller);
    virtual bool Initialize();
    // False when one of them failed.
    virtual bool LoadContent(Callback onLoadComplete = {});
    // False until `Initialize` was called.
    virtual bool UpdateGame(float deltaTime);
    virtual void Cleanup();
    void OnDataUpdated();

    // The first two are called once it is set up.
    virtual void OnGamePaused(bool) {}
    virtual void OnGameQuit() {}
    virtual void OnGameFocus(bool) {}

    virtual bool IsOnline();
    bool IsInitialized() const { return initialized; }

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

protected:
    virtual void Create();

private:
    template <class Call> bool CallEach(Call call);

    std::vector<std::shared_ptr<TarvController>> controllers;
    ListenerToken pauses;
    ListenerToken end;
    bool initialized = false;
};
}
