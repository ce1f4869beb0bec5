// One way for a player to prove who he is: as a guest of this device, or with an account elsewhere.
#pragma once
#include "services/login/Models.h"

#include <memory>

namespace Com::Tarv::Pelm {

class LinkingHelper;

class IAuthProvider : public std::enable_shared_from_this<IAuthProvider> {
public:
    using OnLoginExternal = std::function<void(LoginExternalStatus)>;
    // None after a failure.
    using OnAuthenticated = std::function<void(TarvAuthLoginResponse const*)>;
    using OnLinked = std::function<void(LinkStatus)>;
    using OnUnlinked = std::function<void(UnlinkStatus)>;
    using OnLogin = std::function<void(TarvAuthLoginResponse const&)>;
    using OnText = std::function<void(std::string const&)>;
    using OnConflict = std::function<void(LinkResponse const&)>;
    using OnDone = std::function<void(JsonResponse const&)>;

    virtual ~IAuthProvider() = default;

    virtual std::string ProviderName() const = 0;
    // Where its credential stands in the preferences.
    virtual std::string UserDataKey() const = 0;
    virtual bool ValidForPlatform() const = 0;
    // Its kit is there on this device. One that is not available can only fail, so nobody should be asked to use it.
    virtual bool Available() const = 0;
    virtual bool Unlinkable() const = 0;
    // Name and picture come from the linked provider with the highest.
    virtual int ProfileDecorationsPriority() const = 0;

    virtual bool Initialized() const = 0;
    // Signed in to its own kit; and linked to the player's account.
    virtual bool LoggedIn() const = 0;
    virtual bool Authenticated() const = 0;
    // It can sign in without the player's help.
    virtual bool ReadyForReAuth() const = 0;
    virtual std::string UserName() const = 0;
    virtual std::string Credential() const = 0;

    virtual void Initialize(std::shared_ptr<LinkingHelper> linkingHelper) = 0;
    virtual void SetAvatarAsActive() = 0;
    // Signs in to its own kit only.
    virtual void LoginExternal(OnLoginExternal callback) = 0;
    virtual void Authenticate(OnAuthenticated onComplete) = 0;
    virtual void LinkAccount(bool force, OnLinked onComplete) = 0;
    virtual void UnlinkAccount(OnUnlinked onComplete) = 0;

    // Its calls of the login service.
    virtual void LoginRequest(OnLogin success, OnError error) = 0;
    virtual void LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) = 0;
    virtual void UnlinkRequest(OnDone success, OnError error) = 0;
};

}
