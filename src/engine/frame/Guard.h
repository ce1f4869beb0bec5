// The error boundary: one callback that throws is reported with its origin, and the game goes on with the next.
#pragma once
#include <exception>
#include <string_view>
#include <utility>

// Reports the exception being handled.
void ReportCaught(std::string_view origin);

// True when `callback` ran to its end.
template <class Callback> bool Guard(std::string_view origin, Callback&& callback) {
    try {
        std::forward<Callback>(callback)();
        return true;
    } catch (...) {
        ReportCaught(origin);
        return false;
    }
}
