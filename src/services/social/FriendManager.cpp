#include "services/social/FriendManager.h"

#include "core/Torvick.h"
#include "core/collections/JsonPayload.h"
#include "core/web/Address.h"
#include "core/web/WebController.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/login/ModelFields.h"
#include "services/social/FacebookGateway.h"

namespace FriendManager {
namespace {

struct KnownFriends {
    OrderedMap<std::string, std::shared_ptr<SocialFriend>> byUserId;
    bool facebookFriendsLoaded = false;
};
KnownFriends& Known() { return RunState<KnownFriends>(); }

void LoadDisplayData(std::shared_ptr<SocialFriend> const& person, std::string const& facebookId) {
    auto const showPicture = [person](std::shared_ptr<Texture const> const& picture) {
        if (picture) person->DisplayAvatar = Torvick::SpriteFromTexture2D(picture);
    };
    FacebookGateway::FetchFbProfilePicture(facebookId, showPicture,
                                           SettingsStore::GetInt(Model::Settings::FACEBOOK_PROFILE_PICTURE_LARGE_PX));
    FacebookGateway::FetchFbUserName(facebookId,
                                     [person](auto const& firstName, auto const&) { person->DisplayName = firstName; });
}

void AddFriend(std::string const& service, std::string const& serviceId, std::string const& userId) {
    auto& person = Known().byUserId[userId];
    bool const isNew = !person;
    if (isNew) person = std::make_shared<SocialFriend>();
    person->Id = userId;
    person->SocialServiceCredentials[service] = serviceId;
    if (isNew && service == FACEBOOK) LoadDisplayData(person, serviceId);
}

std::string MappingAddress(std::string const& service, std::vector<std::string> const& serviceIds) {
    std::string address = "/pelm/api/" + service + "/identityMapping";
    char separator = '?';
    for (std::string const& id : serviceIds)
        address += std::exchange(separator, '&') + service + "Ids=" + Address::FormEncoded(id);
    return address;
}

}

void LoadFacebookFriendsIfAvailable(Callback success, Callback failure, Callback timeout) {
    if (Known().facebookFriendsLoaded) return void(SafeInvoke(success));
    auto const add = [success](std::vector<std::string> const& ids) {
        Known().facebookFriendsLoaded = true;
        QuizoraLogger::FacebookFriendCount(static_cast<int>(ids.size()));
        AddFriendsFromService(FACEBOOK, ids, success);
    };
    FacebookGateway::FetchFbFriendsIds(
        add, [failure](std::string const&) { SafeInvoke(failure); }, timeout);
}

void AddFriendsFromService(std::string const& service, std::vector<std::string> const& serviceIds,
                           Callback onComplete) {
    if (serviceIds.empty()) return void(SafeInvoke(onComplete));
    auto const read = [=](Tarv::Library::Web::WebResponse const& response, auto const&) {
        auto const answer = JsonPayload::Parse<Com::Tarv::Pelm::FacebookIdMappingResponse>(response.ResponseText);
        if (response.Success && answer)
            for (auto const& [serviceId, userId] : answer->Mappings) AddFriend(service, serviceId, userId);
        SafeInvoke(onComplete);
    };
    WebController::SendRequest({.endpointUrl = MappingAddress(service, serviceIds),
                                .OnComplete = read,
                                .sendType = Tarv::Library::Web::TarvRequestType::GET});
}

void Reset() { Known() = {}; }

std::vector<std::shared_ptr<SocialFriend const>> GetFriends(std::optional<std::string> const& service) {
    std::vector<std::shared_ptr<SocialFriend const>> friends;
    for (auto const& [userId, person] : Known().byUserId)
        if (!service || person->SocialServiceCredentials.contains(*service)) friends.push_back(person);
    return friends;
}

int GetFriendCount(std::string const& service) { return static_cast<int>(GetFriends(service).size()); }

std::vector<std::string> GetFriendIds(std::string const& service) {
    std::vector<std::string> ids;
    for (auto const& person : GetFriends(service)) ids.push_back(person->Id);
    return ids;
}

}
