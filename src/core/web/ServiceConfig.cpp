/*
 * All ServiceConfig objects share one backend, so Connect reaches those made before it too; host
 * and token are looked up at each call.
 */
#include "core/web/ServiceConfig.h"

static ServiceConfig::Backend backend;

void ServiceConfig::Connect(Backend newBackend) { backend = std::move(newBackend); }

std::string ServiceConfig::GetBaseUrl() { return backend.Host + path; }

std::optional<std::string> ServiceConfig::GetAuthorizationToken() {
    return backend.AccessToken ? backend.AccessToken() : "";
}
