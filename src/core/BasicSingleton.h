// A service of which there is one, made when it is first asked for:
//
//     class PushService : public BasicSingleton<PushService> {
//         friend class BasicSingleton<PushService>;
//         PushService();
//
// Main thread only. It lives until the game stops.
#pragma once
#include "engine/frame/RunState.h"

template <class T> class BasicSingleton {
public:
    static T& Instance() {
        static T* instance = nullptr;
        if (!instance) {
            instance = new T();
            RunStates::AtStop([] { delete std::exchange(instance, nullptr); });
        }
        return *instance;
    }

    BasicSingleton(BasicSingleton const&) = delete;
    BasicSingleton& operator=(BasicSingleton const&) = delete;

protected:
    BasicSingleton() = default;
    ~BasicSingleton() = default;
};
