/*
 * Turns calls into web requests, and their answers into records. The three calls that expect a
 * record share Reading, which parses the answer with the record's own Parse and picks one of the
 * two callbacks. Parse goes through ReadWith, where broken JSON or a lacking member gives none
 * instead of an exception. SendEntity reads no answer and passes on only whether the request
 * succeeded.
 */
#include "events/leagues/LeaguesService.h"

#include "core/collections/JsonPayload.h"
#include "core/texts/Format.h"
#include "core/web/WebController.h"
#include "events/leagues/LeaderboardService.h"

#include <algorithm>

namespace LeaguesService {
namespace {

using namespace Tarv::Library::Web;

// An answer without what every standing has is none.
template <class T> std::optional<T> ReadWith(std::string_view text, std::initializer_list<char const*> members) {
    try {
        Json const json = Json::Parse(text);
        // A member that is there but null counts as missing. The error thrown here is caught
        // below, so it is logged and handled just like text that isn't JSON.
        for (char const* member : members)
            if (Json const* value = json.Find(member); !value || value->IsNull())
                throw JsonError("\"" + std::string(member) + "\" is missing");
        return FromJson<T>(json);
    } catch (JsonError const& error) {
        JsonPayload::LogUnreadableAnswer("league", error);
        return std::nullopt;
    }
}

template <class T> WebRequest::Completion Reading(std::function<void(T const&)> onSuccess, Callback onFail) {
    // An answer that arrives but can't be read ends in onFail, like a failed request. onFail may
    // be empty; onSuccess is called directly and must be set.
    return [=](WebResponse const& response, WebRequest const&) {
        auto const answer = response.Success ? T::Parse(response.ResponseText) : std::nullopt;
        answer ? onSuccess(*answer) : void(SafeInvoke(onFail));
    };
}

}

// Searches by Index, not by position in the list. The pointer leads into this League's Tiers, so
// it is valid only as long as the League lives and that list isn't changed.
LeagueTier const* League::GetTierByIndex(int index) const {
    auto const tier = std::ranges::find(Tiers, index, &LeagueTier::Index);
    return tier == Tiers.end() ? nullptr : &*tier;
}

std::optional<LeagueEntitiesResponse> LeagueEntitiesResponse::Parse(std::string_view text) {
    // Only the neighbours are demanded. An answer without the top players or the player's own
    // entry is still accepted, so users of SelfEntity must test it.
    return ReadWith<LeagueEntitiesResponse>(text, {"aboveEntities", "belowEntities"});
}

std::optional<LeagueResponse> LeagueResponse::Parse(std::string_view text) {
    return ReadWith<LeagueResponse>(text, {"league", "tier"});
}

void SendEntity(Entity const& entity, std::string const& pointType, std::function<void(bool)> onComplete,
                std::string const& postId) {
    Json parameters = Json::Object()
                          .Set("entityData", entity.EntityData)
                          .Set("entityId", entity.EntityId)
                          .Set("point", entity.Points);
    // Left out rather than sent empty when the points are of the league's own type.
    if (!pointType.empty()) parameters.Set("pointType", pointType);
    WebController::SendRequest(
        {.endpointUrl = Format(SEND_ENTITY_POST_PATH, {entity.EntityId}),
         .OnComplete = [onComplete](auto& response, auto&) { SafeInvoke(onComplete, response.Success); },
         .m_headers = LeaderboardService::HeadersOfPost(postId),
         .m_parameters = std::move(parameters)});
}

void GetEntities(LeagueEntitiesRequest const& requestData, OnEntities onSuccess, Callback onFail) {
    WebController::SendRequest(
        {.endpointUrl = Format(GET_ENTITIES_POST_PATH, {requestData.LeagueId, requestData.EntityId}),
         .OnComplete = Reading<LeagueEntitiesResponse>(std::move(onSuccess), std::move(onFail)),
         .m_parameters = ToJson(requestData)});
}

void GetLeague(std::string const& leagueId, std::string const& entityId, OnLeague onSuccess, Callback onFail,
               bool previousSeason) {
    // GET has to be named: the path is the same as that of GetEntities, so the method is what
    // tells the two requests apart. Here the season is chosen by the words "True" and "False", not
    // by a JSON bool.
    WebController::SendRequest({.endpointUrl = Format(GET_LEAGUE_GET_PATH, {leagueId, entityId}),
                                .OnComplete = Reading<LeagueResponse>(std::move(onSuccess), std::move(onFail)),
                                .sendType = TarvRequestType::GET,
                                .m_parameters = Json::Object().Set("previous", previousSeason ? "True" : "False")});
}

// The request names the league but not the player. A success brings a LeagueResponse, read under
// the same rules as GetLeague's, so an unreadable answer ends in onFail even if the server did
// restore the tier.
void RestorePreviousHigherTier(std::string const& leagueId, OnLeague onSuccess, Callback onFail) {
    WebController::SendRequest({.endpointUrl = Format(RESTORE_PREV_TIER_POST_PATH, {leagueId}),
                                .OnComplete = Reading<LeagueResponse>(std::move(onSuccess), std::move(onFail))});
}

}
