/*
 * Turns the league service's answers into the standings that the game shows, and those into the
 * rows of the scoreboard. GetLeagueDisplayData registers the player if need be, fetches his league
 * and then its table, and has BuildLeagueDisplayData join them with the game's own tiers. RowsOf
 * then puts dividers between the entries. Entries stay in the order of the table, and the dividers
 * rely on it: the entry at index 0 is place 1.
 */
#include "events/leagues/LeagueStandings.h"

#include "core/Failures.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/ActionQueue.h"
#include "core/time/TimeTools.h"
#include "engine/services/Log.h"
#include "events/leagues/EntityData.h"
#include "rewards/records/Item.h"
#include "services/authentication/AuthUserData.h"

#include <cmath>

namespace LeaguesHelper {
namespace {

using LeaderboardHelper::EntityData;
using LeaguesService::LeagueEntitiesResponse;
using LeaguesService::LeagueResponse;

// A product a hair above a whole number doesn't go up to the next one.
int Share(float percent, std::size_t players) {
    // 10 percent of 25 players is 2.5 and gives 3; 20 percent of 10 is 2 and stays 2. 0 percent
    // gives 0.
    return static_cast<int>(std::ceil(percent / 100.0f * static_cast<float>(players) - 0.0001f));
}

// A missing option and one that isn't a number come out alike, and BuildLeagueDisplayData then
// gives no standings.
std::optional<float> PercentOf(LeaguesService::LeagueTier const& tier, char const* option) {
    auto const text = tier.StrategyOptions.find(option);
    if (text == tier.StrategyOptions.end()) return std::nullopt;
    try {
        return ParseNumber<float>(text->second);
    } catch (Failure const&) {
        return std::nullopt;
    }
}

// The neighbour of a tier, when anybody moves there.
Tier Neighbour(LeagueStore::Row const& league, LeagueResponse const& response, int step, float percent) {
    // The step is made on the service's ladder, then the name found there is looked up in the
    // game's own league. At 0 percent nobody moves, so there is no neighbour.
    auto const* tier = percent > 0 ? response.League.GetTierByIndex(response.Tier.Index + step) : nullptr;
    return tier ? TierOf(league, league->GetTierByReference(tier->Name)) : nullptr;
}

// The tier must not be null. The player's own name comes from AuthUserData, not from the looks.
LeagueDisplayDataEntry EntryOf(EntityData const& looks, LeaguesService::Entity const& entity, bool isSelf,
                               Tier const& tier, std::int64_t players) {
    return {.UserName = isSelf ? AuthUserData::UserName() : looks.Name,
            .UserFbId = looks.FbId,
            .IsSelf = isSelf,
            .Score = entity.Points,
            .Rank = entity.Rank,
            .Hat = looks.AvatarHat,
            .Frame = looks.AvatarFrame,
            .Stamp = looks.ScoreboardStamp,
            .EntityId = entity.EntityId,
            .PossibleRewards = tier->GetRewards(entity.Rank, entity.Points, players, true),
            .Tier = tier};
}

std::optional<Model::ItemAmountWithData> GemsOf(LeagueDisplayDataEntry const& entry) {
    auto const gems =
        std::ranges::find(entry.PossibleRewards, ItemStore::HARD_CURRENCY, &Model::ItemAmountWithData::ItemReference);
    return gems == entry.PossibleRewards.end() ? std::nullopt : std::optional(*gems);
}

}

int LeagueDisplayData::NumPromote() const {
    return Entries.size() == 1 && PercentPromote > 0 ? 1 : Share(PercentPromote, Entries.size());
}
int LeagueDisplayData::NumDemote() const { return Share(PercentDemote, Entries.size()); }

// onSuccess must be given, as it is called unchecked; onFail may be empty. league and table are
// shared so that the answers outlive this call until the last step reads them.
void GetLeagueDisplayData(OnStandings onSuccess, Callback onFail, bool leagueSaverUtilized) {
    auto const league = std::make_shared<LeagueResponse>();
    auto const table = std::make_shared<LeagueEntitiesResponse>();
    ActionQueue queue;
    queue.Enqueue([=](Callback resume) { RegisterUserIfApplicable(resume, onFail); });
    queue.Enqueue([=](Callback resume) {
        auto const keep = [=](LeagueResponse const& answer) {
            *league = answer;
            resume();
        };
        FetchActiveLeagueData(keep, onFail, false);
    });
    queue.Enqueue([=](Callback resume) {
        auto const keep = [=](LeagueEntitiesResponse const& answer) {
            *table = answer;
            resume();
        };
        FetchActiveLeagueEntities(*league, keep, onFail, false);
    });
    queue.EnqueueImmediateConsuming([=] {
        auto const standings = BuildLeagueDisplayData(*league, *table, leagueSaverUtilized);
        if (!standings) return void(SafeInvoke(onFail));
        if (MostRecentTier() != standings->LeagueTier) SetMostRecentTier(*standings->LeagueTier);
        onSuccess(*standings);
    });
    queue.Start();
}

// numTries counts the attempts: 3 means up to three fetches, the next started as soon as one
// fails. At 0 it gives up without fetching.
void GetLeagueDisplayDataAndRetryOnFail(OnStandings onSuccess, Callback onFinalFail, int numTries,
                                        bool leagueSaverUtilized) {
    if (numTries < 1) return void(SafeInvoke(onFinalFail));
    Callback const again = [=] {
        GetLeagueDisplayDataAndRetryOnFail(onSuccess, onFinalFail, numTries - 1, leagueSaverUtilized);
    };
    GetLeagueDisplayData(onSuccess, again, leagueSaverUtilized);
}

void ReportScoreAndRankSeenAsMostRecentValues() {
    if (!EligibleForLeaguesNotConsideringLevel()) return;
    auto const report = [](LeagueDisplayData const& standings) {
        ReportScoreAndRankSeen(standings.RankChangeData.NewScore, standings.RankChangeData.NewRank);
    };
    GetLeagueDisplayData(report, {}, false);
}

std::optional<LeagueDisplayData> BuildLeagueDisplayData(LeagueResponse const& leagueResponse,
                                                        LeagueEntitiesResponse const& entitiesResponse,
                                                        bool leagueSaverUtilized) {
    auto const league = LeagueStore::Get(leagueResponse.League.Id);
    Tier const tier = league ? TierOf(league, league->GetTierByReference(leagueResponse.Tier.Name)) : nullptr;
    auto const percentPromote = PercentOf(leagueResponse.Tier, LeaguesService::PERCENT_PROMOTE);
    auto const percentDemote = PercentOf(leagueResponse.Tier, LeaguesService::PERCENT_DEMOTE);
    // Checked before anything is built, because EntryOf needs the tier and BuildRankChangeData may
    // already change what counts as seen.
    if (!tier || !percentPromote || !percentDemote) {
        Log::Warning("The league service named a league or a tier that this game doesn't know: " +
                     leagueResponse.League.Id + "/" + leagueResponse.Tier.Name);
        return std::nullopt;
    }
    LeagueDisplayData standings{.League = league,
                                .LeagueTier = tier,
                                .NextTier = Neighbour(league, leagueResponse, 1, *percentPromote),
                                .PrevTier = Neighbour(league, leagueResponse, -1, *percentDemote),
                                .RankChangeData = BuildRankChangeData(leagueResponse),
                                .SeasonEndTime =
                                    TimeTools::DateTimeUtcFromSecondsSinceEpoch(leagueResponse.League.CurEndTime),
                                .PercentPromote = *percentPromote,
                                .PercentDemote = *percentDemote,
                                .BucketIndex = leagueResponse.BucketIndex,
                                .LeagueSaverUtilized = leagueSaverUtilized};

    auto const self =
        entitiesResponse.SelfEntity ? std::vector{*entitiesResponse.SelfEntity} : std::vector<LeaguesService::Entity>();
    auto const players =
        static_cast<int>(entitiesResponse.AboveEntities.size() + self.size() + entitiesResponse.BelowEntities.size());
    for (auto const* group : {&entitiesResponse.AboveEntities, &self, &entitiesResponse.BelowEntities})
        for (auto const& entity : *group) {
            bool const isSelf = entity.EntityId == AuthUserData::UserId();
            EntityData const looks = isSelf ? EntityData::SelfData() : EntityData::Parse(entity.EntityData);
            standings.Entries.push_back(EntryOf(looks, entity, isSelf, tier, players));
        }
    // Whoever is missing from the table is added at its end: after 20 others he is 21st of 21.
    if (std::ranges::none_of(standings.Entries, &LeagueDisplayDataEntry::IsSelf))
        standings.Entries.push_back(DefaultSelfDisplayEntry(tier, players + 1, players + 1));
    return standings;
}

LeagueDisplayDataEntry DefaultSelfDisplayEntry(Tier const& leagueTier, int rank, int numUsersInBucket) {
    return EntryOf(EntityData::SelfData(), {.EntityId = "-1", .Rank = rank}, true, leagueTier, numUsersInBucket);
}

// A season that the game doesn't know yet begins without a change.
RankChangeData BuildRankChangeData(LeagueResponse const& leagueResponse) {
    // Reporting the latest values first makes the last seen ones equal to them, so the difference
    // below is 0. Within a known season, rank 12 seen and 7 now gives a RankChange of 5.
    if (leagueResponse.League.CurEndTime != CurSeasonEndTime())
        ReportScoreAndRankSeen(leagueResponse.LatestScore, leagueResponse.LatestRank);
    return {LastSeenRank(), leagueResponse.LatestRank, LastSeenScore(), leagueResponse.LatestScore};
}

// With gems of 100, 50, 50, none and none, prize lines follow places 1 and 3. If 2 are promoted
// and 1 demoted, a promotion line without a prize follows place 2 and the demotion line follows
// place 4.
std::map<int, std::vector<LeaderboardEntryData>>
GetLeagueDividersByInsertionIndex(LeagueDisplayData const& leagueData) {
    int const players = static_cast<int>(leagueData.Entries.size());
    // A percentage above 100 would give more places than there are entries. Without the cap,
    // players - demoted below could fall under 0.
    int const promoted = std::min(leagueData.NumPromote(), players);
    int const demoted = std::min(leagueData.NumDemote(), players);
    // Places count from 1 and entries from 0. The check for 0 players has to come before the first
    // call.
    auto const gemsAt = [&](int place) { return GemsOf(leagueData.Entries[static_cast<std::size_t>(place - 1)]); };

    // By the place that they follow.
    std::map<int, std::vector<LeaderboardEntryData>> dividers;
    bool promotionPlaced = false;
    auto const add = [&](int place, bool promotion, std::optional<Model::ItemAmountWithData> reward) {
        promotionPlaced |= promotion;
        dividers[place].push_back(
            LeaderboardEntryData::FromDividerParams(promotion ? std::optional(promoted) : std::nullopt, std::nullopt,
                                                    leagueData.NextTier, leagueData.PrevTier, std::move(reward)));
    };
    if (players == 0) return dividers;
    if (players == 1) {
        // A lone player gets one line at most, and none before he has scored; he gets no demotion
        // line.
        if (leagueData.Entries[0].Score > 0) add(1, promoted > 0, gemsAt(1));
        return dividers;
    }

    // A line closes each run of places that win the same. The last two places have one between them, at the very end.
    for (int place = 1; place < players; ++place) {
        auto const reward = gemsAt(place), next = gemsAt(place + 1);
        if (!reward) continue;
        // Gems of 30, 20 and 10 give a line after place 1 and one after place 3 that carries the
        // 10. If the last place has an amount of 0, no line is added here.
        if (place == players - 1) {
            if (!next || next->Amount() != 0) add(players, place == promoted, next);
        } else if (!next || next->Amount() != reward->Amount())
            add(place, place == promoted, reward);
    }
    // Needed when no prize line took the promotion along, for instance because the places on both
    // sides of the border win the same.
    if (promoted > 0 && !promotionPlaced) add(promoted, true, std::nullopt);
    // Of 20 players with 4 demoted, the line follows place 16, behind a prize line already there.
    // If all are demoted the key is 0, ahead of the first entry.
    if (demoted > 0)
        dividers[players - demoted].push_back(LeaderboardEntryData::FromDividerParams(
            std::nullopt, demoted, leagueData.NextTier, leagueData.PrevTier, std::nullopt));
    return dividers;
}

// The divider keys count entries, so the rows are mapped one to one before the dividers go in.
std::vector<LeaderboardEntryData> RowsOf(LeagueDisplayData const& leagueData, bool showRewards) {
    auto rows = ListExtensions::Map(leagueData.Entries, [&](LeagueDisplayDataEntry const& entry) {
        return LeaderboardEntryData::FromLeagueDisplayEntry(entry, showRewards);
    });
    return ListExtensions::InsertMany(rows, GetLeagueDividersByInsertionIndex(leagueData));
}

}
