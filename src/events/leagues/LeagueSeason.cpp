/*
 * Finds out that a league season has ended, keeps its result and settles it. CheckSeasonRollover
 * compares the server's previous season with the stored season end and lets StoreResult write a
 * LeagueSeasonRolloverData; GrantRewards later pays from it and puts an empty record in its place.
 * RestorePreviousHigherTier asks the server for the old tier back and refreshes the standings. The
 * steps of a check run one after another through an ActionQueue, and a failure goes to onFail
 * instead of resume, so the steps behind it don't run.
 */
#include "events/leagues/LeagueSeason.h"

#include "app/Quizora.h"
#include "core/flow/ActionQueue.h"
#include "core/flow/keys/LeagueKeys.h"
#include "data/local/Transaction.h"
#include "events/leagues/LeagueStandings.h"
#include "events/leagues/LeaguesSaverHelper.h"
#include "player/User.h"
#include "services/analytics/reports/LiveEventReports.h"

namespace {

// Tiers are looked up anew at each call, so a stored reference is only as good as the league
// active now. Without an active league the answer is null, and IsValid fails for the record.
LeaguesHelper::Tier TierOfActiveLeague(std::string const& reference) {
    auto const league = LeaguesHelper::GetActiveLeague();
    return league ? LeaguesHelper::TierOf(league, league->GetTierByReference(reference)) : nullptr;
}

}

LeagueSeasonRolloverData::LeagueSeasonRolloverData(std::optional<LeaguesHelper::LeagueDisplayData> finalStandings)
    : PlayerRecord(SEASON_ROLLOVER_DATA)
    , PrevLeagueDisplayData(std::move(finalStandings)) {
    // The member is read, since the parameter has been moved from. The zones are copied into
    // fields of their own because the standings themselves are never stored; without entries both
    // flags stay false and the zones count as unknown.
    if (!PrevLeagueDisplayData || PrevLeagueDisplayData->Entries.empty()) return;
    percentPromoteAndDemoteValid = numPromoteAndDemoteValid = true;
    percentPromote = PrevLeagueDisplayData->PercentPromote;
    percentDemote = PrevLeagueDisplayData->PercentDemote;
    numPromote = PrevLeagueDisplayData->NumPromote();
    numDemote = PrevLeagueDisplayData->NumDemote();
}

LeaguesHelper::Tier LeagueSeasonRolloverData::PrevTier() const { return TierOfActiveLeague(PrevTierReference); }
LeaguesHelper::Tier LeagueSeasonRolloverData::NewTier() const { return TierOfActiveLeague(NewTierReference); }

std::optional<int> LeagueSeasonRolloverData::NumPromote() const {
    return numPromoteAndDemoteValid ? std::optional(numPromote) : std::nullopt;
}
std::optional<int> LeagueSeasonRolloverData::NumDemote() const {
    return numPromoteAndDemoteValid ? std::optional(numDemote) : std::nullopt;
}

std::optional<float> LeagueSeasonRolloverData::PercentPromote() const { return PercentOf(percentPromote, numPromote); }
std::optional<float> LeagueSeasonRolloverData::PercentDemote() const { return PercentOf(percentDemote, numDemote); }

// A stored percentage comes first. A record that has just the counts derives it: 5 of 50 players
// give 10. A group of 0 gives none, which also avoids a division by zero.
std::optional<float> LeagueSeasonRolloverData::PercentOf(float known, int count) const {
    if (percentPromoteAndDemoteValid) return known;
    if (!numPromoteAndDemoteValid || PrevTierNumUsersInBucket <= 0) return std::nullopt;
    return static_cast<float>(count) / static_cast<float>(PrevTierNumUsersInBucket) * 100;
}

std::string LeagueSeasonRolloverData::PrevSeasonLoggingReference() const {
    return LeaguesHelper::SeasonLoggingReference(PrevSeasonEndTime);
}

std::vector<Model::ItemAmountWithData> LeagueSeasonRolloverData::GetRewards() const {
    // An override wins even when it is an empty list, which then means no prize at all.
    if (overrideRewards) return *overrideRewards;
    auto const tier = PrevTier();
    if (!tier) return {};
    return tier->GetRewards(PrevEndingRank, PrevEndingScore, PrevTierNumUsersInBucket, false);
}

