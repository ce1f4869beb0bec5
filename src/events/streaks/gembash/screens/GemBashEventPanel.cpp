/*
 * Shows the unclaimed tiers of a gem rush and pays one when its row asks for it. ShowTiers draws
 * from the recorded progress, and GrantReward changes that record first and animates afterwards.
 * The progress is fetched anew whenever it is needed; the page keeps nothing but the event.
 */
#include "events/streaks/gembash/screens/GemBashEventPanel.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/screens/page/EventView.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "events/streaks/gembash/GemBashReports.h"
#include "events/streaks/gembash/screens/GemBashEventRewardTierEntry.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<GemBashEventPanel> {
    using Self = GemBashEventPanel;
    static constexpr std::string_view name = "GemBashEventPanel";
    static constexpr FieldList fields{Member<&Self::tierList>, Member<&Self::gemsSpentText>, Member<&Self::allWon>};
};
template struct Registered<GemBashEventPanel>;

void GemBashEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool,
                                   Callback onIntroComplete) {
    // Stored first, because ShowTiers and GrantReward read it.
    event = evnt;
    SetupInfo(infoButton, evnt);
    // There is no intro to wait for, so its end is reported at once.
    SafeInvoke(onIntroComplete);
    ShowTiers();
    // A visit is reported only when the player takes part in this very rush.
    if (auto const progress = GemBashEvents::ProgressIn(*event))
        QuizoraLogger::GemBashEventEnter(*event, progress->GemSpendCount, view.LocationOpenedFromForLogging());
}

void GemBashEventPanel::ShowTiers() {
    using Row = GemBashEventRewardTierEntry;
    auto const progress = GemBashEvents::ProgressIn(*event);
    gemsSpentText->SetText(TextFormatter::Commas(progress ? progress->GemSpendCount : 0));
    allWon->SetActive(event->AreAllRewardsClaimed());
    // Without progress the list is empty and the row function doesn't run, which is why it may
    // dereference progress.
    tierList->AddItemsAndInit<Row>(
        progress ? progress->UnclaimedTiers() : std::vector<int>(), [&](Row& row, int tier, int) {
            // The row is captured as a Ref of its own, since the action runs long after this
            // function has returned.
            row.Initialize(*progress, tier, [this, row = Ref(row), tier] { GrantReward(row, tier); });
        });
}

// It is the player's before anything moves. The row stays, dimmed, until the page is opened again.
void GemBashEventPanel::GrantReward(Ref<GemBashEventRewardTierEntry> const& row, int tier) {
    auto granted = GemBashEvents::GrantTierRewards(*event, tier, *Quizora::User);
    // An empty grant comes back when the tier is not reached or already claimed. The list is then
    // drawn again from what is recorded.
    if (granted.IsEmpty()) return ShowTiers();
    auto const keptBack = TopBar::KeepBack(granted);
    ActionQueue queue(*this);
    queue.Enqueue([row](Callback resume) { row->AnimateClaim(resume); });
    // This step holds its own share of keptBack; the local one is gone when the method returns,
    // before the prizes have been shown.
    queue.Enqueue([row, granted, keptBack](Callback resume) {
        RewardAnimationSequencer::ShowObtainRewardsView(
            {.GrantedRewards = granted, .OnClose = resume, .CurrencyLayoutRect = row->Owner()});
    });
    queue.Enqueue([row](Callback resume) { row->RewardGrantAnimation(resume); });
    queue.Start();
    // Sent right after the queue starts, without waiting for the animations, as the claim is
    // already recorded.
    EventManager::Trigger(EventKeys::GemBashEventProgressApplied);
    EventManager::Trigger(EventKeys::EventViewInfoSectionUpdateActionButton); // the last prize needs no more gems
}
