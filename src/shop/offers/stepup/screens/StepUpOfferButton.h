// The lobby's way to the step-up offer, for as long as the player's run lasts.
#pragma once
#include "core/time/DateTime.h"
#include "engine/objects/Component.h"

class JButton;
template <class T> struct Describe;

namespace View {
class SimpleClock;
}

namespace View::StepUpOffer {

class StepUpOfferButton : public Component {
public:
    void Show(DateTime end, Callback onClick);
    void Hide() { Owner().SetActive(false); }

private:
    friend struct Describe<StepUpOfferButton>;

    Ref<SimpleClock> timer;
    Ref<JButton> button;
};

}
