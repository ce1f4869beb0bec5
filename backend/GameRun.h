// One run of the whole game, from its first scene to its end: the one way to start and stop it, for the program itself,
// the tools and the tests. When it is over, nothing of it is left in memory, and another may begin.
#pragma once
#include "engine/Engine.h"
#include "engine/services/FolderLock.h"

class LocalServer;

// The whole program: plays in the present data folder until the player closes the window.
void PlayUntilClosed();

class GameRun {
public:
    struct Options {
        Engine::Options Window{};
        // Services that outlast this run. Without them it starts its own, unless the build names another host.
        LocalServer* Services = nullptr;
    };

    // Plays in the present data folder; throws AlreadyRunning when another game does.
    explicit GameRun(Options const& options);
    // Without a `Quit` before it, the game is not told of its end.
    ~GameRun();

    // As when the window is closed: it is gone at once, and the last upload gets a few seconds.
    void Quit();

private:
    FolderLock lock;
    std::unique_ptr<LocalServer> ownServices;
};
