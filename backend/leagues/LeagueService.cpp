/*
 * Books the points that the game sends and answers with a player's standing or table, or gives him
 * back a lost tier. Handle runs each request under the mutex and in a transaction; the answer then
 * calls Running, which finds or begins the season that the clock points to, and Previous, TableOf
 * and Standing build on that season. The database keeps the player's seasons but no rivals:
 * TableOf draws them anew from a seed and counts their points up to the moment asked for. Tiers
 * move when Running begins a season and applies TierAfter to the last one stored.
 */
#include "backend/leagues/LeagueService.h"

#include "backend/Refusal.h"
#include "backend/login/LoginService.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "events/leagues/LeaguesService.h"

using DateTimeExtensions::SecondsSinceEpoch;

namespace {

// As the game rounds it: one of five is one of a table of 5, and two of one of 6.
int Share(int players, int percent) { return (players * percent + 99) / 100; }

// The highest tier promotes nobody: Share gives (0 + 99) / 100 = 0, no rank is that low, and so
// TierAfter can add 1 without leaving league.Tiers. PercentDown does the same for the lowest.
int PercentUp(LeagueRules const& league, int tier) {
    return tier + 1 < std::ssize(league.Tiers) ? league.PercentUp : 0;
}
int PercentDown(LeagueRules const& league, int tier) { return tier > 0 ? league.PercentDown : 0; }

// A change to the form of this text gives players other rivals in the middle of a season. As the
// tier is part of it, a tier given back by RestorePreviousTier brings a new table too.
std::string SeedOf(std::string const& player, LeagueRules const& league, std::int64_t season, int tier) {
    return league.Id + "/" + std::to_string(season) + "/" + std::to_string(tier) + "/" + player;
}

LeaguesService::LeagueTier TierAnswer(LeagueRules const& league, int index) {
    auto const& tier = league.Tiers[static_cast<std::size_t>(index)];
    return {.BucketCapacity = tier.Players,
            .Index = index,
            .Name = tier.Name,
            .StrategyOptions = {{LeaguesService::PERCENT_PROMOTE, std::to_string(PercentUp(league, index))},
                                {LeaguesService::PERCENT_DEMOTE, std::to_string(PercentDown(league, index))}}};
}

}

LeagueService::LeagueService(std::filesystem::path const& file, LoginService& login, LevelOf levelOfPlayer)
    : accounts(login)
    , levelOf(std::move(levelOfPlayer))
    , data(file) {
    data.Execute(
        "CREATE TABLE IF NOT EXISTS players (player TEXT NOT NULL, league TEXT NOT NULL, entity TEXT NOT NULL, "
        "PRIMARY KEY (player, league));"
        "CREATE TABLE IF NOT EXISTS seasons (player TEXT NOT NULL, league TEXT NOT NULL, "
        "number INTEGER NOT NULL, tier INTEGER NOT NULL, points INTEGER NOT NULL, level INTEGER NOT NULL, "
        "rivals_since INTEGER, restored INTEGER NOT NULL, result_seen_in INTEGER, "
        "PRIMARY KEY (player, league, number));");
}

void LeagueService::Serve(httplib::Server& server) {
    server.Post("/league/api/entities/([^/]+)", Handle(&LeagueService::AddPoints));
    server.Get("/league/api/leagues/([^/]+)/entities/([^/]+)", Handle(&LeagueService::GetStanding));
    server.Post("/league/api/leagues/([^/]+)/entities/([^/]+)", Handle(&LeagueService::GetTable));
    server.Post("/league/api/leagues/([^/]+)/restore_previous_tier", Handle(&LeagueService::RestorePreviousTier));
}

httplib::Server::Handler LeagueService::Handle(Answer answer) {
    return [this, answer](Request const& request, httplib::Response& response) {
        // The lock comes before the transaction because the requests share one connection, and
        // their statements would otherwise mix. RequirePlayer runs inside, so what it throws takes
        // the same way as a Refusal from the answer.
        std::lock_guard const lock(mutex);
        AnswerInTransaction(data, response, [&] { return (this->*answer)(accounts.RequirePlayer(request), request); });
    };
}

// The row stays, with an empty entity, until the next AddPoints for that league writes a new one.
void LeagueService::ForgetPerson(std::string const& player) {
    std::lock_guard const lock(mutex);
    data.Execute({"UPDATE players SET entity = '' WHERE player = @0;", {player}});
}

// The source is called later, while a request holds the mutex, so it must not call AddLeagues or
// ForgetPerson, which lock the same mutex.
void LeagueService::AddLeagues(std::function<std::vector<LeagueRules>()> source) {
    std::lock_guard const lock(mutex);
    sources.push_back(std::move(source));
}

