/*
 * Keeps won points in a stored record until an answer confirms them. Add queues a post, Deliver
 * picks one and holds the next back until its answer, and Send takes it to the league or to its
 * boards. When a post has arrived, OnArrived moves its points from the record to Arrivals, so that
 * PointsAfterScores goes on counting them until newer scores are in. The record outlasts the game,
 * while Delivery lives in run state and starts afresh for another player.
 */
#include "events/leagues/ScorePosts.h"

#include "core/collections/ListExtensions.h"
#include "core/scheduling/GroupLock.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Database.h"
#include "engine/services/Guid.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeaguesHelper.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "services/authentication/SamePlayer.h"

namespace ScorePosts {
namespace {

using Model::PlayerScorePosts;
using Post = PlayerScorePosts::Post;

// Points that reached a board too late for the scores that the game has.
struct Arrival {
    std::string Board;
    std::int64_t Points;
    int AfterRequest; // for scores; they know nothing of what came later
};

struct Delivery {
    std::vector<Arrival> Arrivals;
    std::map<std::string, Callback> OnArrived; // by the post's id
    bool UnderWay = false;
    int Failures = 0; // since something arrived
    int Pause = 0;    // in seconds
};

Delivery& Current() { return StateOfPlayer<Delivery>(); }

bool IsOwnOn(Post const& post, std::string_view boardName) {
    return post.Team.empty() &&
           std::ranges::any_of(post.Boards, [&](auto const& board) { return board.Name == boardName; });
}

// A board that ended at second 1,000,000 is late from then through 1,086,399. An end of 0 or less
// is never late.
bool IsLate(Post const& post) {
    auto const now = DateTimeExtensions::SecondsSinceEpoch(QzoSystemTime::Now());
    constexpr std::int64_t day = 24 * 60 * 60;
    return std::ranges::any_of(post.Boards, [&](auto const& board) {
        return board.EndTime > 0 && board.EndTime <= now && now < board.EndTime + day;
    });
}

// Asks for the record anew: it may have been reloaded while the post was under way. False when it has gone already.
bool Forget(std::string const& id) {
    auto const record = PlayerScorePosts::Instance();
    if (!record || std::erase_if(record->Waiting, [&](Post const& post) { return post.Id == id; }) == 0) return false;
    record->Write();
    return true;
}

void OnArrived(Post const& post) {
    // Deliver and DeliverLate can both have the same post under way. The second answer finds it
    // gone and stops here, so its points are counted once.
    if (!Forget(post.Id)) return;
    auto& delivery = Current();
    for (auto const& board : post.Boards)
        if (post.Team.empty())
            delivery.Arrivals.push_back({board.Name, post.Points, LeaderboardHelper::RequestsForScores()});
    if (post.Boards.empty() && post.PointType.empty())
        QuizoraLogger::LeagueLeaderboardProgress(
            LeaguesHelper::LastSeenScore(), Clamped<int>(post.Points),
            LeaguesHelper::SeasonLoggingReference(LeaguesHelper::CurSeasonEndTime()));
    if (auto const waiting = delivery.OnArrived.extract(post.Id)) SafeInvoke(waiting.mapped());
}

void Send(Post const& post, std::function<void(bool)> const& onAnswer) {
    // The post is captured as a copy, for the caller's may be gone when the answer comes. It
    // leaves the record before onAnswer runs, so that a Deliver from there can't pick it again.
    auto const hear = ForSamePlayer([=](bool arrived) {
        if (arrived) OnArrived(post);
        onAnswer(arrived);
    });
    if (post.Boards.empty())
        return LeaguesService::SendEntity(LeaguesHelper::SelfEntity(post.Points), post.PointType, hear, post.Id);
    LeaderboardService::SendProgress(post.Boards,
                                     post.Team.empty()
                                         ? LeaderboardHelper::SelfEntity(post.Points, 0)
                                         : LeaderboardService::Entity{.EntityId = post.Team, .Score = post.Points},
                                     false, post.Id, hear);
}

}

void Add(Post post, Callback onArrived) {
    auto const record = PlayerScorePosts::Instance();
    auto& delivery = Current();
    post.Id = Guid::New();
    if (onArrived) delivery.OnArrived[post.Id] = std::move(onArrived);
    // New points don't wait out a pause from earlier failures.
    delivery.Pause = 0;
    record->Waiting.push_back(std::move(post));
    record->Write();
}

void Deliver() {
    auto& delivery = Current();
    if (delivery.Pause > 0) return void(--delivery.Pause);
    auto const record = PlayerScorePosts::Instance();
    if (delivery.UnderWay || !record || record->Waiting.empty()) return;
    // The device's clock doesn't tell which events are over.
    if (!AuthTokenInfo::IsAuthenticated() || !QzoSystemTime::HasServerTime()) return;
    // One that never arrives doesn't hold up the others.
    Post const post = record->Waiting[static_cast<std::size_t>(delivery.Failures) % record->Waiting.size()];
    if (post.End && *post.End < QzoSystemTime::Now()) return void(Forget(post.Id));
    // Otherwise a crash could lose the match while the server already has its points.
    if (!Com::Tarv::Sqlite::Database::Flush()) return;

    // Set before Send, for an answer that came at once would otherwise have its reset overwritten.
    delivery.UnderWay = true;
    Send(post, [](bool arrived) {
        auto& delivery = Current();
        delivery.UnderWay = false;
        // Failures also picks the next post: after 4 in a row with 3 waiting, 4 % 3 gives index 1.
        delivery.Failures = arrived ? 0 : delivery.Failures + 1;
        if (arrived) return Deliver();
        constexpr int longPause = 60;
        delivery.Pause =
            delivery.Failures > LeaguesHelper::MAX_SCORE_RETRY_ATTEMPTS ? longPause : LeaguesHelper::SCORE_RETRY_DELAY;
    });
}

void DeliverLate(Callback onComplete) {
    auto const late = [] {
        auto const record = PlayerScorePosts::Instance();
        return record ? ListExtensions::Filter(record->Waiting, IsLate) : std::vector<Post>();
    };
    GroupLock lock([=] {
        // A failed answer counts as an answer, so the record is asked again here whether a late
        // post is left.
        if (late().empty()) onComplete();
    });
    // This key keeps the group open while the loop still sends, and lets it finish when no post is
    // late.
    Callback const allAreSent = lock.GetNewKey();
    for (Post const& post : late()) Send(post, [answered = lock.GetNewKey()](bool) { answered(); });
    allAreSent();
}

std::int64_t PointsAfterScores(std::string_view boardName) {
    std::int64_t points = 0;
    for (Post const& post : PlayerScorePosts::Instance()->Waiting)
        if (IsOwnOn(post, boardName)) points += post.Points;
    // With 30 points waiting and 20 that arrived after request 3, the sum is 50 as long as the
    // scores come from request 3, and 30 from request 4 on.
    for (Arrival const& arrival : Current().Arrivals)
        if (arrival.Board == boardName && arrival.AfterRequest >= LeaderboardHelper::RequestOfScores())
            points += arrival.Points;
    return points;
}

}
