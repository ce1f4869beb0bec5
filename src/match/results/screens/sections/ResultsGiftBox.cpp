/*
 * Queues what happens to a won box: first the offer to trade it up, then its flight into a slot or
 * the warning that there is no room. Which of the two is chosen while queueing, but the steps
 * carry conditions that read giftBoxCellsOverflow and giftboxUpgraded when their turn comes.
 * ReinitializeGiftBoxCells and OnGiftboxUpgraded change these flags, and so can cancel steps that
 * already wait in the queue. Initialize must run before anything is queued, as it stores the
 * sequence and the results.
 */
#include "match/results/screens/sections/ResultsGiftBox.h"

#include "data/settings/Settings.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/screens/Box.h"
#include "events/giftboxes/screens/slots/GiftBoxCellContainer.h"
#include "lobby/stages/records/Stage.h"
#include "match/results/screens/sections/ResultsBattlePass.h"
#include "services/analytics/QuizoraLogger.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ResultsGiftBox> {
    static constexpr std::string_view name = "ResultsGiftBox";
    static constexpr FieldList fields{
        Member<&ResultsGiftBox::rewardBox>,
        Member<&ResultsGiftBox::rewardBoxContainer>,
        Member<&ResultsGiftBox::checkmark>,
        Member<&ResultsGiftBox::giftBoxCellOverflowWarningIcon>,
        Member<&ResultsGiftBox::giftBoxCellOverflowWarningText>,
        Member<&ResultsGiftBox::giftBoxCellContainer>,
    };
};
template struct Registered<ResultsGiftBox>;

void ResultsGiftBox::Initialize(ResultsSequence& itsSequence, std::shared_ptr<ResultsData const> results,
                                bool overflow) {
    sequence = itsSequence;
    data = std::move(results);
    ReinitializeGiftBoxCells(overflow);
    if (data->PlayerRewards.ContainsGiftBox())
        rewardBox->Initialize(data->PlayerRewards.GiftBoxReference, data->Stage->Reference);
}

void ResultsGiftBox::QueueGiftBoxAnim(bool allowGiftboxUpgrade) {
    bool const won = data->PlayerRewards.ContainsGiftBox();
    // Null when no box was won; the container isn't asked in that case.
    Ref<View::GiftBoxCell> const cell(won ? giftBoxCellContainer->GetRewardedGiftBoxCell() : nullptr);
    // The offer goes first because its outcome decides whether the later steps still apply. The
    // queue stands still until the dialog calls OnClose, which is this resume.
    if (allowGiftboxUpgrade && won)
        sequence->Queue.Enqueue([=, this](Callback resume) { OfferUpgrade(cell.Get(), resume); });
    sequence->QueueSkipForWhoSkippedAll();

    // With neither an overflow nor a slot for the box, only the closing delay is queued. If both
    // hold, the overflow wins and the box doesn't fly.
    if (giftBoxCellsOverflow || cell) {
        sequence->QueueIntermediateCheckpointSkipButton(sequence->Queue,
                                                        Model::Settings::RESULTS_ALLOW_SKIP_BOX_COLLECTION);
        giftBoxCellsOverflow ? QueueOverflowWarning() : QueueLanding(cell);
        sequence->QueueIntermediateSkipButtonCheckpoint(sequence->Queue);
    }
    sequence->QueueDelay(0.3f * sequence->AnimationSpeedMultiplier());
}

void ResultsGiftBox::OfferUpgrade(View::GiftBoxCell const* rewardedCell, Callback onClose) const {
    EventManager::Trigger(EventKeys::ShowGiftboxUpgradeModal,
                          std::make_shared<GiftboxUpgradeModalData>(GiftboxUpgradeModalData{
                              .AwardedGiftbox = data->PlayerRewards.GiftBoxReference,
                              .AffectedGiftboxCell = rewardedCell ? rewardedCell->CellModel() : nullptr,
                              .StageRef = data->Stage->Reference,
                              .CollectionEvents = data->AffectingCollectionEvents,
                              .MatchId = QuizoraLogger::MatchId(),
                              .Location = "results",
                              .Bet = data->Bet,
                              .OnClose = std::move(onClose),
                          }));
}

void ResultsGiftBox::QueueOverflowWarning() {
    float const speed = sequence->AnimationSpeedMultiplier();
    // Reads the member afresh on each call, so ReinitializeGiftBoxCells(false) drops those steps
    // of the warning that haven't begun. The perk dialog at the end gets the same condition.
    auto const stillFull = [this] { return giftBoxCellsOverflow; };
    auto const pop = [=, this](Callback resume) {
        TweenHelper::PopForAttention(rewardBox->Owner(), 1.2f, 0.7f * speed).SetOnComplete(resume);
    };
    sequence->Queue.Enqueue(pop, nullptr, stillFull);
    sequence->QueueAction([this] { giftBoxCellOverflowWarningIcon->SetActive(true); }, stillFull);
    sequence->QueueAnimation("giftbox_overflow_warning", speed, stillFull);
    sequence->QueueAction([this] { giftBoxCellOverflowWarningText->SetActive(true); }, stillFull);
    sequence->QueueAnimation("giftbox_overflow_text", speed, stillFull);
    ResultsBattlePass::QueueExtraBoxSlotPerkModal(*sequence, *data, stillFull);
}

void ResultsGiftBox::QueueLanding(Ref<View::GiftBoxCell> const& cell) {
    float const speed = sequence->AnimationSpeedMultiplier();
    // The slot is copied, but the flag is read through this, so an upgrade accepted after queueing
    // still cancels the landing.
    auto const notUpgraded = [=, this] { return !giftboxUpgraded && cell; };
    auto const tick = [=, this] {
        checkmark->SetActive(true);
        SoundManager::PlaySound("unlock");
        TweenHelper::PopForAttention(*checkmark, 1.7f, 0.7f * speed);
    };
    // Done at once and not as a step, so that the slot doesn't show the box before it has flown
    // in.
    cell->HideRewardBox();
    // Only starts a timer, so the flight below begins without waiting and the tick falls due
    // meanwhile: at speed 0.5 it comes after 0.35.
    sequence->QueueAction([=, this] { Waiting::After(*sequence, 0.7f * speed, tick); }, notUpgraded);
    sequence->Queue.Enqueue(
        [=, this](Callback resume) { cell->StartRewardAnimation(rewardBox->Transform(), speed, resume); },
        [=] { cell->SkipRewardAnimation(); }, notUpgraded);
}

void ResultsGiftBox::EnableGiftboxButtons() { giftBoxCellContainer->ToggleGiftBoxCellButtons(true); }

void ResultsGiftBox::ReinitializeGiftBoxCells(bool overflow) {
    // Queued steps of the warning look at this flag. Icon and text are hidden whatever the new
    // value is, and only QueueOverflowWarning brings them back.
    giftBoxCellsOverflow = overflow;
    giftBoxCellOverflowWarningIcon->SetActive(false);
    giftBoxCellOverflowWarningText->SetActive(false);
    giftBoxCellContainer->Initialize(GiftBoxCellStore::All(), false);
}

void ResultsGiftBox::OnGiftboxUpgraded() {
    rewardBoxContainer->SetActive(false);
    // Never reset, so the landing stays cancelled for this instance. The old box is hidden along
    // with it, since it is no longer the one that the player gets.
    giftboxUpgraded = true;
}
