// Plays the game at random and checks what must always hold:
//
//     monkey --seed N --taps N [options of drive]
//
// Language, screen, starting player, day and the switches of tests follow from the seed unless they are given.
#include <fstream>
#include <iostream>
#include <utility>

#include "tools/workshop/Monkey.h"
#include "tools/workshop/Script.h"
#include "tools/workshop/Watchman.h"

// Writes all commands, one a line, into a script named after the seed, and prints the last ones
// with the call of drive that repeats them. The script is closed when this returns, so it is
// complete even if the process ends right after.
static void TellHowToPlayItAgain(Driver& game, Monkey const& monkey) {
    std::string const name = "build/monkey/" + std::to_string(game.Options().Seed);
    std::filesystem::create_directories("build/monkey");
    std::ofstream script(name + ".txt");
    for (auto const& command : monkey.Commands()) script << command << '\n';
    constexpr std::size_t shown = 12;
    auto const& commands = monkey.Commands();
    std::cout << "The last of its " << commands.size() << " commands:\n";
    // The smaller of the two numbers is taken off, as the unsigned difference would wrap around
    // for short runs: 300 commands start at 288, 5 commands at 0.
    for (auto i = commands.size() - std::min(shown, commands.size()); i < commands.size(); ++i)
        std::cout << "  " << commands[i] << '\n';
    std::cout << "To see it again:\n  drive " << Script::OptionsText(game.Options()) << " " << name << ".txt\n";
}

static int Play(DriverOptions const& options, int taps) {
    std::cout << "It plays with " << Script::OptionsText(options) << std::endl;
    Driver game(options);
    Monkey monkey(game);
    // Declared after the game and the monkey, so it is destroyed before them: what it calls on a
    // hang uses both.
    Watchman const watchman(game, std::chrono::minutes(3), [&] {
        std::cout << "Seed " << options.Seed << " failed: The game hangs, no frame has ended for three minutes\n";
        TellHowToPlayItAgain(game, monkey);
        // _Exit neither flushes streams nor runs destructors, so without this the last lines could
        // be lost.
        std::cout << std::flush;
        std::_Exit(1);
    });
    bool sound = true;
    try {
        monkey.Play(taps);
    } catch (std::exception const& failure) {
        std::cout << "Seed " << options.Seed << " failed: " << failure.what() << '\n';
        sound = false;
    }
    // Blemishes do not stop the monkey. They are listed after a failure as well, and one alone is
    // enough to make the run fail.
    for (auto const& [path, what] : monkey.Findings().Blemishes())
        std::cout << "Blemish: " << path << ": " << what << '\n';
    sound = sound && monkey.Findings().Blemishes().empty();
    if (!sound) {
        TellHowToPlayItAgain(game, monkey);
        std::string const picture = "build/monkey/" + std::to_string(options.Seed) + ".png";
        game.Picture(picture);
        std::cout << "The screen is in " << picture << '\n';
    }
    std::cout << "Never reached:";
    for (auto const& screen : game.Templates().NeverShown()) std::cout << ' ' << screen;
    std::cout << std::endl;
    return sound ? 0 : 1;
}

int main(int count, char** arguments) try {
    std::vector<std::pair<std::string, std::string>> given;
    // Arguments are read in pairs of name and value; a last name without a value gets an empty
    // one.
    for (int i = 1; i < count; i += 2) given.emplace_back(arguments[i], i + 1 < count ? arguments[i + 1] : "");
    int seed = 1, taps = 300;
    // Seed and taps are looked for first, wherever they stand, because the other options follow
    // from the seed.
    for (auto const& [name, value] : given) {
        if (name == "--seed") seed = std::stoi(value);
        if (name == "--taps") taps = std::stoi(value);
    }
    DriverOptions options = Monkey::OptionsFor(seed);
    // What is given overrides what the seed chose, so this must come after OptionsFor. ReadOption
    // gets --seed as well; just --taps is kept from it.
    for (auto const& [name, value] : given)
        if (name != "--taps" && !Script::ReadOption(options, name, value))
            throw std::invalid_argument("it is started as: monkey --seed N --taps N [options of drive]");
    return Play(options, taps);
} catch (std::exception const& failure) {
    std::cerr << "monkey: " << failure.what() << '\n';
    return 1;
}
