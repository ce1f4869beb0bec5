// Looks different while it is held down. What is asked of it while its object is off waits until it is shown again.
#pragma once
#include "engine/input/PointerEvents.h"
#include "engine/objects/Component.h"

class PressStateButton : public Component, public IPressListener {
public:
    virtual bool IsPressed() const { return pressed; }
    virtual void Press() { Change(true); }
    virtual void Release() { Change(false); }

    void OnPointerDown(PointerEvent const&) override { Press(); }
    void OnPointerUp(PointerEvent const&) override { Release(); }
    void OnEnable() override;

protected:
    virtual void Show(bool held) = 0;

private:
    void Change(bool held);

    bool pressed = false;
    std::optional<bool> pending;
};
