/*
 * Makes up players from numbers. A rival holds just a number and a level; his name, looks, record
 * and matches are worked out again at each call, from random streams that ChanceOf seeds with his
 * number and a topic. Draw turns a seed into a group of rivals, and Of turns an id back into one.
 * Points replays his matches day by day, while SteadyPoints estimates them from an average. As
 * nothing is stored, the topic texts and the order of draws within a stream must stay as they are,
 * or people already shown change.
 */
#include "backend/leagues/Rival.h"

#include "backend/leagues/ShippedRows.h"
#include "core/chance/DataStructureTools.h"
#include "core/texts/Utf8.h"
#include "core/time/TimeTools.h"
#include "engine/services/Crypto.h"
#include "match/questions/records/Question.h"
#include "services/authentication/GuestNameHelper.h"
#include "services/social/InventedNames.h"

#include <cmath>
#include <numbers>
#include <set>

namespace {

constexpr std::string_view PREFIX = "rival-";
constexpr double MOST_A_DAY = 60;
constexpr int LOWEST_LEVEL = 5; // nobody is in a league before

constexpr int GUESTS = 15; // of a hundred
// One draw from 0 to 99 decides both: 0 to 14 is a guest, 15 to 39 gets digits if his name is one
// word, and the rest keep the plain name.
constexpr int WITH_DIGITS = 25;

std::uint32_t DrawNumber(Random& chance) { return static_cast<std::uint32_t>(chance.NextDouble() * 0x1p32); }

// Around 0, two thirds of the time between -1 and 1.
double Normal(Random& chance) {
    // NextDouble can give 0 but not 1, so the logarithm is taken of 1 minus it and never of 0.
    double const distance = std::sqrt(-2 * std::log(1 - chance.NextDouble()));
    return distance * std::cos(2 * std::numbers::pi * chance.NextDouble());
}

// So that the average is right, also where there is less than one.
int RoundByChance(double amount, Random& chance) { return static_cast<int>(amount + chance.NextDouble()); }

// By rungs of the ladder, for different stakes. The higher the top prize above the usual one, the rarer it is.
double DrawPrize(Rival::Game const& game, Random& chance) {
    if (game.TopPrize <= game.UsualPrize) return game.UsualPrize;
    constexpr double rungs = 15;
    // Makes the average prize come out near the usual one. A uniform number to the power r
    // averages 1 / (r + 1): with prizes of 100 and 400, r is 3, and a quarter of 400 is 100. The
    // stake below averages 1 and leaves that unchanged.
    double const rarity = game.TopPrize / game.UsualPrize - 1;
    double const rung = std::round(std::pow(chance.NextDouble(), rarity) * rungs);
    double const stake = 0.8 + 0.4 * chance.NextDouble();
    return std::floor(rung / rungs * stake * game.TopPrize);
}

std::string DrawWorn(std::string_view slot, int level, Random& chance) {
    constexpr double wearers = 0.25;
    constexpr double moreWithEachLevel = 0.01;
    // At level 20 the chance to wear something in a slot is 0.25 + 0.2 = 45 percent.
    if (chance.NextDouble() > wearers + moreWithEachLevel * level) return "";
    OrderedMap<std::string, float> candidates;
    for (Json const& item : ShippedRows("equippable_item"))
        if (item["slot"].AsText() == slot && NumberIn(item, "min_a_i_level") <= level)
            candidates[item["reference"].AsText()] = static_cast<float>(NumberIn(item, "random_weight"));
    return candidates.empty() ? "" : DataStructureTools::ChooseByWeight(candidates, chance);
}

}

Random ChanceOf(std::string_view text) {
    std::string const digest = Crypto::Sha256(text);
    std::uint32_t seed = 0;
    // Put together from the highest byte down, so the machine's byte order plays no part. The cast
    // to unsigned keeps bytes from 128 up from filling the higher bits with ones.
    for (int i = 0; i < 4; ++i) seed = seed << 8 | static_cast<unsigned char>(digest[static_cast<std::size_t>(i)]);
    return Random(static_cast<int>(seed));
}

DateTime LastMove(DateTime now) { return DateTimeExtensions::Floor(now, 5min).WithKind(DateTimeKind::Utc); }

Rival::Rival(std::uint32_t hisNumber, int hisLevel)
    : number(hisNumber)
    , level(hisLevel) {}

