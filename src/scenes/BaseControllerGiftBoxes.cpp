// What every scene does with gift boxes: the buttons of their slots, and their opening.
#include "scenes/BaseController.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "engine/objects/Scene.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/screens/dialogs/BoxPreviewModal.h"
#include "events/giftboxes/screens/opening/BoxOpenView.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "services/attribution/InstallAttribution.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ModalHider.h"
#include "ui/dialogs/OfflineModalData.h"

// Two events lead to the same opening. GiftBoxCollectRewards takes over only the rewards and
// OnClose from its payload; other fields, such as the suppress flags, fall back to their defaults.
void BaseController::ListenForGiftBoxes() {
    if (auto* view = FindView<BoxOpenView>()) view->Initialize();
    Listen(EventKeys::ShowBoxOpenView, [this](auto const& data) { ShowBoxOpenView(data); });
    Listen(EventKeys::GiftBoxCollectRewards, [this](BoxOpenViewData const& data) {
        // The stage isn't read from the payload. It is the one OnGiftBoxCollect noted last, so
        // that method has to run before this event.
        ShowBoxOpenView({.GrantedRewards = data.GrantedRewards,
                         .StageReference = lastCollectedGiftBoxStageReference,
                         .OnClose = data.OnClose});
    });
}

// Openings go through boxOpenings one after another. The queued step holds its own copy of the
// data, because the reference belongs to the caller and the step may run later. Its resume travels
// on as onEnd, and the next opening can't start until OpenBoxes has called it.
void BaseController::ShowBoxOpenView(BoxOpenViewData const& data) {
    Ref<BoxOpenView> const view = FindView<BoxOpenView>();
    if (!view) return void(SafeInvoke(data.OnClose));

    boxOpenings.Enqueue([this, view, data](Callback resume) { OpenBoxes(*view, data, std::move(resume)); });
    boxOpenings.Start();
}

// Queues up to four steps: the opening, the animations after it, the gift box triggers and the
// end. The two in the middle drop out when their suppress flag is set; the first and last are
// needed in every case, since the last undoes what the first registered.
void BaseController::OpenBoxes(BoxOpenView& boxes, BoxOpenViewData const& data, Callback onEnd) {
    constexpr char const* reason = "box_open_flow";
    ActionQueue queue(*this);
    // What was bought in the small shop opens above it.
    boxes.StandAboveShop(MiniStoreIsOpen());
    queue.Enqueue([view = Ref(boxes), data](Callback resume) {
        EventManager::Trigger(EventKeys::BoxOpenViewBegin);
        ModalHider::RegisterModalsToHide(reason, ModalHider::MODALS_TO_HIDE_DURING_BOX_OPEN_VIEW_FLOW);
        // The view gets a copy whose OnClose is the queue's resume, so closing it starts the next
        // step. The caller's own OnClose is kept for the last step.
        auto opening = data;
        opening.OnClose = std::move(resume);
        view->ShowBoxOpening(opening);
    });
    if (!data.SuppressPostRewardAnims)
        queue.Enqueue([this, rewards = GrantedRewards::GetDeepCopyOf(data.GrantedRewards)](Callback resume) {
            ShowPostRewardAnimations({.GrantedRewards = rewards, .OnComplete = std::move(resume)});
        });
    if (!data.SuppressPostGiftBoxTriggers)
        queue.EnqueueImmediateConsuming(RewardAnimationSequencer::AnimatePostGiftBox);
    // The order matters: dialogs are released first, so that one opened by onClose isn't kept
    // hidden, and onEnd comes last, so that the next opening in boxOpenings begins only after the
    // caller has been told.
    queue.EnqueueImmediateConsuming([onClose = data.OnClose, onEnd = std::move(onEnd)] {
        ModalHider::Unregister(reason, ModalHider::MODALS_TO_HIDE_DURING_BOX_OPEN_VIEW_FLOW);
        SafeInvoke(onClose);
        onEnd();
    });
    queue.Start();
}

// The slots.

void BaseController::ListenToGiftBoxCells() {
    // A box's time is the server's.
    auto const listen = [this]<class Payload>(EventKey<Payload> key, auto action) {
        // Wraps each of the four slot actions in the same check. Without server time and outside
        // the tutorial, a tap on a box changes nothing and brings up the offline dialog instead.
        Listen(key, [action](Payload const& payload) {
            if (QzoSystemTime::HasServerTime() || FTUEManager::IsActive())
                action(payload);
            else
                EventManager::Trigger(EventKeys::ShowOfflineModal, {.Source = "gift_box_button"});
        });
    };
    listen(EventKeys::GiftBoxCellPreview, [this](auto const& cell) { OnGiftBoxCellPreview(cell); });
    listen(EventKeys::GiftBoxUnlock, [](auto const& cell) { cell->StartOpen(); });
    listen(EventKeys::GiftBoxQuickComplete,
           [this](auto const& rush) { OnGiftBoxQuickComplete(rush.Cell, rush.Price); });
    listen(EventKeys::GiftBoxCollect, [this](auto const& cell) { OnGiftBoxCollect(cell); });
}

void BaseController::OnGiftBoxCellPreview(GiftBoxSlot const& cell) {
    using enum Model::GiftBoxCell::GiftBoxCellStates;
    auto const state = cell->GetBoxCellState();
    if (state == Empty) return;
    // A ready box skips the preview. It goes out as an event rather than a direct call, so the
    // check in ListenToGiftBoxCells applies to the collecting too.
    if (state == Ready) return void(EventManager::Trigger(EventKeys::GiftBoxCollect, cell));
    // Empty and Ready are dealt with above. If one slot is Active, tapping it gives Rush and
    // tapping another waiting slot gives OpenNow; Start is left for the case where no slot is
    // active.
    GiftPreviewType const type = state == Active                     ? GiftPreviewType::Rush
                                 : GiftBoxCellStore::HasActiveCell() ? GiftPreviewType::OpenNow
                                                                     : GiftPreviewType::Start;
    Modals().Show<BoxPreviewModal>(BoxPreviewModalData{.GiftBox = cell->GetGiftBoxModel(),
                                                       .GiftBoxCell = cell,
                                                       .PreviewType = type,
                                                       .Source = BoxSource::GiftBoxCell,
                                                       .LoggingLocation = Name()});
}

// The price is the one carried by the event and isn't worked out again here. On success the box is
// collected in the same call and the speed-up is tracked; on failure the player is shown the
// dialog for missing hard currency.
void BaseController::OnGiftBoxQuickComplete(GiftBoxSlot const& cell, int price) {
    if (cell->IsEmpty()) return;
    if (cell->QuickComplete(*Quizora::User, Name(), price)) {
        OnGiftBoxCollect(cell);
        return Utilities::InstallAttribution::TrackEvent(Utilities::InstallAttribution::EVENT_GIFTBOX_SPEEDUP);
    }
    EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                          OutOfCurrencyModalData::GetDataForCurrencyCost(ItemStore::HARD_CURRENCY,
                                                                         OutOfCurrencyContext::BoxComplete,
                                                                         cell->GiftBoxReference, cell->MatchId()));
}

void BaseController::OnGiftBoxCollect(GiftBoxSlot const& cell) {
    // Noted before the collecting, because the GiftBoxCollectRewards listener reads it to tell the
    // view which stage the box came from.
    lastCollectedGiftBoxStageReference = cell->Stage;
    cell->CollectRewards(*Quizora::User, Name());
}
