// What the login library needs of Play Games beyond the local user. The game supplies it.
#pragma once
#include <functional>
#include <memory>
#include <string>

class Texture;

namespace Com::Tarv::Pelm {

class GooglePlayHelper {
public:
    virtual ~GooglePlayHelper() = default;

    virtual void Initialize() = 0;
    virtual std::shared_ptr<Texture const> GetUserAvatar() = 0;
    // The code is empty after a failure.
    virtual void RequestServerSideAccess(bool forceRefreshToken, std::function<void(std::string const&)> callback) = 0;
};

}
