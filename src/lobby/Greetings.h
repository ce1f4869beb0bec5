// What greets the player in the lobby, one thing after the other, and never more than anybody cares for: what is due
// always comes, and whatever can wait comes with the next visit when three things have opened on this one. At most one
// of them sells something. After a defeat nothing opens but what is due, and what the defeat itself calls for. To a
// player who was away for days nothing is sold.
//
//     greetings.Enqueue(Greeting::News, [this](Callback resume) { Home().ShowGoalsView(resume); });
#pragma once
#include "core/flow/ActionQueue.h"

enum class Greeting {
    Due,    // rewards, lessons and new parts of the game
    News,   // can wait
    Offer,  // sells something
    Remedy, // sells what would have helped in the match that was just lost
};

class Greetings : public ActionQueue {
public:
    using ActionQueue::ActionQueue;

    static void BeginVisit(bool afterDefeat, bool wasAwayForDays = false);
    static bool AfterDefeat();
    // A new day is a new visit, also for who left the game open. He is greeted as soon as he is at rest on the home
    // page.
    static void OweVisit();
    static bool VisitIsOwed();

    // A step that resumes at once has opened nothing, and doesn't count.
    void Enqueue(Greeting kind, std::function<void(Callback resume)> greet);

    // For what a greeting brings along, such as a box that is opened on the spot.
    static void CountAnother(Greeting kind);

    // On this visit.
    static int Opened(Greeting kind);
    static bool MayOpen(Greeting kind);
};
