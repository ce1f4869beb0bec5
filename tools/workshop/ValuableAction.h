// What a player does that costs or brings something, in commands of `drive`: a purchase, a claim, a spin. `kills`
// interrupts each of them.
#pragma once
#include <span>
#include <string>

struct ValuableAction {
    // Whether the player can do it a second time at once, if it has happened.
    enum class Again {
        Refused,  // a claim: he tries, and gets nothing
        Possible, // a purchase: he doesn't want it
        ByItself, // whatever is due comes with the next start
        Lost,     // a match: who leaves it has lost his stake
    };

    char const* Name;
    Again IfDone;
    // Once, in the lobby; then the game is closed.
    char const* Preparation;
    // From the lobby to the last tap that changes nothing.
    char const* Approach;
    char const* Act;
    // What the player does who finds it half done; without this, he begins again.
    char const* HowToGoOn = nullptr;
    char const* Player = "veteran";

    static std::span<ValuableAction const> All();
};
