/*
 * Runs the page of a bingo event from the player's last recorded progress. SetupView fills in the
 * card, the bingo count and the reward. Showing the page, or completing a goal with an ad, leads
 * to PerformAnimations, which claims what is due, queues a dialog for each reward and then fills
 * the page again.
 */
#include "events/bingo/screens/BingoGoalEventPanel.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/bingo/BingoRewardFlow.h"
#include "events/bingo/PlayerBingoGoalEventProgress.h"
#include "events/bingo/screens/CardGridController.h"
#include "events/screens/page/EventView.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<BingoGoalEventPanel> {
    using Self = BingoGoalEventPanel;
    static constexpr std::string_view name = "BingoGoalEventPanel";
    static constexpr FieldList fields{
        Member<&Self::cardGridController>,    Member<&Self::metaGoalText>,      Member<&Self::metaGoalProgressBar>,
        Member<&Self::metaGoalRewardDisplay>, Member<&Self::eventCompleteText>,
    };
};
template struct Registered<BingoGoalEventPanel>;

void BingoGoalEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool,
                                     Callback onIntroComplete) {
    if (auto const progress = PlayerBingoGoalEventProgressStore::LastRecorded()) {
        SetupView();
        auto const& event = progress->AssociatedEvent->Reference;
        QuizoraLogger::BingoGoalEventEnter(event, progress->CurrentCardNumber, view.LocationOpenedFromForLogging());
        SetupInfo(infoButton, evnt, EventData().SetEventReference(event).SetTier(progress->CurrentCardNumber));
    }
    // Runs with or without progress, so whoever waits for the intro isn't held up by an empty
    // page.
    SafeInvoke(onIntroComplete);
}

void BingoGoalEventPanel::OnShown() {
    if (!PlayerBingoGoalEventGoalProgressStore::GetCurrentClaimableGoals().empty()) PerformAnimations();
}

// Reads the progress afresh, as it runs on opening and again after a claim, when older values may
// no longer hold.
void BingoGoalEventPanel::SetupView() {
    auto const progress = PlayerBingoGoalEventProgressStore::LastRecorded();
    if (!progress) return;
    auto const& card = progress->CurrentBingoCard();
    metaGoalText->SetText(TranslationStore::Format("bingo_event.bingo_goal_description", {card.MetaGoalRequirement}));
    // The bar counts in bingos: with 3 needed and 1 recorded, it is set up for 3 and put at 1.
    metaGoalProgressBar->Initialize(static_cast<float>(card.MetaGoalRequirement));
    metaGoalProgressBar->SetProgress(static_cast<float>(progress->RecordedBingoCount));
    metaGoalRewardDisplay->Initialize(card.Reward, {.HideAmountTextIfOneOrLess = true});
    cardGridController->Initialize(card, [this] { PerformAnimations(); });
    // Has to follow the grid's Initialize, which makes the tiles anew; called before it, this
    // would reach only the old ones.
    cardGridController->SetCardGridInteractability(!progress->EventCompleted);
    eventCompleteText->SetActive(progress->EventCompleted);
}

// All of it is the player's before the first dialog opens.
void BingoGoalEventPanel::PerformAnimations() {
    auto claimed = BingoRewardFlow::ClaimRewards(*Quizora::User);
    ActionQueue queue(*this);
    auto const show = [&](GrantedRewards& granted, char const* title, bool isLast, bool confetti) {
        // The step copies the rewards, because `claimed` is a local that may be gone when the
        // dialog's turn comes. KeepBack runs now, while queueing, so it has been called for all
        // the rewards before the first dialog opens.
        queue.Enqueue([granted, title, isLast, confetti, keptBack = TopBar::KeepBack(granted)](Callback resume) {
            EventManager::Trigger(EventKeys::ShowItemClaimModal,
                                  {.Title = TranslationStore::GetText(title),
                                   .GrantedRewards = granted,
                                   .ButtonLabel = TranslationStore::GetText("bingo_event.reward_modals.button"),
                                   .ShowConfetti = confetti,
                                   .AnotherFollows = !isLast,
                                   .OnComplete = resume});
        });
    };
    // Taken by reference, so that its address can be compared with the last element's. With two
    // goals and no card the second is last; with a card, both announce another and the card's
    // dialog closes the row.
    for (auto& goal : claimed.Goals)
        show(goal, "bingo_event.goal_reward_modal.title", !claimed.Card && &goal == &claimed.Goals.back(), false);
    if (claimed.Card) show(*claimed.Card, "bingo_event.bingo_goal_reward_modal.title", true, true);
    // Queued behind the dialogs, so the page keeps its former state until they are done. When
    // nothing was claimed, it is the only step.
    queue.EnqueueImmediateConsuming([this] {
        SetupView();
        EventManager::Trigger(EventKeys::BingoGoalEventProgressApplied);
    });
    queue.Start();
}
