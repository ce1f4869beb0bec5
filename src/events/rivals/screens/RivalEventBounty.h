// One of the prizes that a rivalry may be about. The chosen one shows the button that pays for it.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "events/rivals/ActiveRivalry.h"

class ItemAmountDisplay;
class JButton;
class Text;
template <class T> struct Describe;

namespace View {

class RivalEventBounty : public EventListeningBehaviour {
public:
    void Initialize(RivalEventHelper::GeneratedBounty const& bounty);

    RivalEventHelper::GeneratedBounty Bounty;

private:
    friend struct Describe<RivalEventBounty>;

    void Select(bool on);

    Ref<ItemAmountDisplay> costDisplay;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<JButton> fullsizeSelectButton;
    Ref<JButton> confirmButton;
    Ref<Text> rivalryTitle;
    Ref<SceneObject> selectedBackground;
    Ref<SceneObject> defaultBackground;
};

}
