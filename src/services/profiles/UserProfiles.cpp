/*
 * Turns calls about player profiles into HTTP requests and the responses into callbacks. Both
 * reads hand their response to Reading, which parses it into the type that the success callback
 * takes; the update looks at the response's success alone.
 */
#include "services/profiles/UserProfiles.h"

#include "core/collections/JsonPayload.h"
#include "core/web/Address.h"

namespace Com::Tarv::Userprofiles {

using Tarv::ApiClient::RequestWithData;

// Answer is deduced from the success callback, so OnProfiles reads a list and OnProfile a single
// profile. The lambda holds copies of both callbacks, because it outlives this call.
template <class Answer> static auto Reading(std::function<void(Answer const&)> success, Callback error) {
    return [=](HttpResponse const& response) {
        // A failed response is not parsed, and a missing body is parsed as empty text. Without an
        // answer, error is called in place of success.
        auto const answer = response.Succeeded()
                                ? JsonPayload::ParseAnswer<Answer>("profile", response.Body.value_or(""))
                                : std::nullopt;
        answer ? SafeInvoke(success, *answer) : SafeInvoke(error);
    };
}

void UserProfiles::GetUserProfilesWithFields(std::vector<std::string> const& userIds,
                                             std::vector<std::string> const& fields, OnProfiles success,
                                             Callback error) {
    Json const body = Json::Object().Set("fields", ToJson(fields)).Set("user_ids", ToJson(userIds));
    Request(RequestWithData("POST", "/api/query_users/", body), Reading(success, error));
}

void UserProfiles::GetUserProfile(std::string const& userId, OnProfile success, Callback error,
                                  std::vector<std::string> const& fields) {
    // Without fields the query carries a null, not an empty list.
    Json const query = Json::Object().Set("fields", fields.empty() ? Json() : ToJson(fields));
    // The id becomes part of the path, so it is encoded: the slash in "a/b" would otherwise start
    // a new segment.
    Request(RequestWithData("GET", "/api/user/" + Address::FormEncoded(userId), query), Reading(success, error));
}

void UserProfiles::UpdateUserProfileFields(Profile const& fieldsWithNewValues, Callback success, Callback error) {
    // The body holds the new values but no player id.
    Request(RequestWithData("POST", "/api/fields/", ToJson(fieldsWithNewValues)),
            [=](HttpResponse const& response) { SafeInvoke(response.Succeeded() ? success : error); });
}

}
