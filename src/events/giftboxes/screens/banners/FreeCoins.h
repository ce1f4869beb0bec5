// The free gift box in the lobby: how long it still takes, or the button that collects it.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/instantiators/PrefabInstantiator.h"

class JButton;
class Text;

namespace View {

class SimpleClock;

class FreeCoins : public EventListeningBehaviour {
public:
    // The callback runs when the box has been opened.
    void Initialize(std::string const& loggingLocation, Callback onSuccessfulCollect = {});
    void SetCollectAction(std::string const& location, Callback onSuccessfulCollect);
    void UpdateDisplay();

    void OnEnable() override;

private:
    friend struct Describe<FreeCoins>;

    void UpdateVipBadge();
    void InstantiateSegments();
    void SetInfo(std::string_view textKey);
    TimeSpan CheckTime();
    void Collect(std::string const& location, Callback onOpened);

    Ref<SceneObject> unclaimablePanel;
    Ref<SceneObject> claimablePanel;
    Ref<Text> buttonText;
    Ref<JButton> collectButton;
    Ref<SimpleClock> clock;
    Ref<Utilities::PrefabInstantiator> boxInstantiator;
    // A small panel does without these.
    Ref<SceneObject> finalSegmentBackground;
    Ref<Utilities::MultiPrefabInstantiator> segmentInstantiator;
    Ref<Text> boxInfoText;
    Ref<SceneObject> vipBadge;

    bool initialized = false;
};

}
