// The page that a kind of live event has in the lobby's ticker. It stands on the root of a template of the table
// EventTickerBanners.
#pragma once
#include "events/EventFwd.h"

class ILobbyEventBannerController {
public:
    enum class FrameStyle { Default, Gold };

    virtual void Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) = 0;
    // The ticker stands still while this page is in front.
    virtual bool BlockTickerRotation() const = 0;
    virtual FrameStyle TickerFrameStyle() const = 0;

protected:
    ~ILobbyEventBannerController() = default;
};
