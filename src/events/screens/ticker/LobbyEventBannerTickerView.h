// The carousel of the lobby's ticker, with a page for each event and a frame that the page in front chooses.
#pragma once
#include "events/screens/ticker/ILobbyEventBannerController.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class GenericCarousel;

class LobbyEventBannerTickerView : public Component {
public:
    using FrameStyle = ILobbyEventBannerController::FrameStyle;

    void Initialize(LiveEvents const& orderedEventsToDisplay, float autoScrollPeriod);

private:
    friend struct Describe<LobbyEventBannerTickerView>;

    void AddBanner(std::shared_ptr<IEvent> const& event);
    void OnBannerPreFocus(int index);

    Ref<GenericCarousel> carousel;
    Ref<Utilities::MultiPrefabInstantiator> bannerInstantiator;
    Ref<SceneObject> defaultFrame;
    Ref<SceneObject> goldFrame;
    Ref<SceneObject> arrowButtonsContainer;
};
