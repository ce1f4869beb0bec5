/*
 * Wraps an EventListView as a page with a close button, passing on the fetcher and the home
 * panel's location. The list is not filled by Initialize but each time the page is shown.
 */
#include "events/screens/lists/HomePanelEventListContainer.h"

#include "events/screens/lists/EventListView.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<HomePanelEventListContainer> {
    using Self = HomePanelEventListContainer;
    static constexpr std::string_view name = "HomePanelEventListContainer";
    static constexpr FieldList fields{
        Member<&Self::eventListView>,
        Member<&Self::closeButton>,
    };
};
template struct Registered<HomePanelEventListContainer>;

void HomePanelEventListContainer::Initialize(EventListViewEventFetcher fetcher, Callback closeAction) {
    closeButton->SetAction(std::move(closeAction));
    eventListView->Initialize(std::move(fetcher), EventViewData::LocationContext::HomePanelEventList);
}

void HomePanelEventListContainer::OnShown() { eventListView->RefreshList(); }

void HomePanelEventListContainer::RequestEventListUpdate() {
    // A hidden page can skip the update, because OnShown refreshes the list anyway.
    if (Owner().ActiveInHierarchy()) eventListView->RefreshList();
}
