#include "engine/frame/RunState.h"

// Never freed: a state may be asked for while the process ends.
static std::vector<std::function<void()>>& StopActions() {
    static auto* const actions = new std::vector<std::function<void()>>;
    return *actions;
}

void RunStates::AtStop(std::function<void()> forget) { StopActions().push_back(std::move(forget)); }

void RunStates::DropAll() {
    // A destructor may ask for another state, which then joins the list.
    while (!StopActions().empty()) {
        auto const forget = std::move(StopActions().back());
        StopActions().pop_back();
        forget();
    }
}
