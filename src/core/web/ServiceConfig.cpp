#include "core/web/ServiceConfig.h"

namespace {
ServiceConfig::Backend& Current() {
    static ServiceConfig::Backend backend;
    return backend;
}
}

void ServiceConfig::Connect(Backend backend) { Current() = std::move(backend); }

std::string ServiceConfig::GetBaseUrl() { return Current().Host + path; }

std::optional<std::string> ServiceConfig::GetAuthorizationToken() {
    return Current().AccessToken ? Current().AccessToken() : "";
}