std::vector<LeagueRules> LeagueService::Leagues() const {
    // The main league stands first, so League finds it even if a source brings another with the
    // same id.
    std::vector<LeagueRules> leagues{LeagueRules::OfMainLeague()};
    for (auto const& source : sources)
        for (auto& league : source()) leagues.push_back(std::move(league));
    return leagues;
}

LeagueRules LeagueService::League(std::string const& id) const {
    for (auto& league : Leagues())
        if (league.Id == id) return league;
    throw Refusal{404, "There is no league " + id};
}

// The start of the next season serves as the end of this one: with a length of 7 days, season 3
// runs from day 21 to day 28 after FirstSeason.
DateTime LeagueService::StartOf(LeagueRules const& league, std::int64_t season) {
    return league.FirstSeason + league.SeasonLength * season;
}

// What the game asks.

Json LeagueService::AddPoints(std::string const& player, Request const& request) {
    if (request.matches[1] != player) throw Refusal{403, "These points are somebody else's"};
    // A post that was counted before gets the same empty answer as a new one, so sending it again
    // adds nothing.
    if (!countedPosts.IsNew(player, request)) return Json::Object();
    Json const sent = Json::Parse(request.body);
    std::string const type = sent.Find("pointType") ? sent["pointType"].AsText() : "";
    constexpr std::int64_t most = 1'000'000'000'000'000;
    auto const points = std::clamp<std::int64_t>(sent["point"].AsInteger(), 0, most);
    for (auto const& league : Leagues()) {
        if (league.PointType != type) continue;
        data.Execute({"INSERT OR REPLACE INTO players (player, league, entity) VALUES (@0, @1, @2);",
                      {player, league.Id, sent["entityData"].AsText()}});
        Season season = Running(player, league);
        // At an event the others have begun already.
        bool const isEvent = league.PlayBegins > TimeSpan{};
        // Rivals get a head start of at most four hours, and none before play begins. If play
        // began on Monday at 0:00 and his first points come on Wednesday at 10:00, they start on
        // Wednesday at 6:00; if his come on Monday at 1:00, they start at 0:00. The level is read
        // again, as it may have risen since Running stored the season.
        if ((points > 0 || isEvent) && !season.RivalsSince) {
            season.Level = levelOf(player);
            season.RivalsSince =
                std::max(StartOf(league, season.Number) + league.PlayBegins, DeviceClock::UtcNow() - 4h);
        }
        // Neither side is above the limit, so the sum fits the 64 bits before it is cut.
        season.Points = std::min(season.Points + points, most);
        Store(player, league, season);
    }
    return Json::Object();
}

Json LeagueService::GetStanding(std::string const& player, Request const& request) {
    auto const league = League(request.matches[1]);
    Season const running = Running(player, league);
    // Asking here does not mark the result as seen; GetTable does that.
    bool const previous = request.get_param_value("previous") == "True";
    return Standing(player, league, previous ? Previous(player, league, running) : running);
}

Json LeagueService::GetTable(std::string const& player, Request const& request) {
    auto const league = League(request.matches[1]);
    auto const asked = FromJson<LeaguesService::LeagueEntitiesRequest>(Json::Parse(request.body));
    Season const running = Running(player, league);
    Season season = running;
    if (asked.PreviousSeason) {
        season = Previous(player, league, running);
        if (season.Points > 0) {
            season.ResultSeenIn = running.Number;
            Store(player, league, season);
        }
    }
    Table const table = TableOf(player, league, season);
    std::string const& tier = league.Tiers[static_cast<std::size_t>(season.Tier)].Name;
    LeaguesService::LeagueEntitiesResponse answer{.TierIndex = season.Tier, .TotalEntityNumber = table.Size()};
    for (int place = 0; auto const& [points, rival] : table.Rivals) {
        // The rivals' list leaves the player out, so those from his rank on move down one. If he
        // is third, the third rival in the list gets rank 4.
        int const rank = ++place < table.Rank ? place : place + 1;
        LeaguesService::Entity const entity{rival.Id(), asked.WithEntityData ? rival.EntityData(tier) : "", points,
                                            rank};
        // The player fills a rank himself but goes into SelfEntity: with Top = 3 and his rank 2,
        // this list holds ranks 1 and 3.
        if (rank <= asked.Top) answer.TopEntities.push_back(entity);
        if (rank < table.Rank && rank >= table.Rank - asked.Above) answer.AboveEntities.push_back(entity);
        if (rank > table.Rank && rank <= table.Rank + asked.Below) answer.BelowEntities.push_back(entity);
    }
    answer.SelfEntity = {player, EntityData(player, league), season.Points, table.Rank};
    return ToJson(answer);
}

