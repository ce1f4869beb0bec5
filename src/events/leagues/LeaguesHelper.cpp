/*
 * Answers which league is active and who may take part, enrols the player, and keeps his latest
 * standings. Nearly all of it rests on GetActiveLeague: tier lookups, the level check and the
 * requests do nothing useful without a league. Enrolment, tier, season end and the rank and score
 * last seen are stored in UserDataStore, while the standings stay in the player's state in memory.
 * Whoever replaces or drops them through the public functions also triggers LeaguesUpdated.
 */
#include "events/leagues/LeaguesHelper.h"

#include "core/flow/keys/LeagueKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/SessionData.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/ScorePosts.h"
#include "lobby/features/FeatureManager.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "services/authentication/SamePlayer.h"

namespace LeaguesHelper {
namespace {

struct Override {
    std::string DebugLeague;
};

struct Cached {
    std::optional<LeagueDisplayData> Standings;
};

void SendEntity(std::int64_t scoreDelta, std::function<void(bool)> onComplete) {
    LeaguesService::SendEntity(SelfEntity(scoreDelta), "", ForSamePlayer(std::move(onComplete)));
}

// Enrolment is a post of 0 points. The flag is stored only once that post succeeded, so after a
// failure the next RegisterUserIfApplicable tries again.
void RegisterUser(Callback const& onSuccess, Callback const& onFail) {
    SendEntity(0, [=](bool success) {
        if (!success) return void(SafeInvoke(onFail));
        UserDataStore::Set(USER_REGISTERED, true);
        SafeInvoke(onSuccess);
        // Table and tier are asked for after enrolment, and here only for the report. onSuccess
        // has already run by then, and a failed fetch has no callback. Tier indexes start at 0, so
        // the lowest tier is reported as 1.
        auto const report = [](LeaguesService::LeagueResponse const& standing) {
            QuizoraLogger::LeagueTierPlacement(standing.BucketIndex, SeasonLoggingReference(standing.League.CurEndTime),
                                               standing.Tier.Index + 1);
        };
        FetchActiveLeagueData(report, {}, false);
    });
}

// Who comes shortly before a season ends waits for the next one, and sees how long that is.
void RegisterUserUnlessSeasonEnds(Callback const& onSuccess, Callback const& onFail) {
    auto const decide = [=](LeaguesService::LeagueResponse const& standing) {
        Tier const tier = MostRecentTier();
        DateTime const end = TimeTools::DateTimeUtcFromSecondsSinceEpoch(standing.League.CurEndTime);
        // Stored before the choice below, so that CachedLeagueData can give the season's end even
        // to a player who isn't enrolled. His own tier fills all three places, since no neighbours
        // are looked up here.
        StateOfPlayer<Cached>().Standings = LeagueDisplayData{.LeagueTier = tier,
                                                              .NextTier = tier,
                                                              .PrevTier = tier,
                                                              .SeasonEndTime = end,
                                                              .BucketIndex = standing.BucketIndex};
        // With a cutoff of 60, a player with 60 minutes left is still enrolled, and one with 59 is
        // not. The latter ends in onFail too, so onFail doesn't always mean that a request failed.
        if (TotalMinutes(TimeTools::TimeUntil(end)) >=
            SettingsStore::GetInt(Model::Settings::LEAGUE_ENROLL_CUTOFF_MINS))
            return RegisterUser(onSuccess, onFail);
        EventManager::Trigger(EventKeys::LeaguesUpdated);
        SafeInvoke(onFail);
    };
    FetchActiveLeagueData(decide, onFail, false);
}

}

// A debug choice goes before everything else. Otherwise a league that isn't marked as debug is
// taken, and the result is null when there is none.
LeagueStore::Row GetActiveLeague() {
    auto const& chosen = RunState<Override>().DebugLeague;
    if (!chosen.empty()) return LeagueStore::Get(chosen);
    return LeagueStore::Find([](Model::League const& league) { return !league.IsDebug; });
}

// An empty reference takes the override back.
void DebugOverrideActiveLeague(std::string const& reference) { RunState<Override>().DebugLeague = reference; }

// Null for a null tier, so that callers test one value and needn't ask about league and tier
// separately.
Tier TierOf(LeagueStore::Row const& league, Model::LeagueTier const* tier) {
    return tier ? Tier(league, tier) : nullptr;
}

Tier MostRecentTier() {
    return GetLeagueTierOrDefaultFromReference(UserDataStore::GetString(MOST_RECENT_TIER_REF, ""));
}

void SetMostRecentTier(Model::LeagueTier const& tier) { UserDataStore::Set(MOST_RECENT_TIER_REF, tier.Reference); }

Tier GetDefaultLeagueTier() {
    auto const league = GetActiveLeague();
    return league ? TierOf(league, league->GetTierByIndex(DEFAULT_LEAGUE_TIER_IDX)) : nullptr;
}

// A reference that the active league doesn't know, say one stored under another league, leads to
// the default tier. The result is null only when there is no league, or when it has no tier with
// the default index either.
Tier GetLeagueTierOrDefaultFromReference(std::string_view reference) {
    auto const league = GetActiveLeague();
    auto const tier = league ? TierOf(league, league->GetTierByReference(reference)) : nullptr;
    return tier ? tier : GetDefaultLeagueTier();
}

bool IsAtMaxTier() {
    auto const league = GetActiveLeague();
    auto const tier = MostRecentTier();
    // Compares by Index, so the order of Tiers doesn't matter. The tests in front must stay there:
    // std::ranges::max needs a list that isn't empty, and a tier that was found shows that it
    // isn't.
    return league && tier && tier->Index == std::ranges::max(league->Tiers, {}, &Model::LeagueTier::Index).Index;
}

bool EligibleForLeagues(int userLevel) {
    if (!AuthTokenInfo::IsAuthenticated()) return false;
    auto const feature = FeatureStore::Get(FeatureManager::LEAGUES);
    return feature && feature->Enabled && HighEnoughLevelForActiveLeague(userLevel);
}

// The highest int passes any MinLevel, so what remains is sign-in, the feature and whether there
// is a league.
bool EligibleForLeaguesNotConsideringLevel() { return EligibleForLeagues(std::numeric_limits<int>::max()); }

bool HighEnoughLevelForActiveLeague(int userLevel) {
    auto const league = GetActiveLeague();
    return league && userLevel >= league->MinLevel;
}

// 0 also stands for no league at all, so it doesn't tell that leagues are open to everybody.
int ActiveLeagueUnlockLevel() {
    auto const league = GetActiveLeague();
    return league ? league->MinLevel : 0;
}

// A true answer uses up the turn: it stores the time and marks the session. So ask only when the
// page will really open. Each refusal returns before that and costs nothing.
bool ShouldShowLeaguesOnLobbyEnter(int userLevel) {
    if (SessionData::LeaguesModalShownAutomatically || !EligibleForLeagues(userLevel)) return false;
    if (!FeatureManager::Introduced(FeatureManager::LEAGUES) || PendingSeasonResult()) return false;

    // More often than every other day it would be nagging, and the goals would never have their turn.
    Model::BackwardsCompatibleDateTimeUserData const lastTime(OPENED_BY_ITSELF);
    TimeSpan const since = QzoSystemTime::Now() - lastTime.Get();
    // Opened on Monday at 10:00, it stays shut until Wednesday at 10:00. A negative span means
    // that the clock was set back; it doesn't block, or a stored time in the future would keep the
    // page shut until 48 hours after it.
    if (since >= TimeSpan{} && since < 48h) return false;
    lastTime.Set(QzoSystemTime::Now());
    // The single = is meant: it marks the session and returns true.
    return SessionData::LeaguesModalShownAutomatically = true;
}

bool UserRegistered() { return UserDataStore::GetBool(USER_REGISTERED, false); }

// For an enrolled player onSuccess runs before this returns, otherwise the callbacks wait for an
// answer. Callers must cope with both.
void RegisterUserIfApplicable(Callback onSuccess, Callback onFail) {
    if (UserRegistered())
        SafeInvoke(onSuccess);
    else if (ABTests::IsActive(ABTests::FTUE_LEAGUES))
        RegisterUserUnlessSeasonEnds(onSuccess, onFail);
    else
        RegisterUser(onSuccess, onFail);
}

// One try, whose outcome goes to onComplete. It carries no post id, so calling it again adds the
// points again.
void SendScore(std::int64_t scoreDelta, std::function<void(bool)> onComplete) {
    SendEntity(scoreDelta, std::move(onComplete));
}

void SendScoreAndRetryOnFail(std::int64_t scoreDelta) { ScorePosts::Add({.Points = scoreDelta}); }

LeaguesService::Entity SelfEntity(std::int64_t scoreDelta) {
    return {.EntityId = AuthUserData::UserId(),
            .EntityData = LeaderboardHelper::EntityData::SelfData().AsJson(),
            .Points = scoreDelta};
}

void FetchActiveLeagueData(LeaguesService::OnLeague onSuccess, Callback onFail, bool previousSeason) {
    auto const league = GetActiveLeague();
    // Without a league no request is made, and onFail runs before this returns.
    if (!league) return void(SafeInvoke(onFail));
    LeaguesService::GetLeague(league->Reference, AuthUserData::UserId(), ForSamePlayer(std::move(onSuccess)),
                              ForSamePlayer(std::move(onFail)), previousSeason);
}

void FetchActiveLeagueEntities(LeaguesService::LeagueResponse const& leagueResponse,
                               LeaguesService::OnEntities onSuccess, Callback onFail, bool previousSeason) {
    // Asking for a full table in both directions covers every place he can have: in a table of 50,
    // the first has 49 below him and the last has 49 above.
    auto const wholeTable = leagueResponse.Tier.BucketCapacity;
    LeaguesService::GetEntities({.Above = wholeTable,
                                 .Below = wholeTable,
                                 .EntityId = AuthUserData::UserId(),
                                 .LeagueId = leagueResponse.League.Id,
                                 .PreviousSeason = previousSeason,
                                 .WithEntityData = true},
                                ForSamePlayer(std::move(onSuccess)), ForSamePlayer(std::move(onFail)));
}

std::int64_t CurSeasonEndTime() { return UserDataStore::GetLong(CUR_SEASON_END_TIME, 0); }
void SetCurSeasonEndTime(std::int64_t time) { UserDataStore::Set(CUR_SEASON_END_TIME, time); }

std::string SeasonLoggingReference(std::int64_t secondsSinceEpoch) {
    return "league_season_ending_" +
           TimeTools::StringFromDate(TimeTools::DateTimeUtcFromSecondsSinceEpoch(secondsSinceEpoch));
}

std::int64_t LastSeenRank() { return UserDataStore::GetLong(LAST_SEEN_RANK, NO_RANK_SEEN); }
std::int64_t LastSeenScore() { return UserDataStore::GetLong(LAST_SEEN_SCORE, 0); }

// A rank below 1 is stored as NO_RANK_SEEN, which is also what LastSeenRank gives before anything
// was stored. So a player without a rank causes no write at first.
void ReportScoreAndRankSeen(std::int64_t score, std::int64_t rank) {
    std::int64_t const seenRank = rank > 0 ? rank : NO_RANK_SEEN;
    // Each refresh reports them; only news is worth an upload.
    if (LastSeenRank() != seenRank) UserDataStore::Set(LAST_SEEN_RANK, seenRank);
    if (LastSeenScore() != score) UserDataStore::Set(LAST_SEEN_SCORE, score);
}

// Points into the player's state, so it must not be kept: the next update overwrites what it
// points to, and InvalidateCachedLeagueData destroys it.
LeagueDisplayData const* CachedLeagueData() {
    auto const& standings = StateOfPlayer<Cached>().Standings;
    return standings ? &*standings : nullptr;
}

void UpdateCachedLeagueDataAndFireUpdateEvent(LeagueDisplayData newData) {
    // Copied first, because newData is moved away in the next step.
    RankChangeData const change = newData.RankChangeData;
    StateOfPlayer<Cached>().Standings = std::move(newData);
    // Comes before the seen values change, so a listener that runs within Trigger still reads the
    // former rank and score and can compare them with the new standings.
    EventManager::Trigger(EventKeys::LeaguesUpdated);
    ReportScoreAndRankSeen(change.NewScore, change.NewRank);
}

// The event tells listeners to ask again; CachedLeagueData then gives null until new standings are
// stored.
void InvalidateCachedLeagueData() {
    StateOfPlayer<Cached>().Standings.reset();
    EventManager::Trigger(EventKeys::LeaguesUpdated);
}

int MaxDividerEntries() { return SettingsStore::GetInt(Model::Settings::LEAGUES_MAX_DIVIDER_ENTRIES); }

}
