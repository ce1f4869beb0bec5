/*
 * Fills the page of a bonus drop event. Initialize checks the event, adds a shop view if the shop
 * sells affected boxes, sets up the info button and then reports the intro as finished.
 */
#include "events/flash/screens/BonusDropEventPanel.h"

#include "events/LiveDynamicEvent.h"
#include "events/giftboxes/screens/shop/EventPanelMiniGachaView.h"
#include "events/screens/page/EventView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<BonusDropEventPanel> {
    using Self = BonusDropEventPanel;
    using Base = BasicEventPanel;
    static constexpr std::string_view name = "BonusDropEventPanel";
    static constexpr FieldList fields{
        Member<&Self::shopContainer>,
    };
};
template struct Registered<BonusDropEventPanel>;

// Without such boxes the page's own backdrop shows.
void BonusDropEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool,
                                     Callback onIntroComplete) {
    auto const event = evnt->AsDynamicEvent();
    // Events that are not dynamic and those without bonus drop data both end here, before the page
    // is changed.
    if (!event || !event->Row().FlashEventDataBonusDrop)
        throw InvalidOperation(evnt->Reference() + " is no bonus drop.");
    if (auto const boxes = event->Row().FlashEventDataBonusDrop->AffectedShopGiftBoxes(); !boxes.empty())
        shopContainer->Instantiate<EventPanelMiniGachaView>(view.GetEventSpecificPrefab("bonus_drop_shop"))
            ->Initialize(boxes);
    SetupInfo(infoButton, evnt);
    // No intro is played here, so the callback runs at once, after the page is set up.
    SafeInvoke(onIntroComplete);
}
