// Lets a weak, an average and a strong player play through the game's rules, and prints the tables by which prices,
// prizes and opponents are tuned. It fails on a fault, a crash report, or an unfair day (docs/economy.md).
//
//     simulate stages [--matches 1000] [options of drive]    so many matches at each stage
//     simulate days [--matches 3] [options of drive]         ninety days of three visits, so many matches a visit
//
// With --skill weak, average or strong only that one plays.
#include <Std.h>

#include "tools/workshop/Driver.h"
#include "tools/workshop/Script.h"
#include "tools/workshop/Simulation.h"

#include <cstdio>
#include <iostream>

static void PrintStages(Simulation& simulation, int matches) {
    std::puts("stage     target  score   wins   ties  answers  boxes  return  price");
    for (auto const& stage : StageStore::CampaignStages()) {
        auto const tally = simulation.PlayStage(stage, matches);
        auto const each = [&](int count) { return static_cast<double>(count) / std::max(tally.Matches, 1); };
        // Of the full price: the clock stands still, and may stand in an event that lowers it.
        auto const share = [&](std::int64_t coins) { return static_cast<double>(coins) / static_cast<double>(tally.FullPrice); };
        std::printf("%-9s %6.2f %6.2f %6.2f %6.2f %8.1f %6.2f %7.2f %6.2f\n", stage->Reference.c_str(), stage->WinRate,
                    tally.MeanScore(), each(tally.Wins), each(tally.Ties), each(tally.CorrectAnswers),
                    each(tally.Boxes), share(tally.Won), share(tally.Paid));
    }
}

// False when a day was unfair.
static bool PrintDays(Simulation& simulation, int matchesAVisit) {
    std::puts("day  level  price  matches    paid     won claimed    coins   gems  ads  wait  new");
    bool fair = true;
    for (int number = 1; number <= 90; ++number) {
        auto const day = simulation.PlayDay(matchesAVisit);
        std::printf("%3d %6d %6d %5d/%-2d %7ld %7ld %7ld %8ld %6ld %4d %5d", number, day.Level, day.Stage->BaseCost.Amount,
                    day.Played.Matches, day.MatchesWanted, day.Played.Paid, day.Played.Won,  day.CoinsClaimed, day.Coins, day.Gems,
                    day.Ads, static_cast<int>(day.LongestWait / 1min));
        for (auto const& name : day.News) std::printf("  %s", name.c_str());
        std::puts("");
        for (auto const& complaint : Simulation::Unfairness(day, number)) {
            std::printf("Unfair: %s\n", complaint.c_str());
            fair = false;
        }
    }
    return fair;
}

// A start fetches the coming events, and frames fetch their art, without which they stay away.
static void ComeBack(Driver& game, bool startAnew) {
    if (startAnew) {
        game.Restart();
        game.WaitFor("Lobby");
    }
    game.Wait(1.5);
}

int main(int count, char** arguments) try {
    std::invalid_argument const usage(
        "it is started as: simulate stages|days [--matches N] [--skill S] [options of drive]");
    std::string const table = count > 1 ? arguments[1] : "";
    if ((table != "stages" && table != "days") || count % 2) throw usage;
    DriverOptions options{.Player = "first-day"};
    std::string onlySkill;
    int matches = table == "stages" ? 1000 : 3;
    for (int i = 2; i < count; i += 2)
        if (arguments[i] == std::string_view("--matches"))
            matches = std::stoi(arguments[i + 1]);
        else if (arguments[i] == std::string_view("--skill"))
            onlySkill = arguments[i + 1];
        else if (!Script::ReadOption(options, arguments[i], arguments[i + 1]))
            throw usage;

    if (!std::set<std::string>{"", "weak", "average", "strong"}.contains(onlySkill)) throw usage;

    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    bool sound = true;
    for (auto const& [name, knowledge] : {std::pair{"weak", SimulatedPlayer::weak},
                                          {"average", SimulatedPlayer::average},
                                          {"strong", SimulatedPlayer::strong}}) {
        if (!onlySkill.empty() && onlySkill != name) continue;
        std::printf("\nThe %s player\n", name);
        Driver game(options);
        Simulation simulation(knowledge, options.Seed, [&](TimeSpan span) { game.MoveClock(span); });
        simulation.OnVisit = [&](int visit) { ComeBack(game, visit == 0); };
        if (table == "stages") PrintStages(simulation, matches);
 else sound = PrintDays(simulation, matches) && sound;
        game.Frame(); // which throws if anything was reported
        for (auto const& fault : simulation.Faults()) std::printf("Fault: %s\n", fault.c_str());
        sound = sound && simulation.Faults().empty();
    }
    return sound ? 0 : 1;
} catch (std::exception const& failure) {
    std::cerr << "simulate: " << failure.what() << '\n';
    return 1;
}
