/*
 * Checks which greetings open in one visit to the lobby, and in what order. The helper begins a
 * visit, queues named greetings of the given kinds, starts them and closes each one that opens,
 * until none is left. The names that opened are compared with the expected list.
 */
#include "lobby/Greetings.h"

#include <gmock/gmock.h>

using enum Greeting;
using testing::ElementsAre;

namespace {
// What opens when all these are due, one after the other. Each is closed before the next one comes.
std::vector<std::string> Opened(bool afterDefeat, std::vector<std::pair<Greeting, std::string>> const& due,
                                bool wasAwayForDays = false) {
    std::vector<std::string> opened;
    Callback close;
    Greetings greetings;
    Greetings::BeginVisit(afterDefeat, wasAwayForDays);
    for (auto const& [kind, name] : due)
        greetings.Enqueue(kind, [&, name = name](Callback resume) {
            if (name.empty()) return resume(); // it found nothing to say
            opened.push_back(name);
            // Kept for the loop below, which empties the variable before calling it, since that
            // call may already store the next one.
            close = std::move(resume);
        });
    greetings.Start();
    while (close) std::exchange(close, {})();
    return opened;
}
}

TEST(GreetingsTest, WhatCanWaitIsPassedOverWhenEnoughHasOpened) {
    EXPECT_THAT(Opened(false, {{Due, "prize"}, {Offer, "pack"}, {Offer, "pass"}, {News, "goals"}, {News, "ending"}}),
                ElementsAre("prize", "pack", "goals"));
    EXPECT_THAT(Opened(false, {{Due, "a"}, {Due, "b"}, {Due, "c"}, {News, "goals"}, {Due, "d"}}),
                ElementsAre("a", "b", "c", "d"));
    // The three that had nothing to say do not count, so even the second piece of news opens.
    EXPECT_THAT(Opened(false, {{Offer, ""}, {News, ""}, {Due, ""}, {Offer, "pack"}, {News, "goals"}, {News, "ending"}}),
                ElementsAre("pack", "goals", "ending"));
}

TEST(GreetingsTest, AfterADefeatOnlyItsRemedyIsSold) {
    std::vector<std::pair<Greeting, std::string>> const due{
        {News, "goals"}, {Offer, "membership"}, {Due, "lesson"}, {Remedy, "lifelines"}, {Remedy, "coins"}};
    // One remedy is enough, and news is left out as well as offers.
    EXPECT_THAT(Opened(true, due), ElementsAre("lesson", "lifelines"));
    EXPECT_THAT(Opened(false, due), ElementsAre("goals", "membership", "lesson"));
}

TEST(GreetingsTest, WhoWasAwayForDaysIsSoldNothing) {
    EXPECT_THAT(Opened(false, {{Due, "prize"}, {Offer, "membership"}, {News, "gift"}}, true),
                ElementsAre("prize", "gift"));
}
