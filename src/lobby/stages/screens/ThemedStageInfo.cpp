/*
 * Shows or hides the themed title according to the stage, and tells the caller by its result
 * whether it took the place of the plain name. For a stage with a live event that the player's
 * level has reached, it also sets up the icon, the running clock and the button to the event's
 * page.
 */
#include "lobby/stages/screens/ThemedStageInfo.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/EventPayloads.h"
#include "events/IEvent.h"
#include "lobby/stages/records/Stage.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<ThemedStageInfo> {
    static constexpr std::string_view name = "ThemedStageInfo";
    static constexpr FieldList fields{
        Member<&ThemedStageInfo::eventPanelButton>,
        Member<&ThemedStageInfo::eventPanelButtonIcon>,
        Member<&ThemedStageInfo::titleText>,
        Member<&ThemedStageInfo::timer>,
    };
};
template struct Registered<ThemedStageInfo>;

bool ThemedStageInfo::UpdateForStage(Model::Stage const& stage, int userLevel) {
    Owner().SetActive(!stage.IsCampaignStage);
    if (stage.IsCampaignStage) return false;
    titleText->SetText(stage.Name());
    auto const event = stage.RelatedStageEvent();
    // A stage for level 20 shows the button at 20 but not at 19. Without an event the button is
    // off too, so the return below also keeps the later lines from using a null event.
    eventPanelButton->SetActive(event && userLevel >= stage.UnlockLevel);
    if (!eventPanelButton->Owner().ActiveSelf()) return true;

    eventPanelButtonIcon->SetSprite(event->Icon());
    timer->Initialize([event] { return event->UserFacingTimeRemaining(); }, {}, true);
    timer->StartTicking();
    eventPanelButton->SetAction([event] {
        EventManager::Trigger(EventKeys::ShowEventView,
                              {.Evnt = event, .LocationOpenedFrom = EventViewData::LocationContext::StageCarousel});
    });
    return true;
}
