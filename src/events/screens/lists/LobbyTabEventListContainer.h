// The lobby's tab of live events. Its badge counts the events that are new to the player; until he has looked once, a
// plain badge tells of one that is coming or about to end.
#pragma once
#include "events/EventFetchers.h"
#include "lobby/screens/navigation/LobbyNavigationPanel.h"

class EventListView;
class Text;

class LobbyTabEventListContainer : public LobbyNavigationPanel {
public:
    void Initialize(EventListViewEventFetcher fetcher);

    bool Visible() const override;
    NotificationStatus Notification() const override;
    void OnShow(bool playAnimation) override;
    void OnActiveEventsChanged() { Owner().ActiveInHierarchy() ? UpdateContent() : RefreshEventNotifications(); }
    void RefreshEventNotifications();

private:
    friend struct Describe<LobbyTabEventListContainer>;

    void UpdateContent();

    Ref<EventListView> eventListView;
    Ref<SceneObject> offlineInfoSection;
    Ref<SceneObject> lockedInfoSection;
    Ref<Text> lockedInfoText;

    EventListViewEventFetcher eventFetcher;
    int notificationCount = -1; // -1: no badge; 0: one without a number
    int lockedSectionMinLevel = 0;
};
