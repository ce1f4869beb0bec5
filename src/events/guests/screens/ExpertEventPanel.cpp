/*
 * Chooses between two contents for the page of an expert event. Initialize checks the event, sets
 * the scenery, asks the leaderboard service whether the player is ranked, activates one content
 * and hands it the event. OnShown then goes to that same content, so Initialize must come first.
 */
#include "events/guests/screens/ExpertEventPanel.h"

#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/guests/screens/ExpertEventPanelContentExpertView.h"
#include "events/guests/screens/ExpertEventPanelContentLeaderboardView.h"
#include "events/screens/page/EventView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ExpertEventPanel> {
    using Self = ExpertEventPanel;
    using Base = BasicEventPanel;
    static constexpr std::string_view name = "ExpertEventPanel";
    static constexpr FieldList fields{
        Member<&Self::contentExpertView>,
        Member<&Self::contentLeaderboardView>,
        Member<&Self::scenery>,
    };
};
template struct Registered<ExpertEventPanel>;

void ExpertEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool,
                                  Callback onIntroComplete) {
    auto const event = evnt->AsCollectionEvent();
    // Thrown before any view is touched, for an event of another kind as well as for one without
    // an expert.
    if (!event || !ExpertEventHelper::GetExpert(*event))
        throw InvalidOperation(evnt->Reference() + " brings no expert.");
    if (auto const ground = event->GetAsset<Sprite>("EventBannerImage")) scenery->SetSprite(ground);
    // This must precede the next line: EligibleForLeaderboard takes no event, so it can only
    // answer for the one tracked now.
    ExpertEventLeaderboardService::UpdateCurrentlyTrackedEvent(event->Reference());
    bool const ranked = ExpertEventLeaderboardService::EligibleForLeaderboard();
    contentLeaderboardView->Owner().SetActive(ranked);
    contentExpertView->Owner().SetActive(!ranked);
    if (ranked)
        currentContentView = contentLeaderboardView;
    else
        currentContentView = contentExpertView;
    currentContentView->Initialize(event, view, std::move(onIntroComplete));
    SetupInfo(infoButton, evnt);
}

void ExpertEventPanel::OnShown() { currentContentView->OnShown(); }
