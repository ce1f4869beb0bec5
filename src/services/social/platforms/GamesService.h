// What the game uses of the platform's games service. Callbacks come on the main thread.
#pragma once
#include "services/social/platforms/PlatformKit.h"

#include <functional>
#include <memory>
#include <string>

class Texture;

class GamesService : public PlatformKit<GamesService> {
public:
    struct User {
        bool Authenticated = false;
        std::string Id{};
        std::string UserName{};
        std::shared_ptr<Texture const> Image{};
    };

    virtual bool IsAvailable() const { return false; }
    virtual void Activate() {}
    virtual User LocalUser() const { return {}; }
    virtual void Authenticate(std::function<void(bool success)> done) { done(false); }
    // A code that proves the local user to a server; empty after a failure.
    virtual void RequestServerSideAccess(bool /*forceRefreshToken*/, std::function<void(std::string const&)> done) {
        done("");
    }
};
