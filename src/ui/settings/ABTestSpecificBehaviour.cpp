/*
 * Switches two groups of objects and behaviours in opposite directions, by whether all listed
 * tests are active and all listed settings true. Reload works out the answer, and
 * ReloadWithOverride takes it from the caller instead. Both end in the same two toggles.
 */
#include "ui/settings/ABTestSpecificBehaviour.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/Registered.h"

#include <algorithm>

template <> struct Describe<View::ABTestSpecificBehaviour> {
    using Behaviour = View::ABTestSpecificBehaviour;
    static constexpr std::string_view name = "ABTestSpecificBehaviour";
    static constexpr FieldList fields{
        Member<&Behaviour::autoLoadOnEnable>,  Member<&Behaviour::abTests>,          Member<&Behaviour::settings>,
        Member<&Behaviour::enableObjects>,     Member<&Behaviour::enableBehaviours>, Member<&Behaviour::disableObjects>,
        Member<&Behaviour::disableBehaviours>,
    };
};
template struct Registered<View::ABTestSpecificBehaviour>;

namespace View {
namespace {
void Toggle(std::vector<Ref<SceneObject>> const& objects, std::vector<Ref<Component>> const& behaviours, bool active) {
    for (auto const& object : objects) object->SetActive(active);
    for (auto const& behaviour : behaviours) behaviour->SetEnabled(active);
}
}

bool ABTestSpecificBehaviour::IsInABTests() const {
    // An empty list counts as fulfilled, so with neither tests nor settings the enabled side
    // shows.
    return std::ranges::all_of(abTests, ABTests::IsActive) && std::ranges::all_of(settings, SettingsStore::GetBool);
}

void ABTestSpecificBehaviour::ReloadWithOverride(bool abTestActive) {
    ToggleABTestEnabledObjects(abTestActive);
    // Runs second, so this side decides for an object that stands in both lists.
    ToggleABTestDisabledObjects(!abTestActive);
}

void ABTestSpecificBehaviour::ToggleABTestEnabledObjects(bool active) {
    Toggle(enableObjects, enableBehaviours, active);
}

void ABTestSpecificBehaviour::ToggleABTestDisabledObjects(bool active) {
    Toggle(disableObjects, disableBehaviours, active);
}

void ABTestSpecificBehaviour::OnEnable() {
    // Asks again at each enabling. Without the flag the groups stay as they are until someone
    // calls for a reload.
    if (autoLoadOnEnable) Reload();
}

}
