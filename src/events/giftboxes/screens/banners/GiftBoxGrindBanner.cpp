/*
 * Shows the medal meter in one of three states: collecting medals, completed, or resting until the
 * next grind. SetUpClaimablePanels derives all the visible parts from that state, and the two
 * flags given to Initialize decide whether this banner offers the info modal and the claim.
 * UpdateDisplay shows the real progress, while the results screen can override it and animate the
 * bar. The clock's callback leads from resting back to collecting.
 */
#include "events/giftboxes/screens/banners/GiftBoxGrindBanner.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/screens/BoxPlacement.h"
#include "events/giftboxes/screens/dialogs/GiftBoxGrindInfoModal.h"
#include "services/analytics/QuizoraLogger.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::GiftBoxGrindBanner> {
    using Self = View::GiftBoxGrindBanner;
    static constexpr std::string_view name = "GiftBoxGrindBanner";
    static constexpr FieldList fields{
        Member<&Self::frameImage>,      Member<&Self::claimableFrame>, Member<&Self::unclaimableFrame>,
        Member<&Self::infoButton>,      Member<&Self::collectButton>,  Member<&Self::description>,
        Member<&Self::progressBar>,     Member<&Self::cooldownClock>,  Member<&Self::claimableDecoration>,
        Member<&Self::boxInstantiator>,
    };
};
template struct Registered<View::GiftBoxGrindBanner>;

namespace View {

namespace Grind = Model::GiftBoxGrind;

void GiftBoxGrindBanner::Initialize(bool showsInfoModal, bool allowsClaim) {
    allowShowInfoModal = showsInfoModal;
    allowClaimIfPossible = allowsClaim;
    infoButton->SetAction([] { EventManager::Trigger(EventKeys::ShowGiftBoxGrindInfoModal); });
    collectButton->SetAction([this] { OnCollectButton(); });
    cooldownClock->Initialize([this] { return CheckCooldown(); });
    // A banner that can't claim doesn't redraw itself on this event or in OnEnable, so progress
    // set from outside stays on the bar.
    if (allowsClaim) Listen(EventKeys::GiftBoxCollectRewards, [this](BoxOpenViewData const&) { UpdateDisplay(); });
    UpdateDisplay();
    initialized = true;
}

void GiftBoxGrindBanner::OnEnable() {
    if (initialized && allowClaimIfPossible) UpdateDisplay();
}

void GiftBoxGrindBanner::UpdateDisplay() {
    // A due grind begins before anything is read, so the panels below already show the new one.
    if (!Grind::InCooldownForNextGrind()) Grind::BeginGrindIfNecessary();
    PlaceBox(*boxInstantiator, ItemStore::GRIND_BOX).PlayBoxPeekRightAnimation(Grind::IsCompleted());
    SetUpClaimablePanels(Grind::IsCompleted());
}

void GiftBoxGrindBanner::SetUpClaimablePanels(bool claimable) {
    // Resting means that there is neither a box to claim nor a grind under way.
    bool const rests = !claimable && !Grind::GrindInProgress();
    frameImage->SetSprite(claimable ? claimableFrame : unclaimableFrame);
    description->SetText(TranslationStore::GetText(claimable ? "giftbox_grind.ready"
                                                   : rests   ? "giftbox_grind.resting"
                                                             : "giftbox_grind.collect_medals"));
    infoButton->SetActive(!claimable && allowShowInfoModal);
    bool const collects = claimable && allowClaimIfPossible;
    collectButton->SetActive(collects);
    claimableDecoration->SetActive(claimable);

    // The bar gives way to the collect button or the clock. A completed meter that can't be
    // claimed here keeps its bar, for example 50 of 50.
    progressBar->Owner().SetActive(!collects && !rests);
    // The bar gets its maximum before the progress that is measured against it.
    progressBar->Initialize(static_cast<float>(Grind::MaxProgress()));
    SetProgressMade(Grind::ProgressMade());
    cooldownClock->Owner().SetActive(rests);
    rests ? cooldownClock->StartTicking() : cooldownClock->StopTicking();
}

TimeSpan GiftBoxGrindBanner::CheckCooldown() {
    if (Grind::InCooldownForNextGrind())
        return std::max(TimeTools::TimeUntil(Grind::CooldownEndTime()), TimeSpan::zero());
    Grind::BeginGrindIfNecessary();
    // The panels change only if a grind really began. That also stops the clock, since the meter
    // no longer rests.
    if (Grind::GrindInProgress()) SetUpClaimablePanels(Grind::IsCompleted());
    return {};
}

void GiftBoxGrindBanner::OverrideProgressMade(int points) {
    // The order matters: setting up the panels writes the real progress to the bar, and the next
    // line replaces it with the given points.
    SetUpClaimablePanels(points >= Grind::MaxProgress());
    SetProgressMade(points);
}

void GiftBoxGrindBanner::SetProgressMade(int points) { progressBar->SetProgress(static_cast<float>(points)); }

void GiftBoxGrindBanner::AnimateToProgressMade(int points, float duration, Callback onComplete) {
    progressBar->AnimateProgress(static_cast<float>(points), duration, {}, std::move(onComplete));
}

void GiftBoxGrindBanner::OnCollectButton() {
    if (allowClaimIfPossible && !QzoSystemTime::HasServerTime())
        return EventManager::Trigger(EventKeys::ShowOfflineModal, {.Source = "giftbox_grind"});
    QuizoraLogger::UIEvent("grind_box_click", EventData()
                                                  .SetStatus(allowClaimIfPossible ? "ready" : "not_ready")
                                                  .SetAmountBeforeEvent(Grind::ProgressMade()));
    // Nothing is redrawn here; the listener for GiftBoxCollectRewards does that.
    if (allowClaimIfPossible) Grind::CollectGiftBoxIfPossible(*Quizora::User);
}

}
