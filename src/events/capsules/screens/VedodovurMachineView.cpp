/*
 * Draws a capsule machine from view data that is handed in, and passes taps on through the
 * callbacks given to Initialize. UpdateView is the centre: it stores the data, then sets up bets,
 * price, overlay, count, heap, prize on show and completion reward. A first update builds the list
 * and picks a prize, while later ones change in place what is displayed. The methods that take t
 * serve both a gradual change and a final one: before the end they write amounts on the way, at 1
 * they take over the new item. Interaction stays off from Initialize until EnableInteractivity.
 */
#include "events/capsules/screens/VedodovurMachineView.h"

#include "core/numbers/MathTools.h"
#include "data/settings/ABTests.h"
#include "engine/controls/ScrollView.h"
#include "events/EventPayloads.h"
#include "events/capsules/screens/CapsuleHeap.h"
#include "events/capsules/screens/VedodovurViewCapsule.h"
#include "events/records/EventInfoData.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/experts/screens/tab/ExpertModal.h"
#include "match/results/screens/dialogs/DiscountTag.h"
#include "match/screens/bets/BetButtons.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/colours/TintGroup.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/ScrollList.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<VedodovurNumItemsCollectedDisplay> {
    using Self = VedodovurNumItemsCollectedDisplay;
    static constexpr std::string_view name = "VedodovurNumItemsCollectedDisplay";
    static constexpr FieldList fields{Member<&Self::numItemsCollectedText>};
};
template struct Registered<VedodovurNumItemsCollectedDisplay>;

// A member that is renamed or dropped in the class stops this list from compiling. What the view
// gathers as it runs, such as currentViewData and currentlyDisplayedReward, has no entry.
template <> struct Describe<VedodovurMachineView> {
    using Self = VedodovurMachineView;
    static constexpr std::string_view name = "VedodovurMachineView";
    static constexpr FieldList fields{
        Member<&Self::mainSectionBackgroundContainer>,
        Member<&Self::topSectionBackgroundContainer>,
        Member<&Self::bottomSectionBackgroundContainer>,
        Member<&Self::rewardPickerBackgroundContainer>,
        Member<&Self::bottomSectionBackgroundOverlay>,
        Member<&Self::emblem>,
        Member<&Self::heap>,
        Member<&Self::handle>,
        Member<&Self::rewardPickerContainer>,
        Member<&Self::rewardPickerItemDisplay>,
        Member<&Self::rewardPickerStarburst>,
        Member<&Self::rewardPickerCapsule>,
        Member<&Self::playButton>,
        Member<&Self::discountTagInstantiatorNoBetButtons>,
        Member<&Self::discountTagInstantiatorBettingEnabled>,
        Member<&Self::rewardPickerCostText>,
        Member<&Self::rewardPickerOldCostText>,
        Member<&Self::rewardPickerCostIconContainer>,
        Member<&Self::rewardPickerOldCostIconContainer>,
        Member<&Self::rewardPickerButtonTextLayoutRect>,
        Member<&Self::rewardPickerOldCostObject>,
        Member<&Self::textStrikeout>,
        Member<&Self::rewardPickerTextAnimOffset>,
        Member<&Self::rewardPickerButtonTextAnimMoveTime>,
        Member<&Self::oldCostActiveAnimDelay>,
        Member<&Self::costStrikeoutAnimDelay>,
        Member<&Self::costValueChangeAnimDelay>,
        Member<&Self::betButtons>,
        Member<&Self::betDescriptionContainer>,
        Member<&Self::betBonusBadge>,
        Member<&Self::betInfoButton>,
        Member<&Self::collectionCompleteContainer>,
        Member<&Self::collectionCompleteVedodovurIconContainer>,
        Member<&Self::collectionCompleteItemIconContainer>,
        Member<&Self::completionRewardContainer>,
        Member<&Self::completionRewardContainerBackground>,
        Member<&Self::completionRewardButton>,
        Member<&Self::completionRewardItemDisplay>,
        Member<&Self::completionRewardCheckmark>,
        Member<&Self::completionRewardStarburst>,
        Member<&Self::completionRewardTintGroup>,
        Member<&Self::featuredItemsList>,
        Member<&Self::featuredItemsListScrollRect>,
        Member<&Self::numItemsCollectedDisplay>,
    };
};
template struct Registered<VedodovurMachineView>;

