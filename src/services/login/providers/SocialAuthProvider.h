// The base of the providers that stand on the platform's own games service and its local user.
#pragma once
#include "services/login/providers/AuthProviderBase.h"

namespace Com::Tarv::Pelm {

class SocialAuthProvider : public AuthProviderBase {
public:
    bool Available() const override;
    bool LoggedIn() const override;
    std::string UserName() const override;
    std::string Credential() const override;
    void LoginExternal(OnLoginExternal callback) override;

protected:
    // Gets the proof that the login service wants to see of the local user.
    virtual void FetchAuth(OnLoginExternal callback) = 0;
};

}
