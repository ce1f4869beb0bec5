/*
 * Turns a grant into a queue of steps and plays them on a screen that one reveal holds at a time.
 * PlayRewardsEvent creates a Reveal, lets QueueReward choose the steps by item type, appends the
 * closing step and starts the queue once TakeScreen grants the screen. Opening boxes gives the
 * screen up midway and takes it again afterwards. Close settles the counts, runs the caller's
 * callback and lets the next waiting reveal in. Steps refer to their Reveal by reference, so it
 * stays in reveals until it is closed and its queue has run out.
 */
#include "rewards/screens/reveal/ObtainRewardsView.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/battlepass/screens/banners/BattlePassProgressBanner.h"
#include "events/giftboxes/BoxPayloads.h"
#include "player/User.h"
#include "rewards/screens/cards/RewardCardInfo.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<View::ObtainRewardsView> {
    using Self = View::ObtainRewardsView;
    static constexpr std::string_view name = "ObtainRewardsView";
    static constexpr FieldList fields{
        Member<&Self::rewardCardInfoInstantiator>,
        Member<&Self::battlePassProgressBanner>,
        Member<&Self::tweenTransitioner>,
        Member<&Self::cardStage>,
        Member<&Self::skipButton>,
        Member<&Self::skipHint>,
    };
};
template struct Registered<View::ObtainRewardsView>;

namespace View {
namespace {
constexpr char const* FLIGHT_LOCATION = "obtain_rewards_view";
// The whole screen skips, so the second half of a double tap on "Claim" must not.
constexpr double SECONDS_UNTIL_SKIPPABLE = 0.35;
constexpr std::array BAR_CURRENCIES{ItemStore::SOFT_CURRENCY, ItemStore::HARD_CURRENCY};
}

struct ObtainRewardsView::Reveal {
    // Has to stay ahead of notCarried, whose initialiser reads it.
    Data data;
    SkippableActionQueue queue;
    // Set by the first kind of box that is queued; later kinds then only count themselves as seen.
    bool opensBoxes = false;
    bool closed = false;
    // Coins and gems that no step carries to the top bar: bonuses, and what was in boxes and random cards.
    Model::ItemAmounts notCarried = data.GrantedRewards.AllItemsGranted();
    // When it shows a part of a grant, what the other parts still have to show.
    Model::ItemAmounts leftToOthers{};
    std::shared_ptr<GrantedRewards> keptBack{};

    // Counts a reward as seen, once, whether its step runs, is skipped, or both. Answers how much of the item was still
    // unseen before.
    std::function<int()> MarkSeenOnce(Model::ItemAmount const& reward) {
        // The running and the skipping handler hold separate copies of this function, so the
        // remembered number is shared through a pointer.
        return [this, reward, unseen = std::make_shared<std::optional<int>>()] {
            // Reads before it records. With 5 left and a reward of 3, the first call records 3 and
            // answers 5; a second call answers 5 again and records nothing.
            if (!*unseen) {
                *unseen = data.GrantedRewards.GetLeftToAnimate(reward.ItemReference);
                data.GrantedRewards.RecordAnimated(reward.ItemReference, reward.Amount);
            }
            return **unseen;
        };
    }
};

void ObtainRewardsView::Initialize() {
    // PlayRewardsEvent calls this each time, and a repeated call must neither hide a running
    // reveal nor make a second card.
    if (rewardCardInfo) return;
    Owner().SetActive(false);
    rewardCardInfo = rewardCardInfoInstantiator->Instantiate<RewardCardInfo>();
    battlePassProgressBanner->Owner().SetActive(false);
}

bool ObtainRewardsView::SkippableAnimationsEnabled(Data const& data) {
    return data.EnableAnimationSkipping ||
           (SettingsStore::GetBool(Model::Settings::QUICK_HITS_UX_FASTER_CARDS_TOGGLE) &&
            Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::MIN_SKIP_ANIMATION_LEVEL));
}

// With no reveals all_of is true, so the view counts as inactive.
bool ObtainRewardsView::IsActive() const { return !std::ranges::all_of(reveals, &Reveal::closed); }

