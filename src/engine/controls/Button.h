// Runs an action when it is tapped. A screen gives it one action, which the next `SetAction` replaces; whoever else
// wants to hear of taps adds a listener and takes it away by its token.
//
//     <Button onClick="#panel.Close"/>
#pragma once
#include <functional>

#include "engine/controls/Control.h"
#include "engine/frame/Event.h"

class Button : public Control, public IClickListener {
public:
    void SetAction(std::function<void()> action);
    ListenerToken AddListener(Referable const& owner, std::function<void()> listener) {
        return clicked.Add(owner, std::move(listener));
    }
    [[nodiscard]] ListenerToken AddListener(std::function<void()> listener) { return clicked.Add(std::move(listener)); }
    void RemoveListener(ListenerToken token) { clicked.Remove(token); }

    // As a tap would, also when the button is not interactable.
    void Click();

    // A finger that comes down before then was meant for what stood here, and is ignored.
    void RestFor(float seconds);
    bool Resting() const;

    void OnPointerDown(PointerEvent const& event) override;
    void OnPointerClick(PointerEvent const& event) override;

private:
    friend struct Describe<Button>;
    Event<> onClick; // what the template says
    Event<> clicked;
    ListenerToken action;
    double restsUntil = 0; // in real seconds since the start
    bool meant = true;     // the finger that is down
};
