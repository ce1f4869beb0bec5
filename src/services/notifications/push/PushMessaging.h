// What the game uses of the platform's push messages. This machine gets none: its token is made up, so that the game's
// service knows it, and leads nowhere.
#pragma once
#include "core/web/BuildSettings.h"
#include "services/social/platforms/PlatformKit.h"

#include <functional>
#include <optional>
#include <string>

class PushMessaging : public PlatformKit<PushMessaging> {
public:
    // What the message that opened the game carries.
    struct LaunchMessage {
        std::string Origin;
        std::string Uid;
    };

    virtual void Initialize(Com::Tarv::BuildScripts::PushProject const&) {}
    // None when the platform gives no token. May answer on another thread.
    virtual void FetchToken(std::function<void(std::optional<std::string> const& token)> fetched);
    virtual std::optional<LaunchMessage> LaunchedBy() const { return std::nullopt; }
};
