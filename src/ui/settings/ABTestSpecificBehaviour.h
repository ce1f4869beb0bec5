// Shows one side of a screen to players who are in all of its tests, and the other side to everybody else.
#pragma once
#include "engine/objects/SceneObject.h"
#include "engine/values/Describe.h"

namespace View {

class ABTestSpecificBehaviour final : public Component {
public:
    bool IsInABTests() const;
    void Reload() { ReloadWithOverride(IsInABTests()); }
    void ReloadWithOverride(bool abTestActive);
    void ToggleABTestEnabledObjects(bool active);
    void ToggleABTestDisabledObjects(bool active);

    void OnEnable() override;

private:
    friend struct ::Describe<ABTestSpecificBehaviour>;

    bool autoLoadOnEnable = false;
    std::vector<std::string> abTests;  // every one must be active
    std::vector<std::string> settings; // and every one of these true
    std::vector<Ref<SceneObject>> enableObjects;
    std::vector<Ref<Component>> enableBehaviours;
    std::vector<Ref<SceneObject>> disableObjects;
    std::vector<Ref<Component>> disableBehaviours;
};

}
