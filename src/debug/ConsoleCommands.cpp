/*
 * Turns a typed line into a call: the first word picks a command out of one list, and the rest
 * become its arguments. That list is gathered from the subject tables on first use and then kept,
 * sorted by name because the lookup is a binary search. Commands marked as needing a player are
 * refused before any of their arguments is read.
 */
#include "debug/ConsoleCommands.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "debug/commands/CommandTables.h"
#include "lobby/features/records/Feature.h"
#include "lobby/tutorial/FTUEManager.h"

#include <iomanip>
#include <sstream>

namespace ConsoleCommands {
namespace {

std::string Help(std::string const& subject) {
    std::string lines;
    for (auto const& command : All()) {
        std::string const line = std::string(command.Name) + (command.Arguments.empty() ? "" : " ") +
                                 std::string(command.Arguments) + "\n    " + std::string(command.Description) + "\n";
        // The search covers name, arguments and description, without regard to case. An empty
        // subject finds an empty range, just as a miss does, so it is tested on its own to list
        // everything.
        auto const contains = std::ranges::search(line, subject, {}, ::tolower, ::tolower);
        if (!contains.empty() || subject.empty()) lines += line;
    }
    return lines;
}

std::vector<ConsoleCommand> Gather() {
    std::vector<ConsoleCommand> all;
    for (auto const table :
         {BattlePassCommands, BingoCommands, BoxCommands, CalendarCommands, CapsuleCommands, EventCommands,
          ExperditionCommands, GoalCommands, LeagueCommands, LobbyCommands, MatchCommands, OfferCommands,
          StreakEventCommands, TugOfWarCommands, TutorialCommands, VipCommands})
        all.insert(all.end(), table().begin(), table().end());
    // The place of this loop matters: it marks only the rows gathered so far. A table moved below
    // it would have its commands run while there is no player.
    for (auto& command : all) command.NeedsPlayer = true;
    for (auto const table :
         {AccountCommands, AdCommands, CheatCommands, DataCommands, DiagnosticCommands, NoticeCommands, PlayerCommands,
          QuestionCommands, SceneCommands, SegmentCommands, ShopCommands})
        all.insert(all.end(), table().begin(), table().end());
    std::ranges::sort(all, {}, &ConsoleCommand::Name);
    return all;
}

}

std::vector<ConsoleCommand> const& All() {
    static std::vector<ConsoleCommand> const all = Gather();
    return all;
}

std::string Run(std::string const& line) {
    std::istringstream text(line);
    std::string name;
    text >> name;
    ConsoleCommand::Words words;
    for (std::string word; text >> std::quoted(word);) words.push_back(word);
    if (name == "?") return Help(words.empty() ? "" : words.front());
    // lower_bound stops at the first name that is not less than the typed one, so a misspelt name
    // lands on a neighbour or at the end. Both cases are tested before the command is used. Case
    // counts here, unlike in the help.
    auto const command = std::ranges::lower_bound(All(), name, {}, &ConsoleCommand::Name);
    if (command == All().end() || command->Name != name) throw KeyNotFound("The console has no command " + name);
    if (command->NeedsPlayer && !Quizora::User)
        throw InvalidOperation(name + " needs a player, and none is loaded yet");
    return command->Run(std::move(words));
}

void DebugReloadScene() { DebugLoadScene(Scenes::Running().Name()); }

void DebugLoadScene(std::string const& sceneName) {
    FTUEManager::Abort(true); // a step that runs can't go on in another scene
    Quizora::Instance().TransitionToScene(sceneName, TransitionScene::Loader);
}

void SetSetting(std::string const& key, std::string const& val) { SettingsStore::SetValue(key, val); }

void EnableFeature(std::string const& key, bool val) {
    ChangeRow<FeatureStore>(key, [val](Model::Feature& feature) { feature.Enabled = val; });
}

}
