// Kills real processes of the game during purchases, claims, spins and draws, and checks that nothing is lost and nothing
// paid twice:
//
//     kills --seed N --each N --jobs N [ACTION...]
//
// Each action is interrupted so often, at moments drawn from the seed: mostly between two changes on the disk.
#include <algorithm>
#include <iostream>
#include <utility>

#include "core/chance/Random.h"
#include "core/numbers/Numbers.h"
#include "tools/workshop/KillTrial.h"
#include "tools/workshop/OwnProcess.h"

namespace fs = std::filesystem;

namespace {

struct Options {
    int Seed = 1;
    int Each = 10;
    int Jobs = 8;
    int Change = -1;
    std::vector<std::string> Actions;
};

Options Read(int count, char** arguments) {
    Options options;
    std::map<std::string_view, int*> const numbers{
        {"--seed", &options.Seed}, {"--each", &options.Each}, {"--jobs", &options.Jobs}, {"--change", &options.Change}};
    for (int i = 1; i < count; ++i)
        if (auto const number = numbers.find(arguments[i]); number == numbers.end())
            options.Actions.emplace_back(arguments[i]);
        else if (++i < count)
            *number->second = ParseNumber<int>(arguments[i]);
    return options;
}

// Every fourth by the clock.
KillTrial::Moment DrawMoment(KillTrial::Moment length, int number, Random& random) {
    if (number % 4 == 3) return {.Delay = std::chrono::microseconds(random.Next(static_cast<int>(length.Delay.count())))};
    return {random.Next(length.Change + 1), std::chrono::milliseconds(random.Next(2) * random.Next(100))};
}

std::string TextOf(KillTrial::Moment moment) {
    auto const delay = NumberText(moment.Delay.count() / 1000) + " ms";
    return moment.Change < 0 ? "after " + delay : "after change " + NumberText(moment.Change) + " and " + delay;
}

std::string Try(ValuableAction const& action, fs::path const& player, fs::path const& folder, Options const& options) {
    fs::create_directories(folder);
    KillTrial trial(action, folder, options.Seed);
    trial.Prepare(player);
    Random random(options.Seed);
    std::map<KillTrial::Verdict, int> verdicts;
    std::string failures;
    int failed = 0;
    for (int i = 0; i < options.Each; ++i) {
        auto moment = DrawMoment(trial.Length(), i, random);
        if (options.Change >= 0) moment = {options.Change};
        try {
            ++verdicts[trial.Kill(moment, NumberText(i))];
        } catch (std::exception const& failure) {
            ++failed;
            failures += "  killed " + TextOf(moment) + ": " + failure.what() + "\n";
        }
    }
    using enum KillTrial::Verdict;
    return std::string(failed ? "FAILED " : "ok ") + action.Name + ": " + NumberText(options.Each) + " kills within " +
           NumberText(trial.Length().Change) + " changes; undone " + NumberText(verdicts[Before]) + ", halfway " +
           NumberText(verdicts[Halfway]) + ", done " + NumberText(verdicts[After]) + ", wrong " + NumberText(failed) +
           "\n  (" + trial.Effect() + ")\n" + failures;
}

int Play(Options const& options) {
    std::string pattern = (fs::exists("/dev/shm") ? "/dev/shm/" : "/tmp/") + std::string("quizora-kills-XXXXXX");
    fs::path const place = mkdtemp(pattern.data());
    fs::create_directories(place / "player");
    KillTrial::MakePlayer(place / "player", options.Seed);
    bool sound = true;
    OwnProcess::Crew crew(options.Jobs);
    for (auto const& action : ValuableAction::All()) {
        if (!options.Actions.empty() && std::ranges::count(options.Actions, action.Name) == 0) continue;
        auto const folder = place / action.Name;
        crew.Start(place / "log", [&action, &place, &options, folder] { return Try(action, place / "player", folder, options); },
                   [&, folder](OwnProcess::Outcome const& outcome) {
                       bool const good = outcome.Answer.starts_with("ok");
                       if (good) fs::remove_all(folder);
                       sound = sound && good;
                       std::cout << (outcome.Answer.empty() ? std::string("FAILED ") + action.Name + ": " + outcome.Failure + "\n" : outcome.Answer) << std::flush;
                   });
    }
    crew.Finish();
    if (sound) fs::remove_all(place);
    else std::cout << "The games that failed, and their logs, are in " << place.string() << "\n";
    return sound ? 0 : 1;
}

}

int main(int count, char** arguments) try {
    return Play(Read(count, arguments));
} catch (std::exception const& failure) {
    std::cerr << "kills: " << failure.what() << '\n';
    return 1;
}
