// The look of a button that plays a rewarded ad. It shows the state it is told, and reports each tap as one in that
// state.
#pragma once
#include "engine/frame/Event.h"
#include "engine/values/Describe.h"
#include "ui/buttons/JButton.h"

class RewardedAdButtonView : public Component {
public:
    virtual void DisplayLocked() { Display(LockedButtonHitEvent); }
    virtual void DisplayOnCooldown() { Display(OnCooldownButtonHitEvent); }
    virtual void DisplayNotReady() { Display(NotReadyButtonHitEvent); }
    virtual void DisplayReady() { Display(ReadyButtonHitEvent); }
    virtual void DisplayWatchingAd() { Display(WatchingButtonHitEvent); }

    void SetInteractable(bool interactable) { button->SetInteractable(interactable); }

    Event<> LockedButtonHitEvent;
    Event<> OnCooldownButtonHitEvent;
    Event<> NotReadyButtonHitEvent;
    Event<> ReadyButtonHitEvent;
    Event<> WatchingButtonHitEvent;
    // After each of the five.
    Event<> DisplayCommandEvent;

private:
    friend struct Describe<RewardedAdButtonView>;

    void Display(Event<>& onHit);

    Ref<JButton> button;
    Event<>* hit = nullptr;
};

template <> struct Describe<RewardedAdButtonView> {
    static constexpr FieldList fields{Member<&RewardedAdButtonView::button>};
};
