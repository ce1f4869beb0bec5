/*
 * Moves the prizes on display from one offer to the next: coins, event points, gift box and gem
 * bonus badge. Show compares the two offers part by part; a part that differs may bounce or count,
 * and one that does not is set at once. The tweens started here and by the badge gather in one
 * collection, which Show cancels before it starts new ones, so quick changes of the bet do not
 * pile up animations.
 */
#include "lobby/stages/screens/StagePrizes.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/screens/points/CyclingEventPointsDisplay.h"
#include "events/screens/points/MultipleCollectionEventTooltipShower.h"
#include "lobby/stages/StageOffer.h"
#include "lobby/stages/screens/BetBonusBadge.h"
#include "lobby/stages/screens/LevelDisplay.h"
#include "lobby/stages/screens/RewardStarburst.h"
#include "match/records/BetScale.h"
#include "player/User.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<StagePrizes> {
    static constexpr std::string_view name = "StagePrizes";
    static constexpr FieldList fields{
        Member<&StagePrizes::currencyRewardText>,
        Member<&StagePrizes::currencyRewardStarburst>,
        Member<&StagePrizes::hardCurrencyBonusBadge>,
        Member<&StagePrizes::rewardBox>,
        Member<&StagePrizes::rewardBoxLevel>,
        Member<&StagePrizes::rewardBoxStarburst>,
        Member<&StagePrizes::eventPointsRewardSection>,
        Member<&StagePrizes::eventPointsRewardStarburst>,
        Member<&StagePrizes::cyclingEventPointsDisplay>,
        Member<&StagePrizes::collectionPtsTooltip>,
    };
};
template struct Registered<StagePrizes>;

void StagePrizes::Show(StageOffer const& previous, StageOffer const& next) {
    CancelAllBetAnimations();
    UpdateSoftCurrencyReward(previous.MaxCurrencyReward(), next.MaxCurrencyReward());
    UpdateRewardsForEvents(previous, next);
    UpdateRewardBox(previous, next);
    hardCurrencyBonusBadge->UpdateHardCurrencyBetInfoUI(previous, next, runningBetAnimationTweens);
}

void StagePrizes::SetInteractable(bool on) { collectionPtsTooltip->SetInteractable(on); }

void StagePrizes::CancelAllBetAnimations() {
    // The member is emptied before the old tweens are cancelled, so whatever the cancelling sets
    // off finds a fresh collection.
    std::exchange(runningBetAnimationTweens, {}).Cancel(true);
    // A bounce that was cut short may have left its reward in mid-movement, hence the reset of all
    // three.
    for (auto const& each : {currencyRewardStarburst, rewardBoxStarburst, eventPointsRewardStarburst})
        each->ResetRewardAndStarburstViewState();
}

void StagePrizes::UpdateSoftCurrencyReward(int previous, int next) {
    // From 500 to 500 the text is simply written; from 500 to 2000 it counts up over 0.55 seconds
    // while the reward bounces.
    if (previous == next) return currencyRewardText->SetText(TextFormatter::CashInFull(next));
    currencyRewardStarburst->TweenRewardAndStarburstBounce(runningBetAnimationTweens);
    runningBetAnimationTweens.Add(TweenHelper::TweenCount(*currencyRewardText, previous, next,
                                                          BET_TRANSITION_ANIMATION_TIME, TextFormatter::CashInFull));
}

static bool ContainSameEvents(std::vector<CollectionPointsDisplayData> const& one,
                              std::vector<CollectionPointsDisplayData> const& other) {
    // The order of the events counts and the amounts do not, so the same events with new points
    // are still the same.
    return std::ranges::equal(one, other, [](auto const& a, auto const& b) {
        return a.ItemAmount.ItemReference == b.ItemAmount.ItemReference && a.CollectionEvent == b.CollectionEvent;
    });
}

void StagePrizes::UpdateRewardsForEvents(StageOffer const& previous, StageOffer const& next) {
    auto const before = previous.MaxPoints(Quizora::User->Level);
    auto after = next.MaxPoints(Quizora::User->Level);
    // Both lists are compared before empty entries are dropped. Since after has entries and the
    // sizes match, before.front() exists. Only the first amounts decide: 10 to 15 animates, 10 to
    // 10 does not.
    bool const animate = !after.empty() && before.size() == after.size() &&
                         before.front().ItemAmount.Amount != after.front().ItemAmount.Amount;
    // Events that bring no points are not shown, and if none is left the whole section goes.
    std::erase_if(after, [](auto const& entry) { return entry.ItemAmount.Amount <= 0; });
    eventPointsRewardSection->SetActive(!after.empty());
    if (after.empty()) return;

    collectionPtsTooltip->Initialize({after});
    if (!animate) return cyclingEventPointsDisplay->Initialize(after, {.PerformAutoCycling = true});
    eventPointsRewardStarburst->TweenRewardAndStarburstBounce(runningBetAnimationTweens);
    // A display that holds other events is first filled with the old points, so that the count to
    // the new ones has the right start.
    if (!ContainSameEvents(cyclingEventPointsDisplay->PointsDisplayDatas(), after))
        cyclingEventPointsDisplay->Initialize(before, {});
    runningBetAnimationTweens.Add(cyclingEventPointsDisplay->UpdateAmount(
        after, BET_TRANSITION_ANIMATION_TIME, View::CyclingDisplayProperties{.PerformAutoCycling = true}, {}));
}

// The first gem bet changes the box at once; the badge has the player's eye then.
void StagePrizes::UpdateRewardBox(StageOffer const& previous, StageOffer const& next) {
    if (!previous.HardCurrencyBet || previous.BestBox() == next.BestBox()) return UpdateRewardBoxGraphics(next);
    // The old box stays in view until the bounce calls back and swaps it for the new one.
    UpdateRewardBoxGraphics(previous);
    // The offer is captured by copy, because the callback can run after the caller's reference is
    // gone.
    rewardBoxStarburst->TweenRewardAndStarburstBounce(runningBetAnimationTweens,
                                                      [this, next] { UpdateRewardBoxGraphics(next); });
}

void StagePrizes::UpdateRewardBoxGraphics(StageOffer const& offer) {
    rewardBox->Initialize(Model::ItemAmount{offer.BestBox(), 1}, {.StageReference = offer.Stage->Reference});
    // The bet is part of the condition, so the level below is read only where there is one.
    bool const showsLevel =
        offer.SoftCurrencyBet &&
        SettingsStore::GetBool(Model::Settings::BET_SCALING_GIFT_BOX_DISPLAY_BOX_LEVEL_INSTEAD_OF_NOTHING);
    rewardBoxLevel->Owner().SetActive(showsLevel);
    // The index starts at 0 and the level at 1, so the third bet, index 2, shows level 3.
    if (showsLevel) rewardBoxLevel->SetLevel(offer.SoftCurrencyBet->BetIndex + 1);
}
