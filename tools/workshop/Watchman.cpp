/*
 * Lets a second thread compare the number of ended frames with the number one `patience` earlier,
 * and calls `onHang` when they are equal.
 */
#include "tools/workshop/Watchman.h"

Watchman::Watchman(Driver& game, std::chrono::milliseconds patience, std::function<void()> onHang)
    : watch([this, patience, onHang = std::move(onHang)](std::stop_token const& over) {
        std::mutex mutex;
        std::unique_lock lock(mutex);
        std::condition_variable_any time;
        // Starting at -1 guarantees a first wait, as `frames` starts at 0. If no frame has ended
        // by then, 0 meets 0 and that counts as a hang, so `patience` must cover the first frame
        // too. A hang is noticed between one and two times `patience` after the last frame,
        // depending on where in the interval that frame fell.
        for (int before = -1; before != frames;) {
            before = frames;
            // The predicate is always false, so only the elapsed time or a stop request ends the
            // wait. The jthread's destructor requests that stop, so destroying the Watchman
            // doesn't have to sit out the `patience`, and the check below keeps it from being
            // taken for a hang.
            time.wait_for(lock, over, patience, [] { return false; });
            if (over.stop_requested()) return;
        }
        onHang();
    }) {
    // The game's thread only increments and the watching thread only reads, so an atomic is enough
    // and no frame waits for a lock.
    game.FrameComputed.Add(*this, [this](double) { ++frames; });
}
