/*
 * Fills the dialog that explains a collection event and sizes it by whether there are special
 * rewards to list. SpecialRewardList finds that out in Initialize, and its answer picks both the
 * frame height and the footer. Scrolling waits for OnShowComplete.
 */
#include "events/collection/screens/CollectionEventInfoModal.h"

#include "events/collection/LiveCollectionEvent.h"
#include "events/collection/screens/SpecialRewardList.h"
#include "ui/ScreenKit.h"

template struct Registered<CollectionEventInfoModal>;

void CollectionEventInfoModal::Initialize(Data const& data) {
    // The close and back buttons share one action, which holds its own copy of OnClose because
    // data need not outlive this call.
    SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
    LiveCollectionEvent const& event = *data.Event;
    titleText->SetText(event.Name());
    pointIcon->SetSprite(event.CollectionPointIcon());
    bool const hasRewards = rewards->Initialize(event);
    frame->Transform().SetHeight(hasRewards ? heightWithRewards : heightWithoutRewards);
    noRewardsFooterText->Owner().SetActive(!hasRewards);
    noRewardsFooterText->SetText(TranslationStore::GetText(event.Row().IsRepeatable
                                                               ? "collection_event_faq.footer.repeatable"
                                                               : "collection_event_faq.footer.non_repeatable"));
}

void CollectionEventInfoModal::OnShowComplete() { rewards->ScrollToAvailable(); }
