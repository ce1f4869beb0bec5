// Lets simulated players play through the game's rules, and prints the tables by which prices, prizes and opponents are
// tuned. It fails on a fault, a crash report, a missed target or an unfair day (docs/economy.md).
//
//     simulate stages [--matches 1000]                                so many matches at each stage
//     simulate bets [--matches 1000]                                  what gems bring that are bet on a match
//     simulate questions                                              how long the questions last, in each language
//                                                                     or in that of --language
//     simulate days [--matches 3] [--ads broke|all] [--days 90]       three visits a day, so many matches a visit
//                   [--start 0]                                       days after Monday, 1 March 2027
//                   [--kind regular|aloof|thrifty|lavish]             aloof: opens no page of a live event;
//                                                                     the last two pay, little or much
//
// All take the options of drive. With --skill hopeless, weak, average, strong or learning only that player plays; the
// last begins as an average one, and knows whatever he was asked before. With TMPDIR=/dev/shm the days pass several
// times as fast.
#include <Std.h>

#include "core/flow/EventManager.h"
#include "core/numbers/Numbers.h"
#include "engine/services/Log.h"
#include "match/bets/HardCurrencyBetLogic.h"
#include "services/language/SupportedLanguages.h"
#include "shop/records/Purchase.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/EconomyRun.h"
#include "tools/workshop/Script.h"

#include <cstdio>
#include <iostream>
#include <ranges>

struct Skill {
    std::string Name;
    float Knowledge = 0;
    bool RemembersAnswers = false;
};

struct Request {
    std::string What; // stages, bets, questions or days
    std::vector<Skill> Skills{{"hopeless", RegularPlayer::hopeless},
                              {"weak", SimulatedPlayer::weak},
                              {"average", SimulatedPlayer::average},
                              {"strong", SimulatedPlayer::strong},
                              {"learning", SimulatedPlayer::average, true}};
    int Matches = 0;
    int Days = 90;
    RegularPlayer::Ads Ads = RegularPlayer::Ads::OnlyWhenBroke;
    RegularPlayer::Kind Kind = RegularPlayer::Kind::Regular;
    DriverOptions Game{.Player = "first-day", .Start = DateTime::Utc(2027, 3, 1, 9)};
};

static Request ReadRequest(std::vector<std::string> const& words) {
    std::invalid_argument const usage("it is started as: simulate stages|bets|questions|days [--skill S] [--matches N] "
                                      "[--ads broke|all] [--days N] [--start N] [--kind regular|aloof|thrifty|lavish] "
                                      "[options of drive]");
    static constexpr std::pair<std::string_view, RegularPlayer::Kind> kinds[]{{"regular", RegularPlayer::Kind::Regular},
                                                                              {"aloof", RegularPlayer::Kind::Aloof},
                                                                              {"thrifty", RegularPlayer::Kind::Thrifty},
                                                                              {"lavish", RegularPlayer::Kind::Lavish}};
    static constexpr std::string_view tables[]{"stages", "bets", "questions", "days"};
    if (words.size() % 2 == 0 || std::ranges::find(tables, words[0]) == std::end(tables)) throw usage;
    Request request{.What = words[0]};
    request.Matches = request.What == "days" || request.What == "questions" ? 3 : 1000;
    if (request.What == "questions") request.Game.Language.clear(); // all of them
    for (std::size_t i = 1; i < words.size(); i += 2) {
        auto const &name = words[i], &value = words[i + 1];
        if (name == "--skill")
            std::erase_if(request.Skills, [&](auto const& skill) { return skill.Name != value; });
        else if (name == "--matches")
            request.Matches = ParseNumber<int>(value);
        else if (name == "--days")
            request.Days = ParseNumber<int>(value);
        else if (name == "--ads" && (value == "all" || value == "broke"))
            request.Ads = value == "all" ? RegularPlayer::Ads::All : RegularPlayer::Ads::OnlyWhenBroke;
        else if (auto const kind = std::ranges::find(kinds, value, [](auto const& known) { return known.first; });
                 name == "--kind" && kind != std::end(kinds))
            request.Kind = kind->second;
        else if (!Script::ReadOption(request.Game, name, value))
            throw usage;
    }
    if (request.Skills.empty() || request.Matches < 1 || request.Days < 1) throw usage;
    return request;
}

// These return what went wrong.
using Findings = std::vector<std::string>;