void ObtainRewardsView::PlayRewardsEvent(Data const& data) {
    Initialize();
    // Closed is not enough to drop a reveal: dice are queued behind the closing step and still use
    // its data.
    std::erase_if(reveals, [](auto const& reveal) {
        return reveal->closed && reveal->queue.IsEmpty() && !reveal->queue.InProgress();
    });
    auto const reveal = reveals.emplace_back(new Reveal{data, SkippableActionQueue(*this)});
    reveal->keptBack = TopBar::KeepBack(reveal->data.GrantedRewards);
    // With 100 coins left to show and 60 granted here, 40 belong to the others. This must precede
    // the queueing of rewards, because QueueCurrency lowers notCarried.
    for (char const* const currency : BAR_CURRENCIES)
        reveal->leftToOthers.Add(
            {currency, reveal->data.GrantedRewards.GetLeftToAnimate(currency) - reveal->notCarried.Amount(currency)});

    Model::ItemAmounts const& amounts = data.GrantedRewards.GrantedItems.BaseItemAmounts;
    for (Model::ItemAmount const& reward : amounts.AsItemAmountsList()) QueueReward(*reveal, reward);
    // Closes ahead of the dice, so their animation plays after this reveal has left the screen and
    // the caller's callback has run.
    reveal->queue.EnqueueImmediateConsuming([this, &closing = *reveal] { Close(closing); });
    if (!amounts.ByType(Model::Item::Types::Dice).empty()) QueueObtainDiceRewardAnimation(*reveal);
    reveal->queue.EnqueueSkipCheckpoint();
    TakeScreen(*reveal, [queue = reveal->queue]() mutable { queue.Start(); });
}

void ObtainRewardsView::QueueReward(Reveal& reveal, Model::ItemAmount const& reward) {
    using enum Model::Item::Types;
    // Dice get no step here because PlayRewardsEvent queues them once for the whole grant. Event
    // points without an active pass that counts them fall back to a card, and with several passes
    // only the first shows its progress.
    switch (ItemStore::TypeOf(reward.ItemReference)) {
    case Currency: return QueueCurrency(reveal, reward);
    case GiftBox: return QueueGiftBox(reveal, reward);
    case RandomCard: return QueueRandomCards(reveal, reward);
    case Dice:
    case ItemProducer: return;
    case EventPoint:
        if (auto const passes = Model::PlayerBattlePassStore::WhereActiveAndUsesItemAsPoints(reward.ItemReference);
            !passes.empty())
            return QueueBattlePassProgress(reveal, passes.front(), reward.Amount);
        return QueuePlayCardRewardAnimation(reveal, reward);
    default: return QueuePlayCardRewardAnimation(reveal, reward);
    }
}

void ObtainRewardsView::QueueCurrency(Reveal& reveal, Model::ItemAmount const& reward) {
    // With neither cards nor a place to fly from, the amount stays in notCarried and Close updates
    // the top bar for it.
    if (!reveal.data.ShowCurrencyCards && !reveal.data.CurrencyLayoutRect) return;
    // If 60 coins come with a bonus of 10, notCarried falls from 70 to 10, and that rest makes
    // Close refresh the bar.
    reveal.notCarried.Add({reward.ItemReference, -reward.Amount});
    if (reveal.data.ShowCurrencyCards) {
        // Changes the bar as the card begins. The card's own step counts the reward as seen, so
        // this one does not.
        reveal.queue.EnqueueImmediateConsuming([reward] {
            Model::ItemAmounts const amounts(reward);
            TopBar::ChangeValues(amounts.Amount(ItemStore::SOFT_CURRENCY), amounts.Amount(ItemStore::HARD_CURRENCY),
                                 true);
        });
        return QueuePlayCardRewardAnimation(reveal, reward);
    }

    auto const markSeen = reveal.MarkSeenOnce(reward);
    auto const fly = [this, &data = reveal.data, reward, markSeen](Callback resume) {
        markSeen();
        ShowCardStage(false);
        // What showed the reward may have gone while the cards before it were revealed.
        RectTransform const& source =
            data.CurrencyLayoutRect ? data.CurrencyLayoutRect->Transform() : rewardCardInfoInstantiator->Transform();
        TopBar::ChangeValuesWithFlyingIcons(reward.ItemReference, reward.Amount, FLIGHT_LOCATION, source, resume,
                                            data.AnimationSpeedMultiplier);
    };
    // A skip can come before the flight has started or during it, hence markSeen in both handlers.
    // The cancel names the same item, amount and location as the flight.
    reveal.queue.Enqueue(fly, [reward, markSeen] {
        markSeen();
        TopBar::CancelFlyingIconsAnimations(reward.ItemReference, reward.Amount, FLIGHT_LOCATION);
    });
}

