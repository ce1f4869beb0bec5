// The page of a bingo event in the lobby's ticker. While a prize waits, it is framed in gold and stays in front.
#pragma once
#include "engine/objects/Component.h"
#include "events/screens/ticker/ILobbyEventBannerController.h"

class ProgressBarLobbyEventBannerView;
template <class T> struct Describe;

class BingoGoalEventLobbyBannerController : public Component, public ILobbyEventBannerController {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) override;
    bool BlockTickerRotation() const override { return prizeWaits; }
    FrameStyle TickerFrameStyle() const override { return prizeWaits ? FrameStyle::Gold : FrameStyle::Default; }

private:
    friend struct Describe<BingoGoalEventLobbyBannerController>;

    Ref<ProgressBarLobbyEventBannerView> view;
    bool prizeWaits = false;
};
