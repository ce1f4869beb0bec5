/*
 * Draws one card from the values that StampCardController hands over. The slots are rebuilt for
 * each card and kept in order, so that Slot can find them by index. Help button, gems and timer
 * are each switched by whether a value is given. Update watches the end date and calls the expiry
 * callback, which may lead back into SetTimer with the next card.
 */
#include "shop/stamps/screens/StampCardView.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "services/analytics/QuizoraLogger.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/progress/SimpleClock.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<View::StampCardView> {
    static constexpr std::string_view name = "StampCardView";
    static constexpr FieldList fields{
        Member<&View::StampCardView::helpButton>,
        Member<&View::StampCardView::expiryTimer>,
        Member<&View::StampCardView::stampCardSlotInstantiator>,
        Member<&View::StampCardView::rewardsContainer>,
        Member<&View::StampCardView::rewardValue>,
    };
};
template struct Registered<View::StampCardView>;

namespace View {

void StampCardView::InstantiateStampSlots(Model::PlayerStampCard const& card) {
    // The references go before their objects. A track without a last milestone leaves the list
    // empty, and Slot then returns null for any index.
    stampSlots.clear();
    stampCardSlotInstantiator->DestroyAllObjects();
    auto const& track = *card.Rewards.RewardTrack;
    auto const* const last = track.MaxOneTimeRewardTrackMilestone();
    if (!last) return;
    for (auto* const slot : stampCardSlotInstantiator->InstantiateMany<StampCardStampSlot>(last->Milestone)) {
        // The list grows with the loop, so its size is the index of the current slot. With 3
        // observed stamps, slots 0, 1 and 2 are stamped.
        slot->SetStamped(stampSlots.size() < card.Rewards.ProgressObserved);
        slot->DisableGiftbox();
        stampSlots.emplace_back(slot);
    }
    // Milestone 5 puts its gift on slot 4. The first item of the reward stands for the gift, so
    // the reward must not be empty.
    for (auto const& milestone : track.MilestonesBetween(1, last->Milestone))
        Slot(static_cast<std::size_t>(milestone.Milestone - 1))
            ->EnableGiftbox(card.StampCardReplacedReward(milestone).front());
}

StampCardStampSlot* StampCardView::Slot(std::size_t index) const {
    return index < stampSlots.size() ? stampSlots[index].Get() : nullptr;
}

void StampCardView::SetHelpButton(Callback action) {
    helpButton->SetActive(bool(action));
    helpButton->SetAction([action] {
        SafeInvoke(action);
        QuizoraLogger::UIEvent("loyalty_card_faq_button_click");
    });
}

void StampCardView::SetRewards(std::optional<int> gems) {
    rewardsContainer->SetActive(gems.has_value());
    rewardValue->SetText(TextFormatter::Cash(gems.value_or(0)));
}

void StampCardView::AnimateRewardValue(int from, int to, Callback onComplete) {
    constexpr float countSeconds = 1, restSeconds = 0.3f;
    SetRewards(from);
    TweenHelper::TweenCash(*rewardValue, from, to, countSeconds, false);
    // Counting takes 1 second and the rest 0.3, so the callback comes after 1.3 seconds.
    Waiting::After(*this, countSeconds + restSeconds, [onComplete] { SafeInvoke(onComplete); });
}

void StampCardView::SetTimer(std::optional<DateTime> end, Callback whenExpired) {
    endDate = end;
    onExpiry = std::move(whenExpired);
    expiryTimer->Owner().SetActive(end.has_value());
    // The clock is stopped too, not just hidden.
    if (!end) return expiryTimer->StopTicking();
    expiryTimer->Initialize([end] { return TimeTools::TimeUntil(*end); });
    expiryTimer->StartTicking();
}

// Not the clock's business: the callback sets the clock up anew. It needs the server's time, which is missing at first
// when the game returns.
void StampCardView::Update() {
    // The callback is taken out of the member before it runs, so it runs once although Update
    // keeps coming. Clearing the member afterwards would wipe out the new callback that SetTimer
    // may have stored meanwhile.
    if (endDate && QzoSystemTime::HasServerTime() && TimeTools::TimeUntil(*endDate) < TimeSpan())
        SafeInvoke(std::exchange(onExpiry, {}));
}

}
