// What must hold at every moment of any game, whatever the player does.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "tools/workshop/Driver.h"

#include <set>

class Inspector : public Referable {
public:
    explicit Inspector(Driver& game);

    // Throws a DriveFailure when coins or gems changed without an announcement, or fell below zero.
    void CheckMoney();
    // Whether the top bar shows what the player owns. It lags while a gain is celebrated.
    static bool TopBarIsRight();
    // Around a restart: what was committed must be in the file afterwards.
    void NoteCommittedMoney();
    void CheckCommittedMoney();

    // For a screen that is at rest. What it finds here does not stop the game: it is listed in `Blemishes`.
    void CheckLooks(Sight const& sight);
    std::map<std::string, std::string> const& Blemishes() const { return blemishes; } // by path

private:
    void Listen();
    void CheckText(Text const& text);
    void CheckReach(Sight::Target const& target);

    HiddenListener ears{"Inspector"};
    bool deaf = false;
    std::map<std::string, std::int64_t> expected, committed;
    int countedFromLoad = -1;
    void const* countedFor = nullptr;
    std::map<std::string, std::string> blemishes;
};
