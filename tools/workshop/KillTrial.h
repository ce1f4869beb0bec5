// Kills a real process in the midst of one valuable action, starts the game again, and compares what the player owns
// with two games that nobody killed: one in which it did not happen, and one in which it did.
//
// Every game needs a process of its own, so the caller must not have started one.
#pragma once
#include "core/time/DateTime.h"
#include "tools/workshop/Possessions.h"
#include "tools/workshop/ValuableAction.h"

#include <chrono>
#include <filesystem>
#include <functional>

class Driver;

class KillTrial {
public:
    struct Moment {
        int Change = -1; // after so many changes on the disk, of which the last takes that long; or just after a time
        std::chrono::microseconds Delay{};
    };
    // After each tap of the action: the same button again, so many frames later, or the back key.
    struct SecondTap {
        int Frames = 0;
        bool OnBackKey = false;
    };
    enum class Verdict { Before, Halfway, After }; // what that left of the action

    // For all trials; they go on from a copy.
    static void MakePlayer(std::filesystem::path const& folder, std::string const& player);
    KillTrial(ValuableAction const& action, std::filesystem::path folder);

    // Plays the two games that nobody kills.
    void Prepare(std::filesystem::path const& player);
    // Of the undisturbed action.
    Moment Length() const { return length; }

    // What the action changes, in words.
    std::string Effect() const;

    // Both throw when something was lost or came twice.
    Verdict Kill(Moment moment) const;
    Verdict TapTwice(SecondTap second) const;

private:
    DateTime Play(std::filesystem::path const& log, std::function<DateTime()> const& play);
    void Act(Driver& game, std::function<void()> const& onBegin) const;
    void PlayAndKill(std::filesystem::path const& place, Moment moment, std::filesystem::path const& log) const;
    void PlayUntilKilled(std::filesystem::path const& place, Moment moment) const;
    void TryAgain(Driver& game, Verdict verdict) const;
    Verdict Judge(Driver& game, bool hasPaid) const;
    Verdict Conclude(std::string const& name, std::function<Verdict(std::filesystem::path const&)> const& play) const;

    ValuableAction const& action;
    std::filesystem::path folder;
    DateTime begin, end;
    Moment length;
    Possessions before, after;
};
