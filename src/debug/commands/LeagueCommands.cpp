// Leagues, scoreboards and the rankings of expert events.
#include "app/Quizora.h"
#include "core/chance/Random.h"
#include "core/scheduling/GroupLock.h"
#include "data/settings/ABTests.h"
#include "debug/commands/CommandTables.h"
#include "debug/commands/EventCommands.h"
#include "engine/services/Guid.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/collection/records/ExpertEventLeaderboard.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/LeagueStandings.h"
#include "player/User.h"

namespace ConsoleCommands {
namespace {

using CollectionKind = Model::CollectionEvent::Types;
using LeaguesHelper::LeagueDisplayData;

// Builds the data string that is sent along with an entity. Only the name is set; the other fields
// keep their defaults.
std::string Named(std::string const& name) { return LeaderboardHelper::EntityData{.Name = name}.AsJson(); }

// Players called TestUser-110-1, the next one with so many points more.
void SendDummies(int numUsers, int firstScore, int scoreDiffBetweenUsers, std::string const& pointType,
                 GroupLock* lock = nullptr) {
    // With 3 users, a first score of 100 and a difference of 10 this sends TestUser-100-0,
    // TestUser-110-1 and TestUser-120-2. A count of 0 or less sends nothing.
    for (int i = 0; i < numUsers; ++i) {
        // The product is computed in 64 bits, since a large count times a large difference could
        // overflow an int.
        std::int64_t const points = firstScore + std::int64_t{i} * scoreDiffBetweenUsers;
        // The index keeps the names apart when the difference is 0 and all have the same points.
        auto const name = "TestUser-" + NumberText(points) + "-" + NumberText(i);
        // One key is drawn per send, before the send goes out. Without a lock the callback stays
        // empty, which is why it is called through SafeInvoke.
        Callback const sent = lock ? lock->GetNewKey() : Callback();
        // A new Guid makes each dummy a new entity, so running the command again adds players
        // instead of updating the earlier ones. The result flag is ignored: the key is returned
        // after a failed send too, so one failure does not hold up the lock.
        LeaguesService::SendEntity({Guid::New(), Named(name), points}, pointType, [sent](bool) { SafeInvoke(sent); });
    }
}

// Fills each board that was fetched with made-up players, and puts the player anywhere among them.
void LeaderboardsFake() {
    auto* const boards = LeaderboardHelper::LeaderboardScores();
    // No boards to fill: the command then does nothing.
    if (!boards) return;
    int const places = LeaderboardHelper::MaxEntries();
    // The place is cast to float before the division, as dividing two ints would give 0 for every
    // place below the number of places.
    auto const scoreAt = [&](int place) {
        return static_cast<std::int64_t>(std::lerp(100.f, 10000.f, static_cast<float>(place) / places));
    };
    for (auto& [reference, board] : *boards) {
        // A place counted from 0, while ranks count from 1: place 4 becomes rank 5.
        int const own = Torvick::Rand().Next(places);
        board.SelfEntity = LeaderboardHelper::SelfEntity(scoreAt(own), own + 1);
        // The old entries go first, so a second run replaces the made-up players instead of adding
        // to them.
        board.TopEntities.clear();
        // At the player's own place the loop inserts the same entity that was stored as
        // SelfEntity, so the row in the list and the player's own entry agree in score and rank.
        for (int i = 0; i < places; ++i)
            board.TopEntities.push_back(i == own ? *board.SelfEntity
                                                 : LeaderboardService::Entity{.EntityId = "doesnt matter",
                                                                              .Data = Named("Player"),
                                                                              .Score = scoreAt(i),
                                                                              .Rank = i + 1});
    }
}

// What is known of the standings; newer ones are on their way.
Json Standings(bool withEntries) {
    // Asks for fresh standings, whose callback updates the cache, and does not wait for them. The
    // answer below is built from the cache as it is now, so a first call may come back empty and a
    // later one show the fetched data.
    LeaguesHelper::GetLeagueDisplayData(LeaguesHelper::UpdateCachedLeagueDataAndFireUpdateEvent, {}, false);
    auto const* known = LeaguesHelper::CachedLeagueData();
    // Covers both an empty cache and cached data without a league; the lines below dereference the
    // league.
    if (!known || !known->League) return {};
    auto report = Json::Object()
                      .Set("league", known->League->Reference)
                      .Set("tier", known->LeagueTier->Reference)
                      .Set("season_end", ToJson(known->SeasonEndTime));
    // LeaguesPrintInfo stops here; LeaguesPrintLeaderboard goes on to the list of players.
    if (!withEntries) return report;
    auto entries = Json::Array();
    for (auto const& entry : known->Entries)
        entries.Add(Json::Object().Set("rank", entry.Rank).Set("name", entry.UserName).Set("score", entry.Score));
    return report.Set("entries", entries);
}

void LeaguesSendScoresForOthers(int startIndex, int endIndex, int score, int scoreDiffBetweenUsers) {
    // The work is done in the callback, once the standings are there. It captures by value because
    // it may run after this function has returned.
    LeaguesHelper::GetLeagueDisplayData(
        [=](LeagueDisplayData const& standings) {
            // Both indices count from 0 and the end is included, so it must be below the number of
            // entries. A range that is partly outside is refused as a whole, and no score is sent.
            if (startIndex < 0 || endIndex >= std::ssize(standings.Entries) || endIndex < startIndex) return;
            for (int i = startIndex; i <= endIndex; ++i) {
                // Uses the entity's real id, so the score goes to a player already on the board.
                // For 2 to 4 with score 500 and difference 10, the players at 2, 3 and 4 get 500,
                // 510 and 520.
                auto const& other = standings.Entries[i];
                LeaguesService::SendEntity({other.EntityId, Named(other.UserName),
                                            score + std::int64_t{i - startIndex} * scoreDiffBetweenUsers},
                                           "");
            }
        },
        {}, false);
}

// One up for the first third of the places, one down for the last. The lobby shows it as the season's result.
void QueueRollover(LeagueDisplayData const& standings, int previousRank) {
    // The current tier is taken as the result, and the tier before is worked out backwards from
    // the rank. At tier 3, rank 10 means the player came up from 2, rank 80 down from 4, and rank
    // 50 stayed.
    int const now = standings.LeagueTier->Index;
    int const before = previousRank >= 67 ? now + 1 : previousRank <= 32 ? now - 1 : now;
    // There may be no such tier, for instance below the lowest one. The current tier then stands
    // in as the previous one and the difference is 0, so the result reads as no change.
    auto const* const tierBefore = standings.League->GetTierByIndex(before);
    LeagueSeasonRolloverData result;
    result.PrevTierReference = (tierBefore ? tierBefore : standings.LeagueTier.get())->Reference;
    result.NewTierReference = standings.LeagueTier->Reference;
    result.PrevEndingRank = previousRank;
    result.PrevEndingScore = 100;
    // The limits of 32 and 67 above divide a group of 100, so they must change together with this
    // number.
    result.PrevTierNumUsersInBucket = 100;
    // Positive after a rise, negative after a fall: from tier 2 to 3 gives 1, from 4 to 3 gives
    // -1.
    result.TierIndexDelta = tierBefore ? now - before : 0;
    // Only the result record is saved; the player's actual tier is not changed here.
    result.Write();
}

// True for every state of the test other than inactive.
bool RankingsAreOn() { return !ABTests::IsInactive(ABTests::EXPERT_EVENT_LEADERBOARD); }

void ExpertEventResetPlayerLeaderboardRecords() {
    ExpertEventLeaderboardService::DebugResetRecords();
    DebugReloadScene();
}

// False both for an unknown reference and for a collection event of another type, so a true result
// also tells the caller that the event exists.
bool IsExpertEvent(std::string const& reference) {
    auto const event = EventService::GetCollectionEvent(reference);
    return event && event->Type() == CollectionKind::Expert;
}

// The reference must name an existing event, since the lookup is dereferenced unchecked; the
// callers make sure of it with IsExpertEvent.
void StartExpertEvent(std::string const& reference, DateTime start, TimeSpan duration) {
    PrepareEventToForceStart(*EventService::GetEvent(reference));
    MoveEvent(reference, start, start + duration);
}

void ExpertEventStartToMatchDebugLeaderboard(std::string const& expertEvent, std::string const& debugLeaderboard,
                                             std::string const& secondExpertEvent) {
    auto const board = ExpertEventLeaderboardStore::Get(debugLeaderboard);
    // The conditions are tested before any event is stopped, so a wrong name leaves the running
    // events alone. Only boards marked as debug are accepted.
    if (!RankingsAreOn() || !IsExpertEvent(expertEvent) || !board || !board->IsDebug) return;
    bool const hasSecond = !secondExpertEvent.empty();
    // The second event must differ from the first, because moving the same event twice would leave
    // it only the later season.
    if (hasSecond && (secondExpertEvent == expertEvent || !IsExpertEvent(secondExpertEvent))) return;

    // Clears the field, so that no other expert event is running when the chosen one begins.
    for (auto const& event : EventService::GetAllActiveCampaignCollectionEventsOfType(CollectionKind::Expert))
        EventStop(event->Reference());
    TimeSpan const season = board->SeasonDuration();
    // The season is the divisor below and also the event's length, so zero or less cannot be used.
    if (season <= TimeSpan::zero()) throw InvalidOperation("The seasons of " + debugLeaderboard + " have no length");
    DateTime const now = QzoSystemTime::Now();
    DateTime start = board->InitTime;
    // Moves on to the first season that starts after now. With seasons of 24 hours, a first start
    // at hour 0 and now at hour 50, two whole seasons have passed, so the start becomes hour 72. A
    // season starting at this very moment is skipped too, and a first start in the future is kept.
    if (start <= now) start += ((now - start) / season + 1) * season;
    StartExpertEvent(expertEvent, start, season);
    // The second event begins exactly when the first ends, so the two fill consecutive seasons
    // without overlap.
    if (hasSecond) StartExpertEvent(secondExpertEvent, start + season, season);
    ExpertEventLeaderboardService::DebugResetRecords();
    // Points the service at the chosen debug board, after the old records have been reset and
    // before the scene is reloaded.
    ExpertEventLeaderboardService::DebugSetLeaderboardReferenceOverride(board->Reference);
    DebugReloadScene();
}

void ExpertEventSendDummyEntriesToLeaderboard(int numUsers, int firstUserScore, int scoreDiffBetweenUsers) {
    auto const running = EventService::GetAllActiveCampaignCollectionEventsOfType(CollectionKind::Expert);
    // Takes no reference, so exactly one expert event must be running for the target to be clear;
    // with none or several it does nothing.
    if (!RankingsAreOn() || running.size() != 1) return;
    auto const event = running.front()->Reference();
    auto const board = ExpertEventLeaderboardService::GetLeaderboardForRunningExpertEvent(event);
    if (!board) return;
    // The board is to be fetched again once the sends have returned their keys. The reference is
    // captured by value, as this may happen after the function has ended.
    GroupLock lock([event] { ExpertEventLeaderboardService::UpdateLeaderboard(event); });
    SendDummies(numUsers, firstUserScore, scoreDiffBetweenUsers, board->BackendPointType, &lock);
}

Json ExpertEventPrintLeaderboardInfo(std::string const& expertEventReference) {
    auto const* const ranking = ExpertEventLeaderboardService::GetMostRecentLeaderboardData(expertEventReference);
    // The ranking is looked up first but not dereferenced until this check has passed. Each failed
    // condition gives the same empty Json.
    if (!RankingsAreOn() || !IsExpertEvent(expertEventReference) || !ranking) return {};
    return Json::Object()
        .Set("leaderboard", ranking->LeaderboardReference)
        .Set("segment", ranking->Segment)
        .Set("rank", ranking->SelfRank)
        .Set("players", ranking->Entries.size())
        .Set("tier",
             ToJson(PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(CollectionKind::Expert)));
}

}

ConsoleTable LeagueCommands() {
    static ConsoleCommand const commands[]{
        {"LeaderboardsFake", "", "Create full fake leaderboards", LeaderboardsFake},
        {"LeaderboardProgress", "leaderboard value", "Send Progress Towards a Leaderboard",
         [](std::string const& leaderboard, int value) {
             auto const board = Existing<LeaderboardStore>(leaderboard);
             // Only the value matters for sending. The rank is passed as 0, which is no real
             // place, since ranks start at 1.
             LeaderboardService::SendProgress({board->GetSendableLeaderboard(LeaderboardHelper::SHARD)},
                                              LeaderboardHelper::SelfEntity(value, 0), false);
         }},

        {"LeaguesCheckEligible", "", "Print whether or not the current user is eligible for Leagues",
         [] { return LeaguesHelper::EligibleForLeagues(Quizora::User->Level) ? "eligible" : "not eligible"; }},
        {"LeaguesSendScore", "scoreDelta", "Post a score delta for the current user",
         [](int scoreDelta) { LeaguesHelper::SendScore(scoreDelta, {}); }},
        {"LeaguesRankSeenReport", "score rank",
         "Report that the user has seen their rank and score as the parameters to this command",
         [](int score, int rank) { LeaguesHelper::ReportScoreAndRankSeen(score, rank); }},
        {"LeaguesCheckSeasonRollover", "",
         "Check if the season has rolled over, and if so, print some information about the user's tier changes and "
         "final rank/score.",
         [] { LeaguesHelper::CheckSeasonRollover({}, {}, {}); }},
        {"LeaguesPrintInfo", "",
         "Fetch and print some information about the currently active league (from the backend).",
         [] { return Standings(false); }},
        {"LeaguesPrintLeaderboard", "",
         "Fetch and print entries from the current tier and bucket of the league using the same data that is used to "
         "display them.",
         [] { return Standings(true); }},
        {"LeaguesSendDummyEntries", "numUsers score scoreDiffBetweenUsers",
         "Post scores for a number of dummy users to the active league.",
         [](int numUsers, int score, int scoreDiffBetweenUsers) {
             // No lock is passed, so nothing is refreshed when the sends are done.
             SendDummies(numUsers, score, scoreDiffBetweenUsers, "");
         }},
        {"LeaguesSendScoresForOthers", "startIndex endIndex score scoreDiffBetweenUsers",
         "Post scores for users in the current leaderboard. Specify the start and end indices to send scores for the "
         "users currently in those positions.",
         LeaguesSendScoresForOthers},
        {"LeaguesFakeRollover", "previousRank", "Queue Fake Rollover Data",
         [](int previousRank) {
             // The rollover is built when the standings arrive, as it needs the current tier. The
             // rank is captured by value so that it is still there by then.
             LeaguesHelper::GetLeagueDisplayData(
                 [=](LeagueDisplayData const& standings) { QueueRollover(standings, previousRank); }, {}, false);
         }},
        {"LeaguesRestorePreviousHigherTier", "",
         "Restore the player to their previous tier. This command will fail if the player's previous tier was not "
         "higher.",
         [] { LeaguesHelper::RestorePreviousHigherTier({}, {}); }},

        {"ExpertEventStartToMatchDebugLeaderboard",
         "expertEventReference debugLeaderboardReference secondExpertEventReference=",
         "Stops all running expert events and clears leaderboard records. Then, schedules the chosen expert event to "
         "match the next run of the chosen debug leaderboard. Reloads the scene. Note that the chosen expert event "
         "will start when the debug leaderboard next runs, _not_ immediately. Do not change servertime while testing "
         "expert event leaderboards. Optionally specify a second expert event to run for the next debug leaderboard "
         "season.",
         ExpertEventStartToMatchDebugLeaderboard},
        {"ExpertEventSendDummyEntriesToLeaderboard", "numUsers firstUserScore scoreDiffBetweenUsers",
         "Requires an expert event with a leaderboard to be running. Sends a number of dummy user scores to the "
         "leaderboard.",
         ExpertEventSendDummyEntriesToLeaderboard},
        {"ExpertEventResetPlayerLeaderboardRecords", "",
         "Resets all expert event leaderboard records and reloads the scene.",
         ExpertEventResetPlayerLeaderboardRecords},
        {"ExpertEventPrintLeaderboardInfo", "expertEventReference",
         "Prints some information about a currently running expert event's leaderboard. Includes segmentation info.",
         ExpertEventPrintLeaderboardInfo},
    };
    return commands;
}

}
