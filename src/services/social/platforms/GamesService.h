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

    // The platform's own leaderboards, by the ids that it gave them.
    virtual void ReportScore(std::string const& /*leaderboard*/, std::int64_t /*score*/,
                             std::function<void(bool success)> done) {
        done(false);
    }
    virtual void ShowLeaderboard(std::string const& /*leaderboard*/) {}
    // Of the local user among all players of all times.
    virtual void LoadRankAndScore(std::string const& /*leaderboard*/,
                                  std::function<void(int rank, std::int64_t score)> done) {
        done(0, 0);
    }
};