namespace {

ItemAmountDisplayProperties withoutLoneOne() { return {.HideAmountTextIfOneOrLess = true}; }
// With this tolerance a tween that stops at 0.9995 still counts as finished.
bool IsAtEnd(float t) { return MathTools::ApproximatelyWithinRange(t, 1.0f, 0.001f); }

// What an amount reads on its way to another one.
std::int64_t Between(Model::ItemAmountWithData const& from, Model::ItemAmountWithData const& to, float t) {
    // From 100 to 200 at t = 0.25 this gives 125. A float holds whole numbers exactly up to
    // 16,777,216, so the callers write the target's own amount at the end instead of taking it
    // from here.
    return RoundToInt(std::lerp(static_cast<float>(from.Amount()), static_cast<float>(to.Amount()), t));
}

void Dress(Utilities::PrefabInstantiator& slot, VedodovurThemedObject const& theme) {
    // The slot is emptied first, so dressing it again doesn't stack a second object on the old
    // one. An empty theme leaves the slot switched off.
    slot.DestroyObject();
    slot.Owner().SetActive(bool(theme));
    if (theme) theme(slot);
}

}

void VedodovurNumItemsCollectedDisplay::Initialize(int numCapsulesRemaining, int numCapsulesTotal) {
    // With 12 capsules and 5 left this shows 7 out of 12.
    numItemsCollectedText->SetText(TextFormatter::Fraction(numCapsulesTotal - numCapsulesRemaining, numCapsulesTotal));
}

void VedodovurMachineView::Initialize(Callback pullItem, ChangeBet changeBet,
                                      std::shared_ptr<IVedodovurMachineViewThemeConfig> theme,
                                      IVedodovurAssetFetcher const& assetFetcher) {
    playButton->SetAction(std::move(pullItem));
    tellControllerToChangeBet = std::move(changeBet);
    // Taken once, as SetupRewardPickerCostAsDiscount moves this rect. With a home of y = 10 and an
    // offset of 6, a second Initialize during a discount would read 16 as home and raise the price
    // to 22.
    if (!rewardPickerCostTextOriginalPosition)
        rewardPickerCostTextOriginalPosition = rewardPickerButtonTextLayoutRect->Transform().LocalPosition();
    discountTagInstantiatorToUse = discountTagInstantiatorNoBetButtons;
    rewardPickerStarburst->SetActive(false);
    themeConfig = std::move(theme);
    // Makes BeginBetChangeFlow ignore bet changes until SetInteractable turns input on.
    interactionEnabled = false;

    // Kept because SetUpCollectionCompleteDisplay makes the same icon again in another slot.
    machineIconObj = assetFetcher.MachineIcon();
    Dress(*emblem, machineIconObj);
    Dress(*topSectionBackgroundContainer, assetFetcher.TopSectionBackground());
    Dress(*mainSectionBackgroundContainer, assetFetcher.MainSectionBackground());
    Dress(*rewardPickerBackgroundContainer, assetFetcher.RewardPickerBackground());
    Dress(*bottomSectionBackgroundContainer, assetFetcher.BottomSectionBackground());
}

VedodovurMachineView::ItemsByCapsule VedodovurMachineView::ByCapsule(Capsules const& capsules) {
    ItemsByCapsule items;
    for (auto const& capsule : capsules) items[capsule.CapsuleReference] = capsule.Item;
    return items;
}

