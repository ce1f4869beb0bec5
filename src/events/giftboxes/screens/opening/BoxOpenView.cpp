/*
 * Plays a queue of granted boxes as a loop of callbacks. PlayNextBox takes a box and drops it,
 * OpenAndReveal shows its cards and perhaps an extra one, and DisplayResults deals the summary and
 * calls PlayNextBox again. When no box is left, End either offers a better box for sale, whose
 * contents enter the same loop, or closes the view. The fields for the box on the screen are
 * overwritten by TakeNextBox, so a step that needs them must run before the next box is taken.
 */
#include "events/giftboxes/screens/opening/BoxOpenView.h"

#include "app/Quizora.h"
#include "engine/layout/Canvas.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxHelper.h"
#include "events/giftboxes/GiftboxExtraAdCardHelper.h"
#include "events/giftboxes/records/FreeGiftBox.h"
#include "events/giftboxes/screens/BoxPlacement.h"
#include "events/giftboxes/screens/opening/BonusCardSection.h"
#include "events/giftboxes/screens/opening/BoxSummary.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/arrival/LegendaryExpertNotification.h"
#include "player/User.h"
#include "rewards/screens/cards/RewardCardInfo.h"
#include "rewards/screens/reveal/TapAnywhere.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/records/Purchase.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<BoxOpenView> {
    using Self = BoxOpenView;
    static constexpr std::string_view name = "BoxOpenView";
    static constexpr FieldList fields{
        Member<&Self::rewardCardInfoInstantiator>,
        Member<&Self::bonusCardSectionInstantiator>,
        Member<&Self::boxContainer>,
        Member<&Self::tapAnywhere>,
        Member<&Self::boxNameText>,
        Member<&Self::legendaryNotification>,
        Member<&Self::summary>,
    };
};
template struct Registered<BoxOpenView>;

void BoxOpenView::Initialize() {
    // ShowBoxOpening calls this each time, so a second call has to leave the existing instances
    // alone.
    if (rewardCardInfo) return;
    tapAnywhere->Stop();
    rewardCardInfo = rewardCardInfoInstantiator->Instantiate<RewardCardInfo>();
    bonusCardSection = bonusCardSectionInstantiator->Instantiate<BonusCardSection>();
}

void BoxOpenView::ShowBoxOpening(Data const& opening) {
    Initialize();
    data = opening;
    isActive = true;
    Owner().SetActive(true);
    QueueBoxesOf(opening.GrantedRewards);
    PlayNextBox();
}

void BoxOpenView::StandAboveShop(bool on) {
    constexpr int liftAboveShop = 3; // and still below the dialogs that it may ask for
    // A repeated call with the same value changes nothing, so the lift can't add up: an order of
    // 10 becomes 13, stays 13 on a second true, and returns to 10 on false.
    if (std::exchange(aboveShop, on) == on) return;
    Canvas& canvas = *Owner().Get<Canvas>();
    canvas.SetSortingOrder(canvas.SortingOrder() + (on ? liftAboveShop : -liftAboveShop));
}

void BoxOpenView::QueueBoxesOf(GrantedRewards granted) {
    // Only the rewards in data are replaced. StageReference and OnClose stay, so a box bought at
    // the end still closes with the callback of the first opening.
    data.GrantedRewards = std::move(granted);
    keptBack = TopBar::KeepBack(data.GrantedRewards);
    // Boxes are popped from this copy, while data.GrantedRewards stays whole for tracking what has
    // been animated.
    queuedRewards = data.GrantedRewards.GiftBoxRewards;
}

bool BoxOpenView::TakeNextBox() {
    if (queuedRewards.empty()) return false;
    // The key is read before PopNext, which may remove the entry it belongs to.
    giftBoxReference = queuedRewards.begin()->first;
    auto const next = queuedRewards.PopNext();
    if (!next) return false;
    rewards = *next;
    bonusCardRewards = {};
    currentRewardCount = 0;
    // Bonus amounts are included, as in the subtraction in QueueCard. Items with display amounts
    // of 3, 1 and 5 start the count at 9, and releasing the first leaves 6.
    for (auto const& amount : rewards.Total().AsItemAmountsList()) currentRewardCount += amount.CardDisplayAmount();
    return true;
}

