// The questions of one language as an editor writes them: a file for each subject, a line for each question.
//
//     en_01007|4|Which nut is marzipan made from?|Almond|Walnut|Hazelnut|Cashew
//
// That is the reference, the level from 1 to 15, the text, the right answer and three wrong ones. The thousands of the
// reference name the pack: below 50 it ships with the game, from 50 on it waits on the server, and 90 holds the
// questions of the first matches. A themed room has a pack of its own, named in Bank::Rooms, whose questions no other
// match asks. A line that begins with '#' is a remark.
#pragma once
#include "craft/Failure.h"

struct Entry {
    Place Origin;
    std::string Reference;
    int Pack = 0;
    int Level = 0;
    std::string Subject; // as the game names it
    std::string Text;
    std::array<std::string, 4> Answers; // the right one first
};

struct Bank {
    static constexpr int firstServerPack = 50;
    static constexpr int starterPack = 90;
    static constexpr int highestLevel = 15;
    static inline std::map<int, std::string> const Rooms{{60, "snowflake_summit"}};

    std::filesystem::path Folder;
    std::string Language;
    std::vector<Entry> Entries;
    // That of packs which have changed: the seconds from 2020 to the latest change of a file.
    int Version = 0;

    // A line that is no question is left out, and named in `mistakes`.
    static Bank Read(std::filesystem::path const& folder, std::vector<Failure>& mistakes);
};
