// The error boundary: one callback that throws is reported with its origin, and the game goes on with the next.
#pragma once
#include <exception>
#include <functional>
#include <string_view>
#include <type_traits>
#include <utility>

// Reports the exception being handled.
void ReportCaught(std::string_view origin);

// Runs on the main thread after every callback that no other one surrounds: what the last one left behind can be put
// right before the next begins.
void AfterEachCallback(std::function<void()> action);

// Stands around a callback.
struct CallbackScope {
    CallbackScope() { ++depth; }
    ~CallbackScope() {
        if (--depth == 0) Left();
    }
    CallbackScope(CallbackScope const&) = delete;

private:
    static void Left();
    static inline thread_local int depth = 0;
};

// True when `callback` ran to its end. The origin is a text, or a function that makes it when it is needed.
template <class Origin, class Callback> bool Guard(Origin const& origin, Callback&& callback) {
    CallbackScope const scope;
    try {
        std::forward<Callback>(callback)();
        return true;
    } catch (...) {
        if constexpr (std::is_invocable_v<Origin const&>)
            ReportCaught(origin());
        else
            ReportCaught(origin);
        return false;
    }
}