void VedodovurMachineView::UpdateView(bool firstUpdate, bool pullLocked, VedodovurMachineViewModel const& viewData) {
    currentViewData = viewData;
    allRemainingItemsInMachineByCapsuleReference = ByCapsule(viewData.AllRemainingItemsInMachine);
    // The play button starts hidden at scale zero, ready for EnableInteractivity to pop it in.
    // Cancelling the running animation first keeps it from drawing over the new state.
    if (firstUpdate) {
        animation.Cancel();
        playButton->SetActive(false);
        playButton->Transform().SetScale({0, 0});
    }
    rewardPickerStarburst->SetActive(false);
    rewardPickerItemDisplay->ItemLayoutRect().SetScale({1, 1});
    // Both calls read optionals such as Cost without a check, so they are left to a machine with
    // something to pull. The order matters: SetUpBetScaling picks the tag instantiator that the
    // price display then fills.
    if (!viewData.AllPulled()) {
        SetUpBetScaling(viewData);
        SetUpPlayButtonCostDisplay(viewData);
    }
    bottomSectionBackgroundOverlay->SetActive(!themeConfig || themeConfig->ShowPrizeSectionBackgroundOverlay());
    numItemsCollectedDisplay->Initialize(viewData.NumCapsulesRemaining, viewData.NumCapsulesTotal);
    heap->SetFilling(viewData.NumCapsulesRemaining, viewData.NumCapsulesTotal);

    SetUpRewardPickerContainer(firstUpdate, pullLocked, viewData);
    // A first update has just picked a prize from the new items, so this serves the later ones,
    // where the prize on show may have a new amount.
    if (!firstUpdate) UpdateRewardPickerCurrentlyDisplayedItem(allRemainingItemsInMachineByCapsuleReference, 1);
    SetUpCollectionCompleteDisplay(viewData);
    SetUpCompletionRewardSection(firstUpdate, viewData.MachineCompleteReward);
    if (firstUpdate)
        SetUpFeaturedItemsList(viewData.CapsulesToVisualize);
    else
        UpdateUnclaimedFeaturedItems(viewData.CapsulesToVisualize, 1);
}

void VedodovurMachineView::EnableInteractivity(bool firstTime) {
    if (!firstTime) return SetInteractable(true);
    // The button grows from nothing and takes taps once the pop is over.
    playButton->Transform().SetScale({0, 0});
    playButton->SetActive(true);
    TweenHelper::PopIn(playButton->Owner(), 1.15f, 0.24f).SetOnComplete([this] { SetInteractable(true); });
}

void VedodovurMachineView::SetInteractable(bool on) {
    playButton->SetInteractable(on);
    featuredItemsListScrollRect->SetVertical(on);
    betInfoButton->SetInteractable(on);
    on ? betButtons->EnableInteraction() : betButtons->BlockInteraction();
    // The flag goes with the controls because a bet change arrives as an event, and
    // BeginBetChangeFlow has to decide for itself whether to heed it.
    interactionEnabled = on;
}

// Bets.

void VedodovurMachineView::SetUpBetScaling(VedodovurMachineViewModel const& viewData) {
    using enum VedodovurMachineViewModel::Eligibility;
    // This runs on later updates too, so the old listener goes first; otherwise one change would
    // be reported several times. The exchange leaves an empty handle for the paths that return
    // early.
    betButtons->OnBetChanged.Remove(std::exchange(betChanged, {}));
    auto const eligibility = viewData.BetScalingEligibility;
    discountTagInstantiatorToUse =
        eligibility == Disabled ? discountTagInstantiatorNoBetButtons : discountTagInstantiatorBettingEnabled;
    betButtons->Owner().SetActive(eligibility != Disabled);
    betDescriptionContainer->SetActive(eligibility == EnabledAndUnlocked);
    if (eligibility == Disabled) return;

    // Locked buttons show the range and explain the unlock level, but get no listener, so no
    // change of bet can start from them.
    if (eligibility == EnabledButLocked) {
        betButtons->Initialize(
            BetButtons::Mode::LockedWithTooltip,
            TranslationStore::Format("vedodovur.bet_scaling.locked_tooltip", {viewData.BetScalingUnlockLevel}));
        return SetUpBetButtons(viewData);
    }
    betButtons->Initialize();
    SetUpBetButtons(viewData);
    // Added after the buttons have their range and bet, so an event raised by that setup isn't
    // taken for a choice of the player.
    betChanged = betButtons->OnBetChanged.Add(*this, [this] { BeginBetChangeFlow(); });
    betInfoButton->SetAction(EventManager::Action(EventKeys::ShowEventInfoModal,
                                                  {.EventInfoData = EventInfoDataStore::Get("vedodovur_bet_scaling")}));
    float const bonus = viewData.CurrentBet->BonusMultiplierToDisplay;
    // A bonus within 0.01 of 1 counts as none: 1.005 hides the badge, 1.5 shows it.
    betBonusBadge->SetActive(!MathTools::ApproximatelyWithinRange(bonus, 1.0f, 0.01f));
    betBonusBadge->LabelObject()->Transform().SetScale({1, 1});
    SetBetBonusBadgeMultiplierText(bonus);
}

