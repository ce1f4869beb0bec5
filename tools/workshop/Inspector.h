// What must hold at every moment of any game, whatever the player does.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/Possessions.h"

#include <set>

class GiftBoxRewards;

class Inspector : public Referable {
public:
    explicit Inspector(Driver& driver);

    // Throws a DriveFailure when coins or gems changed without an announcement, or fell below zero.
    void CheckMoney();
    // Whether the top bar shows what the player owns. It lags while a gain is celebrated.
    static bool TopBarIsRight();
    // Around a restart: the items, boxes, experts and messages that the player had must be in the file afterwards.
    void NotePossessions();
    void CheckPossessions();

    // Around a tap on a target: a button that never changes anything is a blemish, though it clicks.
    void NoteTap();
    // False when nothing came of this tap.
    bool CheckTap(Sight::Target const& target);

    // For a screen that is at rest. What it finds here does not stop the game: it is listed in `Blemishes`.
    void CheckLooks(Sight const& sight);
    std::map<std::string, std::string> Blemishes() const; // by path

private:
    void Listen();
    std::vector<std::string> WhatCanBeDone() const;
    void CheckBox(GiftBoxRewards const& shown) const;
    void CheckText(Text const& text);
    void CheckReach(Sight::Target const& target);

    Driver const& game;
    HiddenListener ears{"Inspector"};
    bool deaf = false;
    std::map<std::string, std::int64_t> expected, gainedInFrame;
    Possessions possessions;
    std::vector<std::string> beforeTap;
    int happened = 0; // sounds but clicks, scenes, and changes of what the player has
    struct Taps {
        int InVain = 0, Answered = 0;
    };
    std::map<std::string, Taps> taps;
    int countedFromLoad = -1;
    void const* countedFor = nullptr;
    std::map<std::string, std::string> blemishes;
    std::set<std::string> dead;
};
