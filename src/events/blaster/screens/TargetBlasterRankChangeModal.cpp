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
    show = Show::NotBegun;
    auto const event = data.TargetBlasterEvent;
    title->SetText(event->Name());
    tierList->Initialize(event, data.TargetBlasterResults);
    clock->Initialize([event] { return event->UserFacingTimeRemaining(); }, {}, true);
}

// The show plays once, also when a box or an expert from its reward has covered the dialog meanwhile.
void TargetBlasterRankChangeModal::OnShowComplete() {
    clock->StartTicking();
    if (show == Show::NotBegun) AnimateTierList();
    if (show == Show::Over) OnAnimationFinished();
}

void TargetBlasterRankChangeModal::AnimateTierList() {
    show = Show::Playing;
    Callback const onFinished = [this] { OnAnimationFinished(); };
    data.TargetBlasterResults.TierSaved ? tierList->PlaySaveTierAnimation(onFinished)
                                        : tierList->PlayResultsAnimation(onFinished);
}

void TargetBlasterRankChangeModal::OnAnimationFinished() {
    show = Show::Over;
    Waiting::After(*this, TIME_TO_CLOSE, [this] { Dismiss(data.OnClose); });
}
