/*
 * Shows the event points of a match in one cycling display and sends them, one event after the
 * other, into a wallet label that counts up. Initialize must come first, as it fills the wallet
 * points and display entries that the other methods read. The wallet steps wait in the shared
 * sequence; when its turn comes, a step fills an inner queue, oneEvent, for the event that the
 * display shows at that moment. After an ad the same path runs again with the bonus alone.
 */
#include "match/results/screens/sections/ResultsEventPoints.h"

#include "data/settings/Settings.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/screens/points/CyclingEventPointsDisplay.h"
#include "events/screens/points/OwnedEventPointsLabelAnimator.h"
#include "match/results/ResultsAdBonus.h"
#include "ui/ScreenKit.h"
#include "ui/animators/NumberSliderAnimator.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ResultsEventPoints> {
    static constexpr std::string_view name = "ResultsEventPoints";
    static constexpr FieldList fields{
        Member<&ResultsEventPoints::eventPointsReward>,
        Member<&ResultsEventPoints::eventPointsInstantiator>,
        Member<&ResultsEventPoints::ownedEventPointsLabel>,
        Member<&ResultsEventPoints::collectionPointsAnimator>,
        Member<&ResultsEventPoints::expertEventLeaderboardRank>,
        Member<&ResultsEventPoints::expertEventLeaderboardRankNumber>,
        Member<&ResultsEventPoints::adButton>,
        Member<&ResultsEventPoints::adButtonIcon>,
    };
};
template struct Registered<ResultsEventPoints>;

// Appends to entries without clearing them, so a second call would show the first call's entries
// again. Events come first and the room's points last, with a null event that marks them as having
// no wallet.
void ResultsEventPoints::Initialize(ResultsSequence& itsSequence, ResultsData const& results,
                                    std::optional<Model::ItemAmount> const& roomPoints) {
    sequence = itsSequence;
    for (auto const& [event, points] : results.EventsWithPoints()) {
        nonZeroEventPointRewards[event->Reference()] = points;
        entries.push_back({{event->CollectionPointReference(), points}, event});
    }
    if (roomPoints) entries.push_back({*roomPoints, nullptr});
    rankChange = results.ExpertEventLeaderboardRankChange;
    ownedEventPointsLabel->SetActive(false);
    if (AnyEventPointRewards()) eventPointsReward->Initialize(entries, {});
}

ResultsSequence::Flight ResultsEventPoints::FlightTo(SceneObject& destination, std::int64_t points,
                                                     std::shared_ptr<Sprite const> icon) const {
    return {ResultsSequence::Polished() ? "eventpts_polish" : "eventpts_fly", points, eventPointsInstantiator,
            destination, std::move(icon)};
}

void ResultsEventPoints::QueueEarnedEventPointsAnim() { QueueSendAllEventPointsToWalletAnim(nonZeroEventPointRewards); }

void ResultsEventPoints::QueueAutoCycling() {
    // The display is initialized only when there are entries, so without them it must not be
    // started.
    if (AnyEventPointRewards()) sequence->QueueAction([this] { eventPointsReward->BeginAutoCyclingIfStopped(); });
}

void ResultsEventPoints::QueueSendAllEventPointsToWalletAnim(ResultsData::EventPoints const& gained) {
    // A skip halts the cycling, so that the display stays on one event, and is then passed on to
    // the inner queue, where the visible part of the step runs.
    auto const skip = [this] {
        eventPointsReward->StopAutoCycling();
        if (oneEvent.InProgress()) oneEvent.SkipToNextCheckpoint();
    };
    // One step per event with a wallet, not per entry: two events and a room give two steps. No
    // step is tied to an event; the first sends what is shown and moves the display on, and the
    // second finds the next event there. The steps hold their own copy of gained.
    for (std::size_t event = 0; event < nonZeroEventPointRewards.size(); ++event)
        sequence->Queue.Enqueue([=, this](Callback resume) { SendShownPointsToWallet(gained, resume); }, skip);
}

void ResultsEventPoints::SendShownPointsToWallet(ResultsData::EventPoints const& gained, Callback onComplete) {
    auto const event = eventPointsReward->CurrentlyDisplayedData().CollectionEvent;
    // A room's points have no event. The step must still report its end, or the sequence would
    // wait for ever.
    if (!event) return onComplete();

    oneEvent = SkippableActionQueue(*this);
    QueueEventPointsAnimForOneEvent(*event, gained.at(event->Reference()));
    if (nonZeroEventPointRewards.size() > 1) {
        auto const showNext = [this](Callback resume) {
            // If the display did not start to move, it won't call resume, so that is done here and
            // the queue goes on.
            if (!eventPointsReward->AnimateToNextIfStopped(resume)) resume();
        };
        oneEvent.Enqueue(showNext, nullptr, sequence->NotSkippingAll());
    }
    oneEvent.EnqueueImmediateConsuming(onComplete);
    // Start runs on a copy. The last step calls onComplete, which can lead into the next event,
    // and that assigns oneEvent anew; the object that is running must not be the one overwritten.
    SkippableActionQueue(oneEvent).Start();
}