Json LeagueService::RestorePreviousTier(std::string const& player, Request const& request) {
    auto const league = League(request.matches[1]);
    Season running = Running(player, league);
    // A repeated request changes nothing and gets the standing as it is.
    if (!running.Restored) {
        // If there is no result left to show, Previous answers with the running tier, and the
        // check below refuses.
        int const lost = Previous(player, league, running).Tier;
        if (lost <= running.Tier) throw Refusal{409, "This player was not moved down"};
        running.Tier = lost;
        running.Restored = true;
        Store(player, league, running);
    }
    return Standing(player, league, running);
}

Json LeagueService::Standing(std::string const& player, LeagueRules const& league, Season const& season) {
    LeaguesService::LeagueResponse answer{
        .EntityData = EntityData(player, league),
        .EntityId = player,
        .LatestScore = season.Points,
        .League = {.CurEndTime = SecondsSinceEpoch(StartOf(league, season.Number + 1)),
                   .CurStartTime = SecondsSinceEpoch(StartOf(league, season.Number)),
                   .Id = league.Id,
                   .Name = league.Id,
                   .Season = {.Duration = static_cast<int>(TotalSeconds(league.SeasonLength)),
                              .InitTime = static_cast<int>(SecondsSinceEpoch(league.FirstSeason)),
                              .Repeat = true}},
        .Tier = TierAnswer(league, season.Tier),
        .BucketIndex = ChanceOf(SeedOf(player, league, season.Number, season.Tier)).Next(1000)};
    for (int tier = 0; tier < std::ssize(league.Tiers); ++tier) answer.League.Tiers.push_back(TierAnswer(league, tier));
    bool const running = StartOf(league, season.Number + 1) > DeviceClock::UtcNow();
    // A season that is over and brought no points gets no rank; one still running does, and
    // without points it is the last.
    if (season.Points > 0 || running) answer.LatestRank = TableOf(player, league, season).Rank;
    return ToJson(answer);
}

std::string LeagueService::EntityData(std::string const& player, LeagueRules const& league) {
    auto rows = data.Query({"SELECT entity FROM players WHERE player = @0 AND league = @1;", {player, league.Id}});
    return rows.Next() ? rows.Get<std::string>(0) : "";
}

// The seasons.

std::vector<LeagueService::Season> LeagueService::Seasons(std::string const& player, LeagueRules const& league) {
    std::vector<Season> seasons;
    auto rows = data.Query({"SELECT number, tier, points, level, rivals_since, restored, result_seen_in FROM seasons "
                            "WHERE player = @0 AND league = @1 ORDER BY number DESC;",
                            {player, league.Id}});
    while (rows.Next()) {
        // A source may bring the league with fewer tiers than when the row was written. The clamp
        // keeps Tier usable as an index, provided that the league has at least one tier.
        Season season{.Number = rows.Get<std::int64_t>(0),
                      .Tier = std::clamp<int>(rows.Get<int>(1), 0, static_cast<int>(league.Tiers.size()) - 1),
                      .Points = rows.Get<std::int64_t>(2),
                      .Level = rows.Get<int>(3),
                      .Restored = rows.Get<bool>(5)};
        if (auto const since = rows.Get<std::int64_t>(4); since > 0)
            season.RivalsSince = DateTime(since, DateTimeKind::Utc);
        if (auto const seen = rows.Get<std::int64_t>(6); seen != 0) season.ResultSeenIn = seen;
        seasons.push_back(season);
    }
    return seasons;
}

// Replaces the whole row of that season, so callers change a complete Season and pass it back. An
// empty optional is written as 0, which Seasons reads as empty again.
void LeagueService::Store(std::string const& player, LeagueRules const& league, Season const& season) {
    data.Execute(
        {"INSERT OR REPLACE INTO seasons (player, league, number, tier, points, level, rivals_since, restored, "
         "result_seen_in) VALUES (@0, @1, @2, @3, @4, @5, @6, @7, @8);",
         {player, league.Id, season.Number, season.Tier, season.Points, season.Level,
          season.RivalsSince ? season.RivalsSince->Ticks() : 0, season.Restored, season.ResultSeenIn.value_or(0)}});
}

// A clock that was set back reopens no season.
LeagueService::Season LeagueService::Running(std::string const& player, LeagueRules const& league) {
    auto const passed = DeviceClock::UtcNow() - league.FirstSeason;
    // The division cuts towards zero, so half a season before the first one would give 0; the 1
    // taken off makes it season -1.
    auto const number = passed / league.SeasonLength - (passed < TimeSpan{} ? 1 : 0);
    // Must come before the seasons are read, as it may renumber them.
    if (number >= 0) MoveBack(player, league, number);
    auto const seasons = Seasons(player, league);
    if (!seasons.empty() && seasons.front().Number >= number) return seasons.front();

    Season season{.Number = number, .Level = levelOf(player)};
    // Seasons in which he never asked have no row, so an absence moves him one tier at most: if
    // the last row is season 4 and season 7 begins, the table of season 4 decides.
    if (!seasons.empty()) season.Tier = TierAfter(player, league, seasons.front());
    bool const hasPlayed = std::ranges::any_of(seasons, [](Season const& earlier) { return earlier.Points > 0; });
    // Whoever has scored before meets rivals who play from the beginning. For a newcomer this
    // stays empty, and they stand at 0 until AddPoints sets it.
    if (hasPlayed) season.RivalsSince = StartOf(league, number) + league.PlayBegins;
    // Stored at once, so that later requests find this season and the tier is not worked out
    // again.
    Store(player, league, season);
    return season;
}