void BoxOpenView::PlayNextBox() {
    if (!TakeNextBox()) return End();
    DropBox([this] { OpenAndReveal(); });
}

// Clears away what the previous box left on the screen before the new one falls. End uses it too,
// for a box that isn't bought yet, so it takes no rewards. A reference unknown to the store gives
// an empty name.
void BoxOpenView::DropBox(Callback onLanded) {
    tapAnywhere->Stop();
    rewardCardInfo->Owner().SetActive(false);
    summary->Owner().SetActive(false);
    auto const box = GiftBoxStore::Get(giftBoxReference);
    boxNameText->SetText(box ? box->Name() : "");
    boxNameText->Owner().SetActive(true);
    boxAnimator = PlaceBox(*boxContainer, giftBoxReference, data.StageReference);
    boxAnimator->PlayBoxDropAnimation(std::move(onLanded));
}

// The cards.

void BoxOpenView::OpenAndReveal() {
    SkippableActionQueue queue(*this);
    tapAnywhere->QueueSkip(queue);
    queue.Enqueue([this](Callback resume) { boxAnimator->PlayBoxOpenAnimation({currentRewardCount}, resume); },
                  [this] { boxAnimator->SkipBoxOpenAnimation({currentRewardCount}); });
    bool first = true;
    for (auto const& [item, amount] : rewards.BaseItemAmounts) {
        // The first card shares the skip that was queued before the box opening. Later cards need
        // their own, because QueueCard stops the tap listener after each card.
        if (!std::exchange(first, false)) tapAnywhere->QueueSkip(queue);
        QueueCard(queue, item);
    }
    queue.EnqueueSkipCheckpoint();
    queue.Enqueue([this](Callback resume) { DisplayRewardedAdCardIfApplicable(resume); });
    queue.EnqueueImmediateConsuming([this] { DisplayResults(); });
    queue.Start();
}

void BoxOpenView::QueueCard(SkippableActionQueue& queue, std::string const& item) {
    using AnimationType = RewardCardInfo::AnimationType;
    // The item is captured by value because the queued steps can run after the caller's loop has
    // moved on.
    auto const playCard = [this, item](AnimationType type, Callback onShown) {
        rewardCardInfo->PlayCardAnimation(*Quizora::User, item, rewards.BaseItemAmounts.Amount(item),
                                          rewards.GetTotalAmountOfItemDueToBonus(item),
                                          data.GrantedRewards.GetLeftToAnimate(item), type, std::move(onShown));
    };
    // The count is lowered in a step of its own, ahead of the animation, so the full and the
    // skipped form both read the same new number and it is subtracted once.
    queue.EnqueueImmediateConsuming([this, item] {
        currentRewardCount -= rewards.GetTotalItemAmount(item).CardDisplayAmount();
        boxNameText->Owner().SetActive(false);
        rewardCardInfo->Owner().SetActive(true);
    });
    queue.Enqueue(
        [this, playCard](Callback resume) {
            boxAnimator->PlayCardReleaseAnimation({currentRewardCount});
            SoundManager::PlaySound("Whoosh");
            playCard(AnimationType::Full, resume);
        },
        [this, playCard] {
            // The skipped form has no resume to call, so the card gets an empty callback, and the
            // sound is left out.
            boxAnimator->SkipCardReleaseAnimation({currentRewardCount});
            playCard(AnimationType::SkipAll, {});
        });
    queue.EnqueueImmediateConsuming([this, item] {
        // Recorded after the card was played, because playCard reads GetLeftToAnimate and that
        // amount must still include this card.
        data.GrantedRewards.RecordAnimated(item, rewards.GetTotalAmount(item));
        tapAnywhere->Stop();
    });
    queue.EnqueueSkipCheckpoint();
    queue.EnqueueDelay(*this, 0.05f);
    tapAnywhere->QueueGoOn(queue);
}

// The extra card.

