// A value made when it is first read, and again after `Clear`.
#pragma once
#include <functional>
#include <utility>

template <class T> class Lazy {
public:
    explicit Lazy(std::function<T()> create)
        : constructor(std::move(create)) {}

    // While the value is being made, and after that has failed, it reads as the type's default.
    T const& Value() {
        if (!std::exchange(initialized, true)) instance = constructor();
        return instance;
    }
    operator T const&() { return Value(); }
    bool IsInitialized() const { return initialized; }
    void Clear() {
        initialized = false;
        instance = T();
    }

private:
    std::function<T()> constructor;
    T instance{};
    bool initialized = false;
};
