// References that know when their target is gone.
//
// `Ref<T>` names an object, component or tween without owning it. It tests as none from the moment the target is
// destroyed; through a Ref that somebody already held, `->` still reaches it until the frame ends.
#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>

struct MissingReference : std::runtime_error {
    MissingReference()
        : std::runtime_error("The reference is empty or its target is gone") {}
};

// Whatever a Ref can name.
class Referable {
public:
    Referable()
        : life(new Life) {}
    Referable(Referable const&) = delete;
    Referable& operator=(Referable const&) = delete;
    virtual ~Referable() {
        life->phase = Phase::Freed;
        Release(life);
    }

    bool Destroyed() const { return life->phase != Phase::Alive; }

protected:
    void MarkDestroyed() { life->phase = Phase::Destroyed; }

private:
    template <class T> friend class Ref;

    enum class Phase : std::uint8_t { Alive, Destroyed, Freed };
    struct Life {
        std::atomic<std::uint32_t> holders{1};
        Phase phase = Phase::Alive;
    };
    static void Release(Life* life) {
        if (life && life->holders.fetch_sub(1, std::memory_order_acq_rel) == 1) delete life;
    }

    Life* life;
};

template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* to)
        : target(to)
        , life(to ? static_cast<Referable const*>(to)->life : nullptr) {
        Hold();
    }
    Ref(T& to)
        : Ref(&to) {}
    Ref(Ref const& other)
        : target(other.target)
        , life(other.life) {
        Hold();
    }
    Ref(Ref&& other) noexcept
        : target(std::exchange(other.target, nullptr))
        , life(std::exchange(other.life, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(Ref<U> const& other)
        : target(other.target)
        , life(other.life) {
        Hold();
    }
    ~Ref() { Referable::Release(life); }

    Ref& operator=(Ref other) noexcept {
        std::swap(target, other.target);
        std::swap(life, other.life);
        return *this;
    }

    explicit operator bool() const { return life && life->phase == Referable::Phase::Alive; }

    // The living target, or none.
    T* Get() const { return *this ? target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!life || life->phase == Referable::Phase::Freed) throw MissingReference();
        return *target;
    }

    template <class U> bool operator==(Ref<U> const& other) const { return Get() == other.Get(); }
    bool operator==(T const* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class U> friend class Ref;
    void Hold() {
        if (life) life->holders.fetch_add(1, std::memory_order_relaxed);
    }

    T* target = nullptr;
    Referable::Life* life = nullptr;
};

template <class T> Ref(T*) -> Ref<T>;
template <class T> Ref(T&) -> Ref<T>;

// A callback that does nothing once its owner is destroyed, and so may capture `this`:
//
//     service.Fetch(WhileAlive(*this, [this](Profile const& profile) { Show(profile); }));
template <class Function> auto WhileAlive(Referable const& owner, Function function) {
    return [alive = Ref<Referable const>(owner), function = std::move(function)]<class... Arguments>(
               Arguments && ... arguments) requires std::is_invocable_v<Function const&, Arguments...> {
        if (alive) function(std::forward<Arguments>(arguments)...);
    };
}