std::optional<Rival> Rival::Of(std::string_view id) {
    if (!id.starts_with(PREFIX)) return std::nullopt;
    id.remove_prefix(PREFIX.size());
    // In "rival-12-345" this splits level 12 from number 345. Without a second dash the last index
    // stands in for npos, so that substr stays in range and leaves an empty text for the number.
    auto const dash = std::min(id.find('-'), id.size() - 1);
    try {
        return Rival(ParseNumber<std::uint32_t>(id.substr(dash + 1)),
                     std::max(1, ParseNumber<int>(id.substr(0, dash))));
    } catch (InvalidFormat const&) {
        return std::nullopt;
    }
}

std::string Rival::Id() const { return std::string(PREFIX) + std::to_string(level) + "-" + std::to_string(number); }

std::vector<Rival> Rival::Draw(std::string const& seed, int count, int level) {
    Random chance = ChanceOf(seed);
    int const topLevel = static_cast<int>(ShippedRows("level").size());
    std::vector<Rival> rivals;
    std::set<std::string> names;
    while (std::ssize(rivals) < count) {
        // Spreads by a factor rather than a sum: for level 20, a Normal of 1 gives 25 and one of
        // -1 gives 15. The clamp needs at least LOWEST_LEVEL rows of levels.
        int const around = static_cast<int>(level * std::exp(0.25 * Normal(chance)));
        Rival const rival(DrawNumber(chance), std::clamp(around, LOWEST_LEVEL, topLevel));
        // A name already taken is skipped and the loop draws on. Names follow from the number
        // alone, so one seed gives the same people for another level, just with other levels.
        if (names.insert(rival.Name()).second) rivals.push_back(rival);
    }
    return rivals;
}

Random Rival::Chance(std::string_view about) const { return ChanceOf(std::to_string(number).append(about)); }

std::string Rival::Name() const {
    Random chance = Chance("name");
    int const kind = chance.Next(100);
    if (kind < GUESTS)
        return std::string(GuestNameHelper::WORDS[chance.Next(std::size(GuestNameHelper::WORDS))]) +
               std::to_string(chance.Next(10'000, 100'000));
    std::string const name(INVENTED_NAMES[chance.Next(std::size(INVENTED_NAMES))]);
    bool const oneWord = name.find(' ') == name.npos;
    return kind < GUESTS + WITH_DIGITS && oneWord ? name + std::to_string(chance.Next(2, 100)) : name;
}

std::string Rival::EntityData(std::string const& leagueTier) const {
    // Hat, frame and stamp draw from this one stream in turn, so another order would change what
    // rivals wear.
    Random chance = Chance("looks");
    Json const data = Json::Object()
                          .Set("name", Name())
                          .Set("fbid", "")
                          .Set("league_tier", leagueTier)
                          .Set("hat", DrawWorn("Hat", level, chance))
                          .Set("frame", DrawWorn("Frame", level, chance))
                          .Set("stamp", DrawWorn("Stamp", level, chance));
    return data.Write();
}

std::vector<Json> Rival::PublicRecords() const {
    Random chance = Chance("career");
    auto const& levels = ShippedRows("level");
    auto const xpFor = [&](int wanted) {
        return NumberIn(
            levels[static_cast<std::size_t>(std::clamp<int>(wanted, 1, static_cast<int>(levels.size())) - 1)],
            "required_xp");
    };
    // Somewhere between his level and the next: with 1000 and 1500 XP, a draw of 40 gives 1200. At
    // the highest level xpFor returns the same row twice, and he stays at its start.
    auto const xp = xpFor(level) + (xpFor(level + 1) - xpFor(level)) * chance.Next(100) / 100;

    // A match brings more of everything on the later stages.
    double const matches = static_cast<double>(xp) / (45 + 6 * level) + 5;
    double const skill = 0.45 + 0.35 * chance.NextDouble();
    Json stats = Json::Object()
                     .Set("reference", "player_stats:player_stats")
                     .Set("game_count", static_cast<int>(matches))
                     .Set("top_prize_wins", static_cast<int>(matches * skill * skill * 0.2))
                     .Set("total_winnings", static_cast<std::int64_t>(matches * skill * 1500 * (8 + level)) * 10);
    // How much of each rarity's collection he has by now; the rare ones come late.
    struct Collection {
        char const* Rarity;
        int Size;
        // At this level he has 1 - 1/e, about 63 percent: of the 26 common ones, 16 at level 12.
        double LevelForTwoThirds;
    };
    constexpr Collection collections[]{{"common", 26, 12}, {"uncommon", 26, 25}, {"rare", 13, 45}, {"epic", 13, 90}};
    for (auto const& [rarity, size, pace] : collections)
        stats.Set(std::string("collected_experts.") + rarity, static_cast<int>(size * (1 - std::exp(-level / pace))));
    for (auto const& [subject, subjectName] : Names<Model::Question::SubjectType>::entries) {
        if (subject == Model::Question::SubjectType::None) continue;
        int const questions = static_cast<int>(matches * (0.7 + 0.6 * chance.NextDouble()));
        double const share = std::clamp(skill + 0.12 * Normal(chance), 0.2, 0.97);
        std::string const name = "_" + Utf8::ToLower(subjectName);
        stats.Set("category.count" + name, questions)
            .Set("category.points" + name, questions)
            .Set("category.correct" + name, questions * share);
    }
    return {Json::Object().Set("reference", "player_item:xp").Set("quantity", xp), std::move(stats)};
}

