/*
 * Takes a dialog through showing, hiding and leaving. Hiding and leaving share AnimateOut and
 * EndHiding; `closing` tells them apart, and `open` tells whether the dialog was shown again in
 * the meantime. Dismiss merely asks, through dismissAction, and the animation out begins when
 * ModalView calls OnDismiss. EndDismissal comes last and runs the callback.
 */
#include "ui/dialogs/GenericModal.h"

#include "ui/ScreenKit.h"

void GenericModal::SetCloseAndBackButtonAction(Callback action) {
    closeAndBackButtonAction = std::move(action);
    for (Ref<JButton> const& button : closeButtons) button->SetAction([this] { SafeInvoke(closeAndBackButtonAction); });
}

void GenericModal::Dismiss(Callback onDismissed) {
    if (closing) return;
    // Stored before the request is made, because a dialog with nothing to animate can finish its
    // dismissal inside dismissAction.
    onDismissedCallback = std::move(onDismissed);
    if (dismissAction) dismissAction(*this);
}

void GenericModal::Hide() {
    if (modalDisplayState == ModalDisplayState::Shown) OnHide();
}

void GenericModal::UnHide() {
    if (modalDisplayState == ModalDisplayState::Hidden && !closing) OnShow();
}

bool GenericModal::HandleBackButton() {
    return Dismissability() == ModalDismissability::Dismissable && SafeInvoke(closeAndBackButtonAction);
}

void GenericModal::Owe(Callback ifUnanswered) {
    // An inactive dialog owes nothing from its last use. Otherwise the replaced request joins the
    // chain: after requests A, B and C, owedToEarlier runs A's callback and then B's, while C's
    // waits in owedNow.
    Callback const former = std::exchange(owedNow, std::move(ifUnanswered));
    if (modalDisplayState == ModalDisplayState::Inactive)
        owedToEarlier = {};
    else if (former)
        owedToEarlier = [earlier = std::exchange(owedToEarlier, {}), former] {
            SafeInvoke(earlier);
            former();
        };
}

void GenericModal::Answer(Callback action) {
    if (closing) return;
    // The present request is being answered, so its own debt lapses; those of earlier requests run
    // before the action.
    owedNow = {};
    Dismiss([owed = std::exchange(owedToEarlier, {}), action = std::move(action)] {
        SafeInvoke(owed);
        SafeInvoke(action);
    });
}

ModalContentAnimator& GenericModal::Animator() {
    if (!animator) animator = Owner().GetBelow<ModalContentAnimator>(true);
    if (!animator) animator = Owner().Add<ModalContentAnimator>();
    return *animator;
}

void GenericModal::InitializeWrapper(std::function<bool(GenericModal&)> dismiss) {
    dismissAction = std::move(dismiss);
    OnCreate();
}

void GenericModal::FinishClosing() {
    if (closing) EndHiding();
}

void GenericModal::OnShow() {
    if (open) return;
    open = true;
    BlockTaps(false);
    Owner().SetActive(true);
    Owner().SetAsLastSibling();
    Animator().Show([this] { OnShowComplete(); });
    modalDisplayState = ModalDisplayState::Shown;
    BeforeShow();
}

bool GenericModal::OnHide() {
    if (!open) return false;
    AnimateOut();
    return true;
}

void GenericModal::OnDismiss() {
    // A dialog hidden below another is not open, so there is nothing to animate and the dismissal
    // ends at once.
    if (!open) return EndDismissal();
    closing = true;
    AnimateOut();
}

void GenericModal::AnimateOut() {
    open = false;
    BlockTaps(true);
    modalDisplayState = ModalDisplayState::Hidden;
    BeforeHide();
    // Nothing animates on an inactive object, and whoever waits for the end would wait for ever.
    if (!Animator().Owner().ActiveInHierarchy()) return EndHiding();
    Animator().Hide([this] { EndHiding(); });
}

void GenericModal::EndHiding() {
    // Cleared before any callback runs, so that a callback may dismiss the dialog again. If the
    // dialog has been reopened, its object stays active and just the old dismissal is completed.
    bool const dismissed = std::exchange(closing, false);
    if (!open) {
        Owner().SetActive(false);
        OnHideComplete();
    }
    if (dismissed) EndDismissal();
}

void GenericModal::AfterAWhile(float seconds, Callback action) {
    Waiting::Cancel(whileWaiting);
    // The wait would repeat, so it cancels itself on its first run. It does so before the action,
    // which may then start a wait of its own.
    whileWaiting = Waiting::Every(*this, seconds, [this, action = std::move(action)] {
        Waiting::Cancel(std::exchange(whileWaiting, {}));
        action();
    });
}

void GenericModal::EndDismissal() {
    Waiting::Cancel(std::exchange(whileWaiting, {}));
    if (!open) modalDisplayState = ModalDisplayState::Inactive;
    SafeInvoke(onDismissedCallback);
}

// The second half of a double tap reaches neither the leaving dialog's buttons nor the screen behind it.
void GenericModal::BlockTaps(bool on) {
    if (!tapBlocker) {
        if (!on) return;
        // A fully transparent image, stretched to the size of the dialog. It is made at the first
        // block, and moved to the front each time so that it lies over the buttons.
        tapBlocker = SceneObject::Create("tapBlocker", &Owner());
        tapBlocker->Transform().SetAnchors({0, 0}, {1, 1});
        tapBlocker->Transform().SetSizeDelta({});
        tapBlocker->Add<Image>().SetTint({0, 0, 0, 0});
    }
    tapBlocker->SetActive(on);
    tapBlocker->SetAsLastSibling();
}