void VedodovurMachineView::SetUpBetButtons(VedodovurMachineViewModel const& viewData) {
    // Needs a bet index and at least one bet, as both are used unchecked. The first and last
    // entries serve as the ends of the range, so the list has to be in ascending order.
    betButtons->SetBetRangeAndCurrentBet(*viewData.CurrentBetIndex(), static_cast<int>(viewData.Bets.front().BetIndex),
                                         static_cast<int>(viewData.Bets.back().BetIndex));
}

void VedodovurMachineView::BeginBetChangeFlow() {
    if (!interactionEnabled) return;
    // Finds the full bet behind the button's number; if none matches, nothing is sent. cmp_equal
    // compares by value even when one side is signed and the other not.
    for (auto const& bet : currentViewData.Bets)
        if (std::cmp_equal(bet.BetIndex, betButtons->CurrentBet())) return tellControllerToChangeBet(bet);
}

void VedodovurMachineView::SetBetBonusBadgeMultiplierText(float multiplier) {
    // One decimal, with a half going to the even digit: 1.25 becomes 12.5, then 12, and reads as
    // 1.2, while 1.75 reads as 1.8.
    betBonusBadge->UpdateText(
        TextFormatter::TrailingMult(TextFormatter::Decimal(RoundHalfToEven(multiplier * 10) / 10)));
}

// What the next pull costs.

void VedodovurMachineView::SetUpPlayButtonCostDisplay(VedodovurMachineViewModel const& viewData) {
    if (viewData.HasDiscount)
        SetupRewardPickerCostAsDiscount(*viewData.Cost, *viewData.BaseCost, viewData.DiscountPercent);
    else
        SetupRewardPickerCost(*viewData.Cost);
}

// Also clears what a discount left behind: raised position, old price, tags. Both instantiators
// are emptied, since the one in use may have changed with the betting mode.
void VedodovurMachineView::SetupRewardPickerCost(Model::ItemAmount const& cost) {
    rewardPickerButtonTextLayoutRect->Transform().SetLocalPosition(*rewardPickerCostTextOriginalPosition);
    rewardPickerOldCostObject->SetActive(false);
    discountTagInstantiatorNoBetButtons->DestroyAllObjects();
    discountTagInstantiatorBettingEnabled->DestroyAllObjects();
    ItemIconHelper::Instance().SetIcon(*rewardPickerCostIconContainer, cost);
    rewardPickerCostText->SetText(TextFormatter::Cash(cost.Amount));
}

void VedodovurMachineView::SetupRewardPickerCostAsDiscount(Model::ItemAmount const& discountedCost,
                                                           Model::ItemAmount const& baseCost, float discountPercent) {
    // The plain setup goes first because it undoes the discount's parts; run later it would lower
    // the price again and destroy the tag.
    SetupRewardPickerCost(discountedCost);
    rewardPickerOldCostObject->SetActive(true);
    rewardPickerButtonTextLayoutRect->Transform().SetLocalPosition(RaisedCostPosition());
    ItemIconHelper::Instance().SetIcon(*rewardPickerOldCostIconContainer, baseCost);
    rewardPickerOldCostText->SetText(TextFormatter::Cash(baseCost.Amount));
    textStrikeout->SetActive(true);
    discountTagInstantiatorToUse->InstantiateOneOfMany<DiscountTag>()->Initialize(discountPercent, true);
}

// Shows the base price as if there were no discount, even when the view data has one.
void VedodovurMachineView::ResetVedodovurDiscountView(VedodovurMachineViewModel const& viewData) {
    textStrikeout->SetActive(false);
    SetupRewardPickerCost(*viewData.BaseCost);
}

