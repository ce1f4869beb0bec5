// What many visits brought, for a person to read: what opened by itself and how often, which events ran, and what they
// paid. It leaves a picture of the lobby on each return.
#pragma once
#include "tools/workshop/FirstWeek.h"

class Chronicle : public Referable {
public:
    // Without a folder it takes no pictures.
    Chronicle(Driver& game, std::filesystem::path pictures);

    void NoteReturn(int day);
    void NoteVisit(FirstWeek::Visit const& visit);
    std::string Summary() const;
    // What nags: it opened on more than every third visit. Empty if all is well.
    std::string Complaint() const;

private:
    void ReadReports();

    Driver& game;
    std::filesystem::path folder;
    std::size_t reportsRead = 0;
    int frames = 0;
    int matches = 0, returns = 0;
    std::vector<std::size_t> openedOnVisits;
    std::map<std::string, int> greetings; // by what opened
    std::map<std::string, int> running;   // the visits on which an event ran
    std::map<std::string, int> gains;     // the grants, by report and source
};
