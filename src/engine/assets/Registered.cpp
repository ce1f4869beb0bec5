/*
 * Holds the components that templates may name, to be looked up by name or by class. Registered<T>
 * adds its entry while the program's static variables are set up, and the lookups serve from then
 * on. The name map owns the entries and the class map points into it, so an entry must not be
 * erased from the first alone.
 */
#include "engine/assets/Registered.h"

// A static inside a function exists from the first call on, so source files may register in
// whatever order they are initialised.
static std::map<std::string_view, ComponentEntry>& Entries() {
    static std::map<std::string_view, ComponentEntry> entries;
    return entries;
}

// The same by class, for components that stand somewhere.
static std::unordered_map<ComponentType const*, ComponentEntry const*>& ByType() {
    static std::unordered_map<ComponentType const*, ComponentEntry const*> entries;
    return entries;
}

template <class Access> static Access const* FindNamed(std::vector<Access> const& all, std::string_view name) {
    // A class may give an inherited name a new meaning, so the last one counts.
    auto const found =
        std::find_if(all.rbegin(), all.rend(), [&](Access const& access) { return access.name == name; });
    // Points into the vector that fields() or operations() returned by reference, so that vector
    // has to outlive the call.
    return found == all.rend() ? nullptr : &*found;
}

FieldAccess const* ComponentEntry::Field(std::string_view field) const { return FindNamed(fields(), field); }
OperationAccess const* ComponentEntry::Operation(std::string_view operation) const {
    return FindNamed(operations(), operation);
}

void ComponentRegistry::Add(ComponentEntry const& entry) {
    // On a second entry of the same name the first one stays and the program is told by an
    // exception.
    auto const [added, isNew] = Entries().emplace(entry.name, entry);
    if (!isNew) throw std::logic_error("Two components are called " + std::string(entry.name));
    // Nodes of a std::map don't move when others are added, so this address stays good.
    ByType().emplace(entry.type, &added->second);
}
ComponentEntry const* ComponentRegistry::Find(std::string_view name) {
    auto const found = Entries().find(name);
    return found == Entries().end() ? nullptr : &found->second;
}
ComponentEntry const* ComponentRegistry::Of(Component const& component) {
    auto const found = ByType().find(&component.Type());
    return found == ByType().end() ? nullptr : found->second;
}
std::map<std::string_view, ComponentEntry> const& ComponentRegistry::All() { return Entries(); }