// A clock that ran far ahead once must not hold the league up until then: his last season goes on as the one that runs
// now, and those before it keep their distance.
void LeagueService::MoveBack(std::string const& player, LeagueRules const& league, std::int64_t runningNow) {
    auto const seasons = Seasons(player, league);
    // One season ahead is let be: Running then goes on with the stored season until the clock
    // reaches it.
    if (seasons.empty() || seasons.front().Number <= runningNow + 1) return;
    std::int64_t const last = seasons.front().Number;
    // With a last season 10 and season 4 running now, this is 6, and seasons 10, 9 and 7 become 4,
    // 3 and 1.
    std::int64_t const ahead = last - runningNow;
    // The old rows go first; otherwise those with higher numbers would remain, and the next
    // request would find them as the last seasons.
    data.Execute({"DELETE FROM seasons WHERE player = @0 AND league = @1;", {player, league.Id}});
    for (Season season : seasons) {
        season.Number -= ahead;
        if (season.RivalsSince) *season.RivalsSince -= league.SeasonLength * ahead;
        // A result seen in the season that was last stays visible in the one that runs now. Others
        // get -1, which matches no running season from 0 on, so Previous treats them as shown.
        if (season.ResultSeenIn) season.ResultSeenIn = *season.ResultSeenIn == last ? runningNow : -1;
        Store(player, league, season);
    }
}

// The last one in which he scored, until its result was shown: whoever was away for weeks gets his prize. Else the one
// that has just ended, without points.
LeagueService::Season LeagueService::Previous(std::string const& player, LeagueRules const& league,
                                              Season const& running) {
    for (Season const& season : Seasons(player, league)) {
        if (season.Number >= running.Number || season.Points == 0) continue;
        // A result not yet seen takes the running number and so counts as news, as does one first
        // seen during this season.
        bool const isNews = season.ResultSeenIn.value_or(running.Number) == running.Number;
        if (isNews) return season;
        // The newest season with points decides alone; once its result was shown, older ones are
        // not brought up.
        break;
    }
    return {.Number = running.Number - 1, .Tier = running.Tier, .Level = running.Level};
}

int LeagueService::TierAfter(std::string const& player, LeagueRules const& league, Season const& season) const {
    if (season.Points == 0) return season.Tier;
    Table const table = TableOf(player, league, season);
    // Moving up is checked first, so it wins where the two shares overlap in a small table. With
    // 10 places and 20 percent each way, Share gives 2: ranks 1 and 2 go up, and ranks above 10 -
    // 2 = 8, so 9 and 10, go down.
    if (table.Rank <= Share(table.Size(), PercentUp(league, season.Tier))) return season.Tier + 1;
    return table.Rank > table.Size() - Share(table.Size(), PercentDown(league, season.Tier)) ? season.Tier - 1
                                                                                             : season.Tier;
}

// With equal points the player stands first, but without any last.
LeagueService::Table LeagueService::TableOf(std::string const& player, LeagueRules const& league,
                                            Season const& season) const {
    auto const& tier = league.Tiers[static_cast<std::size_t>(season.Tier)];
    auto const prizes = league.PrizesOfMatch(season.Level);
    // A season that is over is counted up to its end, so its table comes out the same whenever it
    // is asked for, and TierAfter agrees with what GetTable shows.
    DateTime const until = std::min(LastMove(DeviceClock::UtcNow()), StartOf(league, season.Number + 1));
    Table table;
    // One place fewer than the tier holds, as the player takes the last one himself.
    for (Rival const& rival :
         Rival::Draw(SeedOf(player, league, season.Number, season.Tier), tier.Players - 1, season.Level)) {
        std::int64_t const points =
            season.RivalsSince ? rival.Points({*season.RivalsSince, tier.MatchesADay, prizes.Usual, prizes.Top}, until)
                               : 0;
        table.Rivals.emplace_back(points, rival);
    }
    std::ranges::stable_sort(table.Rivals, std::greater(), [](auto const& place) { return place.first; });
    // With 500 points against 700, 500 and 300, one rival is better and he is second. Without
    // points all three count as better and he is fourth.
    auto const better = std::ranges::count_if(
        table.Rivals, [&](auto const& place) { return season.Points == 0 || place.first > season.Points; });
    table.Rank = static_cast<int>(better) + 1;
    return table;
}
