// The small panels that open over a stage's page. While one is open, a tap anywhere else closes it.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class JButton;

class StagePopups : public Component {
public:
    void Add(SceneObject& popup) { popups.emplace_back(popup); }
    void Toggle(SceneObject& popup);
    // After one has opened or closed by itself.
    void UpdateOverlay();
    // True when one was open.
    bool DisableAllPopups();

    void Awake() override;

private:
    friend struct Describe<StagePopups>;
    bool AnyIsOpen() const;

    std::vector<Ref<SceneObject>> popups;
    Ref<JButton> popupOverlay;
};
