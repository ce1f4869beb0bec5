// The ticker of the home panel, which turns through the running events that have rewards to earn.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "events/EventFetchers.h"

class LobbyEventBannerTickerView;
template <class T> struct Describe;

class LobbyEventBannerTickerController : public Component {
public:
    void Initialize(LobbyEventTickerEventFetcher fetcher, Callback shown, Callback hidden);
    bool Initialized() const { return initialized; }
    // Builds it anew; without events it hides.
    void Refresh();

private:
    friend struct Describe<LobbyEventBannerTickerController>;

    Ref<LobbyEventBannerTickerView> view;
    LobbyEventTickerEventFetcher eventFetcher;
    Callback onShown;
    Callback onHidden;
    bool initialized = false;
};
