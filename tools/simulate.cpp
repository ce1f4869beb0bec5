// Lets a weak, an average and a strong player play through the game's rules, and prints the tables by which prices,
// prizes and opponents are tuned. It fails on a fault, or a crash report.
//
//     simulate stages [--matches 1000] [options of drive]    so many matches at each stage
//     simulate month [--matches 3] [options of drive]        thirty days of three visits, so many matches a visit
//
// With --skill weak, average or strong only that one plays.
#include <Std.h>

#include "tools/workshop/Driver.h"
#include "tools/workshop/Script.h"
#include "tools/workshop/Simulation.h"

#include <cstdio>
#include <iostream>

static void PrintStages(Simulation& simulation, int matches) {
    std::puts("stage     target  score   wins   ties  answers  boxes  return");
    for (auto const& stage : StageStore::CampaignStages()) {
        auto const tally = simulation.PlayStage(stage, matches);
        auto const each = [&](int count) { return static_cast<double>(count) / std::max(tally.Matches, 1); };
        std::printf("%-9s %6.2f %6.2f %6.2f %6.2f %8.1f %6.2f %7.2f\n", stage->Reference.c_str(), stage->WinRate,
                    tally.MeanScore(), each(tally.Wins), each(tally.Ties), each(tally.CorrectAnswers),
                    each(tally.Boxes), static_cast<double>(tally.Won) / static_cast<double>(tally.Paid));
    }
}

static void PrintMonth(Simulation& simulation, int matchesAVisit) {
    std::puts("day  level  price  matches    paid     won    coins   gems");
    for (int number = 1; number <= 30; ++number) {
        auto const day = simulation.PlayDay(matchesAVisit);
        std::printf("%3d %6d %6d %5d/%-2d %7ld %7ld %8ld %6ld\n", number, day.Level, day.Stage->BaseCost.Amount,
                    day.Played.Matches, day.MatchesWanted, day.Played.Paid, day.Played.Won, day.Coins, day.Gems);
    }
}

int main(int count, char** arguments) try {
    std::invalid_argument const usage(
        "it is started as: simulate stages|month [--matches N] [--skill S] [options of drive]");
    std::string const table = count > 1 ? arguments[1] : "";
    if ((table != "stages" && table != "month") || count % 2) throw usage;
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
        table == "stages" ? PrintStages(simulation, matches) : PrintMonth(simulation, matches);
        game.Frame(); // which throws if anything was reported
        for (auto const& fault : simulation.Faults()) std::printf("Fault: %s\n", fault.c_str());
        sound = sound && simulation.Faults().empty();
    }
    return sound ? 0 : 1;
} catch (std::exception const& failure) {
    std::cerr << "simulate: " << failure.what() << '\n';
    return 1;
}
