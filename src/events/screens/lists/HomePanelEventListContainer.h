// The list of live events as a page of the home panel, for a lobby that has no tab for them.
#pragma once
#include "events/EventFetchers.h"
#include "lobby/screens/home/HomeSubView.h"

class EventListView;
class JButton;
template <class T> struct Describe;

class HomePanelEventListContainer : public HomeSubView {
public:
    void Initialize(EventListViewEventFetcher fetcher, Callback closeAction);
    void OnShown() override;
    void RequestEventListUpdate();

private:
    friend struct Describe<HomePanelEventListContainer>;

    Ref<EventListView> eventListView;
    Ref<JButton> closeButton;
};
