#include "services/login/providers/ProvidersStorage.h"

#include "services/login/providers/FacebookAuthProvider.h"
#include "services/login/providers/GameCenterAuthProvider.h"
#include "services/login/providers/GooglePlayAuthProvider.h"
#include "services/login/providers/GuestAuthProvider.h"
#include "services/login/providers/SignInWithAppleAuthProvider.h"

namespace Com::Tarv::Pelm::ProvidersStorage {

std::vector<IAuthProvider*> Providers() {
    return {&FacebookAuthProvider::Instance(), &GameCenterAuthProvider::Instance(), &GooglePlayAuthProvider::Instance(),
            &SignInWithAppleAuthProvider::Instance(), &GuestAuthProvider::Instance()};
}

std::vector<IAuthProvider*> ProfileDecorationsPrioritySortedProviders() {
    auto providers = Providers();
    std::ranges::stable_sort(providers, std::greater(), &IAuthProvider::ProfileDecorationsPriority);
    return providers;
}

IAuthProvider* GetProviderByName(std::string_view providerName) {
    for (IAuthProvider* provider : Providers())
        if (provider->ProviderName() == providerName) return provider;
    return nullptr;
}

}
