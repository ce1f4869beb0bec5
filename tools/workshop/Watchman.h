// Notices from outside that a frame never ends, since nobody inside gets a word in.
#pragma once
#include "tools/workshop/Driver.h"

#include <condition_variable>
#include <thread>

class Watchman : public Referable {
public:
    // Calls `onHang` once, on a thread of its own, when no frame has ended for so long.
    Watchman(Driver& game, std::chrono::milliseconds patience, std::function<void()> onHang);

private:
    std::atomic<int> frames = 0;
    std::jthread watch;
};