void BoxOpenView::DisplayRewardedAdCardIfApplicable(Callback resume) {
    using namespace GiftboxExtraAdCardHelper;
    auto const box = GiftBoxStore::Get(giftBoxReference);
    // The offer comes only with the last queued box, and only if its rewards hold a potential
    // extra card. Each way out of this method has to call resume or pass it on, or the queue would
    // never reach the summary.
    if (!box || !queuedRewards.empty() || rewards.PotentialExtraGiftBoxCards.empty()) return resume();
    Model::ItemsToGrant const& card = rewards.PotentialExtraGiftBoxCards.front();
    // Nobody is sold gems for as many gems, or more.
    int const gemsOnCard = card.GetTotalAmount(ItemStore::HARD_CURRENCY);
    // With a cost of 20, a card of 20 gems or fewer is a bad bargain and one of 21 is not. A card
    // without gems is never one. This rules out only the gem button, so the ad may still be
    // offered.
    bool const badBargain = gemsOnCard > 0 && gemsOnCard <= box->BonusCardHardCurrencyCost;
    bool const forAd = EligibleForBonusCardFromAd(*Quizora::User);
    bool const forGems = EligibleForBonusCardFromHardCurrencySpend(*Quizora::User) && !badBargain;
    // The roll comes last, so it is made only when at least one way to pay is open. That also
    // means Show below has a button to display and doesn't call back at once.
    if (!(forAd || forGems) || !RollForExtraCard(box.get())) return resume();

    LogOffer(giftBoxReference);
    rewardCardInfo->Owner().SetActive(false);
    bonusCardSection->Show({
        .AdButtonEnabled = forAd,
        .HardCurrencyButtonEnabled = forGems,
        .HardCurrencyCost = box->BonusCardHardCurrencyCost,
        .Card = card,
        .RevealBonusCard = [this](GrantedRewards const& granted, Callback then) { RevealBonusCard(granted, then); },
        .OnComplete = resume,
    });
    boxAnimator->PlayCardReleaseAnimation({.ShowStar = true});
    SoundManager::PlaySound("Whoosh");
}

void BoxOpenView::RevealBonusCard(GrantedRewards const& granted, Callback onComplete) {
    Model::GrantedItems const& card = granted.GrantedItems;
    // Stored before the early return, so the summary counts the granted card even if there is no
    // base item to show.
    bonusCardRewards = card.Total();
    boxAnimator->SkipCardReleaseAnimation({});
    auto const shown = card.GetBaseItemAmount(0);
    if (!shown) return onComplete();
    std::string const& item = shown->ItemReference;
    rewardCardInfo->Owner().SetActive(true);
    // The intro is skipped because the card is already out, hovering in the bonus section. The
    // section's callback waits for a tap after the reveal, and through it the queue of
    // OpenAndReveal resumes.
    rewardCardInfo->PlayCardAnimation(*Quizora::User, item, shown->Amount, card.GetTotalAmountOfItemDueToBonus(item),
                                      card.GetTotalAmount(item), RewardCardInfo::AnimationType::SkipIntro,
                                      [this, onComplete] { tapAnywhere->Await(onComplete); });
}

// The summary.

void BoxOpenView::DisplayResults() {
    boxAnimator->PlayBoxFinishedReleasingCardsAnimation();
    Model::ItemAmounts amounts = rewards.Total();
    // Empty unless an extra card was granted for this box, since TakeNextBox clears it.
    amounts.AddItemAmounts(bonusCardRewards);
    rewardCardInfo->Owner().SetActive(false);
    boxNameText->Owner().SetActive(true);
    summary->Owner().SetActive(true);

    SkippableActionQueue queue(*this);
    tapAnywhere->QueueSkip(queue);
    for (auto const& card : summary->Deal(amounts)) {
        // Each card is switched on in its own turn, before its flip is either played or skipped.
        queue.EnqueueImmediateConsuming([card] { card->Owner().SetActive(true); });
        queue.Enqueue(
            [card](Callback resume) {
                SoundManager::PlaySound("card-flip");
                card->PlayCardFlipAnimation(resume);
            },
            [card] { card->SkipCardFlipAnimation(); });
    }
    queue.EnqueueImmediateConsuming([this] { tapAnywhere->Stop(); });
    queue.EnqueueSkipCheckpoint();
    QueueLegendaryExpertProgress(queue, amounts);
    queue.EnqueueDelay(*this, 0.125f);
    tapAnywhere->QueueGoOn(queue);
    // Closes the loop: the next box drops, or End runs if none is left.
    queue.EnqueueImmediateConsuming([this] { PlayNextBox(); });
    queue.Start();
}

