/*
 * Shows a tappable banner with a clock that counts down to the end of the player's running special
 * shop event.
 */
#include "events/specialshop/screens/SpecialShopEventBanner.h"

#include "core/time/TimeTools.h"
#include "events/LiveDynamicEvent.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<SpecialShopEventBanner> {
    static constexpr std::string_view name = "SpecialShopEventBanner";
    static constexpr FieldList fields{Member<&SpecialShopEventBanner::button>, Member<&SpecialShopEventBanner::timer>};
};
template struct Registered<SpecialShopEventBanner>;

void SpecialShopEventBanner::Initialize(Callback onClickAction) {
    button->SetAction(std::move(onClickAction));
    // The store is asked on each call, not once, so the clock notices when the enrolment ends and
    // then gets an empty TimeSpan.
    timer->Initialize([] {
        auto const player = PlayerSpecialShopEventStore::Running();
        return player ? TimeTools::TimeUntil(player->DynamicEvent()->EndTime()) : TimeSpan();
    });
    timer->StartTicking();
}
