// The lobby's way to the puzzle event, with the time that it has left.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class JButton;
template <class T> struct Describe;
namespace View {
class SimpleClock;
}

class SetLtoButton : public Component {
public:
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }
    void SetAction(Callback action);

    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Describe<SetLtoButton>;

    Ref<View::SimpleClock> timer;
    Ref<JButton> button;
};
