/*
 * Collects actions from any thread in one locked list, which the main thread empties once a frame.
 */
#include "engine/services/MainThread.h"

#include "engine/frame/Guard.h"

#include <mutex>
#include <thread>

namespace {

// The library is loaded by the thread that runs the game.
std::thread::id const mainThread = std::this_thread::get_id();

std::mutex lock;
std::vector<std::function<void()>> posted;

}

bool MainThread::IsCurrent() { return std::this_thread::get_id() == mainThread; }

void MainThread::Post(std::function<void()> action) {
    std::scoped_lock const guard(lock);
    posted.push_back(std::move(action));
}

void MainThread::RunPosted() {
    std::vector<std::function<void()>> actions;
    {
        // The lock is held for the swap alone, so a running action can post without a deadlock.
        std::scoped_lock const guard(lock);
        actions.swap(posted);
    }
    for (auto& action : actions) Guard("main thread", action);
}

void MainThread::ForgetPosted() {
    // Declared before the guard, so the actions are destroyed after the lock is released.
    std::vector<std::function<void()>> actions;
    std::scoped_lock const guard(lock);
    actions.swap(posted);
}