Vector2 VedodovurMachineView::RaisedCostPosition() const {
    // Measured from the original position, not the current one, so repeated calls don't push the
    // price higher and higher.
    return *rewardPickerCostTextOriginalPosition + Vector2{0, rewardPickerTextAnimOffset};
}

// The prize on show.

void VedodovurMachineView::SetUpRewardPickerContainer(bool firstUpdate, bool pullLocked,
                                                      VedodovurMachineViewModel const& viewData) {
    auto const& lastPrize = viewData.MachineCompleteReward;
    // With capsules left the picker is on show. With none left it stays for a completion reward
    // still to be claimed, and goes once that is claimed or if there is none. A locked pull hides
    // it in both cases.
    bool const shown = !pullLocked && (!viewData.AllPulled() || (lastPrize && !lastPrize->Claimed));
    rewardPickerContainer->SetActive(shown);
    if (!shown) return;
    if (viewData.AllPulled()) CancelIdleAnimations();
    rewardPickerItemDisplay->Owner().SetActive(!viewData.AllPulled());
    if (viewData.AllPulled() || !firstUpdate) return;
    // Forgotten first, so the draw isn't steered away from a prize of the previous showing.
    currentlyDisplayedReward.reset();
    SetRewardPickerToDisplayRandomRemainingReward();
}

void VedodovurMachineView::SetRewardPickerToDisplayReward(CapsuleReferenceAndItem reward) {
    rewardPickerItemDisplay->Initialize(reward.Item, withoutLoneOne());
    rewardPickerCapsule->SetTrigger("Close");
    currentlyDisplayedReward = std::move(reward);
}

// Never the same one twice, as long as there is another.
void VedodovurMachineView::SetRewardPickerToDisplayRandomRemainingReward() {
    std::vector<CapsuleReferenceAndItem> candidates;
    std::vector<CapsuleReferenceAndItem> others;
    for (auto const& [capsule, item] : allRemainingItemsInMachineByCapsuleReference) {
        candidates.push_back({capsule, item});
        // Compares items, not capsules: with 50 coins, 50 coins and a hat left and 50 coins on
        // show, both coin capsules drop out and the hat is next. If nothing differs, the draw
        // falls back to candidates.
        if (!currentlyDisplayedReward || !(item == currentlyDisplayedReward->Item)) others.push_back({capsule, item});
    }
    if (candidates.empty()) return;
    auto const& choice = others.empty() ? candidates : others;
    SetRewardPickerToDisplayReward(
        choice[static_cast<std::size_t>(EffectRand().Next(static_cast<int>(choice.size())))]);
}

void VedodovurMachineView::UpdateRewardPickerCurrentlyDisplayedItem(ItemsByCapsule const& upToDateItems, float t) {
    auto const* const item =
        currentlyDisplayedReward ? upToDateItems.get_if(currentlyDisplayedReward->CapsuleReference) : nullptr;
    // Either no prize is on show or its capsule is no longer among the items; the display then
    // stays as it is.
    if (!item) return;
    // Until the end just the text moves. The stored item must stay the old one, as it is the
    // starting point for the next value of t: from 100 to 200, t = 0.5 reads 150.
    if (!IsAtEnd(t)) return rewardPickerItemDisplay->SetText(Between(currentlyDisplayedReward->Item, *item, t));
    // A different item can't be shown by new text alone, so the display is set up afresh.
    if (item->ItemReference != currentlyDisplayedReward->Item.ItemReference)
        return SetRewardPickerToDisplayReward({currentlyDisplayedReward->CapsuleReference, *item});
    rewardPickerItemDisplay->SetText(item->Amount());
    currentlyDisplayedReward->Item = *item;
}

// The reward for an empty machine.

