// The debug console: commands that show, grant, speed up and reset whatever the game has, for those who build and test
// it. `drive` and the tests link it, the player's game does not.
//
//     ConsoleCommands::Run("ItemGrant soft_currency 500");
//
// A command does what it says without asking whether the game would allow it. It joins by a row in the table of its
// subject in `debug/commands/`.
#pragma once
#include "debug/ConsoleCommand.h"
#include "rewards/TransactionData.h"

namespace ConsoleCommands {

// Answers with the command's report. A word with blanks stands in quotes; "?" lists the commands, and "? box" those
// that have to do with boxes. What a feature throws reaches the caller.
std::string Run(std::string const& line);

std::vector<ConsoleCommand> const& All();

// Why the player gains or loses something by a command.
inline TransactionData const transactionData{"console_command", "console_command"};

// What AllocateMemory holds until the program ends.
inline std::vector<std::vector<std::byte>> arrayHolder;

// What several commands do.
void DebugReloadScene();
void DebugLoadScene(std::string const& sceneName);
void SetSetting(std::string const& key, std::string const& val);
void EnableFeature(std::string const& key, bool val);

}
