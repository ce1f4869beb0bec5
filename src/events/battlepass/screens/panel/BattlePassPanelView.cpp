/*
 * Puts on the screen what the controller hands it, and switches the season tab between two faces:
 * a running season with its points, limits and track, or a notice with the next start.
 * ShowEventAvailable and ShowEventUnavailable turn the parts of one on and those of the other off.
 * The track is filled in a fixed order, ClearMilestones, then InstantiateMilestone for each row,
 * then the repeating reward, and the row numbers given to FocusOnMilestone count in that order.
 */
#include "events/battlepass/screens/panel/BattlePassPanelView.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/ABTests.h"
#include "events/battlepass/screens/CountDown.h"
#include "events/battlepass/screens/panel/BattlePassMilestone.h"
#include "events/battlepass/screens/panel/BattlePassProgressTrackRepeatingReward.h"
#include "lobby/features/FeatureManager.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::BattlePassPanelView> {
    using Self = View::BattlePassPanelView;
    using Base = LobbyNavigationPanel;
    static constexpr std::string_view name = "BattlePassPanelView";
    static constexpr FieldList fields{
        Member<&Self::availableContent>,      Member<&Self::infoButton>,
        Member<&Self::eventEndTimer>,         Member<&Self::head>,
        Member<&Self::totalPointCount>,       Member<&Self::limitContainer>,
        Member<&Self::limitPeriod>,           Member<&Self::progressTilLimit>,
        Member<&Self::periodicLimitReset>,    Member<&Self::track>,
        Member<&Self::freeCollect>,           Member<&Self::collectButtonNotificationIcon>,
        Member<&Self::premiumLadderPurchase>, Member<&Self::premiumLadderPurchaseComplete>,
        Member<&Self::repeatingReward>,       Member<&Self::unavailableContent>,
        Member<&Self::unavailableReason>,     Member<&Self::eventStartLine>,
        Member<&Self::eventStartClock>,
    };
};
template struct Registered<View::BattlePassPanelView>;

namespace View {

static void CountDownTo(SimpleClock& clock, DateTime end) {
    // The clock gets functions, not a fixed number of seconds, so it can ask for the time left
    // whenever it needs it.
    clock.Initialize([end] { return TimeTools::TimeUntil(end); }, [end] { return TimeTools::IsInPast(end); });
    clock.StartTicking();
}

bool BattlePassPanelView::Visible() const {
    return ABTests::IsActive(ABTests::BATTLE_PASS) && FeatureManager::IsAvailable(FeatureManager::BATTLE_PASS);
}

void BattlePassPanelView::Initialize(Callback infoAction, Callback collectRewards, Callback premiumPurchase) {
    infoButton->SetAction(std::move(infoAction));
    freeCollect->SetAction(std::move(collectRewards));
    premiumLadderPurchase->SetAction(std::move(premiumPurchase));
}

void BattlePassPanelView::ShowEventAvailable(DateTime end) {
    availableContent->SetActive(true);
    head->SetActive(true);
    unavailableContent->SetActive(false);
    CountDownTo(*eventEndTimer, end);
}

void BattlePassPanelView::ShowEventUnavailable(std::optional<DateTime> start) {
    availableContent->SetActive(false);
    head->SetActive(false);
    unavailableContent->SetActive(true);
    // As long as the server's time isn't known, the player gets the offline text instead of the
    // one for no season.
    unavailableReason->SetText(
        TranslationStore::GetText(QzoSystemTime::HasServerTime() ? "battle_pass.unavailable" : "battle_pass.offline"));
    // The head and the season's content are hidden now, so their clock has no reason to go on; the
    // start clock below stops too if no start is known.
    eventEndTimer->StopTicking();
    eventStartLine->SetActive(start.has_value());
    if (start)
        CountDownTo(*eventStartClock, *start);
    else
        eventStartClock->StopTicking();
}

void BattlePassPanelView::SetTotalPoints(std::uint32_t earned) { totalPointCount->SetText(NumberText(earned)); }

void BattlePassPanelView::SetLimits(TimeSpan period, DateTime nextLimitRefreshDate, int progress, int limit,
                                    Callback onRefresh) {
    limitContainer->SetActive(true);
    // The longest period is tested first, as a week is also longer than a day. 168 hours give the
    // weekly text, 24 the daily one and 12 the general one.
    limitPeriod->SetText(TranslationStore::GetText(period >= std::chrono::days(7)   ? "battle_pass.weekly_limit"
                                                   : period >= std::chrono::days(1) ? "battle_pass.daily_limit"
                                                                                    : "battle_pass.point_limit"));
    progressTilLimit->SetText(TextFormatter::Fraction(progress, limit));
    CountDown(*periodicLimitReset, nextLimitRefreshDate, std::move(onRefresh));
}

void BattlePassPanelView::HideLimits() { limitContainer->SetActive(false); }

void BattlePassPanelView::EnableCollectButton(bool on) {
    freeCollect->SetInteractable(on);
    collectButtonNotificationIcon->SetActive(on);
}

void BattlePassPanelView::EnablePremiumPurchaseButton(bool on) {
    premiumLadderPurchase->Owner().SetActive(on);
    premiumLadderPurchaseComplete->SetActive(!on);
}

void BattlePassPanelView::ClearMilestones() { track->Clear(); }
BattlePassMilestone& BattlePassPanelView::InstantiateMilestone() { return *track->AddItem<BattlePassMilestone>(); }

BattlePassProgressTrackRepeatingReward& BattlePassPanelView::InstantiateRepeatingReward() {
    // Passes a template of its own, for this row isn't built like the milestones, which AddItem
    // makes without one.
    return *track->AddItem<BattlePassProgressTrackRepeatingReward>(repeatingReward);
}

void BattlePassPanelView::FocusOnMilestone(int row, float transitionTime) {
    // With 10 milestones and no repeating reward, a request for row 10 goes to row 9, the last
    // one.
    track->ScrollToItemOnFrameEnd(std::min(row, track->ItemCount() - 1), 0, transitionTime);
}

void BattlePassPanelView::OnHide(bool playAnimation, Callback onComplete) {
    // Emptying onceLeft here, not inside the callback, ties it to this hide alone; one that is set
    // while the tab is closing waits for the next. The caller's own onComplete runs first.
    LobbyNavigationPanel::OnHide(playAnimation, [onComplete, next = std::exchange(onceLeft, {})] {
        SafeInvoke(onComplete);
        SafeInvoke(next);
    });
}

}
