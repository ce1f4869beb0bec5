/*
 * Fills the dialog that closes a collection event with its banner, title, icon, text and rewards,
 * and reports that it appeared. Initialize does all of this from the data it is given; once the
 * dialog is fully shown, the reward list scrolls to what is available.
 */
#include "events/collection/screens/CollectionEventCompletedModal.h"

#include "events/collection/CollectionEventReports.h"
#include "events/collection/screens/SpecialRewardList.h"
#include "ui/ScreenKit.h"

template <> struct Describe<CollectionEventCompletedModal> {
    using Self = CollectionEventCompletedModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "CollectionEventCompletedModal";
    static constexpr FieldList fields{
        Member<&Self::frame>,
        Member<&Self::topDecorationIcon>,
        Member<&Self::bannerTemplateContainer>,
        Member<&Self::eventTitleText>,
        Member<&Self::descriptionText>,
        Member<&Self::rewards>,
        Member<&Self::heightWithRewards>,
        Member<&Self::heightWithoutRewards>,
    };
};
template struct Registered<CollectionEventCompletedModal>;

void CollectionEventCompletedModal::Initialize(Data const& data) {
    // The callback is copied into the action, which runs long after the reference to the data may
    // have gone.
    SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
    LiveCollectionEvent const& event = *data.Event;
    bannerTemplateContainer->DestroyObject();
    // An event may come without a banner, and then none is instantiated.
    if (auto const banner = event.BannerPrefab()) bannerTemplateContainer->Instantiate(banner);
    eventTitleText->SetText(event.Name());
    // The run comes from the caller's data and decides whether the text speaks of a replay.
    descriptionText->SetText(TranslationStore::GetText(event.CanRepeatFromCycle(data.CurCycle)
                                                           ? "event_end_modal.description_body.replay"
                                                           : "event_end_modal.description_body.no_replay"));
    topDecorationIcon->SetSprite(event.Icon());
    // The call fills the list, and its answer chooses the height.
    frame->Transform().SetHeight(rewards->Initialize(event) ? heightWithRewards : heightWithoutRewards);
    QuizoraLogger::CollectionEventCompletedModalAppear(event);
}

void CollectionEventCompletedModal::OnShowComplete() { rewards->ScrollToAvailable(); }