void BoxOpenView::QueueLegendaryExpertProgress(SkippableActionQueue& queue, Model::ItemAmounts const& amounts) {
    std::vector<std::string> stages;
    for (auto const& card : amounts.ByType(Model::Item::Types::Expert)) {
        std::string const stage = ExpertStore::Get(card)->UnlockStageReference;
        // A stage counts once, and not at all if its legendary expert is already owned. Cards from
        // stages A, A and B, with the legendary expert of B owned, leave one banner for A at most.
        if (stage.empty() || std::ranges::count(stages, stage) > 0 ||
            PlayerExpertStore::HasLegendaryExpertForStage(stage))
            continue;
        stages.push_back(stage);
        auto const legendary =
            ExpertStore::Find([&](auto const& row) { return row.Legendary && row.UnlockStageReference == stage; });
        if (!legendary) continue;
        // The amounts are copied into the step, because the caller's list is gone by the time a
        // queued step runs.
        queue.Enqueue([this, legendary, cards = amounts.AsItemAmountsList()](Callback resume) {
            legendaryNotification->PlayAnimation(legendary, cards, std::move(resume));
        });
    }
    // Without a banner, the cards get a moment to be seen.
    if (stages.empty()) queue.EnqueueDelay(*this, 0.7f);
}

// The end.

void BoxOpenView::End() {
    auto const bonus = data.GrantedRewards.GiftBoxStreakBonus;
    bool const offersBox = bonus && bonus->Type == Model::GiftBoxStreakBonus::BonusType::BetterBox;
    auto const purchase = offersBox ? PurchaseStore::Get(bonus->IAPBoxReference) : nullptr;
    // A better box is offered only if the purchase exists and the first item of its output is a
    // known gift box. In all other cases the view closes.
    if (!purchase || purchase->Output.empty() || !GiftBoxStore::Contains(purchase->Output.front().ItemReference))
        return Close();
    // Set before the drop, since DropBox and OfferBetterBox both read the box from this field.
    giftBoxReference = purchase->Output.front().ItemReference;
    DropBox([this, purchase] { OfferBetterBox(purchase); });
}

void BoxOpenView::OfferBetterBox(std::shared_ptr<Model::Purchase const> const& purchase) {
    // The offered box already stands on the screen, so after the purchase it opens without a
    // second drop. If the bought rewards hold no box, End runs again and looks at the streak bonus
    // of those new rewards. The view is checked first because the answer may come after it is
    // gone.
    auto const openBought = [self = Ref(this)](GrantedRewards const& bought) {
        if (!self) return;
        self->QueueBoxesOf(bought);
        self->TakeNextBox() ? self->OpenAndReveal() : self->End();
    };
    EventManager::Trigger(EventKeys::ShowBoxPurchase,
                          {.Purchase = purchase,
                           .GiftBox = GiftBoxStore::Get(giftBoxReference),
                           .BoxLevel = GiftBoxHelper::GetDefaultBoxLevel(Quizora::User->Level),
                           .OnComplete = openBought,
                           .OnCancel = WhileAlive(*this, [this] { Close(); })});
}

void BoxOpenView::Close() {
    Owner().SetActive(false);
    isActive = false;
    // Released before the update, so the top bar can show the amounts that were held back during
    // the opening.
    keptBack.reset();
    TopBar::UpdateValues();
    // The callback is taken out of data before it runs, so it may start a new opening, which
    // overwrites data, without replacing the function that is being called.
    SafeInvoke(std::exchange(data.OnClose, {}));
}

void BoxOpenView::OnBackKey() {
    // Both get the key, since either may be what the player faces: the tap listener during cards
    // and summary, or the discard button during the extra offer.
    tapAnywhere->Tap();
    bonusCardSection->OnBackKey();
}
