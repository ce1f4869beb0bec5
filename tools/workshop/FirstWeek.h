// A new player's first days, lived by taps and without spending money: three short visits a day, with boxes, goals,
// experts, events and a few matches, won and lost.
//
//     Driver game;
//     for (auto const& visit : FirstWeek::Play(game)) std::cout << visit.Description() << "\n";
#pragma once
#include "tools/workshop/Driver.h"

namespace FirstWeek {

// From noon to the evening, to the next morning, to noon.
inline constexpr std::array breaks{7h, 13h, 4h};

struct Visit {
    int Day = 1;
    int Level = 1; // on arrival
    // The dialogs, pages and lessons that stood between the player and the lobby on arrival, and after the matches.
    std::vector<std::string> Greetings{};
    std::vector<std::vector<std::string>> AfterMatches{};

    std::string Description() const;
};

struct Plan {
    int Days = 7;
    int MatchesAVisit = 2;
    std::function<void(Visit const&)> AfterVisit{};
};

// From the splash of a new player, or from the lobby of any other.
std::vector<Visit> Play(Driver& game, Plan const& plan = {});

// The steps of a visit. The first two say what greeted the player; all end in the lobby at rest.
std::vector<std::string> ComeBack(Driver& game, TimeSpan after);
std::vector<std::string> PlayMatch(Driver& game, int rightAnswers);
void DoTheRounds(Driver& game);

// From the home panel into the scene of a match.
void StartMatch(Driver& game);

}
