/*
 * Fills the page of a target event from the event it is given: background, tier list and info
 * button. The page plays no intro of its own, so the callback for it is invoked within Initialize.
 */
#include "events/blaster/screens/TargetBlasterEventPanel.h"

#include "core/scene/ImageElementExtensions.h"
#include "events/LiveDynamicEvent.h"
#include "events/blaster/screens/TargetBlasterTierList.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TargetBlasterEventPanel> {
    using Base = BasicEventPanel;
    static constexpr std::string_view name = "TargetBlasterEventPanel";
    static constexpr FieldList fields{Member<&TargetBlasterEventPanel::tierList>,
                                      Member<&TargetBlasterEventPanel::background>};
};
template struct Registered<TargetBlasterEventPanel>;

void TargetBlasterEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton& infoButton, bool,
                                         Callback onIntroComplete) {
    ImageExtensions::SetSpriteHideIfNull(*background, evnt->GetAsset<Sprite>("StageCarouselBG"));
    tierList->Initialize(evnt->AsDynamicEvent());
    SetupInfo(infoButton, evnt);
    // Comes last, so whoever waits for the intro finds the page already filled.
    SafeInvoke(onIntroComplete);
}
