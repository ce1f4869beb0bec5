// Refreshes the token when its time has come, when somebody sets the device's clock, and whenever the game returns from
// the background.
#pragma once
#include "core/scheduling/SingletonBehaviour.h"
#include "services/login/tokens/AuthRefresher.h"

namespace Com::Tarv::Pelm {

class RefreshManager : public SingletonBehaviour<RefreshManager> {
public:
    // Once there is a token. Only the first call counts.
    void Initialize();
    bool CanRefresh() const;
    // Fails at once before `Initialize`.
    void ForceRefresh(AuthRefresher::OnComplete onComplete, bool callExistingAuthCallbacksOnReAuth);

    void Update() override;

private:
    AuthRefresher* refresher = nullptr;
    std::optional<TimeSpan> deviceClockSet; // how far, since the program started
};

}
