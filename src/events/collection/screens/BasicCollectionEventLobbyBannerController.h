// The page of a collection event in the lobby's ticker. While a reward waits, it is framed in gold and stays in front.
#pragma once
#include "engine/objects/Component.h"
#include "events/screens/ticker/ILobbyEventBannerController.h"

class ProgressBarLobbyEventBannerView;
template <class T> struct Describe;

class BasicCollectionEventLobbyBannerController : public Component, public ILobbyEventBannerController {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) override;
    bool BlockTickerRotation() const override;
    FrameStyle TickerFrameStyle() const override {
        return BlockTickerRotation() ? FrameStyle::Gold : FrameStyle::Default;
    }

private:
    friend struct Describe<BasicCollectionEventLobbyBannerController>;

    Ref<ProgressBarLobbyEventBannerView> view;
    std::shared_ptr<LiveCollectionEvent> collectionEvent;
};
