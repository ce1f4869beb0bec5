// The logger's ears: it reports what nobody else does, such as the game's start, its pauses and its crashes. Where the
// process may not come back, it waits until the report is on disk.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "core/scheduling/SingletonBehaviour.h"

namespace QuizoraLogger {

// When this run began; none before the logger has started.
std::optional<std::string> const& LoadTimeStamp();

class AppWatcher : public SingletonBehaviour<AppWatcher, EventListeningBehaviour> {
public:
    void Awake() override;
    void Start() override;

private:
    void WatchTheSystem();
    void WatchTheAccount();
};
}
