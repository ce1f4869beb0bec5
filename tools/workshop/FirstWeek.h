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

// What stood between the player and the lobby: dialogs, pages, boxes and lessons.
struct Arrival {
    struct Cover {
        std::string Name;
        bool Sells = false; // one of its buttons takes money or gems
    };

    std::vector<Cover> Covers{};
    bool AfterDefeat = false;
    int Remedies = 0; // how many of them sold what the defeat calls for

    std::string Description() const;
    // What was too much: more than three things where no lesson is given, more than one that sells, or any after a
    // defeat that it doesn't call for. Empty if all is well.
    std::string Complaint() const;
};

struct Visit {
    int Day = 1;
    int Level = 1; // on arrival
    Arrival Return{};
    std::vector<Arrival> AfterMatches{};

    std::string Description() const;
    // Of the return and the matches.
    std::string Complaint() const;
};

struct Plan {
    int Days = 7;
    int MatchesAVisit = 2;
    std::function<void(Visit const&)> AfterVisit{};
    // In the lobby, before anything is done there.
    std::function<void(int day)> OnReturn{};
    // Takes free gifts, too, and plays one more match on each visit: that of an event.
    bool LivesEvents = false;
};

// From the splash of a new player, or from the lobby of any other.
std::vector<Visit> Play(Driver& game, Plan const& plan = {});

// The steps of a visit. The first two say what greeted the player; all end in the lobby at rest.
Arrival ComeBack(Driver& game, TimeSpan after);
Arrival PlayMatch(Driver& game, int rightAnswers);
void DoTheRounds(Driver& game);

// From the home panel into the scene of a match.
void StartMatch(Driver& game);

}
