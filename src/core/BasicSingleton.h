// A service of which there is one, made when it is first asked for:
//
//     class PushService : public BasicSingleton<PushService> {
//         friend class BasicSingleton<PushService>;
//         PushService();
//
// Main thread only. It lives as long as the process.
#pragma once
#include <memory>

template <class T> class BasicSingleton {
public:
    static T& Instance() {
        // Never freed: other services may still call it while the process ends.
        static T* const instance = new T();
        return *instance;
    }

    BasicSingleton(BasicSingleton const&) = delete;
    BasicSingleton& operator=(BasicSingleton const&) = delete;

protected:
    BasicSingleton() = default;
    ~BasicSingleton() = default;
};
