/*
 * Carries a player from taking part in an event, through registration on a leaderboard, to the
 * standings that screens read. The stored record decides each step: an interaction makes him
 * eligible, a score of 0 enrols him, and the league's answer lets the registration be recorded.
 * Updates and score posts first bring the tracked event up to date, because eligibility and
 * registration belong to that one. An update then registers, fetches the league and fetches its
 * entities, strictly in this order, and stores the result before listeners are told.
 */
#include "events/guests/ExpertEventLeaderboardService.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/ActionQueue.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "engine/frame/RunState.h"
#include "engine/objects/Scene.h"
#include "events/EventService.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/guests/PlayerExpertEventLeaderboardSupportDataStore.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/ScorePosts.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/BetScaleUnlockPolicy.h"
#include "player/User.h"
#include "rewards/records/ScalableReward.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "services/authentication/SamePlayer.h"

namespace ExpertEventLeaderboardService {
namespace {

using LeaderboardHelper::EntityData;
using LeaguesService::LeagueEntitiesResponse;
using LeaguesService::LeagueResponse;

// Filled by TakeStandings and emptied whenever the tracked event changes, so that standings of an
// event left behind are not kept.
struct Cached {
    std::optional<LeaderboardViewData> MostRecentData;
};

// Outranks the player's segment in LeaderboardForPlayer, but not a registration already recorded:
// CurrentLeaderboard does not look here.
struct Override {
    std::string DebugLeaderboard;
};

// Asked for anew each time: a reload replaces it.
auto Record() { return PlayerExpertEventLeaderboardSupportDataStore::Instance(); }

// True also means that there is a record, which is why callers use Record() unchecked after it.
bool IsRegistered() {
    auto const record = Record();
    return record && record->UserIsRegisteredForCurrentLeaderboard();
}

// An event that the service does not hold counts as over, just like an expired one.
bool IsOver(std::string const& eventReference) {
    auto const event = EventService::GetCollectionEvent(eventReference);
    return !event || event->IsExpired();
}

// The event before the current one had ended only by a clock that ran ahead.
bool RunsAgain(PlayerExpertEventLeaderboardSupportDataStore const& record, std::string const& eventReference) {
    if (eventReference.empty() || record.PreviousLeaderboard().EventReference != eventReference) return false;
    // With its reward claimed and no current event, there is nothing left to bring back. Going on
    // again would merely wipe the interaction flag at each call, and the player would lose his
    // eligibility.
    bool const isKnown = record.PreviousLeaderboardRewardClaimed() && record.CurrentLeaderboardEventReference().empty();
    return !isKnown && QzoSystemTime::HasServerTime() && !IsOver(eventReference);
}

// Null without a record or a matching row; the two fetch functions turn that null into onFail.
Leaderboard CurrentLeaderboard() {
    auto const record = Record();
    return record ? ExpertEventLeaderboardStore::Get(record->CurrentLeaderboard().LeaderboardReference) : nullptr;
}

Leaderboard LeaderboardForPlayer() {
    if (auto const chosen = ExpertEventLeaderboardStore::Get(RunState<Override>().DebugLeaderboard)) return chosen;
    // A player without a segmentation tier passes nullopt on and gets the default leaderboard.
    auto const tier =
        PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(LiveCollectionEvent::Types::Expert);
    return GetLeaderboardToUseForEventSegment(tier ? std::optional(tier->TierNumber) : std::nullopt);
}

void SendScore(Leaderboard const& leaderboard, int scoreDelta, Callback onSuccess, Callback onFail) {
    // Points is what is added, not the total. The looks travel along as JSON, from which EntryOf
    // draws this player's row on other players' screens.
    LeaguesService::Entity const self{
        .EntityId = AuthUserData::UserId(), .EntityData = EntityData::SelfData().AsJson(), .Points = scoreDelta};
    auto const onComplete = [=](bool success) { SafeInvoke(success ? onSuccess : onFail); };
    LeaguesService::SendEntity(self, leaderboard->BackendPointType, ForSamePlayer(onComplete));
}

// The second of two that run at once finds the player registered already.
void RecordRegistration(Leaderboard const& leaderboard, LiveCollectionEvent const& event,
                        LeagueResponse const& standing) {
    if (IsRegistered()) return;
    // The claim window opens when the event ends and lasts one season: an end on the 10th with a
    // season of 7 days gives the 10th to the 17th. The stage index is frozen here because rewards
    // are scaled by it later, however far the player has come by then.
    Record()->RecordUserRegisteredForLeaderboard(
        {.LeaderboardReference = leaderboard->Reference,
         .EventReference = event.Reference(),
         .RewardClaimValidTimeStart = event.EndTime(),
         .RewardClaimValidTimeEnd = event.EndTime() + leaderboard->SeasonDuration(),
         .UserHUSIndex = StageUnlockHelper::GetUserLastUnlockedStageIndex(),
         .UserLevel = Quizora::User->Level});
    QuizoraLogger::ExpertEventLeaderboardPlacement(standing.BucketIndex, leaderboard->Segment,
                                                   event.GetLoggingReference());
}

// Points of 0 enrol the player. Who comes late gets no second registration for an event that is over.
void RegisterUserForLeaderboardIfNecessary(std::string const& eventReference, Callback onSuccess, Callback onFail) {
    if (IsRegistered()) return void(SafeInvoke(onSuccess));
    auto const event = EventService::GetCollectionEvent(eventReference);
    auto const leaderboard = LeaderboardForPlayer();
    // The tracked event was brought up to date before, so an event still standing as the previous
    // one is not to be joined a second time.
    bool const wasThere = Record() && Record()->PreviousLeaderboard().EventReference == eventReference;
    if (!event || event->IsExpired() || !leaderboard || !Record() || wasThere) return void(SafeInvoke(onFail));
    auto const record = [=](LeagueResponse const& standing) {
        RecordRegistration(leaderboard, *event, standing);
        SafeInvoke(onSuccess);
    };
    // The league is asked only once the post has succeeded, and its answer both supplies the
    // bucket index for the report and triggers the recording. If either request fails, the player
    // stays unregistered and the next update tries again.
    auto const place = [=] { FetchLeagueData(leaderboard, record, onFail, false); };
    SendScore(leaderboard, 0, place, onFail);
}

LeaderboardViewData BuildLeaderboardViewData(std::string const& eventReference,
                                             Model::ExpertEventLeaderboard const& leaderboard,
                                             LeagueEntitiesResponse const& table) {
    // SelfRank is 0 when the answer holds no entity for the player; his row is then left out as
    // well.
    LeaderboardViewData data{.AssociatedEventReference = eventReference,
                             .LeaderboardReference = leaderboard.Reference,
                             .Segment = leaderboard.Segment,
                             .SelfRank = table.SelfEntity ? table.SelfEntity->Rank : 0};
    // The stage from the time of joining, the same that the final payment uses, so the rewards
    // shown and the rewards paid are scaled alike.
    int const stage = Record()->CurrentLeaderboard().UserHUSIndex;
    auto const add = [&](LeaguesService::Entity const& entity) {
        auto& entry =
            data.Entries.emplace_back(EntryOf(entity.EntityId, entity.EntityData, entity.Points, entity.Rank));
        entry.PossibleRewards = RewardsOf(leaderboard, entity.Points, entity.Rank, table.TotalEntityNumber, stage);
    };
    // This order makes the list run from best to worst. With 3 entities above and 6 below, the
    // player lands at index 3 of 10 entries.
    std::ranges::for_each(table.AboveEntities, add);
    if (table.SelfEntity) add(*table.SelfEntity);
    std::ranges::for_each(table.BelowEntities, add);
    return data;
}

void TakeStandings(std::string const& eventReference, Leaderboard const& leaderboard,
                   LeagueEntitiesResponse const& table) {
    auto data = BuildLeaderboardViewData(eventReference, *leaderboard, table);
    // The rank is read before the data are moved away, and both stores are filled before the
    // trigger, so that listeners already find the new standings.
    Record()->RecordNewKnownRank(data.SelfRank);
    StateOfPlayer<Cached>().MostRecentData = std::move(data);
    EventManager::Trigger(EventKeys::ExpertEventLeaderboardUpdated);
}

}

// The interaction flag is cleared when the tracked event is shifted, so eligibility has to be
// gained anew for the next event.
bool EligibleForLeaderboard() {
    auto const record = Record();
    return ABTests::IsActive(ABTests::EXPERT_EVENT_LEADERBOARD) && record &&
           record->UserHasInteractedWithCurrentLeaderboardEvent();
}

// An event whose art is loading, or of which nobody knows whether it has ended, is still the player's.
void UpdateCurrentlyTrackedEvent(std::string const& eventReference) {
    auto const record = Record();
    if (record && RunsAgain(*record, eventReference)) {
        StateOfPlayer<Cached>().MostRecentData.reset();
        return record->GoOnWithPreviousEvent();
    }
    if (!record || record->CurrentLeaderboardEventReference().empty()) return;
    std::string const& tracked = record->CurrentLeaderboardEventReference();
    bool const another = !eventReference.empty() && eventReference != tracked;
    // An empty reference does not count as another event. Tracking A, a call with an empty
    // reference keeps A until the server time is known and A is over; a call with B shifts A at
    // once.
    if (!another && !(QzoSystemTime::HasServerTime() && IsOver(tracked))) return;
    StateOfPlayer<Cached>().MostRecentData.reset();
    record->ShiftCurrentlyTrackedEventToPrevious();
}

void RecordUserHasInteractedWithCurrentExpertEvent(std::string const& eventReference) {
    // Must come before the flag is set: a shift clears the flag, and the interaction just recorded
    // would be lost with it.
    UpdateCurrentlyTrackedEvent(eventReference);
    if (auto const record = Record(); record && !IsOver(eventReference))
        record->RecordUserHasInteractedWithCurrentLeaderboardEvent();
}

void PrepareForEventView(std::string const& eventReference) {
    // Has to precede the reading of wasEligible. A player eligible through event A who opens B is
    // first shifted out of A, so he counts as newly eligible and the standings of B are fetched.
    // Without this line the old flag would suppress that fetch.
    UpdateCurrentlyTrackedEvent(eventReference);
    bool const wasEligible = EligibleForLeaderboard();
    RecordUserHasInteractedWithCurrentExpertEvent(eventReference);
    if (!wasEligible && EligibleForLeaderboard()) UpdateLeaderboard(eventReference);
}

void UpdateLeaderboard(std::string const& eventReference, Callback onSuccess, Callback onFail) {
    UpdateCurrentlyTrackedEvent(eventReference);
    if (!EligibleForLeaderboard() || eventReference.empty()) {
        // Without an event to refresh, the reward for the previous one may still be due, so that
        // check runs on this path too.
        CheckForLeaderboardRolloverAndDispatchRewardIfNecessary();
        return void(SafeInvoke(onFail));
    }
    // Shared because the answer arrives in one queued step and is read in the next, after this
    // function may have returned.
    auto const league = std::make_shared<LeagueResponse>();
    ActionQueue queue;
    // A registered player passes straight through. On failure resume is not called, so the later
    // steps do not run and onFail is the end of it.
    queue.Enqueue([=](Callback resume) { RegisterUserForLeaderboardIfNecessary(eventReference, resume, onFail); });
    queue.Enqueue([=](Callback resume) {
        auto const keep = [=](LeagueResponse const& answer) {
            *league = answer;
            resume();
        };
        // The leaderboard is looked up inside the step, not before the queue: for a new player it
        // exists only once the first step has recorded his registration.
        FetchLeagueData(CurrentLeaderboard(), keep, onFail, false);
    });
    queue.EnqueueImmediateConsuming([=] {
        auto const leaderboard = CurrentLeaderboard();
        auto const take = [=](LeagueEntitiesResponse const& table) {
            if (!IsRegistered()) return void(SafeInvoke(onFail)); // the event has ended meanwhile
            TakeStandings(eventReference, leaderboard, table);
            SafeInvoke(onSuccess);
            // Comes after onSuccess, so that the caller has its standings before the mailbox check
            // begins.
            CheckForLeaderboardRolloverAndDispatchRewardIfNecessary();
        };
        FetchLeagueEntities(leaderboard, *league, take, onFail, false);
    });
    queue.Start();
}

// The ranking takes points also of somebody who is not registered yet.
void PostScore(std::string const& eventReference, int scoreDelta, Callback onSuccess) {
    UpdateCurrentlyTrackedEvent(eventReference);
    auto const event = EventService::GetCollectionEvent(eventReference);
    // A registered player keeps the leaderboard he joined, even if his segment has changed since;
    // otherwise his points would be split over two boards. An unregistered one posts to the board
    // that registration would choose.
    auto const leaderboard = IsRegistered() ? CurrentLeaderboard() : LeaderboardForPlayer();
    if (!EligibleForLeaderboard() || !event || !leaderboard) return;
    ScorePosts::Add({.Points = scoreDelta, .PointType = leaderboard->BackendPointType, .End = event->EndTime()},
                    [=] { RegisterUserForLeaderboardIfNecessary(eventReference, onSuccess, {}); });
}

void ReportPoints(std::string const& eventReference, int points, Callback onComplete) {
    // The interaction comes first, because PostScore drops the points of a player who is not
    // eligible.
    RecordUserHasInteractedWithCurrentExpertEvent(eventReference);
    PostScore(eventReference, points, [=] {
        // Standings are fetched at once only in the lobby; in other scenes the arrival of the
        // points is enough to complete.
        if (Scenes::Running().Name() == "Lobby")
            UpdateLeaderboard(eventReference, onComplete);
        else
            SafeInvoke(onComplete);
    });
}

void FetchRankChangeData(std::string const& eventReference, std::function<void(RankChangeData)> onSuccess,
                         Callback onFail) {
    UpdateCurrentlyTrackedEvent(eventReference);
    if (!EligibleForLeaderboard() || !IsRegistered()) return void(SafeInvoke(onFail));
    // Runs after the update, so the known rank is fresh while the seen one is still what the
    // player last looked at. Seen 12 and known 8 are handed on as 12, 8; if either is missing,
    // onFail runs.
    auto const tell = [=] {
        auto const seen = Record()->CurrentLeaderboardLastRankSeenByUser();
        auto const known = Record()->CurrentLeaderboardLastKnownRank();
        seen&& known ? onSuccess({*seen, *known}) : void(SafeInvoke(onFail));
    };
    UpdateLeaderboard(eventReference, tell, onFail);
}

// The pointer leads into the cache, which the next fetch overwrites and a change of event empties.
// Read it at once and do not keep it.
LeaderboardViewData const* GetMostRecentLeaderboardData(std::string_view eventReference) {
    auto const& known = StateOfPlayer<Cached>().MostRecentData;
    return known && known->AssociatedEventReference == eventReference ? &*known : nullptr;
}

std::optional<int> GetLastKnownRank(std::string const& eventReference) {
    UpdateCurrentlyTrackedEvent(eventReference);
    return EligibleForLeaderboard() && IsRegistered() ? Record()->CurrentLeaderboardLastKnownRank() : std::nullopt;
}

void RecordUserSawLastKnownRank() {
    if (EligibleForLeaderboard() && IsRegistered()) Record()->RecordUserSawLastKnownRank();
}

// Null unless the player is registered for exactly this event, so a leaderboard kept from another
// event is not shown for it.
Leaderboard GetLeaderboardForRunningExpertEvent(std::string_view eventReference) {
    bool const runs =
        EligibleForLeaderboard() && IsRegistered() && Record()->CurrentLeaderboardEventReference() == eventReference;
    return runs ? CurrentLeaderboard() : nullptr;
}

// An exact match goes before the default. With rows for segments 1 and 3, tier 3 gets its own row,
// while tier 5 or no tier at all gets the default row, or null if there is none.
Leaderboard GetLeaderboardToUseForEventSegment(std::optional<int> tierNumber) {
    auto const own = ExpertEventLeaderboardStore::Find([&](Model::ExpertEventLeaderboard const& row) {
        return !row.IsDebug && tierNumber && row.Segment == *tierNumber;
    });
    return own ? own : ExpertEventLeaderboardStore::Find([](Model::ExpertEventLeaderboard const& row) {
        return row.IsDefaultWhenNoMatchingSegment;
    });
}

LeaderboardViewDataEntry EntryOf(std::string const& entityId, std::string const& entityData, std::int64_t score,
                                 int rank) {
    bool const isSelf = entityId == AuthUserData::UserId();
    // The player's own looks come from local data, not from the copy sent with his last score, so
    // a change of hat or frame shows without a new post. Score and rank are the server's for
    // everybody.
    EntityData const looks = isSelf ? EntityData::SelfData() : EntityData::Parse(entityData);
    return {.UserName = isSelf ? AuthUserData::UserName() : looks.Name,
            .UserFbId = looks.FbId,
            .IsSelf = isSelf,
            .Score = score,
            .Rank = rank,
            .EntityId = entityId,
            .Hat = looks.AvatarHat,
            .Frame = looks.AvatarFrame,
            .Stamp = looks.ScoreboardStamp,
            .LeagueTier = looks.GetLeagueTier()};
}

void FetchLeagueData(Leaderboard const& leaderboard, LeaguesService::OnLeague onSuccess, Callback onFail,
                     bool previousSeason) {
    if (!leaderboard) return void(SafeInvoke(onFail));
    LeaguesService::GetLeague(leaderboard->BackendReference, AuthUserData::UserId(),
                              ForSamePlayer(std::move(onSuccess)), ForSamePlayer(std::move(onFail)), previousSeason);
}

void FetchLeagueEntities(Leaderboard const& leaderboard, LeagueResponse const& league,
                         LeaguesService::OnEntities onSuccess, Callback onFail, bool previousSeason) {
    if (!leaderboard) return void(SafeInvoke(onFail));
    // The full capacity in both directions covers the bucket wherever the player stands. In a
    // bucket of 50, the first needs 49 below him and the last needs 49 above.
    LeaguesService::GetEntities({.Above = league.Tier.BucketCapacity,
                                 .Below = league.Tier.BucketCapacity,
                                 .EntityId = AuthUserData::UserId(),
                                 .LeagueId = leaderboard->BackendReference,
                                 .PreviousSeason = previousSeason,
                                 .WithEntityData = true},
                                ForSamePlayer(std::move(onSuccess)), ForSamePlayer(std::move(onFail)));
}

// As much as it was worth to the player when he joined.
std::vector<Model::ItemAmountWithData> RewardsOf(Model::ExpertEventLeaderboard const& leaderboard, std::int64_t score,
                                                 int rank, int players, int userHUSIndex) {
    // Both the preview and the final payment come through here. If no stage matches the index,
    // nothing can be scaled and the list stays empty; a null bet means that bet scaling does not
    // apply.
    auto const stage = StageStore::GetStageAtIndex(userHUSIndex);
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) && stage
                         ? BetScaleUnlockPolicy::GetMaxUnlockedBetWhenOnStage(*stage)
                         : nullptr;
    std::vector<Model::ItemAmountWithData> rewards;
    for (auto const& reward : leaderboard.GetRewardsForPlayer(score, rank, players))
        if (stage) rewards.push_back(reward->GetReward(*stage, bet.get()).ReplaceWithAltIfCannotEarnMore());
    return rewards;
}

void DebugSetLeaderboardReferenceOverride(std::string const& reference) {
    RunState<Override>().DebugLeaderboard = reference;
}

void DebugResetRecords() {
    RunState<Override>() = {};
    StateOfPlayer<Cached>() = {};
    Record()->DebugReset();
}

}
