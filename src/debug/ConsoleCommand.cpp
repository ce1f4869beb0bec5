/*
 * Fills up the words typed behind a command with the defaults of its remaining arguments and runs
 * it, and reads its true-or-false words.
 */
#include "debug/ConsoleCommand.h"

std::string ConsoleCommand::Run(Words words) const {
    std::size_t place = 0;
    for (std::string_view const argument : StringExtensions::Split(Arguments, ' ')) {
        // With "hours=1 minutes=0 seconds=0" and the single word 2, hours is skipped and two zeros
        // are appended, so place and words.size() both end at 3.
        if (argument.empty() || place++ < words.size()) continue;
        auto const equals = argument.find('=');
        if (equals == argument.npos) throw MissingArgument(std::string(Name) + " needs " + std::string(argument));
        words.emplace_back(argument.substr(equals + 1));
    }
    if (words.size() > place) throw InvalidFormat(std::string(Name) + " takes fewer words; quotes hold them together");
    return run(words);
}

bool ConsoleCommand::ReadSwitch(std::string const& word) {
    if (word == "1" || word == "0") return word == "1";
    if (auto const value = StringExtensions::ReadBool(word)) return *value;
    throw InvalidFormat("\"" + word + "\" is neither true nor false");
}
