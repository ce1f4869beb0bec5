// Plays the game without a display, by commands: see `drive --help`.
#include <fstream>
#include <iostream>
#include <sstream>
#include <utility>

#include "tools/workshop/Film.h"
#include "tools/workshop/Script.h"

// Stops at the first command that fails and returns 1 for the exit code. The film is declared
// after the game it uses, so it is destroyed first.
static int Play(DriverOptions const& options, std::string const& filmFolder, std::istream& script, char separator) {
    Driver game(options);
    std::optional<Film> film;
    if (!filmFolder.empty()) film.emplace(game, filmFolder);
    for (std::string line; std::getline(script, line, separator);) {
        try {
            Script::Run(game, line, std::cout);
        } catch (std::exception const& failure) {
            // Taken while the game still stands as the failed command left it.
            game.Picture("build/drive-failure.png");
            std::cerr << "drive: " << line << ": " << failure.what() << "\nThe screen is in build/drive-failure.png\n";
            return 1;
        }
    }
    return 0;
}

// The try around the whole body also catches what Play lets through, such as a failure while the
// Driver is being made, and turns it into exit code 1.
int main(int count, char** arguments) try {
    DriverOptions options;
    std::string commands, file, film;
    // Every option but --help takes the next word as its value. A lone -c at the end falls through
    // to the last branch, where i + 1 == count refuses it before the missing value is read. Of
    // several file names the last one counts.
    for (int i = 1; i < count; ++i) {
        std::string const word = arguments[i];
        if (word == "--help") {
            std::cout << "drive [OPTION...] [FILE]            plays the commands in the file or on standard input\n"
                         "drive [OPTION...] -c 'see; back'    plays these\n"
                         "drive --film FOLDER ...             leaves a picture of each new screen, and a log of taps "
                         "and sounds\n"
                      << Script::Help();
            return 0;
        }
        if (!word.starts_with('-'))
            file = word;
        else if (word == "-c" && i + 1 < count)
            commands = arguments[++i];
        else if (word == "--film" && i + 1 < count)
            film = arguments[++i];
        else if (i + 1 == count || !Script::ReadOption(options, word, arguments[++i]))
            throw std::invalid_argument("I don't understand " + word + "; see drive --help");
    }
    // Commands given with -c win over a file, and both over standard input. They are split at each
    // ';', even one inside a command, while files and input go line by line.
    if (std::istringstream given(commands); !commands.empty()) return Play(options, film, given, ';');
    if (file.empty()) return Play(options, film, std::cin, '\n');
    std::ifstream script(file);
    if (!script) throw std::invalid_argument("There is no file " + file);
    return Play(options, film, script, '\n');
} catch (std::exception const& failure) {
    std::cerr << "drive: " << failure.what() << "\n";
    return 1;
}