// The box view opens all boxes of a grant, so only the first kind of box asks for it. New hats and legends are
// celebrated when the whole grant was shown, and not after its boxes as well.
void ObtainRewardsView::QueueGiftBox(Reveal& reveal, Model::ItemAmount const& reward) {
    if (reveal.data.GrantedRewards.GiftBoxRewards.empty()) return;
    auto const markSeen = reveal.MarkSeenOnce(reward);
    if (std::exchange(reveal.opensBoxes, true)) return reveal.queue.EnqueueImmediateConsuming(markSeen);

    // The queue stands still until resume is called. That happens only when the box view has
    // closed and this reveal has the screen again, which may mean waiting behind another one.
    auto const open = [this, &reveal, markSeen](Callback resume) {
        auto const comeBack = WhileAlive(*this, [this, &reveal, markSeen, resume] {
            markSeen();
            TakeScreen(reveal, resume);
        });
        LeaveScreen();
        RewardAnimationSequencer::ShowBoxOpenView(
            {reveal.data.GrantedRewards, "", reveal.data.SuppressPostGiftBoxTriggers, true, comeBack});
    };
    // Skipping this step counts the box as seen without opening the box view.
    reveal.queue.Enqueue(open, [markSeen] { markSeen(); });
}

void ObtainRewardsView::QueueRandomCards(Reveal& reveal, Model::ItemAmount const& reward) {
    GrantedRewards& granted = reveal.data.GrantedRewards;
    // PopNext uses the drawn cards up, so the first kind of random card queues them all and a
    // later kind finds none left.
    while (auto const card = granted.RandomCardRewards.PopNext())
        for (Model::ItemAmount const& drawn : card->Total().AsItemAmountsList())
            QueuePlayCardRewardAnimation(reveal, drawn);
    // Recorded while queueing, since the random card itself has no step; each drawn item is
    // counted by its own.
    granted.RecordAnimated(reward.ItemReference, reward.Amount);
}

void ObtainRewardsView::QueuePlayCardRewardAnimation(Reveal& reveal, Model::ItemAmount const& reward) {
    using AnimationType = RewardCardInfo::AnimationType;
    // Shared by the full and the skipped showing, so the reward is counted once and both hand the
    // card the same earlier count.
    auto const play = [this, reward, markSeen = reveal.MarkSeenOnce(reward)](AnimationType type, Callback onShown,
                                                                             float speed) {
        ShowCardStage(true);
        rewardCardInfo->PlayCardAnimation(*Quizora::User, reward.ItemReference, reward.Amount, 0, markSeen(), type,
                                          std::move(onShown), speed);
    };
    auto const playAndHold = [this, play, speed = reveal.data.AnimationSpeedMultiplier](Callback resume) {
        // The multiplier stretches time: at 0.5 the card is held for 2.5 seconds instead of 5,
        // counted from the moment it is fully shown.
        play(
            AnimationType::Full, [=, this] { Waiting::After(*this, speed * CARD_HOLD_SECONDS, resume); }, speed);
    };
    reveal.queue.Enqueue(playAndHold, [play] { play(AnimationType::SkipAll, {}, 1); });
    // A checkpoint after each card lets one tap skip one card and not the rest of the queue.
    reveal.queue.EnqueueSkipCheckpoint();
}

// The pass has the points already; the banner shows how they came.
void ObtainRewardsView::QueueBattlePassProgress(Reveal& reveal, Model::PlayerBattlePass const& pass, int points) {
    // With 120 points made and 50 just granted, the bar runs from 70 to 120. The lower bound of 0
    // covers a grant larger than the progress.
    int const after = Clamped<int>(pass.MaxProgressMade());
    int const before = std::max(after - points, 0);
    // Taken from the earlier progress, so the bar shows the goal that these points may cross: if
    // it is 100, reaching 120 counts as claimable below.
    int const ceiling = Clamped<int>(pass.NextProgressCeiling(static_cast<std::uint32_t>(before)));
    float const speed = reveal.data.AnimationSpeedMultiplier;
    Callback const hide = [this] {
        battlePassProgressBanner->CancelProgressBarAnimation();
        battlePassProgressBanner->Owner().SetActive(false);
    };
    // The steps run long after this method has returned, so they carry the numbers and the end
    // time and not the reference to the pass.
    reveal.queue.EnqueueImmediateConsuming([=, this, end = pass.DynamicEvent()->EndTime()] {
        ShowCardStage(false);
        battlePassProgressBanner->ShowProgressPending(before, ceiling, end);
        battlePassProgressBanner->Owner().SetActive(true);
    });
    // Captures the reveal by reference only to queue at once; the queued handlers hold their own
    // copies of the name and the speed.
    auto const play = [this, &reveal, speed](std::string const& animation) {
        reveal.queue.Enqueue(
            [=, this](Callback resume) { tweenTransitioner->PlayAnimationByName(animation, resume, speed); },
            [=, this] { tweenTransitioner->CancelNamedAnimation(animation); });
    };
    play("battle_pass_enter");
    reveal.queue.EnqueueDelay(*this, speed * 0.15f);
    // A skip hides the banner here already, and the step after the exit animation hides it when
    // nothing was skipped. Running hide twice does no harm.
    reveal.queue.Enqueue(
        [=, this](Callback resume) { battlePassProgressBanner->AnimateToProgressMade(after, speed * 2, resume); },
        hide);
    reveal.queue.EnqueueDelay(*this, 1);
    if (after >= ceiling) {
        reveal.queue.EnqueueImmediateConsuming([this] { battlePassProgressBanner->ShowCanBeClaimed(); });
        reveal.queue.EnqueueDelay(*this, 2);
    }
    play("battle_pass_exit");
    reveal.queue.EnqueueImmediateConsuming(hide);
    reveal.queue.EnqueueSkipCheckpoint();
}

