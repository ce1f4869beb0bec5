#include "events/guests/screens/ExpertEventPanel.h"

#include "events/guests/screens/ExpertEventPanelContentExpertView.h"
#include "events/screens/page/EventView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ExpertEventPanel> {
    using Self = ExpertEventPanel;
    using Base = BasicEventPanel;
    static constexpr std::string_view name = "ExpertEventPanel";
    static constexpr FieldList fields{
        Field{"contentExpertView", &Self::contentExpertView},
        Field{"scenery", &Self::scenery},
    };
};
template struct Registered<ExpertEventPanel>;

void ExpertEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool,
                                  Callback onIntroComplete) {
    auto const event = evnt->AsCollectionEvent();
    if (!event || !ExpertEventHelper::GetExpert(*event))
        throw InvalidOperation(evnt->Reference() + " brings no expert.");
    if (auto const ground = event->GetAsset<Sprite>("EventBannerImage")) scenery->SetSprite(ground);
    currentContentView = contentExpertView;
    currentContentView->Initialize(event, view, std::move(onIntroComplete));
    SetupInfo(infoButton, evnt);
}

void ExpertEventPanel::OnShown() { currentContentView->OnShown(); }
