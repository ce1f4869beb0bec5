#include "engine/assets/Registered.h"

static std::map<std::string_view, ComponentEntry>& Entries() {
    static std::map<std::string_view, ComponentEntry> entries;
    return entries;
}

void ComponentRegistry::Add(ComponentEntry const& entry) {
    if (!Entries().emplace(entry.name, entry).second)
        throw std::logic_error("Two components are called " + std::string(entry.name));
}
ComponentEntry const* ComponentRegistry::Find(std::string_view name) {
    auto const found = Entries().find(name);
    return found == Entries().end() ? nullptr : &found->second;
}
std::map<std::string_view, ComponentEntry> const& ComponentRegistry::All() { return Entries(); }
