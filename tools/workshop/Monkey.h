// Plays at random, and prefers what it has not tried, while the Inspector watches. All that it does are commands of
// `drive`, so that a failure can be played again.
#pragma once
#include "core/chance/Random.h"
#include "tools/workshop/Inspector.h"
#include "tools/workshop/Ledger.h"

class Monkey {
public:
    // Language, screen, player and the switches of tests, all drawn from the seed.
    static DriverOptions OptionsFor(int seed);

    explicit Monkey(Driver& driver);

    // Throws a DriveFailure, or what the game throws.
    void Play(int taps);

    std::vector<std::string> const& Commands() const { return commands; }
    Inspector const& Findings() const { return inspector; }

private:
    void Do(std::string const& command, std::string const& button = "");
    Sight Look();
    Sight WaitForSomethingToTap();
    void Step(Sight const& sight);
    void Luck();
    Sight::Target const& Choose(Sight const& sight);
    void Tap(Sight::Target const& target);
    void Drag();
    void Mischief();
    void StartAgain(std::string const& how);
    void WatchTheWayHome(Sight const& sight);
    void WatchTheDialog(Sight const& sight);
    void CloseDialog(std::string const& dialog);
    bool HasGone(std::string const& dialog);
    void WatchTheTopBar();
    bool Chance(double odds) { return random.NextDouble() < odds; }
    template <class T> T OneOf(std::initializer_list<T> all) {
        return all.begin()[random.Next(static_cast<int>(all.size()))];
    }

    Driver& game;
    Inspector inspector;
    Ledger ledger;
    Random random;
    std::vector<std::string> commands;
    std::map<std::string, int> timesTapped;     // by name of the target
    int stepsAway = 0;                          // from the lobby
    std::map<std::string, int> stepsWithDialog; // on top, since no dialog at all was open
    bool offline = false;
    double skill = 0.6; // how often it answers right instead of tapping anything
};
