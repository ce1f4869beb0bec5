// All ways to sign in, in the order in which they are tried.
#pragma once
#include "services/login/providers/IAuthProvider.h"

namespace Com::Tarv::Pelm::ProvidersStorage {

std::vector<IAuthProvider*> Providers();
// The highest first.
std::vector<IAuthProvider*> ProfileDecorationsPrioritySortedProviders();
IAuthProvider* GetProviderByName(std::string_view providerName);

}
