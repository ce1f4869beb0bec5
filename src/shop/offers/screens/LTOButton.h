// The lobby's way to the offers that run, with the time of the first one.
#pragma once
#include "engine/objects/Component.h"

class JButton;
template <class T> struct Describe;
namespace View {
class SimpleClock;
}

class LTOButton : public Component {
public:
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }
    void SetAction(Callback action);

    void OnEnable() override;

private:
    friend struct Describe<LTOButton>;

    Ref<View::SimpleClock> timer;
    Ref<JButton> button;
};