// Whoever skips what came before them still sees his dice roll.
void ObtainRewardsView::QueueObtainDiceRewardAnimation(Reveal& reveal) {
    reveal.queue.EnqueueSkipCheckpoint();
    reveal.queue.Enqueue([&data = reveal.data](Callback resume) {
        RewardAnimationSequencer::AnimateReward(data.GrantedRewards.GrantedItems.GetTotalItemAmount(ItemStore::DICE),
                                                data.GrantedRewards, data.CurrencyLayoutRect, resume);
    });
}

void ObtainRewardsView::Close(Reveal& reveal) {
    // The callback may destroy the view or its reveals, so the callback is copied out and the view
    // is tested before it is used again.
    Ref const alive(this);
    Callback const onClose = reveal.data.OnClose;
    // Comes before the callback, so that a reveal requested from there can take the screen at
    // once.
    LeaveScreen();
    reveal.closed = true;

    GrantedRewards& granted = reveal.data.GrantedRewards;
    // Records what this reveal's steps did not count. With 50 coins left and 40 of them for the
    // others, it records 10 and leaves 40.
    for (char const* const currency : BAR_CURRENCIES)
        granted.RecordAnimated(currency, granted.GetLeftToAnimate(currency) - reveal.leftToOthers.Amount(currency));
    auto const notCarried = [&](char const* currency) { return reveal.notCarried.Amount(currency) > 0; };
    if (std::ranges::any_of(BAR_CURRENCIES, notCarried)) TopBar::UpdateValues();
    reveal.keptBack.reset();

    EventManager::Trigger(EventKeys::ObtainRewardsViewComplete);
    SafeInvoke(onClose);
    // If the callback has started another reveal, that one holds the screen and those waiting stay
    // in line until it closes.
    if (alive && !screenTaken && !waitingForScreen.empty()) {
        // Taken off the queue before it runs, because it may itself add to the queue.
        Callback const next = std::move(waitingForScreen.front());
        waitingForScreen.pop_front();
        next();
    }
}

void ObtainRewardsView::TakeScreen(Reveal const& reveal, Callback then) {
    // A waiting request calls this method again when its turn comes, so the screen is tested
    // afresh; requests are served in the order they came.
    if (screenTaken) return waitingForScreen.push_back([this, &reveal, then] { TakeScreen(reveal, then); });
    screenTaken = true;
    Owner().SetActive(true);

    skipButton->SetActive(SkippableAnimationsEnabled(reveal.data));
    // All reveals share one button, so whoever takes the screen, also on the way back from a box,
    // points it at its own queue.
    skipButton->SetAction([queue = reveal.queue]() mutable { queue.SkipToNextCheckpoint(); });
    skipButton->SetInteractable(false);
    Waiting::After(*this, SECONDS_UNTIL_SKIPPABLE, [this] { skipButton->SetInteractable(true); });
    then();
}

// Frees the screen without calling the next in line; Close does that, so the opening of a box does
// not start a waiting reveal.
void ObtainRewardsView::LeaveScreen() {
    screenTaken = false;
    ShowCardStage(false);
    Owner().SetActive(false);
}

// Goes through the button, so the key is bound by the same delay after the screen is taken.
void ObtainRewardsView::OnBackKey() { skipButton->InvokeActionIfTappable(); }

// The hint appears only together with the cards; flights and the pass banner play without it,
// though the button stays active.
void ObtainRewardsView::ShowCardStage(bool on) {
    cardStage->SetActive(on);
    skipHint->SetActive(on);
}
}
