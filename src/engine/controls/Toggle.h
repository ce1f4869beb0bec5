// Is on or off and changes with each tap. In a group, switching one on switches the others off.
#pragma once
#include "engine/controls/Control.h"
#include "engine/frame/Event.h"

class ToggleGroup;

class Toggle : public Control, public IClickListener {
public:
    bool On() const { return on; }
    // Tells the listeners of a change.
    void SetOn(bool to);
    void SetOnQuietly(bool to);
    Event<bool>& Changed() { return changed; }
    void SetGroup(ToggleGroup* to);

    void OnPointerClick(PointerEvent const& event) override;
    void OnEnable() override;
    void OnDisable() override;
    void FieldsChanged() override;

private:
    friend struct Describe<Toggle>;
    friend class ToggleGroup;
    void Show();

    bool on = false;
    Ref<SceneObject> mark; // seen while it is on
    Ref<ToggleGroup> group;
    Event<bool> changed;
};

// Lets one of its toggles be on at a time.
class ToggleGroup : public Component {
public:
    Toggle* Selected() const;
    // Whether a tap may switch the selected one off, so that none is on.
    void SetMayBeOff(bool to) { mayBeOff = to; }

private:
    friend struct Describe<ToggleGroup>;
    friend class Toggle;
    bool mayBeOff = false;
    std::vector<Ref<Toggle>> toggles;
};
