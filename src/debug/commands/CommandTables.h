// The tables of the console, each with the commands of one subject, and what several of them need.
#pragma once
#include "core/Failures.h"
#include "core/time/DateTimeJson.h"
#include "debug/ConsoleCommands.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"

namespace ConsoleCommands {

using ConsoleTable = std::span<ConsoleCommand const>;

ConsoleTable AccountCommands();
ConsoleTable AdCommands();
ConsoleTable BattlePassCommands();
ConsoleTable BingoCommands();
ConsoleTable BoxCommands();
ConsoleTable CalendarCommands();
ConsoleTable CapsuleCommands();
ConsoleTable CheatCommands();
ConsoleTable DataCommands();
ConsoleTable DiagnosticCommands();
ConsoleTable EventCommands();
ConsoleTable ExperditionCommands();
ConsoleTable GoalCommands();
ConsoleTable LeagueCommands();
ConsoleTable LobbyCommands();
ConsoleTable MatchCommands();
ConsoleTable NoticeCommands();
ConsoleTable OfferCommands();

ConsoleTable PlayerCommands();
ConsoleTable QuestionCommands();
ConsoleTable SceneCommands();
ConsoleTable SegmentCommands();
ConsoleTable ShopCommands();
ConsoleTable StreakEventCommands();
ConsoleTable TugOfWarCommands();
ConsoleTable TutorialCommands();
ConsoleTable VipCommands();

// The one that the running scene has, shown or not.
template <class T> T* InScene() { return Scenes::Running().Top().GetBelow<T>(true); }

// A row of reference data; what was mistyped says so.
template <class Rows> typename Rows::Row Existing(std::string const& reference) {
    if (auto row = Rows::Get(reference)) return row;
    throw KeyNotFound("There is no " + reference);
}

// Puts a changed copy in the place of a row of reference data, or behind the others under a new reference. It stays
// until they load again. False when there is no such row.
template <class Rows, class Change> bool ChangeRow(std::string_view reference, Change change) {
    struct Store : Rows {
        static auto& Get() { return Rows::Store(); }
    };
    auto const row = Rows::Get(reference);
    if (!row) return false;
    auto changed = std::make_shared<std::remove_const_t<typename Rows::Row::element_type>>(*row);
    change(*changed);
    Store::Get().Replace(std::move(changed));
    return true;
}

}
