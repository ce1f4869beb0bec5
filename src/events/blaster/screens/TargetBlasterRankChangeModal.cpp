/*
 * Shows the ladder as it was before the match, plays what the match changed once the dialog is up,
 * and then closes. Initialize has to come first, since it hands event and results to the tier list
 * and clears the flag that lets the show play.
 */
#include "events/blaster/screens/TargetBlasterRankChangeModal.h"

#include "events/LiveDynamicEvent.h"
#include "events/blaster/screens/TargetBlasterTierList.h"
#include "ui/ScreenKit.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<TargetBlasterRankChangeModal> {
    using Base = GenericModal;
    using Self = TargetBlasterRankChangeModal;
    static constexpr std::string_view name = "TargetBlasterRankChangeModal";
    static constexpr FieldList fields{Member<&Self::title>, Member<&Self::clock>, Member<&Self::tierList>};
};
template struct Registered<TargetBlasterRankChangeModal>;

void TargetBlasterRankChangeModal::Initialize(Data const& shown) {
    data = shown;
    animated = false;
    auto const event = data.TargetBlasterEvent;
    title->SetText(event->Name());
    tierList->Initialize(event, data.TargetBlasterResults);
    clock->Initialize([event] { return event->UserFacingTimeRemaining(); }, {}, true);
}

// The show plays once, also when a box or an expert from its reward has covered the dialog meanwhile.
void TargetBlasterRankChangeModal::OnShowComplete() {
    clock->StartTicking();
    // The flag is set before the show starts, so a later call here just starts the clock.
    if (!std::exchange(animated, true)) AnimateTierList();
}

void TargetBlasterRankChangeModal::AnimateTierList() {
    // The 2.5 seconds count from the end of the list's animation, not from the opening of the
    // dialog.
    Callback const leave = [this] { AfterAWhile(TIME_TO_CLOSE, [this] { Dismiss(data.OnClose); }); };
    data.TargetBlasterResults.TierSaved ? tierList->PlaySaveTierAnimation(leave)
                                        : tierList->PlayResultsAnimation(leave);
}
