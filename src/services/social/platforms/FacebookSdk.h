// What the game uses of Facebook's kit. Callbacks come on the main thread.
#pragma once
#include "core/Callback.h"
#include "services/social/platforms/PlatformKit.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Texture;

class FacebookSdk : public PlatformKit<FacebookSdk> {
public:
    struct AccessToken {
        std::string TokenString;
        std::string UserId;
    };
    struct Result {
        std::string RawResult{}; // JSON; that of a login holds the token and is never logged
        std::string Error{};
        bool Cancelled = false;
        std::shared_ptr<Texture const> Picture{};

        bool Succeeded() const { return Error.empty() && !Cancelled; }
    };
    using OnResult = std::function<void(Result const&)>;
    using Parameters = std::map<std::string, std::string>;

    virtual bool IsAvailable() const { return false; }
    virtual void Init(Callback done) { done(); }
    virtual bool IsInitialized() const { return false; }
    virtual void SetAdvertiserTrackingEnabled(bool) {}

    virtual void LogInWithReadPermissions(std::vector<std::string> const&, OnResult done) { done(Unavailable()); }
    virtual void LogOut() {}
    virtual std::optional<AccessToken> CurrentAccessToken() const { return std::nullopt; }
    bool IsLoggedIn() const { return CurrentAccessToken().has_value(); }

    virtual void GraphGet(std::string const& /*path*/, Parameters const&, OnResult done) { done(Unavailable()); }

private:
    static Result Unavailable() { return {.Error = "Facebook is not available on this device"}; }
};
