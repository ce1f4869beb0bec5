/*
 * Decides what may still open on this visit and counts what has opened. The counts and the owed
 * visit live in RunState, not in the object, so all Greetings share them. BeginVisit starts the
 * counts again from zero. Enqueue queues a step with MayOpen as its condition, and counts the step
 * if it hasn't resumed by the time it returns.
 */
#include "lobby/Greetings.h"

#include "data/local/SessionData.h"
#include "engine/frame/RunState.h"

#include <array>
#include <numeric>

namespace {
struct GreetingsOfVisit {
    bool AfterDefeat = false;
    bool WasAwayForDays = false;
    // One count for each Greeting, indexed by its value, so a further kind needs a larger array.
    std::array<int, 4> Opened{};
};
struct OwedVisit {
    bool IsOwed = false;
};
}

void Greetings::BeginVisit(bool afterDefeat, bool wasAwayForDays) {
    // The day's first visit has nothing to do with the match before.
    bool const newDay = std::exchange(RunState<OwedVisit>().IsOwed, false);
    if (newDay) SessionData::ResetData();
    RunState<GreetingsOfVisit>() = {.AfterDefeat = afterDefeat && !newDay, .WasAwayForDays = wasAwayForDays};
}

bool Greetings::AfterDefeat() { return RunState<GreetingsOfVisit>().AfterDefeat; }

void Greetings::OweVisit() { RunState<OwedVisit>().IsOwed = true; }

bool Greetings::VisitIsOwed() { return RunState<OwedVisit>().IsOwed; }

void Greetings::Enqueue(Greeting kind, std::function<void(Callback resume)> greet) {
    auto const open = [kind, greet = std::move(greet)](Callback const& resume) {
        // Shared with the callback, which may be called long after this step has returned.
        auto const resumed = std::make_shared<bool>(false);
        greet([resumed, resume] {
            *resumed = true;
            resume();
        });
        if (!*resumed) CountAnother(kind);
    };
    ActionQueue::Enqueue(open, [kind] { return MayOpen(kind); });
}

void Greetings::CountAnother(Greeting kind) { ++RunState<GreetingsOfVisit>().Opened[static_cast<std::size_t>(kind)]; }

int Greetings::Opened(Greeting kind) { return RunState<GreetingsOfVisit>().Opened[static_cast<std::size_t>(kind)]; }

bool Greetings::MayOpen(Greeting kind) {
    constexpr int most = 3;
    auto const& visit = RunState<GreetingsOfVisit>();
    if (kind == Greeting::Due) return true;
    // The sum runs over all kinds, Due included: after two Due and one News nothing else passes
    // but Due.
    if (std::accumulate(visit.Opened.begin(), visit.Opened.end(), 0) >= most) return false;
    if (kind == Greeting::News) return !visit.AfterDefeat;
    if (kind == Greeting::Offer && visit.WasAwayForDays) return false;
    // After a defeat only Remedy gets through here, otherwise only Offer, and neither once one of
    // them has opened.
    return (kind == Greeting::Remedy) == visit.AfterDefeat && Opened(Greeting::Offer) + Opened(Greeting::Remedy) == 0;
}
