/*
 * Queues points in the event's stored record and takes them to the scoreboards. SendProgress fills
 * the queue, Deliver sends the post at its front, and a post is struck off once it has arrived.
 * Failures lengthen a pause that Deliver counts down. DeliverLate sends the whole queue of an
 * expired event without waiting for turns. The player's arrived points are remembered, so that
 * ResultWalletAmount can count what the fetched scores lack.
 */
#include "events/tugofwar/TugOfWarPosts.h"

#include "core/collections/ListExtensions.h"
#include "core/scheduling/GroupLock.h"
#include "engine/services/Guid.h"
#include "events/EventService.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/tugofwar/PlayerTugOfWar.h"
#include "events/tugofwar/TugOfWar.h"
#include "services/authentication/SamePlayer.h"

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
    std::vector<Arrival> Arrivals;
    bool UnderWay = false;
    int Pause = 0; // in seconds
    int NextPause = 1;
};

Delivery& Current() { return StateOfPlayer<Delivery>(); }

void WaitBeforeNextTry() {
    constexpr int longest = 64;
    auto& delivery = Current();
    // Failures in a row skip 1, 2, 4 and so on up to 64 calls of Deliver, until an arrival sets
    // NextPause back to 1.
    delivery.Pause = delivery.NextPause;
    delivery.NextPause = std::min(2 * delivery.NextPause, longest);
}

// Asks for the event and the record anew: both may have been reloaded while the post was under way.
void OnArrived(std::string const& eventReference, Post const& post) {
    auto const record = PlayerTugOfWarStore::Find(eventReference);
    // If the post was struck off before, it ends here, so a second answer cannot count the same
    // points twice.
    if (!record || std::erase_if(record->Waiting, [&](Post const& one) { return one.Id == post.Id; }) == 0) return;
    record->Write();
    Current().NextPause = 1;
    if (!post.ForTeam)
        Current().Arrivals.push_back({eventReference, post.Points, LeaderboardHelper::RequestsForScores()});
    if (auto const event = EventService::GetCollectionEvent(eventReference)) Deliver(*event);
}

// From now on no more points join the post.
void Send(Post& post, Model::PlayerTugOfWar const& record, LiveCollectionEvent const& event,
          std::function<void(bool)> const& onAnswer) {
    // The mark is stored before the post leaves. From then on SendProgress opens a new post
    // instead of changing the amount under an id that may have been received already.
    if (!std::exchange(post.Tried, true)) record.Write();
    // The post is copied, for the queue may change before the answer comes.
    auto const hear = [=, sent = post, reference = event.Reference()](bool arrived) {
        // This has to come first: it clears UnderWay, without which the call of Deliver in
        // OnArrived would turn back at once.
        onAnswer(arrived);
        if (arrived) OnArrived(reference, sent);
    };
    bool const forTeam = post.ForTeam;
    LeaderboardService::SendProgress(
        {forTeam ? TugOfWar::VsBoard(event) : TugOfWar::TeamBoard(event)},
        forTeam ? LeaderboardService::Entity{.EntityId = TugOfWar::Team(event), .Score = post.Points}
                : LeaderboardHelper::SelfEntity(post.Points, 0),
        false, post.Id, ForSamePlayer(hear));
}

}

void SendProgress(int points, LiveCollectionEvent const& event) {
    if (event.IsExpired()) return;
    auto const record = PlayerTugOfWarStore::FindOrMake(event.Reference());
    for (bool const forTeam : {false, true}) {
        // A post that was not tried yet takes further points: 5 and then 3 leave one post of 8 for
        // the player and one of 8 for the team.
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

    // Set before Send, so that an answer during the call can clear it for good.
    delivery.UnderWay = true;
    Send(record->Waiting.front(), *record, event, [](bool arrived) {
        Current().UnderWay = false;
        if (!arrived) WaitBeforeNextTry();
    });
}

void DeliverLate(Callback onComplete) {
    GroupLock lock(std::move(onComplete));
    // This key is held until the loop is through, so that early answers cannot complete the lock
    // while posts are still being added.
    Callback const allAreSent = lock.GetNewKey();
    for (auto const& event : EventService::GetAllEvents()) {
        auto const record = event->IsExpired() ? PlayerTugOfWarStore::Find(event->Reference()) : nullptr;
        if (!record || record->ResultSent) continue;
        for (Post& post : record->Waiting)
            Send(post, *record, *event->AsCollectionEvent(), [answered = lock.GetNewKey()](bool) { answered(); });
    }
    allAreSent();
}

std::int64_t ResultWalletAmount(LiveCollectionEvent const& event, int pointsJustEarned) {
    auto const* board = TugOfWar::TeamBoardScore(event);
    std::int64_t points = board && board->SelfEntity ? board->SelfEntity->Score : 0;
    // Team posts repeat the player's points, so counting them would double the sum.
    if (auto const record = PlayerTugOfWarStore::Find(event.Reference()))
        for (Post const& post : record->Waiting) points += post.ForTeam ? 0 : post.Points;
    // Points that arrived at request 3 count while the scores are those of request 3. They drop
    // out once the scores of request 4 are there, which include them.
    for (Arrival const& arrival : Current().Arrivals)
        if (arrival.Event == event.Reference() && arrival.AfterRequest >= LeaderboardHelper::RequestOfScores())
            points += arrival.Points;
    return std::max<std::int64_t>(points - pointsJustEarned, 0);
}

}
