// Names one kind of event, and the type of what travels with it: `EventKey<int> LevelUp` tells the new level,
// `EventKey<> PlayAgain` just happens. A dialog's key stands under its data; the others in core/flow/keys/.
#pragma once
#include <functional>
#include <optional>
#include <string_view>

// A key as the bus sees it: two events are the same when both their payload types and their names are.
struct EventId {
    void const* payloadType;
    std::optional<std::string_view> name;

    friend constexpr bool operator==(EventId const&, EventId const&) = default;
};

template <> struct std::hash<EventId> {
    std::size_t operator()(EventId const& id) const {
        return std::hash<std::optional<std::string_view>>{}(id.name) * 31 + std::hash<void const*>{}(id.payloadType);
    }
};

template <class Payload = void> class EventKey {
public:
    // Without a name it differs from every named key, also from one with an empty name.
    consteval EventKey() = default;
    consteval explicit EventKey(std::string_view itsName)
        : name(itsName) {}

    constexpr operator EventId() const { return Named(name); }
    // The same kind of event under a name known only at run time, which must outlive the id.
    static constexpr EventId Named(std::optional<std::string_view> name) { return {&payloadType, name}; }

private:
    // Its address stands for the type, which may still be incomplete.
    static constexpr char payloadType = 0;

    std::optional<std::string_view> name;
};