namespace LeaguesHelper {
namespace {

using LeaguesService::LeagueEntitiesResponse;
using LeaguesService::LeagueResponse;

struct Answers {
    LeagueResponse Previous;
    LeagueResponse Current;
    LeagueEntitiesResponse PreviousTable;
};

// The old standings are built first, as that may report the old season's score and rank as seen;
// the report in the transaction below then replaces them with the current ones. If they can't be
// built, the result is stored without zones. A move from tier index 3 to 4 gives a TierIndexDelta
// of 1, a promotion.
SeasonResult StoreResult(Answers const& answers) {
    auto result = std::make_shared<LeagueSeasonRolloverData>(
        BuildLeagueDisplayData(answers.Previous, answers.PreviousTable, false));
    result->PrevTierReference = answers.Previous.Tier.Name;
    result->NewTierReference = answers.Current.Tier.Name;
    result->PrevEndingRank = answers.Previous.LatestRank;
    result->PrevEndingScore = answers.Previous.LatestScore;
    result->PrevTierNumUsersInBucket = answers.PreviousTable.TotalEntityNumber;
    result->TierIndexDelta = answers.Current.Tier.Index - answers.Previous.Tier.Index;
    result->PrevSeasonEndTime = answers.Previous.League.CurEndTime;
    result->PrevTierBucketIndex = answers.Previous.BucketIndex;
    result->NewTierBucketIndex = answers.Current.BucketIndex;
    QuizoraLogger::LeagueTierPlacement(answers.Current.BucketIndex,
                                       SeasonLoggingReference(answers.Current.League.CurEndTime),
                                       answers.Current.Tier.Index + 1);

    // The new season end must not be stored without the result: the next check would then find the
    // previous season's end below it and not report that season.
    Com::Tarv::Sqlite::Transaction transaction;
    ReportScoreAndRankSeen(answers.Current.LatestScore, answers.Current.LatestRank);
    SetCurSeasonEndTime(answers.Current.League.CurEndTime);
    result->Write();
    transaction.Commit();
    return result;
}

}

SeasonResult SeasonRolloverData() {
    return PlayerData::Read<LeagueSeasonRolloverData>(LeagueSeasonRolloverData::SEASON_ROLLOVER_DATA);
}

SeasonResult PendingSeasonResult() {
    auto result = SeasonRolloverData();
    return result && result->IsValid() ? result : nullptr;
}

// With a stored end of 1000, a previous season that ended at 1000 has rolled over. StoreResult
// then stores the current end, say 2000, and the next check finds 1000 below 2000 and reports
// nothing. On the first look the stored end is 0, so the current one is just remembered.
void CheckSeasonRollover(std::function<void(SeasonResult)> onDidRollOver, Callback onDidNotRollOver, Callback onFail) {
    auto const answers = std::make_shared<Answers>();
    ActionQueue queue;
    queue.Enqueue([=](Callback resume) { RegisterUserIfApplicable(resume, onFail); });
    for (bool const previous : {true, false})
        queue.Enqueue([=](Callback resume) {
            auto const keep = [=](LeagueResponse const& answer) {
                (previous ? answers->Previous : answers->Current) = answer;
                resume();
            };
            FetchActiveLeagueData(keep, onFail, previous);
        });
    queue.Enqueue([=](Callback resume) {
        auto const keep = [=](LeagueEntitiesResponse const& answer) {
            answers->PreviousTable = answer;
            resume();
        };
        // Previous is read when this step runs, by which time the first fetch has filled it.
        FetchActiveLeagueEntities(answers->Previous, keep, onFail, true);
    });
    queue.EnqueueImmediateConsuming([=] {
        auto const league = GetActiveLeague();
        auto const* tier = league ? league->GetTierByReference(answers->Current.Tier.Name) : nullptr;
        if (!tier) return void(SafeInvoke(onFail));
        if (MostRecentTier()->Reference != tier->Reference) SetMostRecentTier(*tier);
        // An end beyond that of the running season was stored while the clock was wrong.
        auto const known = CurSeasonEndTime();
        // The comparison below still uses the old value of known. A later end isn't stored here
        // but in StoreResult, so a failure before that leaves the rollover to be found again.
        if (auto const end = answers->Current.League.CurEndTime; known == 0 || end < known) SetCurSeasonEndTime(end);
        if (known == 0 || answers->Previous.League.CurEndTime < known) return void(SafeInvoke(onDidNotRollOver));
        // What its place pays can't be told yet.
        if (!league->GetTierByReference(answers->Previous.Tier.Name)) return void(SafeInvoke(onFail));
        auto const result = StoreResult(*answers);
        SafeInvoke(onDidRollOver, result);
    });
    queue.Start();
}

void GrantRewards(LeagueSeasonRolloverData& rolloverData) {
    auto const stored = SeasonRolloverData();
    // After a payment the stored record is an empty one with an end time of 0, so a second call
    // for the same season stops here.
    if (!stored || stored->PrevSeasonEndTime != rolloverData.PrevSeasonEndTime) return;
    Com::Tarv::Sqlite::Transaction transaction;
    if (auto const rewards = rolloverData.GetRewards(); !rewards.empty()) {
        auto const tier = rolloverData.PrevTier();
        TransactionData data(
            "league_reward_receive", rolloverData.PrevSeasonLoggingReference(),
            EventData().SetTier(tier ? tier->Index + 1 : 0).SetRank(Clamped<int>(rolloverData.PrevEndingRank)));
        rolloverData.RecordGrantedRewards(Quizora::User->Grant(Model::ItemsToGrant(rewards), data));
    }
    LeagueSeasonRolloverData().Write();
    transaction.Commit();
}

void RestorePreviousHigherTier(Callback onSuccess, Callback onFailure, Callback onConfirmed) {
    auto const league = GetActiveLeague();
    if (!league) return void(SafeInvoke(onFailure));
    auto const show = [=](LeagueDisplayData const& standings) {
        UpdateCachedLeagueDataAndFireUpdateEvent(standings);
        SafeInvoke(onSuccess);
    };
    auto const forget = [=] {
        InvalidateCachedLeagueData();
        SafeInvoke(onSuccess);
    };
    auto const refresh = [=](LeagueResponse const&) {
        SafeInvoke(onConfirmed);
        GetLeagueDisplayDataAndRetryOnFail(show, forget, MAX_FETCH_RETRY_ATTEMPTS_AFTER_RESTORING_TIER, true);
    };
    // The answer may be lost although the tier is restored. Then the standing tells.
    auto const look = [=] {
        // The expected tier is read before the request goes out. If the player stands in it, the
        // lost answer counts as a success; otherwise the purchase is forgotten. When this fetch
        // fails too, onFailure is called but the purchase is not forgotten here, as the outcome is
        // still open.
        auto const judge = [=, result = PendingSeasonResult()](LeagueResponse const& standing) {
            if (result && standing.Tier.Name == result->PrevTierReference) return refresh(standing);
            LeaguesSaverHelper::ForgetPurchase();
            SafeInvoke(onFailure);
        };
        FetchActiveLeagueData(judge, onFailure, false);
    };
    LeaguesService::RestorePreviousHigherTier(league->Reference, refresh, look);
}

void UpdateLeagues() {
    if (!EligibleForLeaguesNotConsideringLevel()) return;
    ActionQueue queue;
    // A result that still waits is not overwritten by the next one; the server keeps that.
    if (EligibleForLeagues(Quizora::User->Level) && !PendingSeasonResult())
        queue.Enqueue([](Callback resume) {
            auto const announce = [resume](SeasonResult const& result) {
                EventManager::Trigger(EventKeys::LeagueSeasonRollover, result);
                resume();
            };
            // On a failure neither announce nor resume is called, so the queue doesn't reach the
            // standings below.
            CheckSeasonRollover(announce, resume, {});
        });
    queue.EnqueueImmediateConsuming([] { GetLeagueDisplayData(UpdateCachedLeagueDataAndFireUpdateEvent, {}, false); });
    queue.Start();
}

}
