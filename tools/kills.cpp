// Kills real processes of the game during purchases, claims, draws and matches, and checks that nothing is lost and
// nothing paid twice: see `kills --help`.
#include <algorithm>
#include <iostream>
#include <set>
#include <utility>

#include "core/chance/Random.h"
#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "tools/workshop/KillTrial.h"
#include "tools/workshop/OwnProcess.h"

namespace fs = std::filesystem;

namespace {

// What the command line asks for, with the defaults that hold when an option is left out. An empty
// Actions stands for all of them: see Chosen.
struct Options {
    int Each = 10;
    int Seed = 1;
    // Below zero means that no change was named, and DrawMoments then draws the moments itself;
    // zero is already a valid change.
    int Change = -1;
    int Jobs = 8;
    bool Twice = false;
    std::vector<std::string> Actions;
};

// The map leads from an option's name to the field of the local `options` that its number goes to,
// so a new option with a number needs just a field and an entry here. Words without dashes are
// taken as actions unchecked; Chosen refuses the unknown ones.
Options Read(std::vector<std::string> const& words) {
    Options options;
    std::map<std::string, int*> const numbers{
        {"--each", &options.Each}, {"--seed", &options.Seed}, {"--change", &options.Change}, {"--jobs", &options.Jobs}};
    for (std::size_t i = 0; i < words.size(); ++i) {
        auto const& word = words[i];
        if (word == "--twice") {
            options.Twice = true;
            continue;
        }
        if (!word.starts_with("--")) {
            options.Actions.push_back(word);
            continue;
        }
        auto const number = numbers.find(word);
        // The order matters: an unknown option throws before `++i`, and a known one moves on to
        // its value. With "--seed 7" `i` now stands on "7", which the loop then skips; "--seed" as
        // the last word has no value and throws.
        if (number == numbers.end() || ++i == words.size())
            throw std::invalid_argument("I don't understand " + word + "; see kills --help");
        *number->second = ParseNumber<int>(words[i]);
    }
    return options;
}

// Keeps the order in which the names were given. One unknown name stops the whole run before any
// folder is made.
std::vector<ValuableAction> Chosen(std::vector<std::string> const& names) {
    auto const all = ValuableAction::All();
    std::vector<ValuableAction> chosen;
    for (auto const& name : names) {
        auto const found = std::ranges::find(all, name, &ValuableAction::Name);
        if (found == all.end()) throw std::invalid_argument("There is no action " + name);
        chosen.push_back(*found);
    }
    return names.empty() ? std::vector(all.begin(), all.end()) : chosen;
}

// In half of the cases the disk hangs before the kill, while the rest of the game goes on.
std::vector<KillTrial::Moment> DrawMoments(KillTrial::Moment length, Options const& options) {
    Random random(options.Seed);
    std::vector<KillTrial::Moment> moments;
    std::vector<int> changes;
    while (static_cast<int>(moments.size()) < options.Each) {
        // With --change all moments are the same, so the loop just repeats this one until there
        // are enough.
        if (options.Change >= 0) {
            moments.push_back({options.Change});
            continue;
        }
        // The moments at 3, 7, 11 and so on are by the clock: they set no Change, just a delay of
        // 0 to 999 thousandths of the measured length. A draw of 250 in a length of 400 ms gives
        // 100 ms. Multiplying comes first, as dividing the draw by 1000 would give 0.
        if (moments.size() % 4 == 3) {
            moments.push_back({.Delay = length.Delay * random.Next(1000) / 1000});
            continue;
        }
        // Shuffles the numbers from 0 to length.Change, both included, by putting each at a random
        // place among those before it. Moments are taken from the back and the list is refilled
        // when empty, so no change comes a second time before all have had their turn. With
        // length.Change 2, the first three moments hold 0, 1 and 2 in some order.
        if (changes.empty())
            for (int change = 0; change <= length.Change; ++change)
                changes.insert(changes.begin() + random.Next(change + 1), change);
        // The first draw is 0 or 1 and switches the delay off or on; the second one makes it 0 to
        // 99 ms.
        moments.push_back({changes.back(), std::chrono::milliseconds(random.Next(2) * random.Next(100))});
        changes.pop_back();
    }
    return moments;
}

fs::path PlaceOf(std::string const& player, fs::path const& place) { return place / ("player " + player); }

// What happens to the action, in words, and the trial of it.
using Disturbances = std::vector<std::pair<std::string, std::function<KillTrial::Verdict()>>>;

// Nothing is killed here: each entry kills when it is called. It holds the trial by reference and
// its moment by copy, so the trial must outlive the list. The delay counts microseconds, and the
// text cuts them to whole milliseconds: 2500 is shown as 2 ms.
Disturbances Kills(KillTrial const& trial, Options const& options) {
    Disturbances kills;
    for (auto const moment : DrawMoments(trial.Length(), options))
        kills.emplace_back("killed " +
                               (moment.Change < 0 ? "by the clock" : "after change " + NumberText(moment.Change)) +
                               " and " + NumberText(moment.Delay.count() / 1000) + " ms",
                           [&trial, moment] { return trial.Kill(moment); });
    return kills;
}

Disturbances SecondTaps(KillTrial const& trial, Options const& options) {
    // Counted in frames, like SecondTap's Frames.
    constexpr int halfASecond = 15;
    Random random(options.Seed);
    Disturbances taps;
    for (int i = 0; i < options.Each; ++i) {
        int const later = random.Next(2, halfASecond + 1);
        // The first two taps come after 0 and 1 frames, the tightest cases, whatever the seed; the
        // others after 2 to 15. Those at 3, 7, 11 and so on use the back key instead.
        KillTrial::SecondTap const second{i < 2 ? i : later, i % 4 == 3};
        taps.emplace_back((second.OnBackKey ? "left after " : "tapped again after ") + NumberText(second.Frames) +
                              " frames",
                          [&trial, second] { return trial.TapTwice(second); });
    }
    return taps;
}

// The report on one action; it begins with "ok" or "FAILED".
std::string Interrupt(ValuableAction const& action, fs::path const& place, Options const& options) {
    // The trial gets a folder named after the action, the same path that Play removes after a good
    // report. The player's folder must have been made by then.
    KillTrial trial(action, place / action.Name);
    trial.Prepare(PlaceOf(action.Player, place));
    std::map<KillTrial::Verdict, int> verdicts;
    std::string failures;
    int failed = 0;
    // The `try` is the body of the loop, so a failure is noted and the next disturbance still
    // takes place. When `play()` throws, no verdict is counted for it.
    for (auto const& [what, play] : options.Twice ? SecondTaps(trial, options) : Kills(trial, options)) try {
            ++verdicts[play()];
        } catch (std::exception const& failure) {
            ++failed;
            failures += "  " + what + ": " + failure.what() + "\n";
        }
    using enum KillTrial::Verdict;
    // A verdict that did not come up is printed as 0, since the map adds a missing key with that
    // value.
    return std::string(failed ? "FAILED " : "ok ") + action.Name + ": " + NumberText(options.Each) +
           (options.Twice ? " second taps" : " kills") + " among " + NumberText(trial.Length().Change) +
           " changes, which left it undone " + NumberText(verdicts[Before]) + ", half done " +
           NumberText(verdicts[Halfway]) + ", done " + NumberText(verdicts[After]) + ", wrong " + NumberText(failed) +
           " times. It brings " + trial.Effect() + "\n" + failures;
}

bool Play(Options const& options) {
    auto const actions = Chosen(options.Actions);
    std::string pattern = (fs::exists("/dev/shm") ? fs::path("/dev/shm") : fs::temp_directory_path()) / "kills-XXXXXX";
    // mkdtemp writes the real name over the X's in `pattern`, which is why the string can be
    // changed and `place` is taken from it afterwards.
    if (!mkdtemp(pattern.data())) throw std::runtime_error("No folder can be made at " + pattern);
    fs::path const place = pattern;

    // Several actions may share a player; the set makes each one once. This has to be done before
    // the crew starts, as every Interrupt looks for its player's folder.
    std::set<std::string> players;
    for (auto const& action : actions) players.insert(action.Player);
    for (auto const& player : players) KillTrial::MakePlayer(PlaceOf(player, place), player);

    bool sound = true;
    OwnProcess::Crew crew(options.Jobs);
    for (auto const& action : actions) {
        // Takes in the report of one action. An empty answer means that no report came, so the
        // outcome's Failure is printed instead; as it does not begin with "ok", it counts as
        // failed too. The folder of a failed action stays for a look at it.
        auto const note = [&](OwnProcess::Outcome const& outcome) {
            bool const isSound = outcome.Answer.starts_with("ok");
            sound = sound && isSound;
            if (isSound) fs::remove_all(place / action.Name);
            std::cout << (outcome.Answer.empty() ? std::string("FAILED ") + action.Name + ": " + outcome.Failure + "\n"
                                                 : outcome.Answer)
                      << std::flush;
        };
        // The work and the note hold `action`, `place`, `options` and `sound` by reference, so
        // these must live until Finish has returned.
        crew.Start(
            place / "log", [&] { return Interrupt(action, place, options); }, note);
    }
    // Only after this is `sound` settled, because the notes on the reports write it.
    crew.Finish();
    if (sound)
        fs::remove_all(place);
    else
        std::cout << "What the kills left, with logs, is in " << place.string() << "\n";
    return sound;
}

}

int main(int count, char** arguments) try {
    std::vector<std::string> const words(arguments + 1, arguments + count);
    if (ListExtensions::Contains(words, "--help")) {
        std::cout
            << "kills [OPTION...] [ACTION...]   interrupts these actions, or all\n"
               "Options:\n"
               "  --each N      so often: every fourth time by the clock, else after one of its changes on the disk\n"
               "  --seed N      draws after which ones\n"
               "  --change N    always after this one\n"
               "  --twice       kills nobody: each button is tapped again within half a second, or the back key\n"
               "                follows and the player comes again\n"
               "  --jobs N      so many actions at a time\n"
               "Actions:\n";
        for (auto const& action : ValuableAction::All()) std::cout << "  " << action.Name << '\n';
        return 0;
    }
    // The exit code is 0 when every action was sound, and 1 for a failed action as well as for an
    // exception.
    return Play(Read(words)) ? 0 : 1;
} catch (std::exception const& failure) {
    std::cerr << "kills: " << failure.what() << '\n';
    return 1;
}
