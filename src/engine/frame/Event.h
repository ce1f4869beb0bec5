// A list of listeners that may change while they are called: one removed meanwhile is not called any more, one added
// waits for the next time. A listener that throws is reported, and the others still hear.
//
//     Input::BackKey().Add(*this, [this] { Dismiss(); }); // ends when this component is destroyed
#pragma once
#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/frame/Guard.h"
#include "engine/objects/Ref.h"

// What `Add` returned; it takes the listener away again.
struct ListenerToken {
    std::uint64_t number = 0;
    explicit operator bool() const { return number != 0; }
    bool operator==(ListenerToken const&) const = default;
};

template <class... Arguments> class Event {
public:
    using Listener = std::function<void(Arguments...)>;

    // Hears until its owner is destroyed, or until it is removed.
    ListenerToken Add(Referable const& owner, Listener listener) { return Append(&owner, std::move(listener)); }
    // Hears until it is removed.
    [[nodiscard]] ListenerToken Add(Listener listener) { return Append(std::nullopt, std::move(listener)); }
    // For a listener that holds nothing which could go before the event does.
    void AddForGood(Listener listener) { Append(std::nullopt, std::move(listener)); }
    void Remove(ListenerToken token) {
        auto const found =
            std::find_if(entries.begin(), entries.end(), [&](auto& e) { return e && e->token == token; });
        if (found == entries.end()) return;
        *found = nullptr;
        if (raising == 0) std::erase(entries, nullptr);
    }
    void Clear() {
        std::fill(entries.begin(), entries.end(), nullptr);
        if (raising == 0) entries.clear();
    }
    bool Empty() const { return std::all_of(entries.begin(), entries.end(), Ended); }

    void Raise(Arguments... arguments) {
        if (entries.empty()) return;
        ++raising;
        for (std::size_t i = 0, count = entries.size(); i < count; ++i) {
            std::shared_ptr<Entry> const entry = entries[i];
            if (!Ended(entry)) Guard("event listener", [&] { entry->listener(arguments...); });
        }
        if (--raising == 0) std::erase_if(entries, Ended);
    }

private:
    struct Entry {
        ListenerToken token;
        std::optional<Ref<Referable const>> owner;
        Listener listener;
    };

    static bool Ended(std::shared_ptr<Entry> const& entry) { return !entry || (entry->owner && !*entry->owner); }
    ListenerToken Append(std::optional<Ref<Referable const>> owner, Listener listener) {
        if (raising == 0) std::erase_if(entries, Ended);
        entries.push_back(std::make_shared<Entry>(Entry{{++lastNumber}, std::move(owner), std::move(listener)}));
        return entries.back()->token;
    }

    std::vector<std::shared_ptr<Entry>> entries;
    std::uint64_t lastNumber = 0;
    int raising = 0;
};
