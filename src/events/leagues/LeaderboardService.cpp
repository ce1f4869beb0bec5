#include "events/leagues/LeaderboardService.h"

#include "core/collections/JsonPayload.h"
#include "core/web/WebController.h"
#include "services/authentication/AuthUserData.h"

#include <algorithm>

namespace LeaderboardService {
namespace {

using namespace Tarv::Library::Web;

constexpr std::string_view TIME = "TIME";

template <class T> std::optional<T> ReadAnswer(std::string_view text) {
    if (text.empty() || text == "null") return std::nullopt;
    return JsonPayload::ParseAnswer<T>("scoreboard", text);
}

template <class T>
void Ask(std::string_view url, Json parameters, std::function<void(T)> callback, Callback onFail = {}) {
    auto const read = [=](WebResponse const& response, WebRequest const&) {
        auto answer = response.Success ? T::Parse(response.ResponseText) : std::nullopt;
        answer ? callback(std::move(*answer)) : void(SafeInvoke(onFail));
    };
    WebController::SendRequest(
        {.endpointUrl = std::string(url), .OnComplete = read, .m_parameters = std::move(parameters)});
}

// Of two intervals of one board the later one stays.
ScoresByReference ByReference(std::vector<LeaderboardScores>& scores) {
    std::erase_if(scores, [](LeaderboardScores const& board) { return !board.Leaderboard; });
    ScoresByReference boards;
    for (auto const& board : scores) boards.insert_or_assign(board.Leaderboard->Reference(), board);
    return boards;
}

}

Leaderboard::Leaderboard(std::string name, std::string typeId, std::string shardId, std::int64_t value)
    : EndTime(typeId == TIME ? value : 0)
    , FinalValue(typeId == TIME ? 0 : value)
    , Name(std::move(name))
    , ShardId(std::move(shardId))
    , TypeId(std::move(typeId)) {}

std::string Leaderboard::Reference() const { return Name.substr(0, Name.find('-')); }

Entity const* LeaderboardScores::FindSelf(std::vector<Entity> const& entities) const {
    if (&entities == &TopEntities) return SelfEntity ? &*SelfEntity : nullptr;
    auto const self = std::ranges::find(entities, AuthUserData::UserId(), &Entity::EntityId);
    return self == entities.end() ? nullptr : &*self;
}

void LeaderboardScores::RankEntities() {
    std::ranges::stable_sort(Entities, {}, &Entity::Rank);
    int rank = 0;
    for (auto& entity : Entities) entity.Rank = ++rank;
}

std::optional<GetScoresResponse> GetScoresResponse::Parse(std::string_view text) {
    return ReadAnswer<GetScoresResponse>(text);
}

std::optional<ScoresByReference> GetScoresResponse::GetScoresForEntity(std::string const& entityId) {
    auto const found = Scores.find(entityId);
    if (found == Scores.end()) return std::nullopt;
    return ByReference(found->second);
}

std::optional<LeaderboardScores> GetScoresResponse::GetScoresForBoard(std::string const& entityId,
                                                                      std::string const& reference) {
    auto const boards = GetScoresForEntity(entityId);
    if (!boards || !boards->contains(reference)) return std::nullopt;
    return boards->find(reference)->second;
}

std::optional<GetEntityScoresResponse> GetEntityScoresResponse::Parse(std::string_view text) {
    auto answer = ReadAnswer<GetEntityScoresResponse>(text);
    if (!answer) return std::nullopt;
    for (auto& board : answer->Scores)
        if (auto const* self = board.FindSelf(board.Entities)) board.SelfEntity = self->Clone();
    return answer;
}

ScoresByReference GetEntityScoresResponse::ScoresByReference() { return ByReference(Scores); }

std::optional<GetResultsResponse> GetResultsResponse::Parse(std::string_view text) {
    return ReadAnswer<GetResultsResponse>(text);
}

HttpHeaders HeadersOfPost(std::string const& id) {
    return id.empty() ? HttpHeaders() : HttpHeaders{{POST_ID_HEADER, id}};
}

void SendProgress(std::vector<Leaderboard> const& leaderboards, Entity const& entity, bool absolute,
                  std::string const& postId, std::function<void(bool)> onComplete) {
    WebController::SendRequest(
        {.endpointUrl = std::string(POST_SCORE_URL),
         .OnComplete = [onComplete](auto& response, auto&) { SafeInvoke(onComplete, response.Success); },
         .m_headers = HeadersOfPost(postId),
         .m_parameters = Json::Object()
                             .Set("entity", ToJson(entity))
                             .Set("leaderboards", ToJson(leaderboards))
                             .Set("absolute", absolute)});
}

void GetLeaderboardScores(std::function<void(GetScoresResponse)> callback, std::vector<Leaderboard> const& leaderboards,
                          EntityIds const& entityIds, Extent const& extent, Callback onFail) {
    Ask(GET_SCORE_URL,
        Json::Object()
            .Set("above", extent.Above)
            .Set("below", extent.Below)
            .Set("top", extent.Top)
            .Set("entityIDs", ToJson(entityIds.value_or(std::vector{AuthUserData::UserId()})))
            .Set("leaderboards", ToJson(leaderboards))
            .Set("userData", extent.GetUserData),
        std::move(callback), std::move(onFail));
}

void GetLeaderboardScores(std::function<void(std::optional<LeaderboardScores>)> callback,
                          Leaderboard const& leaderboard, std::string const& entityId, Extent const& extent) {
    std::function const choose = [=](GetScoresResponse answer) {
        callback(answer.GetScoresForBoard(entityId, leaderboard.Reference()));
    };
    GetLeaderboardScores(choose, std::vector{leaderboard}, std::vector{entityId}, extent);
}

void GetLeaderboardEntityScores(std::function<void(GetEntityScoresResponse)> callback,
                                std::vector<Leaderboard> const& leaderboards, int top, EntityIds const& entityIds,
                                bool getUserData) {
    Ask(GET_ENTITIES_SCORES_URL,
        Json::Object()
            .Set("top", top)
            .Set("entityIDs", ToJson(entityIds))
            .Set("leaderboards", ToJson(leaderboards))
            .Set("userData", getUserData),
        std::move(callback));
}

void GetLeaderboardResults(std::function<void(GetResultsResponse)> callback, std::int64_t lastResultTime,
                           std::vector<std::string> entityIds) {
    entityIds.push_back(AuthUserData::UserId());
    Ask(GET_RESULT_URL, Json::Object().Set("lastResultTime", lastResultTime).Set("entityIDs", ToJson(entityIds)),
        std::move(callback));
}

}
