/*
 * Builds one popup from an inbox message and keeps its content hidden until both pictures are in.
 * It ends in one of two ways, which both destroy it and invoke OnHide. DismissMessage also reports
 * the click and triggers InboxPopupMessageDismissed, which leads to the read mark. Leave does
 * neither, so the message can come again.
 */
#include "lobby/popups/screens/InboxPopupMessageView.h"

#include "core/scheduling/GroupLock.h"
#include "core/web/SimpleWWW.h"
#include "lobby/popups/InboxPopupData.h"
#include "services/inbox/proto/popup_message.pb.h"
#include "services/inbox/proto/user_system_message_response.pb.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

using Com::Tarv::Inbox::ClickType;

template <> struct Describe<InboxPopupMessageView> {
    using Self = InboxPopupMessageView;
    static constexpr std::string_view name = "InboxPopupMessageView";
    static constexpr FieldList fields{Member<&Self::mainImage>, Member<&Self::mainImageBackground>,
                                      Member<&Self::actionButton>, Member<&Self::dismissButton>};
};
template struct Registered<InboxPopupMessageView>;

void InboxPopupMessageView::Initialize(tarv::inbox::UserSystemMessageResponse const& message) {
    SetMainImageContentActive(false);
    tarv::inbox::PopupMessage popup;
    message.body().UnpackTo(&popup);
    msgId = message.id();
    msgTriggers.assign(popup.triggers().begin(), popup.triggers().end());
    // Action and link are copied into the closure, because popup is gone by the time of a tap.
    actionButton->SetAction(
        [this, action = popup.button_action(), link = popup.button_link()] { OnActionButtonTapped(action, link); });
    dismissButton->SetAction([this] { Dismiss(); });
    LoadImages(popup);
}

// A network that has stalled doesn't keep the lobby covered.
void InboxPopupMessageView::LoadImages(tarv::inbox::PopupMessage const& popup) {
    constexpr double patience = 10;
    Waiting::After(*this, patience, [this] {
        // The background turns active only when both pictures are there, so it tells whether
        // loading is done.
        if (!mainImageBackground->ActiveSelf()) Leave();
    });
    GroupLock images([view = Ref(*this)] { view->SetMainImageContentActive(true); });
    // Both keys are taken before either load starts, since LoadImage uses its key at once for an
    // empty address and the group must still wait for the other.
    Callback const bodyLoaded = images.GetNewKey(), buttonLoaded = images.GetNewKey();
    LoadImage(popup.body_image_url(), mainImage, bodyLoaded);
    LoadImage(popup.button_image_url(), Ref(actionButton->Icon()), buttonLoaded);
}

// A popup may do without one of them.
void InboxPopupMessageView::LoadImage(std::string const& url, Ref<Image> const& image, Callback onLoaded) {
    if (url.empty()) {
        image->Owner().SetActive(false);
        return onLoaded();
    }
    auto const show = [image, onLoaded](std::shared_ptr<Texture const> texture) {
        image->SetSprite(Sprite::Whole(std::move(texture)));
        onLoaded();
    };
    // One failed picture takes the whole popup away.
    SimpleWWW::LoadTextureWithCallback(url, WhileAlive(*this, show), WhileAlive(*this, [this] { Leave(); }));
}

void InboxPopupMessageView::SetMainImageContentActive(bool on) {
    mainImageBackground->SetActive(on);
    actionButton->SetActive(on);
}

void InboxPopupMessageView::OnActionButtonTapped(std::string const& action, std::string const& link) {
    // Action and link are both sent if both are set, and before the dismissal. The dismissal asks
    // for a log entry only when neither was, so that a tap isn't logged twice.
    if (!action.empty()) EventManager::Trigger(EventKeys::InboxPopupMessageActionInvoked, {action, msgId});
    if (!link.empty()) EventManager::Trigger(EventKeys::InboxPopupMessageWebLinkInvoked, {link, msgId});
    DismissMessage(ClickType::MainButton, !action.empty() || !link.empty());
}

// What the player has not seen is not read.
void InboxPopupMessageView::Dismiss() {
    mainImageBackground->ActiveSelf() ? DismissMessage(ClickType::Close, false) : Leave();
}

void InboxPopupMessageView::DismissMessage(ClickType click, bool actionAlsoPerformed) {
    SafeInvoke(OnClick, click);
    // The id, the triggers and OnHide are still read after this, so the object has to outlive the
    // call.
    Destroy(Owner());
    EventManager::Trigger(EventKeys::InboxPopupMessageDismissed, {msgId, msgTriggers, !actionAlsoPerformed});
    SafeInvoke(OnHide);
}

void InboxPopupMessageView::Leave() {
    Destroy(Owner());
    SafeInvoke(OnHide);
}
