// What all providers do alike: sign in to their own kit and then with the service, and leave linking to the helper.
#pragma once
#include "core/Callback.h"
#include "engine/frame/RunState.h"
#include "services/login/providers/IAuthProvider.h"

namespace Com::Tarv::Pelm {

class ApiClient;

class AuthProviderBase : public IAuthProvider {
public:
    std::string UserDataKey() const override;
    bool Unlinkable() const override { return true; }
    int ProfileDecorationsPriority() const override { return 1; }
    bool Initialized() const override { return initialized; }
    bool Authenticated() const override;
    bool ReadyForReAuth() const override { return ValidForPlatform() && Available(); }

    // One that is linked first signs in to its own kit, whatever comes of that.
    void Initialize(std::shared_ptr<LinkingHelper> helper) override;
    void Authenticate(OnAuthenticated onComplete) override;
    void LinkAccount(bool force, OnLinked onComplete) override;
    void UnlinkAccount(OnUnlinked onComplete) override;

protected:
    // The one of its class in this run of the game.
    template <class Provider> static Provider& Single() {
        auto& provider = RunState<std::shared_ptr<Provider>>();
        if (!provider) provider = std::make_shared<Provider>();
        return *provider;
    }

    virtual void StartUp();
    void FinishInitialization();
    virtual void OnSignedIn() {}

    static ApiClient& Service();
    static void ReportMissingData(OnError const& error);

private:
    void FinishAuthentication(OnAuthenticated const& onComplete, TarvAuthLoginResponse const* response);

    std::shared_ptr<LinkingHelper> linkingHelper;
    bool initProcessStarted = false;
    bool initialized = false;
};

}