void VedodovurMachineView::SetUpCollectionCompleteDisplay(VedodovurMachineViewModel const& viewData) {
    auto const& reward = viewData.MachineCompleteReward;
    // The counterpart of the test in SetUpRewardPickerContainer: an unclaimed reward keeps this
    // panel hidden while the picker is still up.
    bool const complete = viewData.AllPulled() && (!reward || reward->Claimed);
    collectionCompleteContainer->SetActive(complete);
    if (!complete) return;
    betDescriptionContainer->SetActive(false); // there is nothing left to bet on
    collectionCompleteItemIconContainer->Owner().SetActive(reward.has_value());
    collectionCompleteVedodovurIconContainer->Owner().SetActive(!reward);
    if (reward)
        ItemIconHelper::Instance().SetIcon(*collectionCompleteItemIconContainer, reward->Item);
    else
        Dress(*collectionCompleteVedodovurIconContainer, machineIconObj);
}

void VedodovurMachineView::SetUpCompletionRewardSection(bool initialSetup,
                                                        std::optional<VedodovurCapsuleViewData> const& reward) {
    completionRewardContainer->SetActive(reward.has_value());
    if (!reward) return;
    if (initialSetup)
        SetCompletionReward(reward->Item);
    else
        UpdateCompletionReward(reward->Item, 1);
    // Starts from the present tint, so the colour is kept and just its opacity replaced.
    Color tint = completionRewardContainerBackground->Tint();
    tint.a = std::clamp(themeConfig ? themeConfig->CompletionRewardBackgroundOpacity() : 1, 0.0f, 1.0f);
    completionRewardContainerBackground->SetTint(tint);
    completionRewardStarburst->SetActive(!reward->Claimed);
    completionRewardCheckmark->SetActive(reward->Claimed);
    reward->Claimed ? completionRewardTintGroup->Tint() : completionRewardTintGroup->UnTint();
}

void VedodovurMachineView::SetCompletionReward(Model::ItemAmountWithData const& reward) {
    completionRewardItemDisplay->Initialize(reward, withoutLoneOne());
    currentlyDisplayedCompletionReward = reward;
    auto const& shown = completionRewardItemDisplay->DisplayedAmount();
    bool const hasInfo = ItemStore::TypeOf(shown.ItemReference) == Model::Item::Types::Expert &&
                         ABTests::IsActive(ABTests::TAP_EXPERT_VIEW_INFO);
    // Set both ways, because the button may have served an expert before this reward.
    completionRewardButton->SetInteractable(hasInfo);
    if (hasInfo)
        completionRewardButton->SetAction(
            EventManager::Action(EventKeys::ShowExpertModal, ExpertStore::Get(shown.ItemReference)));
}

void VedodovurMachineView::UpdateCompletionReward(Model::ItemAmountWithData const& reward, float t) {
    if (!currentlyDisplayedCompletionReward) return;
    // Same scheme as for the prize on show: the old reward stays stored until the end, so the
    // steps are measured from one start.
    if (!IsAtEnd(t))
        return completionRewardItemDisplay->SetText(Between(*currentlyDisplayedCompletionReward, reward, t));
    if (reward.ItemReference != currentlyDisplayedCompletionReward->ItemReference) return SetCompletionReward(reward);
    completionRewardItemDisplay->SetText(reward.Amount());
    currentlyDisplayedCompletionReward = reward;
}

// The capsules in the window.

void VedodovurMachineView::SetUpFeaturedItemsList(Capsules const& capsules) {
    // The map holds bare pointers to cells, so the old ones go before the list is built again.
    featuredItemsByCapsuleReference.clear();
    featuredItemsList->AddItemsAndInit<VedodovurViewCapsule>(
        capsules, [this](VedodovurViewCapsule& cell, VedodovurCapsuleViewData const& capsule, int) {
            cell.Initialize(capsule);
            featuredItemsByCapsuleReference[capsule.CapsuleReference] = &cell;
        });
}

void VedodovurMachineView::UpdateUnclaimedFeaturedItems(Capsules const& capsules, float t) {
    // Claimed capsules keep what they showed, and a reference without a cell is skipped. The cell
    // gets t along with the item, so the same call serves a step on the way and the final state.
    for (auto const& capsule : capsules)
        if (auto const* const cell = featuredItemsByCapsuleReference.get_if(capsule.CapsuleReference);
            cell && !capsule.Claimed)
            (*cell)->UpdateItem(capsule.Item, t);
}
