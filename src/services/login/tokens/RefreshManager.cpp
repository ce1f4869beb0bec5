#include "services/login/tokens/RefreshManager.h"

#include "core/Callback.h"
#include "core/time/QzoSystemTime.h"
#include "engine/Engine.h"
#include "services/login/Auth.h"

namespace Com::Tarv::Pelm {

void RefreshManager::Initialize() {
    if (refresher) return;
    refresher = &AuthRefresher::Instance();
    refresher->Refresh(true);
    Engine::Paused().Add(*this, [this](bool paused) {
        if (!paused && CanRefresh()) refresher->MakeRefreshCall();
    });
}

bool RefreshManager::CanRefresh() const {
    return refresher && Auth::AuthStatus() == Auth::AuthenticationStatus::Authenticated &&
           refresher->RefreshStatus() != AuthRefreshStatus::Refreshing;
}

void RefreshManager::ForceRefresh(AuthRefresher::OnComplete onComplete, bool callExistingAuthCallbacksOnReAuth) {
    if (refresher)
        refresher->MakeRefreshCall(std::move(onComplete), callExistingAuthCallbacksOnReAuth);
    else
        SafeInvoke(onComplete, AuthRefreshStatus::RefreshFailed);
}

void RefreshManager::Update() {
    if (CanRefresh() && Utilities::SystemTime::Now() >= refresher->RefreshTime()) refresher->MakeRefreshCall();
}

}
