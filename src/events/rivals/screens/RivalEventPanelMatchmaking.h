// The second phase: somebody who takes on the player is found, and a count leads to the start.
#pragma once
#include "engine/objects/Component.h"
#include "events/EventFwd.h"
#include "events/rivals/ActiveRivalry.h"

class ItemAmountDisplay;
class RivalEventCorners;
class Text;
struct RivalMatchmakingResult;
template <class T> struct Describe;

class RivalEventPanelMatchmaking : public Component {
public:
    void Initialize(std::shared_ptr<LiveDynamicEvent> const& event, RivalEventHelper::GeneratedBounty const& bounty);

private:
    friend struct Describe<RivalEventPanelMatchmaking>;

    Routine RevealAndCountDown(RivalMatchmakingResult result);

    Ref<RivalEventCorners> corners;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<SceneObject> ready;
    Ref<Text> readyText;
    int searches = 0; // an answer to an earlier one is too late
};
