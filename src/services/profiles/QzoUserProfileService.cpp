#include "services/profiles/QzoUserProfileService.h"

#include "core/collections/JsonPayload.h"
#include "core/web/ServiceConfig.h"
#include "services/authentication/QzoAuthService.h"

namespace Services::UserProfile::QzoUserProfileService {
namespace {

class UserProfiles : public Com::Tarv::ApiClient::ApiClient {
public:
    UserProfiles()
        : ApiClient(std::make_unique<ServiceConfig>("/userprofiles")) {}

    void GetUserProfile(std::string const& userId, std::function<void(HttpResponse const&)> done) {
        Request({.Address = "/api/user/" + userId}, std::move(done));
    }
};

std::optional<Fields> Read(HttpResponse const& response) {
    if (!response.Succeeded()) return std::nullopt;
    return JsonPayload::ParseAnswer<Fields>("profile", response.Body.value_or(""));
}

}

void FetchUserProfile(std::function<void(Fields const&)> onFetch, Callback onFailure) {
    static UserProfiles client;
    client.GetUserProfile(QzoAuthService::Instance().UserId(), [=](HttpResponse const& response) {
        if (auto const fields = Read(response))
            onFetch(*fields);
        else
            SafeInvoke(onFailure);
    });
}

}