static Findings PrintStages(Skill const& skill, Request const& request) {
    SimulatedPlayer player(skill.Knowledge, request.Game.Seed);
    player.RemembersAnswers = skill.RemembersAnswers;
    Simulation simulation(player);
    Findings findings;
    std::puts("stage     target  score   wins   ties  answers  boxes  return  price");
    for (auto const& stage : StageStore::CampaignStages()) {
        auto const tally = simulation.PlayStage(stage, request.Matches);
        auto const each = [&](int count) { return static_cast<double>(count) / std::max(tally.Matches, 1); };
        // Of the full price: the clock stands still, and may stand in an event that lowers it.
        auto const share = [&](std::int64_t coins) {
            return static_cast<double>(coins) / static_cast<double>(tally.FullPrice);
        };
        std::printf("%-9s %6.2f %6.2f %6.2f %6.2f %8.1f %6.2f %7.2f %6.2f\n", stage->Reference.c_str(), stage->WinRate,
                    tally.MeanScore(), each(tally.Wins), each(tally.Ties), each(tally.CorrectAnswers),
                    each(tally.Boxes), share(tally.Won), share(tally.Paid));
        // Fewer matches leave too much to chance.
        if (tally.Matches >= 1000 && std::abs(tally.MeanScore() - stage->WinRate) > 0.05)
            findings.push_back("The mean score on " + stage->Reference + " misses its target");
    }
    std::ranges::copy(simulation.Faults(), std::back_inserter(findings));
    return findings;
}

// Beside the match paid in coins. In gems: the coins saved and won at the price of the smallest pack, and the boxes at
// theirs.
static Findings PrintBets(Skill const& skill, Request const& request) {
    SimulatedPlayer player(skill.Knowledge, request.Game.Seed);
    player.RemembersAnswers = skill.RemembersAnswers;
    Simulation simulation(player);
    auto const pack = PurchaseStore::Get("coins_1");
    std::puts("stage      price    xp  matches' prices  boxes  more than for coins, in gems");
    for (auto const& stage : StageStore::CampaignStages()) {
        double plain = 0;
        auto const play = [&](std::shared_ptr<HardCurrencyBet const> const& bet) {
            auto const tally = simulation.PlayStage(stage, request.Matches, bet);
            auto const each = [&](std::int64_t sum) { return static_cast<double>(sum) / std::max(tally.Matches, 1); };
            double const gemsOfCoin =
                static_cast<double>(pack->GetInputQuantity()) / pack->GetFinalOutput().front().Amount();
            double const worth = each(tally.Won - tally.Paid) * gemsOfCoin + each(tally.BoxWorth);
            if (!bet) plain = worth;
            std::printf("%-9s %6d %5.0f %16.2f %6.1f %10.1f\n", stage->Reference.c_str(),
                        bet ? bet->HardCurrencyCost : 0, each(tally.Xp),
                        each(tally.Won - tally.Paid) / stage->BaseCost.Amount, each(tally.BoxWorth), worth - plain);
        };
        play(nullptr);
        auto const bets = HardCurrencyBetLogic::Factory::ConstructForCampaignMode();
        for (auto const& bet : bets.GetAvailableBetsForStage(*stage, true).Bets) play(bet);
    }
    return simulation.Faults();
}

// A start fetches the coming events, and frames fetch their art, without which they stay away. The lobby then stops
// listening, as it does when a match begins: the player takes its steps himself.
static void ComeBack(Driver& game, bool startAnew, Callback const& onFrame = {}) {
    if (startAnew) {
        game.Restart();
        auto const inLobby = [&] {
            SafeInvoke(onFrame);
            return game.See().Scene == "Lobby";
        };
        game.WaitUntil(inLobby, "the lobby");
        EventManager::Dispatcher().ClearUnAwoken();
        EventManager::Dispatcher().ClearAllOnSceneLoad();
    }
    game.Wait(1.5);
}

static void PrintDay(EconomyRun::Day const& day) {
    std::printf("%3d %6d %8d %6d %8d %4d %9ld %8.1f %5ld %7ld %7d %7d %4d %6d %5d", day.Number, day.Level,
                day.ExpertLevels, day.Price, day.Played.Matches, day.Played.OnTopStage, day.Coins, day.MatchesInHand(),
                day.Gems, day.GemsEarnedInAWeek, day.Crowns, day.HighestTarget, day.Ads, day.TimesBroke,
                static_cast<int>(day.LongestWait / 1min));
    for (auto const& name : day.News) std::printf("  %s", name.c_str());
    std::puts("");
}

static void PrintExtremes(std::vector<EconomyRun::Day> const& days) {
    using Day = EconomyRun::Day;
    auto const most = [&](auto measure) { return std::ranges::max(days | std::views::transform(measure)); };
    std::printf("At most: %d minutes of waiting, broke %d times a day, %.0f matches in hand, %ld gems a week\n",
                static_cast<int>(most(&Day::LongestWait) / 1min), most(&Day::TimesBroke), most(&Day::MatchesInHand),
                most(&Day::GemsEarnedInAWeek));
    if (days.back().CentsPaid > 0) std::printf("Paid: %.2f dollars\n", days.back().CentsPaid / 100.);
    if (auto const fullWeeks = days | std::views::drop(6); !fullWeeks.empty())
        std::printf("At least: %ld gems a week\n",
                    std::ranges::min(fullWeeks | std::views::transform(&Day::GemsEarnedInAWeek)));
}