void ResultsEventPoints::QueueEventPointsAnimForOneEvent(LiveCollectionEvent const& event, int points) {
    std::int64_t const from = event.ResultsWalletAmount(points);
    float const speed = sequence->AnimationSpeedMultiplier();
    auto const abbreviated = [](std::int64_t amount) { return TextFormatter::Cash(amount); };
    auto const icon = event.CollectionPointIcon();

    ownedEventPointsLabel->UpdateText(abbreviated(from));
    ownedEventPointsLabel->UpdateIcon(icon);
    ownedEventPointsLabel->SetActive(true);

    sequence->QueueIntermediateCheckpointSkipButton(oneEvent, Model::Settings::RESULTS_ALLOW_SKIP_EVENT_COLLECTION);
    sequence->QueueAnimation(oneEvent, "owned_eventpts_enter", speed);
    oneEvent.EnqueueDelay(*sequence, 0.15f * speed);
    sequence->QueueFlight(oneEvent, FlightTo(ownedEventPointsLabel->LabelIcon()->Owner(), points, icon));
    if (ResultsSequence::Polished())
        oneEvent.Enqueue([this](Callback resume) { collectionPointsAnimator->PlayShine(resume); });
    oneEvent.EnqueueDelay(*sequence, 0.4f);
    // Starts the count and goes on without waiting. The delay below covers it: at speed 1 the
    // count takes 0.6 of the 1.2, and the full amount stays for the other 0.6. A count from 1200
    // with 50 points ends at 1250.
    oneEvent.EnqueueImmediateConsuming([=, this] {
        TweenHelper::TweenCount(*ownedEventPointsLabel->LabelText(), from, from + points, 0.6f * speed, abbreviated);
    });
    oneEvent.EnqueueDelay(*sequence, 1.2f * speed);
    if (event.Type() == LiveCollectionEvent::Types::Expert) QueueExpertLeaderboardRankIfAvailable();
    sequence->QueueIntermediateSkipButtonCheckpoint(oneEvent);
    sequence->QueueAnimation(oneEvent, "owned_eventpts_exit", speed);
    oneEvent.EnqueueImmediateConsuming([this] { ownedEventPointsLabel->SetActive(false); });
}

// The ranking answers while the results are on show, so its steps ask for the change when their turn comes.
void ResultsEventPoints::QueueExpertLeaderboardRankIfAvailable() {
    // The copied pointer leads to the same value as the member, so an answer that arrives after
    // queueing still counts. The order of the tests matters: a null pointer or an empty value ends
    // them before anything is read from it.
    auto const hasImproved = [change = rankChange, playing = sequence->NotSkippingAll()] {
        return change && *change && (*change)->Improved() && playing();
    };
    float const speed = sequence->AnimationSpeedMultiplier();
    oneEvent.EnqueueImmediateConsuming(
        [this] {
            expertEventLeaderboardRank->SetActive(true);
            expertEventLeaderboardRankNumber->Initialize((*rankChange)->PreviousRank, (*rankChange)->NewRank);
        },
        hasImproved);
    sequence->QueueAnimation(oneEvent, "expert_leaderboard_rank_show", speed, hasImproved);
    oneEvent.Enqueue([this](Callback resume) { expertEventLeaderboardRankNumber->Play(resume); }, nullptr, hasImproved);
    sequence->QueueAnimation(oneEvent, "expert_leaderboard_rank_popup", speed, hasImproved);
    oneEvent.EnqueueDelay(*sequence, 0.8f * speed, hasImproved);
    sequence->QueueAnimation(oneEvent, "expert_leaderboard_rank_hide", speed, hasImproved);
    // Has no condition, unlike the steps above: if the player starts to skip everything once the
    // rank is on show, it must still be hidden.
    oneEvent.EnqueueImmediateConsuming([this] { expertEventLeaderboardRank->SetActive(false); });
}

// The points of a room are not multiplied, so they alone are no reason for an ad, and it doesn't show them.
void ResultsEventPoints::OfferAd(ResultsAdButton::OnAdViewed onAdViewed) {
    if (nonZeroEventPointRewards.empty()) return;
    adButton->Offer(ResultsAdBonus::EVENT_POINTS, std::move(onAdViewed));
    auto multiplied = entries;
    std::erase_if(multiplied, [](auto const& entry) { return !entry.CollectionEvent; });
    adButtonIcon->Initialize(multiplied, {.PerformAutoCycling = true});
    eventPointsReward->Initialize(entries, {.PerformAutoCycling = true});
}

void ResultsEventPoints::QueueEventPointsAdMultiplierAnim(ResultsData::EventPoints const& bonus) {
    adButton->Withdraw();
    auto const before = entries;
    std::erase_if(entries, [](auto const& entry) { return !entry.CollectionEvent; });
    // bonus needs an amount for each event left here. An entry of 40 with a bonus of 40 becomes 80
    // on the display, while the wallet steps get only the 40.
    for (auto& entry : entries) entry.ItemAmount.Amount += bonus.at(entry.CollectionEvent->Reference());

    // before is a copy, but entries is read through this when the step runs, so it must keep the
    // new amounts until then.
    sequence->Queue.Enqueue([=, this](Callback resume) {
        // Back to the first event, and still: the wallets follow what the display shows.
        eventPointsReward->Initialize(before, {});
        eventPointsReward->UpdateAmount(entries, 1.3f, View::CyclingEventPointsDisplay::DisplayProperties{}, resume);
    });
    sequence->QueueDelay(0.1f);
    QueueSendAllEventPointsToWalletAnim(bonus);
}
