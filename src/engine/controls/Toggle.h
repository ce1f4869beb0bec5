// Is on or off and changes with each tap.
#pragma once
#include "engine/controls/Control.h"
#include "engine/frame/Event.h"

class Toggle : public Control, public IClickListener {
public:
    bool On() const { return on; }
    // Tells the listeners of a change.
    void SetOn(bool to);
    void SetOnQuietly(bool to);
    Event<bool>& Changed() { return changed; }

    void OnPointerClick(PointerEvent const& event) override;
    void OnEnable() override;
    void FieldsChanged() override;

private:
    friend struct Describe<Toggle>;
    void Show();

    bool on = false;
    Ref<SceneObject> mark; // seen while it is on
    Event<bool> changed;
};
