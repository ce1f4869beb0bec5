/*
 * Grants the reached tiers while the page is being set up, and lets OnShown play the walk for them
 * afterwards. Between the two, keptBack holds the prizes back from the top bar, and its being
 * filled is also the sign that a walk is due. ShowAsPaid ends that state, called either by the
 * finished walk or by OnHidden.
 */
#include "events/streaks/firststeps/screens/EarlyEngagementEventPanel.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/screens/page/EventView.h"
#include "events/streaks/firststeps/screens/EarlyEngagementEventLadderController.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<EarlyEngagementEventPanel> {
    using Self = EarlyEngagementEventPanel;
    static constexpr std::string_view name = "EarlyEngagementEventPanel";
    static constexpr FieldList fields{
        Member<&Self::earlyEngagementEventLadderController>,
        Member<&Self::fullScreenSkipButton>,
    };
};
template struct Registered<EarlyEngagementEventPanel>;

void EarlyEngagementEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& eventView,
                                           JButton& infoButton, bool, Callback introComplete) {
    view = eventView;
    onIntroComplete = std::move(introComplete);
    SetupInfo(infoButton, evnt);
    fullScreenSkipButton->SetActive(false);
    // Read before the grant, so that the controller starts from the old position and has a way to
    // walk.
    if (auto const ladder = EarlyEngagementEvents::LadderOf(*evnt)) {
        auto granted = EarlyEngagementEvents::GrantTierRewards(*evnt, *Quizora::User);
        // Has to happen before granted is moved away on the next line.
        for (auto& [tier, rewards] : granted) keptBack.push_back(TopBar::KeepBack(rewards));
        earlyEngagementEventLadderController->Initialize(*ladder, std::move(granted), *fullScreenSkipButton);
    }
    // With nothing granted OnShown returns at once, so the intro is reported as complete here.
    if (keptBack.empty()) SafeInvoke(onIntroComplete);
}

void EarlyEngagementEventPanel::OnShown() {
    if (keptBack.empty()) return;
    // Input stays off during the walk; ShowAsPaid turns it on again.
    view->ToggleInput(false);
    earlyEngagementEventLadderController->PlayStreakWinAndGrantReward([this] {
        ShowAsPaid();
        SafeInvoke(onIntroComplete);
    });
}

void EarlyEngagementEventPanel::ShowAsPaid() {
    // Emptying the list also makes OnHidden return early after a finished walk, so that nothing is
    // announced twice.
    keptBack.clear();
    view->ToggleInput(true);
    EventManager::Trigger(EventKeys::EarlyEngagementEventProgressApplied);
}

// Whoever leaves on the way has the prizes all the same.
void EarlyEngagementEventPanel::OnHidden() {
    if (keptBack.empty()) return;
    // The walk is stopped before the prizes are released. onIntroComplete is not called on this
    // way out.
    earlyEngagementEventLadderController->Stop();
    ShowAsPaid();
    TopBar::UpdateValues();
}