double Rival::MatchesADay(Game const& game) const {
    constexpr double spread = 0.65;
    Random habits = Chance("pace");
    // The factor is below 1 as often as above. With 20 matches a day, a Normal of 1 gives about
    // 38, and one of 2 would give 73 and is cut to 60.
    return std::min(MOST_A_DAY, game.MatchesADay * std::exp(spread * Normal(habits)));
}

std::int64_t Rival::Points(Game const& game, DateTime until) const {
    constexpr double quitters = 0.2;
    // The beginning is part of the topic, so whoever gives up in one season may play the next to
    // its end.
    Random habits = Chance("habits" + std::to_string(game.Begin.Ticks()));
    if (game.SomeGiveUp && habits.NextDouble() < quitters)
        until = std::min(until, game.Begin + SpanFromHours(6 + 42 * habits.NextDouble()));
    double const matches = MatchesADay(game);
    double points = 0;
    // Starts at midnight, before Begin itself, because a day's matches are drawn as a whole;
    // PointsOfDay leaves out those outside the span.
    for (DateTime day = game.Begin.Date(); day < until; day += 24h) points += PointsOfDay(game, day, matches, until);
    return static_cast<std::int64_t>(points);
}

double Rival::PointsOfDay(Game const& game, DateTime day, double matches, DateTime until) const {
    constexpr double nightsOff = 0.15;
    constexpr int mostSittings = 3;
    constexpr int manyForOneSitting = 4;
    double const favouriteHour = Chance("hour").NextDouble() * 24;
    Random chance = Chance(std::to_string(day.Ticks()));
    if (chance.NextDouble() < nightsOff) return 0;
    int left = RoundByChance(matches * std::exp(0.35 * Normal(chance)), chance);
    // 9 matches allow one to three sittings, fewer than 4 just one. The last sitting takes what
    // the divisions leave: 10 matches in three make 3, 3 and 4.
    int const sittings = std::min(mostSittings, 1 + chance.Next(1 + left / manyForOneSitting));
    double points = 0;
    for (int sitting = sittings; sitting > 0; --sitting) {
        int const count = sitting == 1 ? left : left / sitting;
        left -= count;
        double const hour = favouriteHour + 3 * Normal(chance);
        // Wraps the hour into the same day: 25.5 becomes 1.5, and -2 becomes 22.
        DateTime time = day + SpanFromHours(hour - 24 * std::floor(hour / 24));
        for (int match = 0; match < count; ++match, time += SpanFromSeconds(200 + 300 * chance.NextDouble())) {
            // Drawn even for matches that do not count, so the stream runs alike for each value of
            // until. Otherwise later matches would change as the clock moves on, and points
            // already shown could drop.
            double const prize = DrawPrize(game, chance);
            if (time >= game.Begin && time < until) points += prize;
        }
    }
    return points;
}

std::int64_t Rival::SteadyPoints(Game const& game, DateTime until) const {
    double const luck = 0.8 + 0.4 * Chance("luck").NextDouble();
    // 10 days of 20 matches at a usual prize of 100 make 20,000, give or take a fifth for luck.
    // Before Begin it is 0.
    return static_cast<std::int64_t>(std::max(0.0, TotalDays(until - game.Begin)) * MatchesADay(game) *
                                     game.UsualPrize * luck);
}
