/*
 * Fills a list with bounties made for the player's present level and soft currency, once, and then
 * leaves a routine running that reports when the event's time is up.
 */
#include "events/rivals/screens/RivalEventPanelBountySelect.h"

#include "app/Quizora.h"
#include "events/LiveDynamicEvent.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/screens/RivalEventBounty.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<RivalEventPanelBountySelect> {
    static constexpr std::string_view name = "RivalEventPanelBountySelect";
    static constexpr FieldList fields{Member<&RivalEventPanelBountySelect::bountyList>};
};
template struct Registered<RivalEventPanelBountySelect>;

void RivalEventPanelBountySelect::Initialize(std::shared_ptr<LiveDynamicEvent> const& event, Callback onExpired) {
    auto const bounties =
        RivalEventHelper::GetBounties(*event, Quizora::User->Level, Quizora::User->ItemCount(ItemStore::SOFT_CURRENCY));
    bountyList->AddItemsAndInit<View::RivalEventBounty>(
        bounties, [](View::RivalEventBounty& row, auto const& bounty, int) { row.Initialize(bounty); });
    StartRoutine(WaitForExpiry(event, std::move(onExpired)));
}

// Takes both arguments by value, so they live in the routine's frame after Initialize has
// returned.
Routine RivalEventPanelBountySelect::WaitForExpiry(std::shared_ptr<LiveDynamicEvent> event, Callback onExpired) {
    while (event->UserFacingTimeRemaining() > TimeSpan::zero()) co_await Seconds(1);
    // Reached without a wait if no time was left at the start, otherwise up to about a second
    // late.
    SafeInvoke(onExpired);
}