// Coins and gems a day, and the rest as it came.
static void PrintAccounts(EconomyRun::Ledger const& accounts, int days) {
    auto const print = [&](std::string const& reason, EconomyRun::Movement const& sum) {
        std::printf("%6d %8.2f %8.2f %6d %9d %6d  %s\n", sum.Times, sum.Coins / days, sum.Gems / days, sum.Cards,
                    sum.Lifelines, sum.Boxes, reason.c_str());
    };
    std::puts(" times  matches     gems  cards lifelines  boxes  (coins, in matches, and gems a day; the rest in all)");
    for (auto const& [reason, sum] : accounts.Reasons) print(reason, sum);
    EconomyRun::Movement won;
    for (auto const& [box, sum] : accounts.OpenedBoxes) won += sum;
    print("boxes of matches and of the lobby", won);
}

static Findings PrintDays(Skill const& skill, Request const& request, Driver& game) {
    EconomyRun run({skill.Knowledge, request.Matches, request.Ads, request.Kind, skill.RemembersAnswers},
                   request.Game.Seed, [&](TimeSpan span) {
                       game.Wait(0.1); // so that his points reach the league
                       game.MoveClock(span);
                   });
    run.OnVisit = [&](int visit) { ComeBack(game, visit == 0, [&] { run.KeepAccounts(); }); };
    Findings findings;
    std::vector<EconomyRun::Day> days;
    std::puts(
        "day  level  experts  price  matches  top     coins  in hand  gems  a week  crowns  target  ads  broke  wait  "
        "new");
    for (int number = 1; number <= request.Days; ++number) {
        auto const& day = days.emplace_back(run.PlayDay());
        PrintDay(day);
        std::ranges::copy(EconomyRun::Unfairness(day, request.Kind), std::back_inserter(findings));
    }
    PrintExtremes(days);
    PrintAccounts(run.Accounts(), request.Days);
    constexpr int daysOfCalendar = 84;
    if (request.Days >= daysOfCalendar) std::ranges::copy(run.Imbalance(request.Kind), std::back_inserter(findings));
    std::ranges::copy(run.Faults(), std::back_inserter(findings));
    return findings;
}

// The average player comes for nine matches a day, until half of what he is asked was asked before, on two days in a
// row.
static Findings PrintQuestions(Request const& request) {
    constexpr int visits = 3, daysWanted = 27;
    Findings findings;
    std::puts("language  matches  days");
    for (auto const& language : Services::Language::SupportedLanguages::AllKeys) {
        auto options = request.Game;
        if (!options.Language.empty() && options.Language != language) continue;
        options.Language = language;
        Driver game(options);
        ComeBack(game, true);
        SimulatedPlayer player(SimulatedPlayer::average, options.Seed);
        Simulation simulation(player);
        auto const stage = StageStore::GetFirstCampaignStage(); // where no live event wants to be looked after
        int days = 0;
        for (int inARow = 0; inARow < 2; ++days) {
            Simulation::Tally day;
            for (int visit = 0; visit < visits; ++visit) {
                auto const played = simulation.PlayStage(stage, request.Matches);
                day.Asked += played.Asked;
                day.AskedBefore += played.AskedBefore;
                game.Wait(3); // so that new questions arrive
            }
            inARow = 2 * day.AskedBefore > day.Asked ? inARow + 1 : 0;
            game.MoveClock(24h);
        }
        --days; // the second of the two
        std::printf("%-8s %8d %5d\n", std::string(language).c_str(), visits * request.Matches * days, days);
        if (days < daysWanted) findings.push_back("The questions last too short in " + std::string(language));
        std::ranges::copy(simulation.Faults(), std::back_inserter(findings));
    }
    return findings;
}

// True when nothing was found.
static bool Report(Findings const& findings) {
    for (auto const& finding : findings) std::printf("Wrong: %s\n", finding.c_str());
    return findings.empty();
}

int main(int count, char** arguments) try {
    setenv("TZ", "UTC", 1); // some discounts are drawn from the local clock
    Request const request = ReadRequest({arguments + 1, arguments + count});
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    Log::SetLowestLevel(Log::Level::Warning);
    if (request.What == "questions") return Report(PrintQuestions(request)) ? 0 : 1;
    bool sound = true;
    for (auto const& skill : request.Skills) {
        std::printf("\nThe %s player\n", skill.Name.c_str());
        Driver game(request.Game);
        auto const findings = request.What == "stages" ? PrintStages(skill, request)
                              : request.What == "bets" ? PrintBets(skill, request)
                                                       : PrintDays(skill, request, game);
        game.Frame(); // which throws if anything was reported
        sound = Report(findings) && sound;
    }
    return sound ? 0 : 1;
} catch (std::exception const& failure) {
    std::cerr << "simulate: " << failure.what() << '\n';
    return 1;
}
