#include "core/web/ApiClient.h"

namespace Com::Tarv::ApiClient {
namespace {

bool IsAbsolute(std::string_view address) { return address.starts_with("http://") || address.starts_with("https://"); }

// "https://host:port" of an address.
std::string_view Origin(std::string_view address) { return address.substr(0, address.find_first_of("/?#", 8)); }

std::string Joined(std::string_view base, std::string_view path) {
    while (base.ends_with('/')) base.remove_suffix(1);
    while (path.starts_with('/')) path.remove_prefix(1);
    return std::string(base) + "/" + std::string(path);
}
}

ApiClient::ApiClient(std::unique_ptr<IApiConfig> serviceConfig)
    : config(std::move(serviceConfig)) {}

ApiClient::~ApiClient() {
    for (auto& call : calls) call.Cancel();
}

void ApiClient::Request(HttpRequest request, std::function<void(HttpResponse const&)> done) {
    auto const base = config->GetBaseUrl();
    if (!IsAbsolute(request.Address)) request.Address = Joined(base, request.Address);
    auto headers = config->GetHeaders();
    for (auto const& line : request.Headers) headers.Set(line.Name, line.Value);
    if (auto const token = config->GetAuthorizationToken(); token && Origin(request.Address) == Origin(base))
        headers.Set("Authorization", "Bearer " + *token);
    request.Headers = std::move(headers);
    request.TimeoutSeconds = config->GetTimeoutSeconds();
    std::erase_if(calls, [](HttpCall const& call) { return !call.IsRunning(); });
    calls.push_back(Http::Send(std::move(request), std::move(done)));
}

}
