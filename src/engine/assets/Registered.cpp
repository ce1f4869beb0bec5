#include "engine/assets/Registered.h"

static std::map<std::string_view, ComponentEntry>& Entries() {
    static std::map<std::string_view, ComponentEntry> entries;
    return entries;
}

template <class Access> static Access const* FindNamed(std::vector<Access> const& all, std::string_view name) {
    // A class may give an inherited name a new meaning, so the last one counts.
    auto const found =
        std::find_if(all.rbegin(), all.rend(), [&](Access const& access) { return access.name == name; });
    return found == all.rend() ? nullptr : &*found;
}

FieldAccess const* ComponentEntry::Field(std::string_view field) const { return FindNamed(fields(), field); }
OperationAccess const* ComponentEntry::Operation(std::string_view operation) const {
    return FindNamed(operations(), operation);
}

void ComponentRegistry::Add(ComponentEntry const& entry) {
    if (!Entries().emplace(entry.name, entry).second)
        throw std::logic_error("Two components are called " + std::string(entry.name));
}
ComponentEntry const* ComponentRegistry::Find(std::string_view name) {
    auto const found = Entries().find(name);
    return found == Entries().end() ? nullptr : &found->second;
}
ComponentEntry const* ComponentRegistry::Of(Component const& component) {
    for (auto const& [name, entry] : Entries())
        if (entry.type == &component.Type()) return &entry;
    return nullptr;
}
std::map<std::string_view, ComponentEntry> const& ComponentRegistry::All() { return Entries(); }
