// The record of a drive, for a person to look through: a picture of every screen when it is first seen, and a log of
// the taps, the dialogs, the sounds and the pictures with their times.
#pragma once
#include "tools/workshop/Driver.h"

#include <fstream>
#include <set>

class Film : public Referable {
public:
    Film(Driver& game, std::filesystem::path folder);

private:
    void Look();
    void Note(std::string const& line);

    Driver& game;
    std::filesystem::path folder;
    std::ofstream log;
    int frames = 0;
    std::vector<std::string> dialogs;
    std::set<std::string> onScreen; // the paths of the texts at the last look
    std::set<std::string> filmed;
    int pictures = 0;
};
