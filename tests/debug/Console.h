// Commands of the debug console, typed as a developer would, in the running game.
#pragma once
#include <gmock/gmock.h>

#include "app/Quizora.h"
#include "debug/ConsoleCommands.h"
#include "events/EventService.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "shop/records/StepUpOffer.h"
#include "tools/workshop/Driver.h"

namespace Console {

// What a command may name in braces: an event of that kind, today's goal, the pass and an offer. All follow the
// calendar.
inline std::string ReferenceOf(std::string_view name) {
    if (name == "goal")
        return GoalPlacementStore::Get("daily")->AssociatedPlayerGoals().WhereActive().at(0)->GoalReference;
    if (name == "pass") return Model::PlayerBattlePassStore::FirstActive()->BattlePassEvent->Reference;
    if (name == "stepUp") return StepUpOfferStore::AllKeys()[0];
    for (auto const& event : EventService::GetAllEvents())
        if (event->KindName() == name) return event->Reference();
    throw DriveFailure("There is no event of the kind " + std::string(name));
}

inline std::string Type(std::string line) {
    for (auto open = line.find('{'); open != line.npos; open = line.find('{', open)) {
        auto const length = line.find('}', open) - open + 1;
        line.replace(open, length, ReferenceOf(std::string_view(line).substr(open + 1, length - 2)));
    }
    return ConsoleCommands::Run(line);
}

inline void WaitForScene(Driver& game) {
    game.Frame();
    game.WaitUntil([] { return !Quizora::Instance().SceneLoadInProgress(); }, "the scene");
}

struct Row {
    std::string_view Commands; // one after the other
    std::string_view Report;   // words that the last one says
};

inline void Expect(Driver& game, std::initializer_list<Row> rows) {
    for (auto const& [commands, expected] : rows) {
        SCOPED_TRACE(commands);
        try {
            std::string report;
            for (std::string_view const line : StringExtensions::Split(commands, "; ")) {
                report = Type(std::string(line));
                WaitForScene(game);
            }
            EXPECT_THAT(report, testing::HasSubstr(expected));
        } catch (std::exception const& failure) {
            ADD_FAILURE() << failure.what();
        }
    }
}

}
