/*
 * Puts the ranking on the event page. Initialize lets the base class set up wallet and bar, hands
 * the event to the list and draws it. Afterwards an ExpertEventLeaderboardUpdated event brings the
 * latest data from the service into the list through UpdateView.
 */
#include "events/guests/screens/ExpertEventPanelContentLeaderboardView.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/guests/screens/ExpertEventUserList.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::ExpertEventPanelContentLeaderboardView> {
    using Self = View::ExpertEventPanelContentLeaderboardView;
    using Base = View::ExpertEventPanelContentView;
    static constexpr std::string_view name = "ExpertEventPanelContentLeaderboardView";
    static constexpr FieldList fields{
        Member<&Self::expertEventUserList>,
    };
};
template struct Registered<View::ExpertEventPanelContentLeaderboardView>;

namespace View {

void ExpertEventPanelContentLeaderboardView::Initialize(std::shared_ptr<LiveCollectionEvent> event, ::EventView& page,
                                                        Callback introComplete) {
    // The event is copied here and not moved, because the list needs it on the next line.
    ExpertEventPanelContentView::Initialize(event, page, std::move(introComplete));
    expertEventUserList->Initialize(event);
    Listen(EventKeys::ExpertEventLeaderboardUpdated, [this] { UpdateView(); });
    // The first drawing doesn't wait for an update.
    UpdateView();
}

void ExpertEventPanelContentLeaderboardView::UpdateView() {
    expertEventUserList->UpdateEntries(
        ExpertEventLeaderboardService::GetMostRecentLeaderboardData(CollectionEvent()->Reference()));
}

}
