/*
 * Sets up a StampCardView for one of two uses. At rest it shows the help button, the saved gems
 * and, if the card has an end, the timer. For a purchase it hides these three and queues the
 * animations slot by slot, each stamp followed by the gems of its milestone, with the caller's
 * callback at the end.
 */
#include "shop/stamps/screens/StampCardController.h"

#include "shop/stamps/screens/StampCardView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::StampCardController> {
    static constexpr std::string_view name = "StampCardController";
    static constexpr FieldList fields{
        Member<&View::StampCardController::view>,
        Member<&View::StampCardController::secondsDelayBetweenAnimations>,
    };
};
template struct Registered<View::StampCardController>;

namespace View {

void StampCardController::ShowCurrentProgress(Model::PlayerStampCard const& card, Callback onHelp, Callback onExpiry) {
    view->SetHelpButton(std::move(onHelp));
    view->InstantiateStampSlots(card);
    view->SetRewards(card.HardCurrencyRewardFromPurchases().Amount());
    view->SetTimer(card.IsExpiring() ? std::optional(card.CardEndDate) : std::nullopt, std::move(onExpiry));
}

void StampCardController::ShowStampsEarned(Model::PlayerStampCard const& card, PaidMilestones const& paid,
                                           Callback onComplete) {
    view->SetHelpButton({});
    view->InstantiateStampSlots(card);
    view->SetTimer(std::nullopt);
    view->SetRewards(std::nullopt);

    ActionQueue queue(*this);
    // The view already shows the observed stamps, so only the new ones play. With 3 observed and 5
    // made, slots 3 and 4 are stamped.
    for (std::uint32_t stamp = card.Rewards.ProgressObserved; stamp < card.Rewards.ProgressMade; ++stamp) {
        Ref<StampCardStampSlot> const slot = view->Slot(stamp);
        if (!slot) break;
        queue.EnqueueDelay(*this, secondsDelayBetweenAnimations);
        queue.Enqueue([slot](Callback resume) { slot->AnimateStampDown(resume); });
        queue.EnqueueDelay(*this, secondsDelayBetweenAnimations);
        for (auto const& [milestone, granted] : paid) {
            // Milestones count from 1 and slots from 0, so slot 3 pays milestone 4.
            if (std::cmp_not_equal(milestone.Milestone, stamp + 1)) continue;
            if (int const gems = granted.GrantedItems.BaseItemAmounts.Amount(ItemStore::HARD_CURRENCY); gems > 0)
                queue.Enqueue([slot, gems](Callback resume) { slot->AnimateHardCurrencyToTopBar(gems, resume); });
            queue.EnqueueDelay(*this, secondsDelayBetweenAnimations);
        }
    }
    // Queued even when the loop added nothing, because the purchase flow waits for it.
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}

}
