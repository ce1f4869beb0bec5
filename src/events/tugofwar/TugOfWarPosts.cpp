#include "events/tugofwar/TugOfWarPosts.h"

#include "core/collections/ListExtensions.h"
#include "engine/frame/RunState.h"
#include "engine/services/Guid.h"
#include "events/EventService.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/tugofwar/PlayerTugOfWar.h"
#include "events/tugofwar/TugOfWar.h"
#include "services/authentication/AuthUserData.h"

namespace TugOfWarPosts {
namespace {

using Post = Model::PlayerTugOfWar::Post;

// Points that reached the board too late for the scores that the game has.
struct Arrival {
    std::string Event;
    int Points;
    int AfterRequest; // for scores; they know nothing of what came later
};

struct Delivery {
    std::string Of; // the user id
    std::vector<Arrival> Arrivals;
    bool UnderWay = false;
    int Pause = 0; // in seconds
    int NextPause = 1;
};

Delivery& Current() {
    auto& delivery = RunState<Delivery>();
    if (delivery.Of != AuthUserData::UserId()) delivery = {.Of = AuthUserData::UserId()};
    return delivery;
}

void WaitBeforeNextTry() {
    constexpr int longest = 64;
    auto& delivery = Current();
    delivery.Pause = delivery.NextPause;
    delivery.NextPause = std::min(2 * delivery.NextPause, longest);
}

// Asks for the event and the record anew: both may have been reloaded while the post was under way.
void OnArrived(std::string const& eventReference, Post const& post) {
    auto const record = PlayerTugOfWarStore::Find(eventReference);
    if (!record || std::erase_if(record->Waiting, [&](Post const& one) { return one.Id == post.Id; }) == 0) return;
    record->Write();
    Current().NextPause = 1;
    if (!post.ForTeam)
        Current().Arrivals.push_back({eventReference, post.Points, LeaderboardHelper::RequestsForScores()});
    if (auto const event = EventService::GetCollectionEvent(eventReference)) Deliver(*event);
}

}

void SendProgress(int points, LiveCollectionEvent const& event) {
    if (event.IsExpired()) return;
    auto const record = PlayerTugOfWarStore::FindOrMake(event.Reference());
    for (bool const forTeam : {false, true}) {
        auto const open = std::ranges::find_if(
            record->Waiting, [&](Post const& post) { return post.ForTeam == forTeam && !post.Tried; });
        if (open == record->Waiting.end())
            record->Waiting.push_back({Guid::New(), points, forTeam});
        else
            open->Points += points;
    }
    record->Write();
}

void Deliver(LiveCollectionEvent const& event) {
    auto& delivery = Current();
    if (event.IsExpired()) return;
    if (delivery.Pause > 0) return void(--delivery.Pause);
    auto const record = PlayerTugOfWarStore::Find(event.Reference());
    if (delivery.UnderWay || !record || record->Waiting.empty() || !AuthTokenInfo::IsAuthenticated()) return;

    delivery.UnderWay = true;
    if (!std::exchange(record->Waiting.front().Tried, true)) record->Write();
    Post const post = record->Waiting.front();
    auto const hear = [=, player = delivery.Of, reference = event.Reference()](bool arrived) {
        if (player != AuthUserData::UserId()) return;
        Current().UnderWay = false;
        arrived ? OnArrived(reference, post) : WaitBeforeNextTry();
    };
    if (post.ForTeam)
        LeaderboardService::SendProgress({TugOfWar::VsBoard(event)},
                                         {.EntityId = TugOfWar::Team(event), .Score = post.Points}, false, post.Id,
                                         hear);
    else
        LeaderboardService::SendProgress({TugOfWar::TeamBoard(event)}, LeaderboardHelper::SelfEntity(post.Points, 0),
                                         false, post.Id, hear);
}

std::int64_t ResultWalletAmount(LiveCollectionEvent const& event, int pointsJustEarned) {
    auto const* board = TugOfWar::TeamBoardScore(event);
    std::int64_t points = board && board->SelfEntity ? board->SelfEntity->Score : 0;
    if (auto const record = PlayerTugOfWarStore::Find(event.Reference()))
        for (Post const& post : record->Waiting) points += post.ForTeam ? 0 : post.Points;
    for (Arrival const& arrival : Current().Arrivals)
        if (arrival.Event == event.Reference() && arrival.AfterRequest >= LeaderboardHelper::RequestOfScores())
            points += arrival.Points;
    return std::max<std::int64_t>(points - pointsJustEarned, 0);
}

}
