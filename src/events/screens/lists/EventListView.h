// All live events as banners: those that run, and below them in small those to come and those just over.
#pragma once
#include "engine/objects/Component.h"
#include "events/EventFetchers.h"
#include "events/screens/banners/EventBannerData.h"

class ScrollList;
template <class T> struct Describe;

class EventListView : public Component {
public:
    void Initialize(EventListViewEventFetcher fetcher, EventViewData::LocationContext location);
    void Show();
    void Hide();
    void RefreshList();

private:
    friend struct Describe<EventListView>;

    bool TutorialPointsAtBanner() const;
    void AddBanners(std::vector<EventBannerData> banners, char const* templateKey, Callback onComplete);

    Ref<ScrollList> scrollList;
    Ref<SceneObject> emptyHint;
    EventListViewEventFetcher eventFetcher;
    EventViewData::LocationContext locationContext = EventViewData::LocationContext::EventTab;
    int fills = 0; // a fill that was overtaken adds nothing more
};
